/*
 * Builds the demo's uploads and the attachments that point to them. The text files in `FILES`
 * become upload rows first, and the base64 picture joins them. Each upload then yields one
 * attachment, whose `storage_object_id` is the upload's id. A linked spreadsheet comes last and
 * has no upload behind it.
 */
import type { AttachmentRow, AttachmentsData, UploadRow } from '../data.ts'

const WIREFRAME = `<svg xmlns="http://www.w3.org/2000/svg" width="360" height="640" font-family="sans-serif">
  <rect width="360" height="640" rx="24" fill="#f4f6f8"/><text x="24" y="64" font-size="24">Your appointments</text>
  <rect x="24" y="96" width="312" height="88" rx="12" fill="#fff" stroke="#d5dae0"/>
  <text x="40" y="132" font-size="16">Thu 09:30, An Bình</text><text x="40" y="160" fill="#65707c">Move or cancel</text>
  <rect x="24" y="552" width="312" height="56" rx="12" fill="#2f6f73"/>
  <text x="180" y="587" fill="#fff" text-anchor="middle">Book an appointment</text>
</svg>`
const LANGUAGES = 'Phòng khám,Tiếng Việt,English,한국어\r\nAn Bình,5,2,0\r\nPraxis Nord,0,3,0\r\nHoa Sen,4,1,1\r\n'
const BRIEF = 'Patients book, move and cancel their own appointments.\nReminders follow two weeks later.\n'

/** Small files that open when they are downloaded, by the ids that tasks and projects name. */
const FILES: [id: string, name: string, type: string, text: string][] = [
  ['file-wireframe', 'Appointment list.svg', 'image/svg+xml', WIREFRAME],
  ['file-languages', 'Ngôn ngữ của lễ tân.csv', 'text/csv', LANGUAGES],
  ['file-brief', 'Portal in two sentences.txt', 'text/plain', BRIEF],
]

/**
 * Bare base64 without a data URL prefix, because `atob` below throws on characters such as the
 * colon. The decoded length becomes the upload's `size`.
 */
const SKETCH =
  'UklGRmICAABXRUJQVlA4IFYCAAAQIQCdASpAAcgAPtForlAoJqSiqHQICQAaCWdu4XPBZO9zgSXPcrVg6uk3DstC2VWWhbJupE+uJp47oweG/mBnTaApavHeZ4Nwk621MxulLzTp4NIKcTSWdPKP68L0vS9L0vS73ib2itxLlISgWWzw7DmSw4b+ZLI/SdssLmI4q+DS1l/U+7FfGQiOFLlCvKQe/cvnmEIzn/PwZMHljlykJLSKKMDBl9jSRD0d387iLQtlTkUvyHxYmyk5JbuMmaMeb7O2iOKb7O2h2V8WqYR1M4dF9q+Xyq+8uTlgyrskeTb1eOc439w7LQtaaF5RZtJuy3cZbAjOgqXoeju4yZo4ps2V1dyCyMPDKr7y5PpcoQAA/v4gOUY8MpZiSELpFrhXdw3y1wru4dVfhU17h1ViqxIABD/0UPAZ+3H7qpg90oK3ZxKNA57doD4B9HqVAlDaL8c5Qs8YzO15J5pGiyTCH8w2gzKNgv8N23zkRc+kUsoMXEjnFZt1/+3ydkiGJyedwEMhwj5gvF7hV/0z+cw6h25XF4HvoKdPnbk4fRPAsIxMUSAAAAKXCE87wMObXDcNK6T5zzUHSrIFIaINfWQVwx1ngYN7gZ9uc7QCplIBS2Kdd0i3BdSMt+hglBakw38DwNR/8pbewLf50j6jhTVYjTkHIEAFIMHIWrNZROM3S2fSJ2FMYn2dqUi0WnJbNgL46CIrMrsNCNOgiKmBmKAEiSzWdGGjtOdKM2GizUJt/VbTpfzl8pORkCoAvwgssauEXyqXXW++cAeKl7zbjSLAAKwQAAAA'

/** A small picture of two appointments and a button. */
const sketch: UploadRow = {
  id: 'file-sketch-upload',
  workspace_id: 'senna',
  name: 'First sketch.webp',
  mime_type: 'image/webp',
  size: atob(SKETCH).length,
  purpose: 'attachment',
  sha256: 'of-file-sketch',
  base64: SKETCH,
}

export function createAttachments(): AttachmentsData {
  // `size` counts UTF-8 bytes, not characters: a precomposed "ò" adds one to `text.length` but two
  // here.
  const texts = FILES.map(([id, name, mime_type, text]): UploadRow => ({
    id: `${id}-upload`,
    workspace_id: 'senna',
    name,
    mime_type,
    size: new TextEncoder().encode(text).length,
    purpose: 'attachment',
    sha256: `of-${id}`,
    text,
  }))
  const uploads = [...texts, sketch]
  // Taking the suffix off gives back the id that tasks and projects name: `file-brief-upload`
  // becomes `file-brief`, while `storage_object_id` keeps the full id. `replace` removes just the
  // first match, so a file's own id must not contain `-upload`.
  const attachments = uploads.map(({ id, name, mime_type, size }): AttachmentRow => ({
    id: id.replace('-upload', ''),
    workspace_id: 'senna',
    name,
    mime_type,
    storage_object_id: id,
    size,
    web_url: null,
  }))
  // Lives behind a link, so `web_url` is set, `storage_object_id` is null and `size` is 0. It is
  // added after the mapping above, which would otherwise expect an upload for it.
  const budget: AttachmentRow = {
    id: 'file-budget',
    workspace_id: 'senna',
    name: 'Budget for the pilot',
    mime_type: 'application/vnd.google-apps.spreadsheet',
    storage_object_id: null,
    size: 0,
    web_url: 'https://drive.example/budget',
  }
  return { uploads, attachments: [...attachments, budget] }
}
