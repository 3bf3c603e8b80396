/*
 * Builds three collecting pages and, below the first, a page for each of the 54 clinics. The ids
 * of the other two are the parents that createMeetings files its recordings under, so they have to
 * match there.
 */
import type { FileRow } from '../../data.ts'
import { createFileRow, forEveryone } from '../../rows.ts'
import type { Clock } from '../clock.ts'
import { choose, times } from './choose.ts'
import { clinicName } from './names.ts'

const AUTHORS = ['chau', 'han', 'linh', 'jo', 'marcus', 'aisha']

/** What collects a year's notes and meetings, and a page on each clinic below them. */
export function createNotes(at: Clock): FileRow[] {
  const collection = (id: string, title: string, emoji: string) =>
    createFileRow({
      id,
      workspace_id: 'senna',
      title,
      owner_id: 'linh',
      accessory: { type: 'emoji', emoji },
      location: { type: 'workspace' },
      permissions: [forEveryone('senna')],
      created_at: at(-8, '09:00'),
      updated_at: at(-8, '09:00'),
    })
  // The index is the one createClinics uses, so page and company share name and number, and the
  // page follows five days after the company. Dividing the age by four puts the last change later
  // than the creation: index 0 is created on day -355 and changed on day -88.
  return [
    collection('doc-clinics', 'Clinics', 'hospital'),
    collection('doc-clinic-calls', 'Calls with clinics', 'telephone_receiver'),
    collection('doc-meetings', 'Meetings', 'calendar'),
    ...times(54, (index) =>
      createFileRow({
        id: `doc-clinic-${index + 1}`,
        workspace_id: 'senna',
        title: index % 2 === 0 ? `${clinicName(index)}: ghi chép` : `${clinicName(index)}: notes`,
        owner_id: choose(AUTHORS, index),
        location: { type: 'parent', parent_id: 'doc-clinics' },
        created_at: at(-355 + 6 * index, '10:20'),
        updated_at: at(-Math.floor((355 - 6 * index) / 4), '14:10'),
      }),
    ),
  ]
}
