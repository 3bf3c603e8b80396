/*
 * Draws what stands around the search results: a text field, one tab for each scope, the filter
 * menu, and an outlet for the page of the scope in view. The text exists twice: `draft` is what
 * stands in the field, and `query` is what the address holds. Enter, the clear button, a click in
 * the filter area or a change of tab carries text over to the address, while typing alone doesn't.
 * The scope is read from the path, so a tab changes by navigation and not through state kept here.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { Outlet, useNavigate } from '@tanstack/react-router'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import * as stylex from '@stylexjs/stylex'
import {
  AppLayoutToolbar,
  AppLayoutToolbarLeading,
  AppLayoutToolbarTrailing,
} from '~/ui/app-layout/AppLayoutHeader.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Tab, Tabs, TabsList, TabsPanel } from '~/ui/tabs/Tabs.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useAnalytics } from '../../core/analytics/useAnalytics.ts'
import { AppPage } from '../../core/page/AppPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { moveThroughResults } from '../moveThroughResults.ts'
import { SEARCH_SCOPE_LABELS, SEARCH_SCOPES, searchPath, useSearchScope, type SearchScope } from '../searchScopes.ts'
import { useSearchFilterState } from '../useSearchFilterState.ts'
import { SearchFilterMenu } from './SearchFilterMenu.tsx'

/** What all searches share: the text, the kinds, and the filters of the kind in view. */
export function SearchRouteLayout() {
  const { t } = useLingui()
  const navigate = useNavigate()
  const { url_key } = useWorkspace()
  const scope = useSearchScope()
  const { query, setQuery } = useSearchFilterState()
  // The address gives only the first value; after that the field changes by typing and clearing.
  const [draft, setDraft] = useState(query)
  // Whoever goes on to another kind or to the filters means what stands in the field by then.
  const choose = (next: SearchScope) => void navigate({ href: searchPath(url_key, next, draft.trim()), replace: true })
  // The tabs follow the path: a choice navigates, and the new scope comes back through
  // `useSearchScope`. The key handler sits on the outermost element so that keys pressed in the
  // field and in the results both bubble up to it.
  return (
    <Tabs value={scope} onValueChange={choose} onKeyDown={moveThroughResults} style={styles.page}>
      <AppPage
        title={t`Search`}
        toolbar={
          <>
            <SearchForm draft={draft} onDraftChange={setDraft} />
            <AppLayoutToolbar>
              <AppLayoutToolbarLeading>
                {/* Each of them is a page of its own, which an arrow key alone shouldn't open. */}
                <TabsList appearance="pill" activateOnFocus={false} aria-label={t`Search`}>
                  {SEARCH_SCOPES.map((each) => (
                    <Tab key={each} value={each}>
                      {t(SEARCH_SCOPE_LABELS[each])}
                    </Tab>
                  ))}
                </TabsList>
              </AppLayoutToolbarLeading>
              <AppLayoutToolbarTrailing onClick={() => setQuery(draft.trim())}>
                <SearchFilterMenu scope={scope} />
              </AppLayoutToolbarTrailing>
            </AppLayoutToolbar>
          </>
        }
      >
        <TabsPanel value={scope} style={styles.results}>
          <Outlet />
        </TabsPanel>
      </AppPage>
    </Tabs>
  )
}

export { SearchRouteLayout as component }

interface SearchFormProps {
  /**
   * Owned by the layout, since the tabs and the filter area need the text as well.
   */
  draft: string
  onDraftChange: (draft: string) => void
}

/** Nothing searches while the user types. */
function SearchForm({ draft, onDraftChange }: SearchFormProps) {
  const { t } = useLingui()
  const { capture } = useAnalytics()
  const scope = useSearchScope()
  const { query, setQuery } = useSearchFilterState()
  const submit = () => {
    const text = draft.trim()
    setQuery(text)
    // The text itself isn't captured, only its trimmed length: ` clinic ` is reported as 6.
    capture('search:query_submit', { search_scope: scope, query_length: text.length })
  }
  return (
    <form
      role="search"
      onSubmit={(event) => {
        // Otherwise the browser would submit the form itself and load the page anew.
        event.preventDefault()
        submit()
      }}
      {...stylex.props(styles.form)}
    >
      <TextInput
        // eslint-disable-next-line jsx-a11y/no-autofocus
        autoFocus
        size="lg"
        type="search"
        Icon={MagnifyingGlassIcon}
        aria-label={t`Search`}
        placeholder={t`Search`}
        value={draft}
        onValueChange={onDraftChange}
        clearable
        onClear={() => setQuery('')}
        onKeyDown={(event) => {
          // `query` is trimmed, so the draft is compared trimmed too: `clinic ` counts as
          // unchanged, and the key goes on to `moveThroughResults`.
          if (event.key !== 'ArrowDown' || draft.trim() === query) return
          // What is listed still belongs to another text.
          event.preventDefault()
          // The focus stays in the field. Once the address holds the new text, another press of
          // the key passes the check above.
          submit()
        }}
      />
    </form>
  )
}

const styles = stylex.create({
  page: { display: 'flex', flexDirection: 'column', flexGrow: 1, minHeight: 0 },
  form: { paddingTop: spacing.md, paddingInline: spacing.lg },
  results: { display: 'flex', flexDirection: 'column', flexGrow: 1, paddingTop: 0 },
})
