/*
 * Draws items under one heading per week, each with its label and a count. It knows nothing of
 * what the items are: the caller supplies the date, the count text and the row.
 */
import { Fragment, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { formatGroupRangeLabel, groupItemsByWeek } from '~/ui/format/date.ts'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'

export interface WeekGroupedListProps<Item> {
  items: Item[]
  dateOf: (item: Item) => Date
  direction: 'asc' | 'desc'
  renderCount: (count: number) => ReactNode
  renderItem: (item: Item) => ReactNode
}

/**
 * The `id` is required for the row keys. Weeks are keyed by their start time, so a group keeps its
 * identity when further items join it.
 */
export function WeekGroupedList<Item extends { id: string }>({
  items,
  dateOf,
  direction,
  renderCount,
  renderItem,
}: WeekGroupedListProps<Item>) {
  const { t, i18n } = useLingui()
  return (
    <Column gap="xl3">
      {groupItemsByWeek(items, dateOf, direction).map((week) => {
        // Used twice, as the visible heading and as the group's accessible name. The count beside
        // it covers only the items passed in, so it can grow as a paged list loads more.
        const label = formatGroupRangeLabel(week, i18n, t`This week`)
        return (
          <Column key={week.startTime.getTime()} role="group" aria-label={label} gap="md">
            <Row align="baseline" justify="between" gap="md">
              <Text as="h2" variant="label2" color="textSecondary">
                {label}
              </Text>
              <Text variant="body3" color="textTertiary">
                {renderCount(week.items.length)}
              </Text>
            </Row>
            <ItemGroup>
              {week.items.map((item) => (
                <Fragment key={item.id}>{renderItem(item)}</Fragment>
              ))}
            </ItemGroup>
          </Column>
        )
      })}
    </Column>
  )
}
