/*
 * Draws the key of a chart as a wrapping, centred list, and supplies the small colour mark that
 * tables and tooltips use as well. Whatever an item holds besides its id and label is handed on to
 * the mark, which picks its own form.
 */
import * as stylex from '@stylexjs/stylex'
import { typographyStyles } from '~/ui/scales.ts'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import type { LegendItem } from './chart.ts'

export function ChartLegend({ items, outlined = false }: { items: readonly LegendItem[]; outlined?: boolean }) {
  // An empty list would still take up space in the layout around it.
  if (items.length === 0) return null
  return (
    <ul {...stylex.props(typographyStyles.body3, styles.legend)}>
      {items.map(({ id, label, ...look }) => (
        <li key={id} {...stylex.props(styles.item, outlined && styles.outlined)}>
          <LegendSwatch {...look} />
          {label}
        </li>
      ))}
    </ul>
  )
}

/**
 * Both line shapes are drawn alike, and the dashes come solely from strokeDasharray. The marks are
 * hidden from screen readers, as the label beside them carries the meaning.
 */
export function LegendSwatch({ shape = 'dot', color, strokeDasharray }: Omit<LegendItem, 'id' | 'label'>) {
  if (shape === 'line' || shape === 'line-dashed') {
    return (
      <svg aria-hidden width={18} height={2} {...stylex.props(styles.swatch)}>
        <line x2={18} y1={1} y2={1} stroke={color} strokeWidth={2} strokeDasharray={strokeDasharray} />
      </svg>
    )
  }
  // Line shapes have returned by now, so the shapes left are the keys of shapeStyles.
  return <span aria-hidden {...stylex.props(styles.swatch, shapeStyles[shape], styles.fill(color))} />
}

const styles = stylex.create({
  legend: {
    display: 'flex',
    flexWrap: 'wrap',
    justifyContent: 'center',
    columnGap: spacing.xl,
    rowGap: spacing.sm,
    flexShrink: 0,
    // Dozens of people must not push the chart away.
    maxHeight: 96,
    overflowY: 'auto',
    margin: 0,
    padding: 0,
    listStyleType: 'none',
    color: colors.textPrimary,
  },
  item: { display: 'inline-flex', alignItems: 'center', gap: spacing.sm, minWidth: 0, overflowWrap: 'anywhere' },
  outlined: {
    paddingBlock: 2,
    paddingInline: spacing.md,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.full,
  },
  swatch: { display: 'inline-block', flexShrink: 0 },
  // Colours arrive at run time, so they cannot be part of a static style.
  fill: (color: string) => ({ backgroundColor: color }),
})

const shapeStyles = stylex.create({
  dot: { width: 10, height: 10, borderRadius: radii.full },
  square: { width: 10, height: 10, borderRadius: 3 },
  band: { width: 16, height: 8, borderRadius: 3, opacity: 0.6 },
})
