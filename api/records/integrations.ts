import type { Id } from './base.ts'

export type IntegrationCategory = 'calendar' | 'storage' | 'messaging'

/** A provider whose accounts can be connected. */
export interface IntegrationCatalogEntry {
  /** Its key, such as `google_drive`. */
  name: string
  display_name: string
  logo_url: string
}

/** A storage account that was connected to the workspace. */
export interface DriveAccount {
  integration_id: Id
  /** The catalogue's name of its provider. */
  integration_name: string
  account_email: string | null
  /** The provider's own id of the account. */
  account_id: string
  /** The service can't use it until the user connects it again. */
  needs_reauthentication: boolean
}

export interface IntegrationConnectRequest {
  integration: string
  /** Where the provider's pages lead to in the end. */
  return_to: string
  /** The account to choose among those of the browser. */
  login_hint?: string
  scope?: string
}

export type DriveLocation = 'my_drive' | 'shared_with_me' | 'shared_drives' | 'one_drive'

export type DriveFileType =
  | 'all'
  | 'pdf'
  | 'document'
  | 'spreadsheet'
  | 'presentation'
  | 'image'
  | 'video'
  | 'audio'
  | 'other'

/** Whether a file can be attached; the reference goes back to the service as it is. */
export type DriveFileSelection =
  | { status: 'available'; reference: string }
  | { status: 'unsupported_type' }
  | { status: 'unavailable' }

export interface DriveLocationItem {
  kind: 'location'
  id: Id
  location: DriveLocation
}

export interface DriveFolderItem {
  kind: 'folder'
  id: Id
  name: string
}

export interface DriveFileItem {
  kind: 'file'
  id: Id
  name: string
  mime_type: string
  file_type: Exclude<DriveFileType, 'all'>
  thumbnail_url?: string | null
  web_url?: string | null
  selection: DriveFileSelection
}

export type DriveItem = DriveLocationItem | DriveFolderItem | DriveFileItem

/** A folder's items, or those of the whole account that match a text; neither names the account's top level. */
export interface DriveItemsQuery {
  accepted_mime_types?: readonly string[]
  folder_id?: Id
  q?: string
  file_type?: Exclude<DriveFileType, 'all'>
}
