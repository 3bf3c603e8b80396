/*
 * Lays out the numbers of a breakdown as a grid with one line per group, one column per segment,
 * and totals along the right and the bottom. Each count is looked up in its row by the segment's
 * id, and a row total, a column total and the grand total all go through the same two helpers, so
 * they add up to each other. The header, the first column and the totals line are sticky, since
 * the surrounding box scrolls in both directions.
 */
import type { ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles } from '~/ui/scales.ts'
import { Table, TableBody, TableHeader, TableRow } from '~/ui/table/Table.tsx'
import { TableCell, TableColumnHeader } from '~/ui/table/TableCell.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import type { BreakdownRow } from './breakdown.ts'
import { LegendSwatch } from './ChartLegend.tsx'
import { formatReportNumber, formatReportValue, toReportNumber } from './reportFormats.ts'

export interface BreakdownTableRow {
  row: BreakdownRow
  icon?: ReactNode
}

/**
 * The id is the key under which each row holds its count for this segment, so it has to match the
 * keys of the rows.
 */
export interface BreakdownTableSegment {
  id: string
  label: string
  color: string
  icon?: ReactNode
}

export interface BreakdownTableProps {
  rows: readonly BreakdownTableRow[]
  segments: readonly BreakdownTableSegment[]
  /** What the rows are groups of. */
  groupLabel: string
}

/**
 * Turns a missing or unreadable count into 0, because a single NaN would spoil every sum it
 * enters.
 */
const countOf = (value: unknown) => {
  const number = toReportNumber(value)
  return Number.isFinite(number) ? number : 0
}
const sumOf = <Item,>(items: readonly Item[], count: (item: Item) => number) =>
  items.reduce((sum, item) => sum + count(item), 0)

/** The figures behind the chart. */
export function BreakdownTable({ rows, segments, groupLabel }: BreakdownTableProps) {
  if (rows.length === 0) return null
  // Sums one row across the given segments only, so a count stored under another key does not show
  // up in the total.
  const totalOf = ({ row }: BreakdownTableRow) => sumOf(segments, ({ id }) => countOf(row[id]))
  const columns = ['minmax(120px, 1.6fr)', ...segments.map(() => 'minmax(64px, 1fr)'), 'minmax(72px, 0.8fr)']
  // The same minimums as in the column template, plus 12 for each gap between neighbouring columns
  // and a fixed 16. Three segments give 120 + 192 + 72 + 48 + 16 = 448. A change to the minimums
  // above must be repeated here.
  const width = 120 + 64 * segments.length + 72 + 12 * (segments.length + 1) + 16
  return (
    <div {...stylex.props(styles.box)}>
      <Table columns={columns.join(' ')} style={[typographyStyles.body3, styles.table(width)]}>
        <TableHeader style={styles.header}>
          <TableRow header style={styles.row}>
            <TableColumnHeader style={[typographyStyles.caption, styles.group]}>{groupLabel}</TableColumnHeader>
            {segments.map(({ id, label, color, icon }) => (
              <TableColumnHeader key={id} align="end" style={[typographyStyles.caption, styles.cut]}>
                <LegendSwatch shape="square" color={color} />
                {icon}
                {label}
              </TableColumnHeader>
            ))}
            <TableColumnHeader align="end" style={typographyStyles.caption}>
              <Trans>Total</Trans>
            </TableColumnHeader>
          </TableRow>
        </TableHeader>
        <TableBody>
          {rows.map((group) => (
            <TableRow key={group.row.id} tabIndex={undefined} style={styles.row}>
              <TableCell style={[typographyStyles.label3, styles.group]}>
                {group.icon}
                {group.row.label}
              </TableCell>
              {segments.map(({ id }) => (
                <TableCell key={id} align="end">
                  {formatReportValue(group.row[id])}
                </TableCell>
              ))}
              <TableCell align="end">{formatReportNumber(totalOf(group))}</TableCell>
            </TableRow>
          ))}
          <TableRow tabIndex={undefined} style={[typographyStyles.label3, styles.total]}>
            <TableCell style={styles.group}>
              <Trans>Total</Trans>
            </TableCell>
            {segments.map(({ id }) => (
              <TableCell key={id} align="end">
                {formatReportNumber(sumOf(rows, ({ row }) => countOf(row[id])))}
              </TableCell>
            ))}
            <TableCell align="end">{formatReportNumber(sumOf(rows, totalOf))}</TableCell>
          </TableRow>
        </TableBody>
      </Table>
    </div>
  )
}

const styles = stylex.create({
  box: { maxHeight: 320, overflow: 'auto' },
  // A function because the width depends on the number of segments. In a narrower box the table
  // keeps this width and scrolls sideways instead of squeezing its columns. Digits of equal width
  // keep the figures aligned.
  table: (minWidth: number) => ({ minWidth, fontVariantNumeric: 'tabular-nums' }),
  header: { position: 'sticky', top: 0, zIndex: 1, backgroundColor: colors.bgBase },
  cut: { overflow: 'hidden' },
  row: { backgroundColor: { default: colors.bgBase, ':hover': colors.bgSurfaceHover } },
  /** Stays in sight beside many segments. */
  group: {
    position: 'sticky',
    left: 0,
    marginInlineStart: `calc(-1 * ${spacing.md})`,
    paddingInlineStart: spacing.md,
    backgroundColor: 'inherit',
  },
  total: {
    position: 'sticky',
    bottom: 0,
    marginBlockStart: spacing.xs,
    borderRadius: 0,
    borderTopWidth: 1,
    borderTopStyle: 'solid',
    borderTopColor: colors.borderSubtle,
    backgroundColor: colors.bgBase,
  },
})
