/*
 * Shows the suggestions of the current entity, grouped by kind, below a navigation bar with one
 * item for each group. The suggestions query comes from the entity notes context, and its loading,
 * failed and empty states are settled before any grouping. OUTCOME_KINDS then supplies the id,
 * title and row component for each kind.
 */
import { useLingui } from '@lingui/react/macro'
import { Column } from '~/ui/layout/Column.tsx'
import { SectionsNav } from '~/ui/sections-nav/SectionsNav.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import {
  groupSuggestions,
  hasSuggestions,
  type SuggestionGroup,
  type SuggestionGroupKind,
} from '../../core/vocabulary/suggestions.ts'
import { useEntityNotes } from '../notes/entityNotes.ts'
import { OutcomeGroup } from './OutcomeGroup.tsx'
import { OUTCOME_KINDS, type SuggestionOf } from './outcomeKinds.ts'

/** Everything that a meeting suggests to do, to be reviewed. */
export function OutcomesPanel() {
  const { t } = useLingui()
  const { data, error } = useEntityNotes().suggestionsQuery
  // Data is tested before the error, so a failed refetch leaves the earlier outcomes on screen.
  if (!data) {
    return error ? (
      <LoadErrorState fill title={t`Couldn't load outcomes`} error={error} />
    ) : (
      <LoadingState fill label={t`Loading outcomes`} />
    )
  }
  if (data.total === 0) {
    return <EmptyState title={t`No outcomes`} description={t`Suggested tasks, projects, and contacts appear here.`} />
  }
  const groups = groupSuggestions(data)
  // The key order of OUTCOME_KINDS sets the order of both the navigation and the groups. Kinds
  // without suggestions drop out of both.
  const kinds = (Object.keys(OUTCOME_KINDS) as SuggestionGroupKind[]).filter((kind) => hasSuggestions(groups[kind]))
  const sections = kinds.map((kind) => ({ id: OUTCOME_KINDS[kind].id, label: t(OUTCOME_KINDS[kind].title) }))
  return (
    <Column gap="lg">
      <SectionsNav label={t`Sections`} items={sections} />
      {kinds.map((kind) => (
        <KindGroup key={kind} kind={kind} section={groups[kind]} />
      ))}
    </Column>
  )
}

/**
 * The type parameter ties a section to its kind, so that Entry is given suggestions of the type it
 * expects.
 */
function KindGroup<Kind extends SuggestionGroupKind>({
  kind,
  section,
}: {
  kind: Kind
  section: SuggestionGroup<SuggestionOf<Kind>>
}) {
  const { t } = useLingui()
  const { id, title, Entry } = OUTCOME_KINDS[kind]
  return (
    <OutcomeGroup
      id={id}
      title={t(title)}
      section={section}
      renderRow={(suggestion) => <Entry suggestion={suggestion} />}
    />
  )
}
