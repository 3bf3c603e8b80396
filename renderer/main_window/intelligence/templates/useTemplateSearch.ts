/*
 * Holds the search text and filters of the template list and turns them into a paged query. The
 * text is debounced before it reaches the query, and the previous results stay visible while new
 * ones load.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { keepPreviousData } from '@tanstack/react-query'
import type { Language, SummaryTemplateCategory } from '~/api/index.ts'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { isFoundFor } from '../../core/page/isFoundFor.ts'
import { useDebouncedValue } from '../../core/useDebouncedValue.ts'
import { useSummaryTemplatesQuery } from './summaryTemplateHooks.ts'
import { SUMMARY_TEMPLATE_LANGUAGES } from './summaryTemplateVocabulary.ts'

/** The workspace's templates, or those that a search finds. The filters count only while there is one. */
export function useTemplateSearch() {
  const { t } = useLingui()
  const workspace = useWorkspace()
  const [text, setText] = useState('')
  // Starts with the workspace's language if it can be chosen here, and otherwise with no language
  // filter.
  const [language, setLanguage] = useState<Language | null>(() =>
    SUMMARY_TEMPLATE_LANGUAGES.includes(workspace.language) ? workspace.language : null,
  )
  const [category, setCategory] = useState<SummaryTemplateCategory | null>(null)
  // Trimmed, so that spaces alone don't count as a search.
  const q = useDebouncedValue(text).trim()
  const isSearching = q !== ''

  const query = useSummaryTemplatesQuery(
    workspace.id,
    isSearching ? { q, language: language ?? undefined, category: category ?? undefined } : undefined,
    { placeholderData: keepPreviousData },
  )
  const list = usePagedList(t`Couldn't load templates`, query)
  // A preselected language counts too: with no category chosen the count starts at 1.
  const filterCount = Number(language !== null) + Number(category !== null)
  return {
    text,
    setText,
    isSearching,
    /** Whether the list is what the text stands for. */
    isFound: isFoundFor(text, q, query),
    language,
    setLanguage,
    category,
    setCategory,
    filterCount,
    // Null means no filter, so this doesn't go back to the workspace's language.
    clearFilters: () => {
      setLanguage(null)
      setCategory(null)
    },
    list,
  }
}
