/**
 * Sorts files into a small set of kinds by MIME type and name. Two maps are built once, when the
 * module loads: one from whole MIME types, one from lower-case extensions. The lookup tries the
 * type first, then the extension, and ends at 'file', so it has an answer for every name.
 */
export type FileKind =
  | 'folder'
  | 'file'
  | 'document'
  | 'spreadsheet'
  | 'presentation'
  | 'pdf'
  | 'image'
  | 'audio'
  | 'video'
  | 'archive'
  | 'markdown'

const MIME_FILE_KINDS = new Map<string, FileKind>([
  ['application/pdf', 'pdf'],
  ['application/vnd.google-apps.document', 'document'],
  ['application/vnd.openxmlformats-officedocument.wordprocessingml.document', 'document'],
  ['application/msword', 'document'],
  ['application/vnd.oasis.opendocument.text', 'document'],
  ['application/vnd.google-apps.spreadsheet', 'spreadsheet'],
  ['application/vnd.openxmlformats-officedocument.spreadsheetml.sheet', 'spreadsheet'],
  ['application/vnd.ms-excel', 'spreadsheet'],
  ['application/vnd.oasis.opendocument.spreadsheet', 'spreadsheet'],
  ['text/csv', 'spreadsheet'],
  ['text/x-csv', 'spreadsheet'],
  ['application/csv', 'spreadsheet'],
  ['application/vnd.google-apps.presentation', 'presentation'],
  ['application/vnd.openxmlformats-officedocument.presentationml.presentation', 'presentation'],
  ['application/vnd.ms-powerpoint', 'presentation'],
  ['application/vnd.oasis.opendocument.presentation', 'presentation'],
  ['application/vnd.google-apps.vid', 'video'],
  ['application/zip', 'archive'],
  ['application/x-zip-compressed', 'archive'],
  ['application/x-7z-compressed', 'archive'],
  ['application/x-rar-compressed', 'archive'],
  ['text/markdown', 'markdown'],
])

/**
 * Write these in lower case and without the dot, since the lookup lowers the name's extension
 * before it compares.
 */
const EXTENSIONS: Partial<Record<FileKind, string[]>> = {
  pdf: ['pdf'],
  document: ['doc', 'docx', 'odt'],
  spreadsheet: ['csv', 'xlsx', 'ods', 'xls'],
  presentation: ['pptx', 'ppt', 'odp'],
  markdown: ['md', 'markdown'],
  image: ['png', 'jpg', 'jpeg', 'webp', 'svg', 'gif', 'heic'],
  audio: ['mp3', 'm4a', 'wav', 'ogg'],
  video: ['mp4', 'mov', 'webm'],
  archive: ['zip', 'rar', '7z'],
}

/**
 * Turned round for the lookup: pdf gives 'pdf', docx gives 'document'. An extension listed under
 * two kinds would keep the later one.
 */
const EXTENSION_FILE_KINDS = new Map(
  Object.entries(EXTENSIONS).flatMap(([kind, extensions]) =>
    extensions.map((extension) => [extension, kind as FileKind] as const),
  ),
)

/** The type decides where it says enough, else the name's extension. */
export function fileKindOf(name: string, mimeType?: string | null): FileKind {
  if (mimeType) {
    // The exact type goes first; otherwise the part before the slash is the kind, so image/svg+xml
    // gives 'image'. With text/plain both miss, and the name decides.
    const kind = MIME_FILE_KINDS.get(mimeType) ?? /^(image|audio|video)\//.exec(mimeType)?.[1]
    if (kind) return kind as FileKind
  }
  const dot = name.lastIndexOf('.')
  // A dot at 0 only starts a hidden file's name, so .zip is a 'file', as is README, where the
  // index is -1.
  return (dot > 0 && EXTENSION_FILE_KINDS.get(name.slice(dot + 1).toLowerCase())) || 'file'
}
