/*
 * Assembles the parts of Base UI's slider and gives them their look. Value, range and callbacks
 * pass to the root untouched, while the name and the spoken value go to the thumb, which holds the
 * control that takes the focus.
 */
import { Slider as BaseSlider } from '@base-ui/react/slider'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { colors, motion, radii, shadows, spacing } from '../tokens.stylex'

export type SliderProps<Value extends number | readonly number[]> = Styled<BaseSlider.Root.Props<Value>> & {
  /** What a value is for who hears it, such as a time. */
  describe?: (value: number) => string
}

/** `onValueChange` reports while the thumb is dragged, `onValueCommitted` when it is let go. */
export function Slider<Value extends number | readonly number[]>({
  'aria-label': label,
  'aria-labelledby': labelledBy,
  describe,
  style,
  ...others
}: SliderProps<Value>) {
  // The `edge` alignment keeps the thumb inside the track at both ends, and callers can't change
  // it, as it follows their props. `describe` gets the number alone, without the formatted text
  // that comes first: it could turn 90 into "1:30".
  return (
    <BaseSlider.Root {...others} thumbAlignment="edge" {...stylex.props(styles.slider, style)}>
      <BaseSlider.Control {...stylex.props(styles.control)}>
        <BaseSlider.Track {...stylex.props(styles.track)}>
          <BaseSlider.Indicator {...stylex.props(styles.indicator)} />
          <BaseSlider.Thumb
            aria-label={label}
            aria-labelledby={labelledBy}
            getAriaValueText={describe && ((_, value) => describe(value))}
            {...stylex.props(styles.thumb)}
          />
        </BaseSlider.Track>
      </BaseSlider.Control>
    </BaseSlider.Root>
  )
}

/**
 * Base UI sets this attribute on the parts of a disabled slider, so the styles need no prop.
 */
const disabled = ':is([data-disabled])'

/**
 * The control's padding makes the area to press taller than the 4px track. Without `touchAction:
 * 'none'` a drag by touch could scroll the page instead. The thumb asks `:has(:focus-visible)`
 * because the focus is on an input within it.
 */
const styles = stylex.create({
  slider: { width: '100%' },
  control: {
    display: 'flex',
    alignItems: 'center',
    width: '100%',
    paddingBlock: spacing.md,
    touchAction: 'none',
    userSelect: 'none',
    opacity: { default: 1, [disabled]: 0.55 },
    cursor: { default: 'pointer', [disabled]: 'not-allowed' },
  },
  track: { width: '100%', height: 4, borderRadius: radii.full, backgroundColor: colors.bgActive },
  indicator: { borderRadius: radii.full, backgroundColor: colors.brand },
  thumb: {
    boxSizing: 'border-box',
    width: 14,
    height: 14,
    borderRadius: radii.full,
    backgroundColor: colors.brand,
    borderWidth: 2,
    borderStyle: 'solid',
    borderColor: colors.bgBase,
    boxShadow: { default: shadows.shadowSm, ':has(:focus-visible)': shadows.shadowFocus },
    transitionProperty: 'box-shadow',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})
