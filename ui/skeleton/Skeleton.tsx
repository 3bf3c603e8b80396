import type { ComponentPropsWithRef } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { colors, radii } from '../tokens.stylex'
import { useKitText } from '../useKitText.ts'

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

/** Stands where a list will be, as the stop that the list will be: `Skeleton`s for its items. */
export function SkeletonList({ style, ...others }: Styled<ComponentPropsWithRef<'div'>>) {
  const text = useKitText()
  return (
    <div
      role="status"
      aria-label={text(msg`Loading`)}
      // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- its list takes the focus over
      tabIndex={0}
      {...others}
      {...stylex.props(styles.list, style)}
    />
  )
}

/** The band crosses in the first part of each cycle and rests out of sight for what remains. */
const sweep = stylex.keyframes({
  '0%': { transform: 'translateX(-100%)' },
  '65%': { transform: 'translateX(100%)' },
  '100%': { transform: 'translateX(100%)' },
})

const styles = stylex.create({
  list: {
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: -1,
  },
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
