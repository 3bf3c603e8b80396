/*
 * Connects the summary template operations of the API to React: queries for the list, a template
 * and its sections, and mutations that bring the cached results up to date. A template returned by
 * a mutation is written into the caches directly, while lists are invalidated because its place in
 * them may have changed. Creating and cloning go through useSendOnce, which is given
 * findSummaryTemplates to look up what an earlier attempt may have left on the service.
 */
import type { OperationCaches } from '~/api/caches.ts'
import {
  api,
  type ApiClient,
  type Id,
  type SummaryTemplate,
  type SummaryTemplatePayload,
  type SummaryTemplateQuery,
} from '~/api/index.ts'
import { isSameValue } from '../../core/edits/mergeLists.ts'
import type { PagedQuerySettings, QuerySettings } from '../../core/query/settings.ts'
import { useApiMutation, useApiPages, useApiQuery, useOperationCaches } from '../../core/query/useOperation.ts'
import { useSendOnce } from '../../core/query/useSendOnce.ts'

/**
 * The API calls a template's id template_id in its paths. Reads and cache updates have to use the
 * same path to mean the same entry.
 */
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
  // The single template and its row in the lists are separate entries, so both are replaced;
  // otherwise an open editor and the list could show different titles.
  caches.set('fetchSummaryTemplate', { path: pathOf(template) }, template)
  caches.updateItems('listWorkspaceSummaryTemplates', { path: { workspace_id } }, (item) =>
    item.id === template.id ? template : item,
  )
}

export const invalidateSummaryTemplateLists = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listWorkspaceSummaryTemplates'], { path: { workspace_id } })

export const invalidateSummaryTemplateSections = (caches: OperationCaches, template: SummaryTemplate): void =>
  caches.invalidate(['fetchSummaryTemplateSections'], { path: pathOf(template) })

/**
 * Used after creating and cloning alike. The direct write can't add a row to a list, so the lists
 * are invalidated as well.
 */
function addSummaryTemplate(caches: OperationCaches, template: SummaryTemplate): void {
  setSummaryTemplateInCaches(caches, template)
  invalidateSummaryTemplateLists(caches, template.workspace_id)
}

/** No time tells one from an older one, so all that was written has to be the same. */
async function findSummaryTemplates(
  { path: { workspace_id }, body }: { path: { workspace_id: Id }; body: SummaryTemplatePayload },
  options: { client: ApiClient; signal: AbortSignal; throwOnError: true },
): Promise<SummaryTemplate[]> {
  const query = { q: body.title }
  const { data } = await api.listWorkspaceSummaryTemplates({ ...options, path: { workspace_id }, query })
  // The search only narrows the candidates. The title has to match exactly, and templates that
  // this user can't update are passed over before their sections are fetched.
  const own = data.items.filter(({ title, capabilities }) => title === body.title && capabilities.can_update)
  const sections = await Promise.all(
    own.map((template) => api.fetchSummaryTemplateSections({ ...options, path: pathOf(template) })),
  )
  // Promise.all keeps the order of its input, so the sections at an index belong to the template
  // at that index. If one of the reads fails, the whole lookup fails.
  return own.filter((_, index) => isSameValue(sections[index]!.data, body.sections))
}

export function useCreateSummaryTemplateMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createSummaryTemplate', {
    readNewest: findSummaryTemplates,
    onSuccess: (template) => addSummaryTemplate(caches, template),
  })
}

export function useCloneSummaryTemplateMutation() {
  const caches = useOperationCaches()
  return useSendOnce('cloneSummaryTemplate', {
    readNewest: findSummaryTemplates,
    onSuccess: (template) => addSummaryTemplate(caches, template),
  })
}

export function useUpdateSummaryTemplateMutation() {
  const caches = useOperationCaches()
  // The answer holds the template without its sections, so those are invalidated rather than
  // written.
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
      // The path comes from the template given to the hook, not from the answer. Both of its
      // entries are removed, since reading them again would ask for a template that is gone.
      const path = pathOf(template)
      caches.remove('fetchSummaryTemplate', { path })
      caches.remove('fetchSummaryTemplateSections', { path })
      invalidateSummaryTemplateLists(caches, template.workspace_id)
    },
  })
}
