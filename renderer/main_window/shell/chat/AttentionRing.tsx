/*
 * Wraps its children in an inline box and lays a two-pixel ring of moving light around them while
 * the caller keeps it active. The ring is a masked overlay that ignores the pointer, so what it
 * surrounds can still be clicked. Inside it a single gradient moves, in a circle or from side to
 * side.
 */
import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Style } from '~/ui/scales.ts'
import { colors, radii } from '~/ui/tokens.stylex'

export interface AttentionRingProps {
  active?: boolean
  /** A light that circles, or one that sweeps across. */
  variant?: 'orbit' | 'sweep'
  radius?: 'md' | 'lg' | 'full'
  style?: Style
  children: ReactNode
}

/** Draws the eye to what it surrounds. */
export function AttentionRing({
  active = false,
  variant = 'orbit',
  radius = 'md',
  style,
  children,
}: AttentionRingProps) {
  // The ring stays mounted while inactive, transparent and with its light paused, so that it can
  // fade out as well as in.
  return (
    <span {...stylex.props(styles.container, style)}>
      {children}
      <span aria-hidden {...stylex.props(styles.ring, radiusStyles[radius], active && styles.active)}>
        <span {...stylex.props(styles.light, styles[variant], !active && styles.paused)} />
      </span>
    </span>
  )
}

/**
 * An animated transform replaces the static one, so the centring translate is repeated here.
 * Without it the light would turn off centre.
 */
const circle = stylex.keyframes({ to: { transform: 'translate(-50%, -50%) rotate(1turn)' } })
const sweep = stylex.keyframes({ from: { transform: 'translateX(-100%)' }, to: { transform: 'translateX(100%)' } })
/**
 * With reduced motion the animation goes, but an active ring still shows, its gradient at rest.
 */
const still = '@media (prefers-reduced-motion: reduce)'

const styles = stylex.create({
  container: { position: 'relative', display: 'inline-flex' },
  // Only its edge shows: the middle is cut out.
  ring: {
    position: 'absolute',
    inset: -2,
    padding: 2,
    overflow: 'hidden',
    pointerEvents: 'none',
    opacity: 0,
    mask: 'linear-gradient(#000 0 0) content-box exclude, linear-gradient(#000 0 0)',
    transitionProperty: 'opacity',
    transitionDuration: '0.3s',
  },
  active: { opacity: 1 },
  light: { position: 'absolute', animationIterationCount: 'infinite', animationTimingFunction: 'linear' },
  paused: { animationPlayState: 'paused' },
  orbit: {
    top: '50%',
    left: '50%',
    width: '200%',
    aspectRatio: '1',
    transform: 'translate(-50%, -50%)',
    backgroundImage: `conic-gradient(transparent 60%, ${colors.brand})`,
    animationName: { default: circle, [still]: 'none' },
    animationDuration: '2.4s',
  },
  sweep: {
    inset: 0,
    backgroundImage: `linear-gradient(90deg, transparent, ${colors.brand}, transparent)`,
    animationName: { default: sweep, [still]: 'none' },
    animationDuration: '2.6s',
  },
})

/**
 * The ring lies two pixels outside the box, so md and lg take the next larger token: md is drawn
 * with radii.lg.
 */
const radiusStyles = stylex.create({
  md: { borderRadius: radii.lg },
  lg: { borderRadius: radii.xl },
  full: { borderRadius: radii.full },
})
