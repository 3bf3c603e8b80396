import { answer, cursor, json, mutation, query, type Json } from '../operation.ts'
import { workspace } from './workspace.ts'

export const integrationsOperations = {
  listIntegrationCatalog: query('/api/integrations', answer<unknown>()),
  listDriveAccounts: query(`${workspace}/drive-accounts`, answer<unknown>()),
  listDriveItems: cursor(`${workspace}/drive-accounts/{integration_id}/items`, answer<unknown>()),
  createIntegrationConnectSession: mutation(
    'POST',
    `${workspace}/integrations/connect-sessions`,
    answer<unknown>(),
    json<Json>(),
  ),
} as const
