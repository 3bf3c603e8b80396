/*
 * Shows the hits of all kinds on one page, with a section for each kind that has some. The text
 * comes from the address, `useWorkspaceSearch` asks for the hits, and the answer's groups are
 * drawn through a table with one renderer for each kind. That table also gives the list of kinds,
 * so it decides both which sections can appear and in what order. Until there is data, the page
 * shows that it is loading or that it failed.
 */
import type { ReactElement, ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { WorkspaceSearchResult } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { CompanySearchResults, ContactSearchResults } from '../../directory/DirectorySearchHits.tsx'
import { FileSearchHits } from '../../library/FileSearchHits.tsx'
import { ProjectSearchHits } from '../../projects/ProjectSearchHits.tsx'
import { RecordingSearchHitList } from '../../recordings/RecordingSearchHitList.tsx'
import { TaskSearchHits } from '../../tasks/TaskSearchHits.tsx'
import { SearchEmptyState, SearchResultsLayout } from '../SearchResults.tsx'
import { SEARCH_SCOPE_LABELS, searchPath } from '../searchScopes.ts'
import { useSearchFilterState } from '../useSearchFilterState.ts'
import { useWorkspaceSearch } from '../useWorkspaceSearch.ts'

type Groups = WorkspaceSearchResult['groups']

/** In the order of the page. */
const HIT_LISTS: { [Kind in keyof Groups]: (items: Groups[Kind]['items']) => ReactNode } = {
  // The mapped type wants an entry for each kind in the answer, so a kind added to the API type
  // fails to compile here until it has a list.
  tasks: (hits) => <TaskSearchHits hits={hits} />,
  projects: (hits) => <ProjectSearchHits hits={hits} />,
  recordings: (hits) => <RecordingSearchHitList hits={hits} />,
  contacts: (hits) => <ContactSearchResults hits={hits} />,
  companies: (hits) => <CompanySearchResults hits={hits} />,
  files: (hits) => <FileSearchHits hits={hits} />,
}
/**
 * String keys come in the order they are written, so moving an entry above moves its section.
 * `Object.keys` returns `string[]`, hence the cast.
 */
const KINDS = Object.keys(HIT_LISTS) as (keyof Groups)[]

/**
 * The type parameter ties a renderer to its own items. With a plain union, TypeScript couldn't
 * tell that both lookups concern the same kind.
 */
const renderHits = <Kind extends keyof Groups>(groups: Groups, kind: Kind) => HIT_LISTS[kind](groups[kind].items)

/** The best hits of every kind, each with a way to all of them. */
export function WorkspaceSearchPage() {
  const { t } = useLingui()
  const { id, url_key } = useWorkspace()
  const { query } = useSearchFilterState()
  const { data, error } = useWorkspaceSearch(id, { q: query })
  // An error counts only while there is no data; with both at hand, the results are shown.
  if (!data) {
    return error ? (
      <PageErrorState title={t`Couldn't load results`} error={error} />
    ) : (
      <PageLoadingState label={t`Searching`} />
    )
  }
  const { groups } = data
  // A single company is enough to go on to the sections, even if the other totals are 0.
  if (KINDS.every((kind) => groups[kind].total === 0)) return <SearchEmptyState />
  return (
    <SearchResultsLayout>
      {KINDS.filter((kind) => groups[kind].items.length > 0).map((kind) => (
        <SearchSection
          key={kind}
          title={t(SEARCH_SCOPE_LABELS[kind])}
          total={groups[kind].total}
          viewAllLink={
            groups[kind].has_next && (
              <AppLink href={`${searchPath(url_key, kind, '')}?q=${encodeURIComponent(query)}`} />
            )
          }
        >
          {renderHits(groups, kind)}
        </SearchSection>
      ))}
    </SearchResultsLayout>
  )
}

export { WorkspaceSearchPage as component }

interface SearchSectionProps {
  title: string
  total: number
  /**
   * `false` when the group has no further hits, and then the header goes without a link.
   */
  viewAllLink: ReactElement | false
  children: ReactNode
}

/**
 * The title serves as heading and as the accessible name of the section, which makes it a region
 * that can be found by name.
 */
function SearchSection({ title, total, viewAllLink, children }: SearchSectionProps) {
  const { t } = useLingui()
  return (
    <section aria-label={title} {...stylex.props(styles.section)}>
      <div {...stylex.props(styles.header)}>
        <Text as="h2" variant="label2" color="textPrimary" style={styles.title}>
          {title}
        </Text>
        <Text variant="body2" color="textTertiary">
          {total}
        </Text>
        {viewAllLink && (
          <Button variant="link" size="sm" nativeButton={false} render={viewAllLink} style={styles.link}>
            {t`View all`}
          </Button>
        )}
      </div>
      {children}
    </section>
  )
}

/**
 * The automatic margin pushes the link to the far end of the header.
 */
const styles = stylex.create({
  section: { display: 'flex', flexDirection: 'column', gap: spacing.sm },
  header: { display: 'flex', alignItems: 'center', gap: spacing.sm, minHeight: 28 },
  title: { margin: 0 },
  link: { marginInlineStart: 'auto' },
})
