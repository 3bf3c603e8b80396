import type { DriveAccount, Id, IntegrationConnectRequest } from '~/api/records.ts'

export interface IntegrationsData {
  driveAccounts: DriveAccountRow[]
  connectSessions: ConnectSessionRow[]
}

/** Its id is the connection's, `integration_id`. */
export type DriveAccountRow = Omit<DriveAccount, 'integration_id'> & {
  id: Id
  workspace_id: Id
  user_id: Id
  /** Its provider gives out one page of a listing and then asks to be connected again. */
  ends_after_first_page?: boolean
}

/** A link that was given out and hasn't been followed to its end. */
export type ConnectSessionRow = IntegrationConnectRequest & { id: Id; workspace_id: Id; user_id: Id }
