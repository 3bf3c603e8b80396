/*
 * Renders what stands in a row: plain cells, cells that are links, and column headers that may
 * hold a sort button. Their children go through `CutText`, so bare text gets a span that can end
 * in an ellipsis, while elements pass as they are. Sorting is controlled from outside: the header
 * shows the `sorted` it is given and calls `onSort` on a press, without reordering anything
 * itself.
 */
import type { ComponentPropsWithRef } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import { ArrowDownIcon } from '@phosphor-icons/react/ArrowDown'
import { ArrowUpIcon } from '@phosphor-icons/react/ArrowUp'
import { CaretUpDownIcon } from '@phosphor-icons/react/CaretUpDown'
import * as stylex from '@stylexjs/stylex'
import { iconSizeStyles, justifyContentStyles, typographyStyles, type Styled } from '../scales.ts'
import { CutText } from '../text/CutText.tsx'
import { cellStyles } from './look.ts'
import { useTable } from './tableContext.ts'

type Align = 'start' | 'center' | 'end'

export type TableCellProps = Styled<ComponentPropsWithRef<'div'>> & { align?: Align }

export function TableCell({ align = 'start', style, children, ...others }: TableCellProps) {
  return (
    <div role="cell" {...others} {...stylex.props(cellStyles.cell, justifyContentStyles[align], style)}>
      <CutText>{children}</CutText>
    </div>
  )
}

export type TableCellLinkProps = Styled<useRender.ComponentProps<'a'>>

/** Makes the whole cell a link. `render` takes the router's. */
export function TableCellLink({ render, style, ref, children, ...others }: TableCellLinkProps) {
  // With an `href`, the link loses its own tab stop in an enabled row, because `joinTabStops` sets
  // it to -1 unless it has `data-tab-stop`.
  return useRender({
    defaultTagName: 'a',
    render,
    ref,
    props: mergeProps<'a'>(
      { ...stylex.props(cellStyles.cell, cellStyles.link, style), children: <CutText>{children}</CutText> },
      others,
    ),
  })
}

export type TableColumnHeaderProps = TableCellProps & {
  sortable?: boolean
  sorted?: 'asc' | 'desc' | null
  onSort?: () => void
}

/**
 * `aria-sort` takes the whole words, not the short forms.
 */
const SORT_LABELS = { asc: 'ascending', desc: 'descending' } as const
const SORT_ICONS = { asc: ArrowUpIcon, desc: ArrowDownIcon }

export function TableColumnHeader({
  align = 'start',
  sortable = false,
  sorted = null,
  onSort,
  style,
  children,
  ...others
}: TableColumnHeaderProps) {
  // Called for its check alone: it throws when the header stands outside a `Table`.
  useTable()
  // Unsorted columns get the double caret. It is drawn only inside the sort button, so a column
  // with `sorted` but not `sortable` has `aria-sort` and no icon.
  const SortIcon = sorted ? SORT_ICONS[sorted] : CaretUpDownIcon
  return (
    <div
      role="columnheader"
      aria-sort={sorted ? SORT_LABELS[sorted] : sortable ? 'none' : undefined}
      {...others}
      {...stylex.props(
        typographyStyles.label3,
        cellStyles.cell,
        cellStyles.columnHeader,
        justifyContentStyles[align],
        style,
      )}
    >
      {sortable ? (
        <button type="button" onClick={onSort} {...stylex.props(typographyStyles.label3, cellStyles.sort)}>
          <CutText>{children}</CutText>
          <SortIcon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
        </button>
      ) : (
        <CutText>{children}</CutText>
      )}
    </div>
  )
}
