/*
 * Stands in for the timeline while its items are pending, using the same row height and card
 * column as the real rows so that little shifts when they arrive.
 */
import * as stylex from '@stylexjs/stylex'
import { Skeleton, SkeletonList } from '~/ui/skeleton/Skeleton.tsx'
import { radii, spacing } from '~/ui/tokens.stylex'
import { timelineSizes } from './timeline.stylex'
import { cardColumnStyles } from './timelineLayout.ts'

/**
 * Pixels from the left edge of the bar area. `left` is also the React key, so no two rows may
 * share it.
 */
const BARS = [
  { left: 96, width: 200 },
  { left: 180, width: 150 },
  { left: 64, width: 240 },
  { left: 220, width: 130 },
  { left: 140, width: 190 },
  { left: 100, width: 170 },
]

export const TimelineSkeleton = () => (
  <SkeletonList style={styles.rows}>
    {BARS.map(({ left, width }) => (
      <div key={left} {...stylex.props(styles.row)}>
        <div {...stylex.props(cardColumnStyles.width, styles.card)}>
          <Skeleton style={styles.title} />
          <Skeleton style={styles.dot} />
          <Skeleton style={styles.dot} />
        </div>
        <div {...stylex.props(styles.bars)}>
          <Skeleton style={[styles.bar, styles.place(left, width)]} />
        </div>
      </div>
    ))}
  </SkeletonList>
)

/**
 * The list cuts off rows that don't fit. A bar is 20px high, so starting 10px above the middle
 * centres it: 26px from the top of a 72px row.
 */
const styles = stylex.create({
  rows: { display: 'flex', flexDirection: 'column', flexGrow: 1, minHeight: 0, overflow: 'hidden' },
  row: { display: 'flex', flexShrink: 0, height: timelineSizes.rowHeight },
  card: { display: 'flex', alignItems: 'center', gap: spacing.md, paddingInline: spacing.xl },
  title: { flexGrow: 1, width: 0 },
  dot: { flexShrink: 0, width: 20, height: 20, borderRadius: radii.full },
  bars: { position: 'relative', flexGrow: 1 },
  bar: { position: 'absolute', top: 'calc(50% - 10px)', height: 20, borderRadius: radii.md },
  place: (left: number, width: number) => ({ left, width }),
})
