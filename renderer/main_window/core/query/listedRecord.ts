import type { InfiniteData, QueryClient } from '@tanstack/react-query'
import type { AnswerOf, ApiClient, Id, OperationId, operations } from '~/api/index.ts'
import { buildQueryKey } from '~/api/queries.ts'

type ListOf<Read extends OperationId> = {
  [List in OperationId]: AnswerOf<(typeof operations)[List]> extends { items: AnswerOf<(typeof operations)[Read]>[] }
    ? List
    : never
}[OperationId]

/** Reads of one record, each with the list whose items are the same records, and the parameter that names one. */
const LISTS = {
  fetchTask: { list: 'listTasks', parameter: 'task_id' },
  fetchProject: { list: 'listProjects', parameter: 'project_id' },
  fetchContact: { list: 'listContacts', parameter: 'contact_id' },
  fetchCompany: { list: 'listCompanies', parameter: 'company_id' },
  fetchRecording: { list: 'listRecordings', parameter: 'recording_id' },
} as const satisfies { [Read in OperationId]?: { list: ListOf<Read>; parameter: string } }

/**
 * The record as a list has it, for a page that was opened from there: it shows at once, and counts as old until its own
 * read has been answered (`isFromList`).
 */
export function findListedRecord(cache: QueryClient, client: ApiClient, id: OperationId, path: object | undefined) {
  if (!(id in LISTS)) return undefined
  const { list, parameter } = LISTS[id as keyof typeof LISTS]
  const { workspace_id, [parameter]: recordId } = path as Record<string, Id>
  const lists = cache
    .getQueryCache()
    .findAll({ queryKey: buildQueryKey(list, { client, path: { workspace_id } }) })
    .toSorted((a, b) => b.state.dataUpdatedAt - a.state.dataUpdatedAt)
  return lists
    .flatMap(({ state }) => (state.data as InfiniteData<{ items: { id: Id }[] }> | undefined)?.pages ?? [])
    .flatMap(({ items }) => items)
    .find((item) => item.id === recordId)
}

/** Whether the record is only known from a list: its longer texts may be older than what is stored. */
export const isFromList = ({ dataUpdatedAt }: { dataUpdatedAt: number }): boolean => dataUpdatedAt === 0
