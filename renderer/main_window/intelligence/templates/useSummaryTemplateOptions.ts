import { useLingui } from '@lingui/react/macro'
import { keepPreviousData } from '@tanstack/react-query'
import type { SummaryTemplate } from '~/api/index.ts'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { useSummaryTemplatesQuery } from './summaryTemplateHooks.ts'

/** The workspace's templates for a menu or a select that is searched and read page by page. */
export function useSummaryTemplateOptions(
  q: string,
  { enabled = true } = {},
): {
  templates: SummaryTemplate[]
  /** The first or a further page is on its way. */
  isPending: boolean
  /** False while the templates still belong to an earlier text. */
  settled: boolean
  onEndReached: () => void
} {
  const { t } = useLingui()
  const { id } = useWorkspace()
  const query = useSummaryTemplatesQuery(id, q ? { q } : undefined, { placeholderData: keepPreviousData, enabled })
  const { items, loadingMore, loadMore } = usePagedList(t`Couldn't load templates`, query)
  return {
    templates: items ?? [],
    isPending: query.isPending || loadingMore,
    settled: !query.isPlaceholderData,
    onEndReached: loadMore,
  }
}
