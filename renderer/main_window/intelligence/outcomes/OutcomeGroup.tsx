import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Suggestion } from '~/api/index.ts'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from '~/ui/collapsible/Collapsible.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { suggestionGroupCount, type SuggestionGroup } from '../../core/vocabulary/suggestions.ts'

export interface OutcomeGroupProps<Kind extends Suggestion> {
  id: string
  title: string
  section: SuggestionGroup<Kind>
  renderRow: (suggestion: Kind) => ReactNode
}

/** All suggestions of one kind: what was applied, then what is still proposed. */
export function OutcomeGroup<Kind extends Suggestion>({ id, title, section, renderRow }: OutcomeGroupProps<Kind>) {
  const { t } = useLingui()
  const rowsOf = (suggestions: Kind[]) =>
    suggestions.map((suggestion) => <div key={suggestion.id}>{renderRow(suggestion)}</div>)
  const proposed = [...section.suggested, ...section.dismissed]
  return (
    <Collapsible id={id} defaultOpen style={styles.group}>
      <CollapsibleTrigger>
        {title}{' '}
        <Text variant="body2" color="textTertiary">
          {suggestionGroupCount(section)}
        </Text>
      </CollapsibleTrigger>
      <CollapsiblePanel flush>
        <Column gap="xs">
          {rowsOf(section.applied)}
          {proposed.length > 0 && (
            <Text variant="label3" color="textTertiary">
              {t`Suggested`}
            </Text>
          )}
          {rowsOf(proposed)}
        </Column>
      </CollapsiblePanel>
    </Collapsible>
  )
}

const styles = stylex.create({ group: { scrollMarginTop: 20 } })
