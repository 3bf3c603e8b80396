/*
 * Draws the box that chart tooltips share: an optional title, one line per item with an optional
 * swatch and value, and then free content. It does no formatting and picks nothing out, so callers
 * pass finished text in the order it should appear. The box ignores the pointer, which keeps it
 * from taking the hover away from the chart beneath.
 */
import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles } from '~/ui/scales.ts'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { LegendSwatch } from './ChartLegend.tsx'

export interface ChartTooltipItem {
  id: string
  label: ReactNode
  /**
   * Left out when undefined, null or an empty string. A 0 is still shown.
   */
  value?: ReactNode
  /**
   * Without a colour the line has no swatch and its label starts at the edge.
   */
  color?: string
}

export interface ChartTooltipPanelProps {
  /**
   * Only undefined drops the title line, so null would leave an empty one.
   */
  title?: ReactNode
  items: readonly ChartTooltipItem[]
  children?: ReactNode
}

/** Floats beside the pointer. */
export const ChartTooltipPanel = ({ title, items, children }: ChartTooltipPanelProps) => (
  <div {...stylex.props(typographyStyles.body3, styles.panel)}>
    {title !== undefined && <div {...stylex.props(typographyStyles.label3, styles.title)}>{title}</div>}
    {items.map(({ id, label, value, color }) => (
      <div key={id} {...stylex.props(styles.row)}>
        {color && <LegendSwatch color={color} />}
        <span {...stylex.props(styles.label)}>{label}</span>
        {value !== undefined && value !== null && value !== '' && (
          <span {...stylex.props(typographyStyles.label3, styles.value)}>{value}</span>
        )}
      </div>
    ))}
    {children}
  </div>
)

const styles = stylex.create({
  panel: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xs,
    boxSizing: 'border-box',
    minWidth: 160,
    maxWidth: 280,
    paddingBlock: spacing.md,
    paddingInline: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.lg,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowMd,
    pointerEvents: 'none',
  },
  title: { color: colors.textPrimary, overflowWrap: 'anywhere' },
  row: { display: 'flex', alignItems: 'center', gap: spacing.md },
  label: {
    flexGrow: 1,
    minWidth: 0,
    overflow: 'hidden',
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
    color: colors.textSecondary,
  },
  value: { flexShrink: 0, color: colors.textPrimary, fontVariantNumeric: 'tabular-nums' },
})
