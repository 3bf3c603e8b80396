/*
 * Renders one collapsible section of suggestions, open at first, with the total beside its title.
 * The applied ones come first, and the rest follow under a "Suggested" label. How a row looks is
 * left to the caller's renderRow, so the same section serves every kind of suggestion.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Suggestion } from '~/api/index.ts'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from '~/ui/collapsible/Collapsible.tsx'
import { moveAmongItems, openPressed } from '~/ui/focus/moveAmongItems.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { suggestionGroupCount, type SuggestionGroup } from '../../core/vocabulary/suggestions.ts'

export interface OutcomeGroupProps<Kind extends Suggestion> {
  /**
   * OutcomesPanel gives the same value to the matching SectionsNav item, so the two must not drift
   * apart.
   */
  id: string
  title: string
  section: SuggestionGroup<Kind>
  renderRow: (suggestion: Kind) => ReactNode
}

/** All suggestions of one kind: what was applied, then what is still proposed. */
export function OutcomeGroup<Kind extends Suggestion>({ id, title, section, renderRow }: OutcomeGroupProps<Kind>) {
  const { t } = useLingui()
  // An empty array yields false, which React draws as nothing, so no empty list is announced.
  const listOf = (suggestions: Kind[]) =>
    suggestions.length > 0 && (
      <Column role="list" onKeyDown={moveAmongItems} onClick={openPressed}>
        {suggestions.map((suggestion) => (
          <div key={suggestion.id} role="listitem">
            {renderRow(suggestion)}
          </div>
        ))}
      </Column>
    )
  // Dismissed ones stay visible, after the open ones: two suggested and one dismissed make three
  // rows under one label, which appears even when only dismissed ones are left.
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
          {listOf(section.applied)}
          {proposed.length > 0 && (
            <Text variant="label3" color="textTertiary" style={styles.label}>
              {t`Suggested`}
            </Text>
          )}
          {listOf(proposed)}
        </Column>
      </CollapsiblePanel>
    </Collapsible>
  )
}

const styles = stylex.create({
  group: { scrollMarginTop: 20 },
  // As far in as the group's title.
  label: { paddingInline: spacing.md, paddingTop: spacing.xs },
})
