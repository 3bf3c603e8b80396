/*
 * Builds a table out of divs with ARIA roles, where the grid template given to `Table` reaches the
 * rows through context. By the same context a long `TableBody` sends its row count back up, and
 * the body also handles keys and presses for the rows in it. `TableRow` turns its state into data
 * attributes that the selectors in look.ts match, and lets `joinTabStops` thin out the tab stops
 * of its controls. Rows and bodies throw when rendered outside a `Table`.
 */
import { Children, useEffect, useLayoutEffect, useRef, useState, type ComponentPropsWithRef } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import { enterList } from '../focus/enterList.ts'
import { moveAmongItems, openPressed } from '../focus/moveAmongItems.ts'
import { ListRows } from '../long-list/ListRows.tsx'
import { useRowInLongList } from '../long-list/rowContext.ts'
import { typographyStyles, type Styled } from '../scales.ts'
import { rowStyles, tableStyles } from './look.ts'
import { joinTabStops, leavePicker, showRowStart } from './rowKeys.ts'
import { TableContext, useTable } from './tableContext.ts'

type BlockProps = Styled<ComponentPropsWithRef<'div'>>

export type TableProps = BlockProps & {
  /** The grid template that all rows share, such as `minmax(0, 2fr) 120px 1fr`. */
  columns: string
}

export function Table({ columns, style, ...others }: TableProps) {
  const [rowCount, setRowCount] = useState<number>()
  return (
    <TableContext value={{ columns, setRowCount }}>
      <div
        role="table"
        aria-rowcount={rowCount}
        {...others}
        {...stylex.props(typographyStyles.body2, tableStyles.table, style)}
      />
    </TableContext>
  )
}

export function TableHeader({ style, ...others }: BlockProps) {
  // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- leads on from what is in it
  return <div role="rowgroup" onKeyDown={enterList} {...others} {...stylex.props(tableStyles.header, style)} />
}

export type TableBodyProps = BlockProps & {
  /** For lists of many hundreds of rows: draws only those in view. */
  long?: boolean
}

export function TableBody({ long = false, style, ref, children, ...others }: TableBodyProps) {
  // State and not a plain ref, so that `ListRows` renders again once the element exists. On the
  // first render it gets null.
  const [list, setList] = useState<HTMLElement | null>(null)
  const { setRowCount } = useTable()
  // The header's row counts too. Where all rows are there, they can be counted as they stand.
  const rowCount = long ? Children.toArray(children).length + 1 : undefined
  // A long body of 500 rows reports 501. The setter keeps its identity, so this runs again only
  // when the count changes, and undefined takes `aria-rowcount` off the table.
  useEffect(() => setRowCount(rowCount), [rowCount, setRowCount])
  // An `onKeyDown` or `onClick` in `others` replaces the one here, unlike in `TableRow`, where
  // `mergeProps` runs both. `leavePicker` listens in the capture phase, so it gets the arrow keys
  // before the picker button does.
  return useRender({
    ref: [ref ?? null, setList],
    props: {
      role: 'rowgroup',
      onKeyDownCapture: leavePicker,
      onKeyDown: moveAmongItems,
      onClick: openPressed,
      ...others,
      ...stylex.props(style),
      children: (
        <ListRows long={long} list={list}>
          {children}
        </ListRows>
      ),
    },
  })
}

export type TableRowProps = BlockProps & {
  selected?: boolean
  disabled?: boolean
  header?: boolean
  /** Squares the corners at the top or bottom. Selected neighbours join by themselves. */
  joinTop?: boolean
  joinBottom?: boolean
}

export function TableRow({
  selected = false,
  disabled = false,
  header = false,
  joinTop = false,
  joinBottom = false,
  style,
  ref,
  ...others
}: TableRowProps) {
  const { columns } = useTable()
  // Set only in a long list. Index 0 then becomes `aria-rowindex` 2, since ARIA counts from 1 and
  // the header is row 1.
  const place = useRowInLongList()
  const row = useRef<HTMLDivElement>(null)
  // Without a dependency list this runs after every render of the row, so controls that a later
  // render adds lose their tab stop too.
  useLayoutEffect(() => joinTabStops(row.current!))
  return useRender({
    ref: [ref ?? null, place?.ref ?? null, row],
    state: { selected, header, disabled },
    props: mergeProps<'div'>(
      {
        role: 'row',
        tabIndex: header || disabled ? undefined : 0,
        'aria-disabled': disabled || undefined,
        onKeyUp: showRowStart,
        ...(place && { 'aria-rowindex': place.index + 2, 'data-index': place.index }),
        ...stylex.props(
          rowStyles.row(columns),
          header ? rowStyles.header : rowStyles.body,
          !header && !disabled && rowStyles.enabled,
          selected && rowStyles.selected,
          joinTop && rowStyles.joinTop,
          joinBottom && rowStyles.joinBottom,
          style,
        ),
      },
      others,
    ),
  })
}

/** Shown in place of rows. */
export function TableEmpty({ style, ...others }: BlockProps) {
  return <div {...others} {...stylex.props(typographyStyles.body2, tableStyles.empty, style)} />
}
