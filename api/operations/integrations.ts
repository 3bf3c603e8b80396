/*
 * Declares the requests for the integration catalog, drive accounts and connect sessions. The
 * catalog's path names no workspace, so it takes no path parameters.
 */
import { answer, cursor, json, mutation, query } from '../operation.ts'
import type {
  DriveAccount,
  DriveItem,
  DriveItemsQuery,
  IntegrationCatalogEntry,
  IntegrationCategory,
  IntegrationConnectRequest,
} from '../records.ts'
import { workspace } from './workspace.ts'

/**
 * `listDriveItems` goes on by a `cursor` string, not by page number, so its pages can't be asked
 * for out of turn.
 */
export const integrationsOperations = {
  listIntegrationCatalog: query(
    '/api/integrations',
    answer<IntegrationCatalogEntry[], { category?: IntegrationCategory }>(),
  ),
  listDriveAccounts: query(`${workspace}/drive-accounts`, answer<{ accounts: DriveAccount[] }>()),
  listDriveItems: cursor(`${workspace}/drive-accounts/{integration_id}/items`, answer<DriveItem, DriveItemsQuery>()),
  createIntegrationConnectSession: mutation(
    'POST',
    `${workspace}/integrations/connect-sessions`,
    answer<{ connect_link: string }>(),
    json<IntegrationConnectRequest>(),
  ),
} as const
