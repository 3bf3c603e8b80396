import { useState, type ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import { ArrowLeftIcon } from '@phosphor-icons/react/ArrowLeft'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes, spacing } from '~/ui/tokens.stylex'
import { SearchOpener } from './SearchOpener.tsx'

export interface LinksPanelProps {
  title: string
  pickerTitle: string
  addLabel: string
  /** Those of one kind together; none of them is empty. */
  groups: { key: string; label?: string; list: ReactNode }[]
  /** Finds more, and calls `onPicked` once something is chosen. Without it nothing can be added. */
  renderPicker?: (onPicked: () => void) => ReactNode
  onLoadMore?: () => void
  isLoadingMore?: boolean
  /** For a popover: a long list scrolls below the heading. */
  scrolls?: boolean
}

/** What is linked to something, and in the same place the search for more. */
export function LinksPanel(props: LinksPanelProps) {
  const { title, pickerTitle, addLabel, groups, renderPicker, onLoadMore, isLoadingMore, scrolls } = props
  const [view, setView] = useState<'search' | 'list' | 'added'>('list')
  // What was added may still be on its way into an empty list.
  if (renderPicker && (view === 'search' || (view === 'list' && groups.length === 0))) {
    return (
      <Column gap="xs">
        <PanelHeader>
          {groups.length > 0 ? (
            <Button variant="ghost" size="sm" Icon={ArrowLeftIcon} onClick={() => setView('list')}>
              <Trans>Back</Trans>
            </Button>
          ) : (
            <Caption>{pickerTitle}</Caption>
          )}
        </PanelHeader>
        {renderPicker(() => setView('added'))}
      </Column>
    )
  }
  const lists = (
    <>
      {groups.map(({ key, label, list }) => (
        <Column key={key} gap="xs">
          {label && <Caption>{label}</Caption>}
          {list}
        </Column>
      ))}
      {onLoadMore && (
        <Row justify="center">
          <Button variant="ghost" size="sm" loading={isLoadingMore} onClick={onLoadMore}>
            <Trans>Load more</Trans>
          </Button>
        </Row>
      )}
    </>
  )
  return (
    <Column gap="sm">
      <PanelHeader>
        <Caption>{title}</Caption>
        {renderPicker && (
          // eslint-disable-next-line jsx-a11y/no-autofocus
          <SearchOpener size="sm" autoFocus={view === 'added'} onOpen={() => setView('search')}>
            {addLabel}
          </SearchOpener>
        )}
      </PanelHeader>
      {scrolls ? (
        <ScrollArea style={styles.scroller}>
          <Column gap="sm" paddingInlineEnd="lg">
            {lists}
          </Column>
        </ScrollArea>
      ) : (
        lists
      )}
    </Column>
  )
}

const PanelHeader = ({ children }: { children: ReactNode }) => (
  <Row align="center" justify="between" gap="md" style={styles.header}>
    {children}
  </Row>
)

const Caption = ({ children }: { children: ReactNode }) => (
  <Text variant="label3" color="textTertiary">
    {children}
  </Text>
)

const styles = stylex.create({
  header: { minHeight: sizes.controlSm },
  // The scrollbar stands beside the buttons, in the popover's own margin.
  scroller: { maxHeight: 360, marginInlineEnd: `calc(-1 * ${spacing.md})` },
})
