/*
 * Joins the workspace's drive accounts with the storage catalog into one list, and folds the
 * states of both reads into a single status for callers to switch on.
 */
import type { DriveAccount, Id, IntegrationCatalogEntry } from '~/api/index.ts'
import { useApiQuery } from '../core/query/useOperation.ts'
import { useIntegrationCatalog } from './integrationCatalog.ts'

export interface DriveProvider {
  provider: IntegrationCatalogEntry
  accounts: DriveAccount[]
}

export type DriveProviders =
  | { status: 'pending' }
  | { status: 'error'; error: unknown; retry: () => void }
  | { status: 'success'; providers: DriveProvider[] }

/** What may be laid over both of its reads. */
export interface DriveProvidersSettings {
  enabled?: boolean
  staleTime?: number
}

/** Every storage provider with the accounts that the workspace has there. */
export function useDriveProviders(workspaceId: Id, settings?: DriveProvidersSettings): DriveProviders {
  const path = { workspace_id: workspaceId }
  // Accounts are read anew on every mount, while the catalog relies on its stale time. Settings
  // are spread last, so a value given there wins in both reads.
  const accounts = useApiQuery('listDriveAccounts', { path }, { refetchOnMount: 'always', ...settings })
  const catalog = useIntegrationCatalog({ category: 'storage' }, settings)

  // Earlier data outlasts a later error. An account whose name isn't in the catalog is left out,
  // and a provider without accounts gets an empty list.
  if (accounts.data && catalog.data) {
    const connected = accounts.data.accounts
    const providers = catalog.data.map((provider) => ({
      provider,
      accounts: connected.filter(({ integration_name }) => integration_name === provider.name),
    }))
    return { status: 'success', providers }
  }
  // One failed read is enough for an error, even while the other is pending.
  const error = accounts.error ?? catalog.error
  if (!error) return { status: 'pending' }
  const retry = () => {
    void accounts.refetch()
    void catalog.refetch()
  }
  return { status: 'error', error, retry }
}
