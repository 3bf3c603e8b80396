/*
 * Describes the contents of two connected drives as flat lists of nodes that point to their
 * parents. The trees are written as nested entries, where a plain string is a file, and `nodesOf`
 * flattens them while it builds ids from the path. Type and shown name of a file follow from the
 * extension in its title. All this happens once, when the module loads, and callers then get the
 * same arrays each time, so they must not change them.
 */
import type { DriveFileItem, DriveLocation, Id } from '~/api/records.ts'

/** A node of a connected drive. Nobody can change one here, so they aren't among the stored rows. */
export type DriveNode = { id: Id; parent_id: Id | null } & (
  | { kind: 'location'; location: DriveLocation }
  | { kind: 'folder'; name: string }
  | {
      kind: 'file'
      name: string
      mime_type: string
      file_type: DriveFileItem['file_type']
      /** Named by the picture that `/media/` draws. */
      thumbnail?: string
      /** The provider has no page for it. */
      offline?: boolean
      /** The account may see it but not download it. */
      locked?: boolean
    }
)

const GOOGLE = 'application/vnd.google-apps.'
const OFFICE = 'application/vnd.openxmlformats-officedocument.'

/**
 * The keys are the extensions that titles may end in. `gdoc`, `gsheet` and `gslides` serve as
 * marks in the entries here and are cut off from the shown name.
 */
const TYPES: Record<string, [mimeType: string, fileType: DriveFileItem['file_type']]> = {
  gdoc: [`${GOOGLE}document`, 'document'],
  gsheet: [`${GOOGLE}spreadsheet`, 'spreadsheet'],
  gslides: [`${GOOGLE}presentation`, 'presentation'],
  docx: [`${OFFICE}wordprocessingml.document`, 'document'],
  xlsx: [`${OFFICE}spreadsheetml.sheet`, 'spreadsheet'],
  pptx: [`${OFFICE}presentationml.presentation`, 'presentation'],
  csv: ['text/csv', 'spreadsheet'],
  pdf: ['application/pdf', 'pdf'],
  png: ['image/png', 'image'],
  mp4: ['video/mp4', 'video'],
  m4a: ['audio/mp4', 'audio'],
  zip: ['application/zip', 'other'],
  sqlite: ['application/vnd.sqlite3', 'other'],
}

type FileFields = Partial<Extract<DriveNode, { kind: 'file' }>>
type Entry = string | [name: string, FileFields] | { folder: string; entries: Entry[] }

/**
 * Without entries it makes an empty folder, as with “Drafts”.
 */
const folder = (name: string, ...entries: Entry[]): Entry => ({ folder: name, entries })

/** Google's own formats have no extension in their name. */
function fileNode(parent_id: Id, title: string, fields: FileFields = {}): DriveNode {
  // Counts from the last dot, so “Dr. Albers.gdoc” gives `gdoc`.
  const extension = title.slice(title.lastIndexOf('.') + 1)
  // An extension that TYPES doesn't have, or a title without one, throws here as soon as the
  // module loads.
  const [mime_type, file_type] = TYPES[extension]!
  // The extra one is the dot: “Release plan.gsheet” loses seven characters and becomes “Release
  // plan”.
  const name = mime_type.startsWith(GOOGLE) ? title.slice(0, -extension.length - 1) : title
  // The id keeps the full title, extension included, so a document and a spreadsheet of one name
  // can share a folder. Two entries with the same title in one folder would share an id.
  return { id: `${parent_id}/${title}`, parent_id, kind: 'file', name, mime_type, file_type, ...fields }
}

function nodesOf(parent_id: Id, entries: Entry[]): DriveNode[] {
  return entries.flatMap((entry): DriveNode[] => {
    if (typeof entry === 'string') return [fileNode(parent_id, entry)]
    if (Array.isArray(entry)) return [fileNode(parent_id, ...entry)]
    const id = `${parent_id}/${entry.folder}`
    // A folder comes before what it holds, and its id becomes the start of theirs, as in
    // `one_drive/Documents/Server costs.xlsx`.
    return [{ id, parent_id, kind: 'folder', name: entry.folder }, ...nodesOf(id, entry.entries)]
  })
}

/**
 * The root of a tree: its id is the location itself, and it alone has no parent.
 */
const location = (id: DriveLocation, ...entries: Entry[]): DriveNode[] => [
  { id, parent_id: null, kind: 'location', location: id },
  ...nodesOf(id, entries),
]

/**
 * Counts from 1, without leading zeros.
 */
const numbered = (count: number, name: (number: string) => string) =>
  Array.from({ length: count }, (_, index) => name(String(index + 1)))

const PROJECTS = folder(
  'Patient portal',
  folder(
    'Research',
    folder(
      'Interviews 2026',
      folder('Praxis Nord', folder('Transcripts', 'Greta, reception.gdoc', 'Dr. Albers.gdoc'), 'Consent forms.pdf'),
      ...numbered(12, (number) => `Interview ${number}.m4a`),
    ),
    'What patients call us about.gsheet',
  ),
  'Appointment list, second round.pptx',
  'Khảo sát bệnh nhân tháng 9.xlsx',
  'Release plan.gsheet',
)

const FILES: Entry[] = [
  ['Clinic tour.mp4', { thumbnail: 'meeting/clinic-tour' }],
  ['Logo.png', { thumbnail: 'company/senna' }],
  ['Team day in Đà Lạt.png', { thumbnail: 'meeting/da-lat' }],
  ['Payroll (restricted).xlsx', { locked: true }],
  ['Scanned letter from the health department.pdf', { offline: true }],
  'Budget 2026.gsheet',
  'Brand guidelines.pdf',
  'Onboarding – hướng dẫn nhân viên mới.gdoc',
  'Quarterly roadmap with everything that the clinic partners in the south and centre have asked for.gslides',
  'old-bookings.sqlite',
]

const GOOGLE_DRIVE = [
  ...location(
    'my_drive',
    PROJECTS,
    folder('Drafts'),
    folder('Invoices', ...numbered(2000, (number) => `Invoice ${number}.pdf`)),
    ...FILES,
  ),
  ...location('shared_with_me', 'Praxis Nord – contract.pdf', 'Reminder texts.gdoc', 'Logos.zip'),
  ...location(
    'shared_drives',
    folder('Senna', 'Company handbook.gdoc', 'Holidays 2026.csv'),
    folder('Clinics', ...numbered(130, (number) => `Clinic ${number}.gdoc`)),
  ),
]

const ONE_DRIVE = location('one_drive', folder('Documents', 'Server costs.xlsx', 'Incident review.docx'), 'Notes.docx')

/**
 * Any name other than `one_drive` gets the Google tree.
 */
export const driveNodes = (integrationName: string): DriveNode[] =>
  integrationName === 'one_drive' ? ONE_DRIVE : GOOGLE_DRIVE

/**
 * Encoding turns the slashes of the id into `%2F`, so the whole path stays one segment of the
 * address.
 */
export const driveFileUrl = ({ id, offline }: Extract<DriveNode, { kind: 'file' }>): string | null =>
  offline ? null : `https://drive.example/${encodeURIComponent(id)}`
