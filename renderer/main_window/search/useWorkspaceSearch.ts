import type { Id } from '~/api/index.ts'
import type { QuerySettings } from '../core/query/settings.ts'
import { useApiQuery } from '../core/query/useOperation.ts'

/** The best hits of every kind. */
export const useWorkspaceSearch = (
  workspace_id: Id,
  query: { q: string },
  settings?: QuerySettings<'searchWorkspace'>,
) => useApiQuery('searchWorkspace', { path: { workspace_id }, query }, settings)
