/*
 * Checks how a file's kind is found from its name and MIME type, and where an attachment's link
 * leads: the service's download address, or the file's page on its drive.
 */
import { expect, test } from 'vitest'
import { attachmentDownloadUrl, attachmentHref } from './attachmentLinks.ts'
import { fileKindOf } from './fileKinds.ts'

// The text/plain row falls through to the extension, as that type names no kind, while msword wins
// over .pdf.
test.each([
  ['Report.PDF', '', 'pdf'],
  ['README', undefined, 'file'],
  ['.zip', null, 'file'],
  ['drawing', 'image/svg+xml', 'image'],
  ['recording', 'application/vnd.google-apps.vid', 'video'],
  ['numbers.csv', 'text/plain', 'spreadsheet'],
  ['backup.tar', 'application/octet-stream', 'file'],
  ['letter.pdf', 'application/msword', 'document'],
])('%s of type %s is of the kind %s', (name, mimeType, kind) => expect(fileKindOf(name, mimeType)).toBe(kind))

test('a file of the service is downloaded from there, one on a drive opens on the drive', () => {
  // The slash and space show that the id is encoded; a bare slash would split the path.
  const file = { id: 'a/b c', name: 'a', mime_type: null }
  expect(attachmentHref({ ...file, source: { type: 'upload', size: 1 } }, 'https://api.test')).toBe(
    'https://api.test/api/attachments/a%2Fb%20c/download',
  )
  const source = { type: 'external_file', web_url: 'https://drive.test/1' } as const
  expect(attachmentHref({ ...file, source }, 'https://api.test')).toBe('https://drive.test/1')
  // What its drive has no page for can still be had.
  expect(attachmentHref({ ...file, source: { ...source, web_url: null } }, 'https://api.test')).toBe(
    attachmentDownloadUrl('https://api.test', file.id),
  )
})
