/*
 * Builds the file rows of the demo: documents written out by hand, then those of createNotes. A
 * helper lays the fields of a hand-written one over common defaults, and small partial rows place
 * it under a parent or in its owner's personal space. At the end a single pass over both groups
 * adds the text and a revision.
 */
import type { FileRow, ServiceData } from '../data.ts'
import { createFileRow, forEveryone } from '../rows.ts'
import type { Clock } from './clock.ts'
import { textOfDocument } from './documentTexts.ts'
import { createNotes } from './year/documents.ts'

export function createFiles(at: Clock) {
  // The last change falls at a third of the day given, rounded up: day -44 gives -14, day -15
  // gives -5. With negative days it thus never comes before the creation. Fields are spread last
  // and replace a default whole, so a permissions list passed in isn't merged with the grant for
  // everyone.
  const doc = (id: string, title: string, owner_id: string, day: number, fields: Partial<FileRow> = {}): FileRow =>
    createFileRow({
      id,
      workspace_id: 'senna',
      title,
      owner_id,
      created_at: at(day, '09:30'),
      updated_at: at(Math.ceil(day / 3), '15:45'),
      location: { type: 'workspace' },
      permissions: [forEveryone('senna')],
      ...fields,
    })
  // The empty list matters: without it a child would keep the default grant for everyone in
  // 'senna' as its own.
  const under = (parent_id: string): Partial<FileRow> => ({
    location: { type: 'parent', parent_id },
    permissions: [],
  })
  const own: Partial<FileRow> = { location: { type: 'personal' }, permissions: [] }

  return {
    files: [
      doc('doc-handbook', 'Handbook', 'linh', -300, { accessory: { type: 'emoji', emoji: 'books' } }),
      doc('doc-first-week', 'Your first week', 'han', -280, under('doc-handbook')),
      doc('doc-on-call', 'On call: who answers when a clinic can’t open its calendar', 'marcus', -200, {
        ...under('doc-handbook'),
      }),
      doc('doc-on-call-vn', 'Trực cuối tuần', 'bao', -150, under('doc-on-call')),
      doc('doc-on-call-phones', 'Số điện thoại cần gọi', 'bao', -140, under('doc-on-call-vn')),
      doc('doc-on-call-outside', 'Nhà cung cấp bên ngoài', 'nam', -96, under('doc-on-call-phones')),
      doc('doc-portal-brief', 'Patient portal brief', 'linh', -44, { accessory: { type: 'emoji', emoji: 'memo' } }),
      doc('doc-portal-research', 'What patients look for first', 'aisha', -30, {
        ...under('doc-portal-brief'),
        companion_id: 'aisha',
      }),
      doc('doc-price-list', 'Bảng giá và điều khoản hợp đồng cho phòng khám dưới năm giường, bản thảo 3', 'han', -15),
      doc('doc-release-notes', 'Release notes', 'marcus', -9, { accessory: { type: 'emoji', emoji: 'package' } }),
      doc('doc-support-diary', 'Support diary', 'chau', -330, { accessory: { type: 'emoji', emoji: 'ledger' } }),
      doc('doc-reception-faq', 'Câu hỏi thường gặp của lễ tân', 'chau', -26),
      doc('doc-interview-guide', 'Interview guide', 'aisha', -70),
      doc('doc-outage', 'Incident review: reminders sent twice on a Monday morning', 'bao', -33),
      doc('doc-tone', 'How we write', 'jo', -140, { accessory: { type: 'emoji', emoji: 'speech_balloon' } }),
      doc('doc-retrospectives', 'Retrospectives', 'tomas', -52),
      doc('doc-partners', 'Partner clinics', 'han', -95, {
        accessory: { type: 'emoji', emoji: 'handshake' },
        permissions: [forEveryone('senna', 'viewer')],
      }),
      doc('doc-one-on-one', 'One-on-ones', 'linh', -120, own),
      doc('doc-untitled', '', 'linh', -1, own),
      doc('doc-audit', 'Audit checklist', 'wilhelmina', -18, {
        location: { type: 'personal' },
        permissions: [{ grantee: { type: 'user', user_id: 'linh' }, role: 'viewer' }],
      }),
      doc('doc-pilot', 'Pilot diary: An Bình', 'han', -22, {
        location: { type: 'personal' },
        permissions: [{ grantee: { type: 'user', user_id: 'linh' }, role: 'editor' }],
      }),
      doc('doc-pilot-desk', 'First week at the front desk', 'han', -15, under('doc-pilot')),
      doc('doc-garden', 'Sổ tay vườn', 'minh', -60, {
        workspace_id: 'garden',
        permissions: [forEveryone('garden')],
      }),
      ...createNotes(at),
    ].map((file) => {
      // Runs after the notes are in, so they get their text here as well. Text and revision stand
      // behind the spread and replace what the row had; an empty text leaves the revision at 1.
      const text = textOfDocument(file.id, file.title)
      return { ...file, text, revision: text ? 2 : 1 }
    }),
  } satisfies Partial<ServiceData>
}
