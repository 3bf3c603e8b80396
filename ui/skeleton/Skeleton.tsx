import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { colors, radii } from '../tokens.stylex'

export type SkeletonProps = Styled<useRender.ComponentProps<'div'>>

/** Stands where content will be. Callers give it the content's size by `style`. */
export function Skeleton({ render, style, ref, ...others }: SkeletonProps) {
  return useRender({
    defaultTagName: 'div',
    render,
    ref,
    props: mergeProps<'div'>({ 'aria-hidden': true, ...stylex.props(styles.box, style) }, others),
  })
}

/** The band crosses in the first part of each cycle and rests out of sight for what remains. */
const sweep = stylex.keyframes({
  '0%': { transform: 'translateX(-100%)' },
  '65%': { transform: 'translateX(100%)' },
  '100%': { transform: 'translateX(100%)' },
})

const styles = stylex.create({
  box: {
    position: 'relative',
    display: 'block',
    width: '100%',
    height: 12,
    overflow: 'hidden',
    borderRadius: radii.md,
    backgroundColor: colors.bgMuted,
    '::after': {
      content: '""',
      position: 'absolute',
      inset: 0,
      backgroundImage: `linear-gradient(90deg, transparent, ${colors.bgShimmer}, transparent)`,
      transform: 'translateX(-100%)',
      animationName: { default: sweep, '@media (prefers-reduced-motion: reduce)': 'none' },
      animationDuration: '1.8s',
      animationTimingFunction: 'linear',
      animationIterationCount: 'infinite',
    },
  },
})
