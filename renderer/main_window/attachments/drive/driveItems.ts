import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type {
  DriveFileInput,
  DriveFileItem,
  DriveFileSelection,
  DriveFileType,
  DriveFolderItem,
  DriveItem,
  DriveLocation,
  DriveLocationItem,
  Id,
} from '~/api/index.ts'
import type { Translate } from '~/ui/format/format.ts'
import { integrationErrorAction } from '../../core/errors/integrationErrorAction.ts'

export type DriveContainer = DriveLocationItem | DriveFolderItem
export type DriveSort = 'name-asc' | 'name-desc' | 'relevance'

export type DrivePagination =
  | { status: 'pending' }
  | { status: 'ready'; loadMore: () => void }
  | { status: 'error'; error: unknown; retry: () => void }

export type DriveContent =
  | { status: 'pending' }
  | { status: 'error'; error: unknown; retry: () => void }
  /** Without a pagination there is no further page. */
  | { status: 'success'; items: readonly DriveItem[]; pagination: DrivePagination | null }

export interface DriveFilePick {
  input: DriveFileInput
  name: string
  mime_type: string
  web_url: string
}

const DRIVE_LOCATION_LABELS: Record<DriveLocation, MessageDescriptor> = {
  my_drive: msg`My Drive`,
  shared_with_me: msg`Shared with me`,
  shared_drives: msg`Shared drives`,
  one_drive: msg`OneDrive`,
}

// In the order of their menus.
export const DRIVE_FILE_TYPE_FILTERS: Record<DriveFileType, MessageDescriptor> = {
  all: msg`All files`,
  pdf: msg`PDF`,
  document: msg`Document`,
  spreadsheet: msg`Spreadsheet`,
  presentation: msg`Presentation`,
  image: msg`Image`,
  video: msg`Video`,
  audio: msg`Audio`,
  other: msg`Other file`,
}

export const DRIVE_SORT_OPTIONS: Record<DriveSort, MessageDescriptor> = {
  'name-asc': msg`Name A–Z`,
  'name-desc': msg`Name Z–A`,
  relevance: msg`Relevance`,
}

const UNAVAILABLE_LABELS: Record<Exclude<DriveFileSelection['status'], 'available'>, MessageDescriptor> = {
  unsupported_type: msg`Unsupported file type`,
  unavailable: msg`File unavailable`,
}

/** Why a file can't be chosen. */
export const unavailableLabel = ({ selection }: DriveFileItem): MessageDescriptor | undefined =>
  selection.status === 'available' ? undefined : UNAVAILABLE_LABELS[selection.status]

export const driveItemName = (item: DriveItem, translate: Translate): string =>
  item.kind === 'location' ? translate(DRIVE_LOCATION_LABELS[item.location]) : item.name

/** Folders first. Locations and the best matches of a search stay as the service gives them. */
export function sortDriveItems(items: readonly DriveItem[], sort: DriveSort, locale: string): readonly DriveItem[] {
  if (sort === 'relevance') return items
  const named = items.filter((item) => item.kind !== 'location')
  if (named.length < items.length) return items
  const { compare } = new Intl.Collator(locale, { numeric: true, sensitivity: 'base' })
  const direction = sort === 'name-asc' ? 1 : -1
  return named.toSorted((a, b) =>
    a.kind === b.kind ? direction * compare(a.name, b.name) : a.kind === 'folder' ? -1 : 1,
  )
}

/** What can be handed over for the marked file, if it can be. */
export function selectedDrivePick(
  integrationId: Id,
  content: DriveContent,
  selectedFileId: Id | null,
): DriveFilePick | undefined {
  if (selectedFileId === null || content.status !== 'success') return undefined
  const { items, pagination } = content
  if (pagination?.status === 'error' && integrationErrorAction(pagination.error)) return undefined
  const file = items.find((item): item is DriveFileItem => item.kind === 'file' && item.id === selectedFileId)
  if (file?.selection.status !== 'available' || !file.web_url) return undefined
  const { name, mime_type, web_url, selection } = file
  return { input: { integration_id: integrationId, reference: selection.reference }, name, mime_type, web_url }
}
