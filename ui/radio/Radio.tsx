/*
 * Dresses Base UI's radio and radio group in the kit's styles. The group holds the value and the
 * layout, and each `Radio` in it draws a ring with a dot that shows when it is chosen. The looks
 * follow the data attributes that Base UI sets, so no state is kept here.
 */
import { Radio as BaseRadio } from '@base-ui/react/radio'
import { RadioGroup as BaseRadioGroup } from '@base-ui/react/radio-group'
import * as stylex from '@stylexjs/stylex'
import { choiceStyles } from '../field/choiceStyles.ts'
import { useReadOnly } from '../field/sending.ts'
import type { Styled } from '../scales.ts'
import { colors, motion, radii, spacing } from '../tokens.stylex'

export type RadioGroupProps<Value> = Styled<BaseRadioGroup.Props<Value>> & {
  orientation?: 'vertical' | 'horizontal'
}

/**
 * `readOnly` passes through `useReadOnly` before it reaches the group, so the hook has the last
 * word on it.
 */
export function RadioGroup<Value>({ orientation = 'vertical', readOnly, style, ...others }: RadioGroupProps<Value>) {
  return (
    <BaseRadioGroup
      {...others}
      readOnly={useReadOnly(readOnly)}
      {...stylex.props(styles.group, styles[orientation], style)}
    />
  )
}

export type RadioProps = Styled<BaseRadio.Root.Props> & { size?: 'sm' | 'md' }

/**
 * The dot stays mounted while the radio isn't chosen, otherwise it couldn't fade and shrink away.
 */
export function Radio({ size = 'md', style, ...others }: RadioProps) {
  return (
    <BaseRadio.Root {...others} {...stylex.props(choiceStyles.control, styles.radio, sizes[size], style)}>
      <BaseRadio.Indicator keepMounted {...stylex.props(styles.dot)} />
    </BaseRadio.Root>
  )
}

/**
 * StyleX takes conditions that begin with a colon, so the attribute selectors are wrapped in
 * `:is()`.
 */
const checked = ':is([data-checked])'
const disabled = ':is([data-disabled])'

/**
 * A hovered radio changes its fill only while it isn't chosen. The border names `disabled` once
 * more inside `checked`, so that a chosen radio that is disabled gets the plain border and not the
 * brand colour.
 */
const styles = stylex.create({
  group: { display: 'flex', rowGap: spacing.md, columnGap: spacing.lg },
  vertical: { flexDirection: 'column' },
  horizontal: { flexDirection: 'row', alignItems: 'center' },
  radio: {
    '--radio-border': { default: colors.borderStrong, ':hover': colors.brand },
    '--radio-fill': { default: colors.bgBase, ':hover': { default: colors.bgHover, [checked]: colors.bgBase } },
    borderWidth: 1,
    borderStyle: 'solid',
    borderRadius: radii.full,
    borderColor: {
      default: 'var(--radio-border)',
      [checked]: { default: colors.brand, [disabled]: colors.border },
      [disabled]: colors.border,
    },
    backgroundColor: { default: 'var(--radio-fill)', [disabled]: colors.bgMuted },
  },
  dot: {
    width: '50%',
    height: '50%',
    borderRadius: radii.full,
    backgroundColor: colors.brand,
    opacity: { default: 0, [checked]: 1 },
    transform: { default: 'scale(0.4)', [checked]: 'scale(1)' },
    transitionProperty: 'opacity, transform',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})

/**
 * The dot is sized in percent and follows these by itself.
 */
const sizes = stylex.create({
  sm: { width: 16, height: 16 },
  md: { width: 18, height: 18 },
})
