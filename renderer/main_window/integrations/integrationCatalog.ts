import { useQuery } from '@tanstack/react-query'
import type { IntegrationCatalogEntry, IntegrationCategory } from '~/api/index.ts'
import { queries } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import type { QuerySettings } from '../core/query/settings.ts'

const CATALOG_STALE_TIME = 3_600_000

/** The providers whose accounts can be connected, of one category or all. */
export function useIntegrationCatalog(
  query?: { category: IntegrationCategory },
  settings?: QuerySettings<'listIntegrationCatalog'>,
) {
  const options = queries.listIntegrationCatalog({ client: useApiClient(), query })
  return useQuery({ ...options, staleTime: CATALOG_STALE_TIME, ...settings })
}

export function useIntegrationCatalogEntry(name: string): IntegrationCatalogEntry | undefined {
  return useIntegrationCatalog().data?.find((entry) => entry.name === name)
}
