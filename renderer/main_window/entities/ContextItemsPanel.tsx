import { useState, type ReactNode } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { ArrowLeftIcon } from '@phosphor-icons/react/ArrowLeft'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import type { ContextItem, Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'
import { ENTITY_KIND_LABELS, type LinkableEntityKind } from '../core/vocabulary/labels.ts'
import { ContextItemList } from './ContextItemList.tsx'
import { groupContextItems } from './contextItemGroups.ts'
import { contextItemEntityId } from './contextItems.ts'
import { ContextItemSearchList } from './ContextItemSearchList.tsx'

export interface ContextItemsPanelProps {
  workspaceId: Id
  items: readonly ContextItem[]
  title: string
  pickerTitle: string
  /** Never offered, beside the items themselves. */
  excludedIds?: readonly Id[]
  /** Without it nothing can be added. */
  onAdd?: (item: ContextItem) => void
  onRemove?: (item: ContextItem) => void
  linked?: boolean
  disabled?: boolean
  onLoadMore?: () => void
  isLoadingMore?: boolean
  kinds?: readonly LinkableEntityKind[]
}

/** What is linked to something, and in the same place the search for more. */
export function ContextItemsPanel(props: ContextItemsPanelProps) {
  const { workspaceId, items, pickerTitle, excludedIds = [], onAdd, disabled, kinds } = props
  const [picking, setPicking] = useState(false)
  if (!onAdd || (!picking && items.length > 0)) return <Overview {...props} onPick={() => setPicking(true)} />

  const add = (item: ContextItem) => {
    onAdd(item)
    setPicking(false)
  }
  return (
    <Column gap="xs">
      <PanelHeader>
        {items.length > 0 ? (
          <Button variant="ghost" size="sm" Icon={ArrowLeftIcon} onClick={() => setPicking(false)}>
            <Trans>Back</Trans>
          </Button>
        ) : (
          <Caption>{pickerTitle}</Caption>
        )}
      </PanelHeader>
      <ContextItemSearchList
        workspaceId={workspaceId}
        kinds={kinds}
        excludedIds={[...excludedIds, ...items.map(contextItemEntityId)]}
        onSelect={add}
        disabled={disabled}
        fixedHeight
      />
    </Column>
  )
}

function Overview({
  items,
  title,
  onAdd,
  onPick,
  onRemove,
  linked,
  disabled,
  onLoadMore,
  isLoadingMore,
  kinds,
}: ContextItemsPanelProps & { onPick: () => void }) {
  const { i18n } = useLingui()
  const [onlyKind] = kinds?.length === 1 ? kinds : []
  return (
    <Column gap="sm">
      <PanelHeader>
        <Caption>{onlyKind ? i18n._(ENTITY_KIND_LABELS[onlyKind]) : title}</Caption>
        {onAdd && (
          <Button variant="ghost" size="sm" Icon={PlusIcon} disabled={disabled} onClick={onPick}>
            <Trans>Add</Trans>
          </Button>
        )}
      </PanelHeader>
      {groupContextItems(items).map((group) => (
        <Column key={group.kind} gap="xs">
          {!onlyKind && <Caption>{i18n._(ENTITY_KIND_LABELS[group.kind])}</Caption>}
          <ContextItemList items={group.items} {...{ onRemove, linked, disabled }} />
        </Column>
      ))}
      {onLoadMore && (
        <Row justify="center">
          <Button variant="ghost" size="sm" loading={isLoadingMore} onClick={onLoadMore}>
            <Trans>Load more</Trans>
          </Button>
        </Row>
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

const styles = stylex.create({ header: { minHeight: sizes.controlSm } })
