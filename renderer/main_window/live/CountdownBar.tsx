/*
 * Draws a countdown as a bar that a CSS animation shrinks, so no timer renders it again and again.
 * The time already gone becomes a negative delay, which starts the animation partway, and the end
 * of the animation calls `onEnd`.
 */
import { useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { PromptCountdown } from '~/bridge/index.ts'
import { colors } from '~/ui/tokens.stylex'
import { elapsedSeconds } from './promptCountdown.ts'

/**
 * An element with `display: none` runs no animation and so never calls `onEnd`. That is why this
 * hides the bar just where a `deadline` is given.
 */
const REDUCED_MOTION = '@media (prefers-reduced-motion: reduce)'

interface CountdownBarProps {
  seconds: number
  paused: boolean
  /** The host counts, and the bar only shows it. */
  deadline?: PromptCountdown
  onEnd?: () => void
}

/** Drains along the bottom edge of the card around it. */
export function CountdownBar({ seconds, paused, deadline, onEnd }: CountdownBarProps) {
  // Taken once, when the bar mounts. Reckoned anew at a later render, it would shift the delay of
  // a running animation and make the bar jump. With 30 seconds of which 12 are gone, the delay is
  // `-12s` and the bar starts at 0.6 of its width.
  const [elapsed] = useState(() => elapsedSeconds(seconds, deadline))
  return (
    <div
      aria-hidden
      onAnimationEnd={onEnd}
      {...stylex.props(
        styles.bar,
        styles.run(`${seconds}s`, `${-elapsed}s`),
        paused && styles.paused,
        deadline && styles.optional,
      )}
    />
  )
}

const drain = stylex.keyframes({ from: { transform: 'scaleX(1)' }, to: { transform: 'scaleX(0)' } })

const styles = stylex.create({
  bar: {
    position: 'absolute',
    insetInline: 0,
    bottom: 0,
    height: 3,
    backgroundColor: colors.brand,
    transformOrigin: 'left',
    animationName: drain,
    animationTimingFunction: 'linear',
    animationFillMode: 'both',
  },
  run: (animationDuration: string, animationDelay: string) => ({ animationDuration, animationDelay }),
  paused: { animationPlayState: 'paused' },
  optional: { display: { default: 'block', [REDUCED_MOTION]: 'none' } },
})
