/*
 * Draws a faint full ring with a brighter quarter arc on it, and turns the whole drawing once
 * every 0.7 seconds. Props from the caller come after the default role and label, so
 * `LoadingState` can turn the `status` into an `img`; the computed styles come last, after any
 * `className` among those props.
 */
import type { ComponentPropsWithRef } from 'react'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { useKitText } from '../useKitText.ts'

export type SpinnerProps = Styled<ComponentPropsWithRef<'svg'>>

export function Spinner({ width = 16, height = 16, style, ...others }: SpinnerProps) {
  const text = useKitText()
  return (
    <svg
      role="status"
      aria-label={text(msg`Loading`)}
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth={2.5}
      width={width}
      height={height}
      {...others}
      {...stylex.props(styles.spinner, style)}
    >
      <circle cx="12" cy="12" r="9" opacity="0.2" />
      <path d="M21 12a9 9 0 0 0-9-9" strokeLinecap="round" />
    </svg>
  )
}

/**
 * Without a `from`, the turn starts at the untransformed drawing; 360 degrees ends where 0 began,
 * so the endless linear loop shows no jump.
 */
const turn = stylex.keyframes({ to: { transform: 'rotate(360deg)' } })

const styles = stylex.create({
  spinner: {
    display: 'block',
    flexShrink: 0,
    animationName: turn,
    animationDuration: '0.7s',
    animationTimingFunction: 'linear',
    animationIterationCount: 'infinite',
  },
})
