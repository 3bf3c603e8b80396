/*
 * Shows the collapsible in its two variants, with and without the panel's own spacing, and without
 * a chevron. None of them is controlled, so each opens and closes by itself.
 */
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from './Collapsible.tsx'

const content = 'Linh prepares the budget. Minh asks the suppliers for their prices until Friday.'

/**
 * In the first story only the section at index 0 starts open, so both positions of the chevron are
 * seen at once. The sections are independent: opening one doesn't close the other.
 */
export const stories: Stories = {
  Default: () => (
    <Column style={null} gap="xs">
      {['Next steps', 'Open questions'].map((title, index) => (
        <Collapsible key={title} defaultOpen={index === 0}>
          <CollapsibleTrigger>{title}</CollapsibleTrigger>
          <CollapsiblePanel>{content}</CollapsiblePanel>
        </Collapsible>
      ))}
    </Column>
  ),
  'Inline, flush': () => (
    <Collapsible>
      <CollapsibleTrigger variant="inline">Nested items</CollapsibleTrigger>
      <CollapsiblePanel flush>{content}</CollapsiblePanel>
    </Collapsible>
  ),
  'Without chevron': () => (
    <Collapsible>
      <CollapsibleTrigger variant="inline" hideChevron>
        Show more
      </CollapsibleTrigger>
      <CollapsiblePanel>{content}</CollapsiblePanel>
    </Collapsible>
  ),
}
