/*
 * Reads and changes companies through the API and keeps the query caches in step. The list, search
 * and single reads are thin hooks over the shared query helpers. Each mutation, once it succeeds,
 * first writes or removes the company's own cached entry and then invalidates the lists and other
 * queries that may show it. The last hook builds on the update mutation to offer plain field
 * changes for one record.
 */
import { useLingui } from '@lingui/react/macro'
import {
  api,
  type Company,
  type CompanyFilter,
  type CompanyUpdate,
  type DirectoryListQuery,
  type Id,
} from '~/api/index.ts'
import {
  invalidateCreatedEntityRelations,
  invalidateEntityActivities,
  invalidateLinkedEntities,
} from '../entities/entityCaches.ts'
import { FOLLOWED } from '../core/query/lostAccess.ts'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'
import { useReadNow } from '../core/query/useReadNow.ts'
import { useApiMutation, useApiPages, useApiQuery, useOperationCaches } from '../core/query/useOperation.ts'
import { invalidateCompanyLists, removeCompanyQuery, setCompanyQueryData } from './directoryCaches.ts'
import { useRecordUpdate } from '../core/query/useRecordUpdate.ts'
import { NEWEST_FIRST, useSendOnce } from '../core/query/useSendOnce.ts'

/**
 * FOLLOWED comes first in the spread, so settings from the caller win over it.
 */
export const useCompanies = (
  workspaceId: Id,
  query?: DirectoryListQuery & CompanyFilter,
  settings?: PagedQuerySettings<'listCompanies'>,
) => useApiPages('listCompanies', { path: { workspace_id: workspaceId }, query }, { ...FOLLOWED, ...settings })

const COMPANY_PICKER_PAGE_SIZE = 20

/** What a picker of companies asks for: a page that has one may read its first companies beforehand. */
export const companyPickerQuery = (text = '') => ({ q: text || undefined, page_size: COMPANY_PICKER_PAGE_SIZE })

export const useCompanySearch = (
  workspaceId: Id,
  query?: CompanyFilter & { q?: string; page_size?: number },
  settings?: PagedQuerySettings<'searchCompanies'>,
) => useApiPages('searchCompanies', { path: { workspace_id: workspaceId }, query }, settings)

export const useCompany = (workspaceId: Id, companyId: Id, settings?: QuerySettings<'fetchCompany'>) =>
  useApiQuery('fetchCompany', { path: { workspace_id: workspaceId, company_id: companyId } }, settings)

export function useCreateCompanyMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createCompany', {
    // Reads the newest companies and keeps those whose entity changed strictly after `since`. It
    // looks at one page, and a company that was edited in that time passes the filter as well as
    // one that was created.
    async readNewest({ path }, options, since) {
      const { data } = await api.listCompanies({ ...options, path, query: NEWEST_FIRST })
      return data.items.filter(({ entity }) => entity.updated_at > since)
    },
    // The workspace comes from the answer, the relations from the body that was sent, which is
    // where the links asked for at creation stand.
    onSuccess: (company, { body }) => {
      setCompanyQueryData(caches, company)
      invalidateCompanyLists(caches, company.workspace_id)
      invalidateCreatedEntityRelations(caches, company.workspace_id, body)
    },
  })
}

export function useUpdateCompanyMutation() {
  const caches = useOperationCaches()
  return useApiMutation('updateCompany', {
    // The answer replaces the cached company at once, while lists and the activity history are
    // marked stale.
    onSuccess: (company, { body }) => {
      const { workspace_id, id } = company
      setCompanyQueryData(caches, company)
      invalidateCompanyLists(caches, workspace_id)
      invalidateEntityActivities(caches, workspace_id, id)
      // Contacts show the name and picture of their company.
      if ('name' in body || 'image_storage_object_id' in body) {
        caches.invalidate(['fetchContact', 'listContacts', 'searchContacts'], { path: { workspace_id } })
      }
    },
  })
}

export function useDeleteCompanyMutation(company: Pick<Company, 'id' | 'workspace_id'>) {
  const caches = useOperationCaches()
  return useApiMutation('deleteCompany', {
    // The company is handed to the hook up front, because its id and workspace are needed here to
    // find the cached entries.
    onSuccess: () => {
      removeCompanyQuery(caches, company)
      // The lists that may have shown it, but not its own links and history: its page may not have gone yet.
      invalidateLinkedEntities(caches, company.workspace_id, [])
      // Contacts read one by one may still name the deleted company, so they are invalidated along
      // with workspace search and suggestions.
      caches.invalidate(['fetchContact', 'searchWorkspace', 'fetchEntitySuggestions'], {
        path: { workspace_id: company.workspace_id },
      })
    },
  })
}

/** Changes fields of one company, and tells of a refusal. */
export function useUpdateCompany(company: Pick<Company, 'id' | 'workspace_id'>) {
  const { t } = useLingui()
  // Sending and reading share this path, so both concern the same company.
  const path = { workspace_id: company.workspace_id, company_id: company.id }
  const readNow = useReadNow()
  const { mutateAsync, isPending } = useUpdateCompanyMutation()
  return useRecordUpdate({
    failureTitle: t`Couldn't update company`,
    send: (body: CompanyUpdate) => mutateAsync({ path, body }),
    // Gives useRecordUpdate a way to fetch the company as the server has it.
    read: () => readNow('fetchCompany', { path }),
    isPending,
  })
}
