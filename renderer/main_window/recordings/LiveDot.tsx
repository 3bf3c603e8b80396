/*
 * An 8-pixel dot that pulses in the danger color, or stands still in a faint text color when
 * paused. It is hidden from assistive technology, so whatever shows it has to say the state in
 * words.
 */
import * as stylex from '@stylexjs/stylex'
import { colors, radii } from '~/ui/tokens.stylex'

/** Says at a glance whether something is being captured. */
export const LiveDot = ({ paused = false }: { paused?: boolean }) => (
  <span aria-hidden {...stylex.props(styles.dot, paused ? styles.paused : styles.live)} />
)

/**
 * The first and last frames are equal, so the endless loop has no jump.
 */
const pulse = stylex.keyframes({ '0%': { opacity: 1 }, '50%': { opacity: 0.3 }, '100%': { opacity: 1 } })

const styles = stylex.create({
  dot: { display: 'inline-block', flexShrink: 0, width: 8, height: 8, borderRadius: radii.full },
  live: {
    backgroundColor: colors.danger,
    animationName: { default: pulse, '@media (prefers-reduced-motion: reduce)': 'none' },
    animationDuration: '1.6s',
    animationIterationCount: 'infinite',
  },
  paused: { backgroundColor: colors.textQuaternary },
})
