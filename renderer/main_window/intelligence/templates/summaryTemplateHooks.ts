import type { OperationCaches } from '~/api/caches.ts'
import {
  api,
  type ApiClient,
  type Id,
  type SummaryTemplate,
  type SummaryTemplatePayload,
  type SummaryTemplateQuery,
} from '~/api/index.ts'
import type { PagedQuerySettings, QuerySettings } from '../../core/query/settings.ts'
import { useApiMutation, useApiPages, useApiQuery, useOperationCaches } from '../../core/query/useOperation.ts'
import { useSendOnce } from '../../core/query/useSendOnce.ts'

const pathOf = ({ workspace_id, id }: Pick<SummaryTemplate, 'workspace_id' | 'id'>) => ({
  workspace_id,
  template_id: id,
})

export const useSummaryTemplatesQuery = (
  workspace_id: Id,
  query?: SummaryTemplateQuery,
  settings?: PagedQuerySettings<'listWorkspaceSummaryTemplates'>,
) => useApiPages('listWorkspaceSummaryTemplates', { path: { workspace_id }, query }, settings)

export const useSummaryTemplateQuery = (
  workspace_id: Id,
  template_id: Id,
  settings?: QuerySettings<'fetchSummaryTemplate'>,
) => useApiQuery('fetchSummaryTemplate', { path: { workspace_id, template_id } }, settings)

export const useSummaryTemplateSectionsQuery = (
  workspace_id: Id,
  template_id: Id,
  settings?: QuerySettings<'fetchSummaryTemplateSections'>,
) => useApiQuery('fetchSummaryTemplateSections', { path: { workspace_id, template_id } }, settings)

/** Where it isn't listed yet the next refresh brings it. */
export function setSummaryTemplateInCaches(caches: OperationCaches, template: SummaryTemplate): void {
  const { workspace_id } = template
  caches.set('fetchSummaryTemplate', { path: pathOf(template) }, template)
  caches.updateItems('listWorkspaceSummaryTemplates', { path: { workspace_id } }, (item) =>
    item.id === template.id ? template : item,
  )
}

export const invalidateSummaryTemplateLists = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listWorkspaceSummaryTemplates'], { path: { workspace_id } })

export const invalidateSummaryTemplateSections = (caches: OperationCaches, template: SummaryTemplate): void =>
  caches.invalidate(['fetchSummaryTemplateSections'], { path: pathOf(template) })

function addSummaryTemplate(caches: OperationCaches, template: SummaryTemplate): void {
  setSummaryTemplateInCaches(caches, template)
  invalidateSummaryTemplateLists(caches, template.workspace_id)
}

const FOUND_BY_TITLE = {
  toldBy: 'id',
  async readNewest(
    { path: { workspace_id }, body: { title } }: { path: { workspace_id: Id }; body: SummaryTemplatePayload },
    options: { client: ApiClient; signal: AbortSignal; throwOnError: true },
  ) {
    const { data } = await api.listWorkspaceSummaryTemplates({
      ...options,
      path: { workspace_id },
      query: { q: title },
    })
    return data.items
  },
} as const

export function useCreateSummaryTemplateMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createSummaryTemplate', {
    ...FOUND_BY_TITLE,
    onSuccess: (template) => addSummaryTemplate(caches, template),
  })
}

export function useCloneSummaryTemplateMutation() {
  const caches = useOperationCaches()
  return useSendOnce('cloneSummaryTemplate', {
    ...FOUND_BY_TITLE,
    onSuccess: (template) => addSummaryTemplate(caches, template),
  })
}

export function useUpdateSummaryTemplateMutation() {
  const caches = useOperationCaches()
  return useApiMutation('updateSummaryTemplate', {
    onSuccess(template) {
      setSummaryTemplateInCaches(caches, template)
      invalidateSummaryTemplateLists(caches, template.workspace_id)
      invalidateSummaryTemplateSections(caches, template)
    },
  })
}

export function useDeleteSummaryTemplateMutation(template: SummaryTemplate) {
  const caches = useOperationCaches()
  return useApiMutation('deleteSummaryTemplate', {
    onSuccess() {
      const path = pathOf(template)
      caches.remove('fetchSummaryTemplate', { path })
      caches.remove('fetchSummaryTemplateSections', { path })
      invalidateSummaryTemplateLists(caches, template.workspace_id)
    },
  })
}
