import { useWorkspace } from '../../core/session/session.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { useSummaryTemplatesQuery } from './summaryTemplateQueries.ts'

export function SummaryTemplatesManager() {
  const { items = [] } = readPagedList(useSummaryTemplatesQuery(useWorkspace().id))
  return items.map((template) => <div key={template.id}>{template.title}</div>)
}
