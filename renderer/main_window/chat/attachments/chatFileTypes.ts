import { INLINE_IMAGE_MIME_TYPES } from '../chatAttachments.ts'

/** What the assistant reads besides images, by the extension. */
const CHAT_UPLOAD_TYPES: Record<string, string> = {
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  md: 'text/markdown',
  markdown: 'text/markdown',
  pdf: 'application/pdf',
  csv: 'text/csv',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  ods: 'application/vnd.oasis.opendocument.spreadsheet',
  pptx: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
}

export const CHAT_FILE_ACCEPT = [
  ...Object.keys(CHAT_UPLOAD_TYPES).map((extension) => `.${extension}`),
  ...INLINE_IMAGE_MIME_TYPES,
].join(',')

export const CHAT_DRIVE_MIME_TYPES: readonly string[] = [
  ...new Set(Object.values(CHAT_UPLOAD_TYPES)),
  'application/csv',
  'text/x-csv',
]

/** The platform doesn't know every type, and the service takes no file without one. */
export function withKnownType(file: File): File {
  const type = file.type || CHAT_UPLOAD_TYPES[file.name.split('.').at(-1)?.toLowerCase() ?? '']
  return type && type !== file.type ? new File([file], file.name, { type, lastModified: file.lastModified }) : file
}
