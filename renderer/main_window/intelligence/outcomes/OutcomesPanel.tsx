import { useLingui } from '@lingui/react/macro'
import type { Suggestion } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { SectionsNav } from '~/ui/sections-nav/SectionsNav.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { errorMessage } from '../../core/errors/errorMessage.ts'
import {
  groupSuggestions,
  hasSuggestions,
  type SuggestionGroup,
  type SuggestionGroupKind,
} from '../../core/vocabulary/suggestions.ts'
import { useEntityNotes } from '../notes/entityNotes.ts'
import { OutcomeGroup } from './OutcomeGroup.tsx'
import { OUTCOME_KINDS } from './outcomeKinds.ts'
import { SuggestionEntry } from './SuggestionEntry.tsx'

/** Everything that a meeting suggests to do, to be reviewed. */
export function OutcomesPanel() {
  const { t } = useLingui()
  const { data, error } = useEntityNotes().suggestionsQuery
  if (!data) {
    return error ? (
      <ErrorState fill title={t`Couldn't load outcomes`} description={errorMessage(t, error)} />
    ) : (
      <LoadingState fill label={t`Loading outcomes`} />
    )
  }
  if (data.total === 0) {
    return <EmptyState title={t`No outcomes`} description={t`Suggested tasks, projects, and contacts appear here.`} />
  }
  const groups = Object.entries(groupSuggestions(data)) as [SuggestionGroupKind, SuggestionGroup<Suggestion>][]
  const shown = groups
    .filter(([, section]) => hasSuggestions(section))
    .map(([kind, section]) => ({ id: OUTCOME_KINDS[kind].id, title: t(OUTCOME_KINDS[kind].title), section }))
  return (
    <Column gap="lg">
      <SectionsNav label={t`Sections`} items={shown.map(({ id, title }) => ({ id, label: title }))} />
      {shown.map((group) => (
        <OutcomeGroup
          key={group.id}
          {...group}
          renderRow={(suggestion) => <SuggestionEntry suggestion={suggestion} />}
        />
      ))}
    </Column>
  )
}
