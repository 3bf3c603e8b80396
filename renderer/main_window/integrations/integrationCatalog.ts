/*
 * Reads the providers that can be connected, as a list or as a single entry found by name.
 */
import type { IntegrationCatalogEntry, IntegrationCategory } from '~/api/index.ts'
import type { QuerySettings } from '../core/query/settings.ts'
import { useApiQuery } from '../core/query/useOperation.ts'

/**
 * In milliseconds, so one hour. Settings from a caller are spread after it and can replace it.
 */
const CATALOG_STALE_TIME = 3_600_000

/** The providers whose accounts can be connected, of one category or all. */
export function useIntegrationCatalog(
  query?: { category: IntegrationCategory },
  settings?: QuerySettings<'listIntegrationCatalog'>,
) {
  return useApiQuery('listIntegrationCatalog', { query }, { staleTime: CATALOG_STALE_TIME, ...settings })
}

/**
 * Searches all categories; undefined also means not loaded yet.
 */
export function useIntegrationCatalogEntry(name: string): IntegrationCatalogEntry | undefined {
  return useIntegrationCatalog().data?.find((entry) => entry.name === name)
}
