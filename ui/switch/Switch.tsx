/*
 * A Base UI switch with a saving state and a spinner inside its thumb. Loading makes it read-only
 * rather than disabled, so it keeps the focus and its checked colour while presses do nothing.
 * Track, thumb and spinner sizes come from three tables with the same keys, whose numbers depend
 * on each other.
 */
import type { KeyboardEvent } from 'react'
import { Switch as BaseSwitch } from '@base-ui/react/switch'
import * as stylex from '@stylexjs/stylex'
import { choiceStyles } from '../field/choiceStyles.ts'
import type { Styled } from '../scales.ts'
import { Spinner } from '../spinner/Spinner.tsx'
import { colors, motion, radii, shadows } from '../tokens.stylex'
import { useDisabledReason } from '../tooltip/disabledReason.ts'

export type SwitchProps = Styled<BaseSwitch.Root.Props> & {
  size?: 'sm' | 'md'
  /** Ignores presses while a change is being saved. */
  loading?: boolean
}

export function Switch({ size = 'md', loading = false, disabled = false, readOnly, style, ...others }: SwitchProps) {
  // Disabled wins: with both set there is no spinner, no `aria-busy` and no wait cursor.
  const busy = loading && !disabled
  // When there is a reason to show, the disabled switch gets a tab stop so that keyboard users can
  // reach it. These props come before the caller's, which can replace them.
  const reason = useDisabledReason(disabled)
  return (
    <BaseSwitch.Root
      {...(reason && { ...reason, tabIndex: 0, onKeyDownCapture: keepFromScrolling })}
      {...others}
      disabled={disabled}
      readOnly={busy || readOnly}
      aria-busy={busy || undefined}
      {...stylex.props(choiceStyles.control, styles.track, busy ? styles.busy : styles.ready, trackSizes[size], style)}
    >
      <BaseSwitch.Thumb {...stylex.props(styles.thumb, thumbSizes[size])}>
        {busy && <Spinner aria-hidden style={[styles.spinner, spinnerSizes[size]]} />}
      </BaseSwitch.Thumb>
    </BaseSwitch.Root>
  )
}

/** As the space bar does on what isn't a button. */
const keepFromScrolling = (event: KeyboardEvent) => event.key === ' ' && event.preventDefault()

/**
 * Wrapped in `:is()` so that an attribute can serve as a pseudo-class condition in StyleX.
 */
const checked = ':is([data-checked])'
const off = ':is([data-disabled])'

/**
 * `busy` and `ready` are never applied together, so the hover colours disappear while saving.
 * `busy` needs no disabled colour, as a disabled switch is always `ready`.
 */
const styles = stylex.create({
  track: {
    justifyContent: 'flex-start',
    padding: 2,
    borderWidth: 0,
    borderRadius: radii.full,
  },
  busy: { backgroundColor: { default: colors.borderStrong, [checked]: colors.brand }, cursor: 'wait' },
  ready: {
    '--track-off': { default: colors.borderStrong, ':hover': colors.textTertiary },
    '--track-on': { default: colors.brand, ':hover': colors.brandHover },
    backgroundColor: {
      default: 'var(--track-off)',
      [checked]: { default: 'var(--track-on)', [off]: colors.bgActive },
      [off]: colors.bgActive,
    },
  },
  thumb: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.full,
    backgroundColor: colors.bgBase,
    boxShadow: shadows.shadowSm,
    transitionProperty: 'transform',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
  spinner: { color: colors.textTertiary },
})

/**
 * The height is the thumb plus 2px of padding on either side: 12 + 4 = 16 and 16 + 4 = 20.
 */
const trackSizes = stylex.create({
  sm: { width: 28, height: 16 },
  md: { width: 36, height: 20 },
})

/**
 * The thumb moves by what the track leaves free: 28 - 4 - 12 = 12px for `sm`, 36 - 4 - 16 = 16px
 * for `md`. Change a width here or in `trackSizes` and the shift must follow.
 */
const thumbSizes = stylex.create({
  sm: { width: 12, height: 12, transform: { default: 'none', [checked]: 'translateX(12px)' } },
  md: { width: 16, height: 16, transform: { default: 'none', [checked]: 'translateX(16px)' } },
})

/**
 * 4px smaller than the thumb, which leaves a 2px rim around the spinner.
 */
const spinnerSizes = stylex.create({
  sm: { width: 8, height: 8 },
  md: { width: 12, height: 12 },
})
