/*
 * Draws a bar whose filled part Base UI sizes from `value`. Without a known value a piece of fixed
 * width runs through the track again and again instead. The tone colours the filled part in both
 * cases.
 */
import { Progress as BaseProgress } from '@base-ui/react/progress'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { colors, motion, radii } from '../tokens.stylex'

/**
 * `children` are left out because the track and its indicator are fixed here.
 */
export type ProgressProps = Omit<Styled<BaseProgress.Root.Props>, 'children'> & { tone?: keyof typeof toneStyles }

/** How far something has come; a `value` of null means that nobody knows. */
export function Progress({ value, tone = 'brand', style, ...others }: ProgressProps) {
  return (
    <BaseProgress.Root value={value} {...others} {...stylex.props(styles.root, style)}>
      <BaseProgress.Track {...stylex.props(styles.track)}>
        <BaseProgress.Indicator
          {...stylex.props(styles.indicator, value === null && styles.indeterminate, toneStyles[tone])}
        />
      </BaseProgress.Track>
    </BaseProgress.Root>
  )
}

/**
 * Percentages in a transform count from the bar's own width, which is 40% of the track: -100%
 * starts it just outside the left edge, and 265% ends it at 106% of the track, just past the right
 * one. The jump back is therefore hidden by the track's `overflow`.
 */
const sweep = stylex.keyframes({
  from: { transform: 'translateX(-100%)' },
  to: { transform: 'translateX(265%)' },
})

const styles = stylex.create({
  root: { display: 'block', width: '100%' },
  track: {
    display: 'block',
    width: '100%',
    height: 6,
    overflow: 'hidden',
    borderRadius: radii.full,
    backgroundColor: colors.bgMuted,
  },
  indicator: {
    display: 'block',
    height: '100%',
    borderRadius: radii.full,
    transitionProperty: 'width',
    transitionDuration: motion.durationSlow,
    transitionTimingFunction: motion.easingOut,
  },
  indeterminate: {
    width: '40%',
    animationName: sweep,
    animationDuration: '1.4s',
    animationTimingFunction: motion.easingStandard,
    animationIterationCount: 'infinite',
  },
})

/**
 * The keys are also the values that `tone` accepts, so a new tone needs only an entry here.
 */
const toneStyles = stylex.create({
  brand: { backgroundColor: colors.brand },
  success: { backgroundColor: colors.success },
  warning: { backgroundColor: colors.warning },
  danger: { backgroundColor: colors.danger },
})
