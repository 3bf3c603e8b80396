/*
 * Draws a Base UI checkbox with the app's look. Base UI keeps the state and writes it to data
 * attributes, and the styles read it from there, so no state is held here. What the caller passes
 * goes to the root, except that `readOnly` first passes through `useReadOnly` and `style` is
 * merged last, so that it wins over the styles here.
 */
import { Checkbox as BaseCheckbox } from '@base-ui/react/checkbox'
import { CheckIcon } from '@phosphor-icons/react/Check'
import { MinusIcon } from '@phosphor-icons/react/Minus'
import * as stylex from '@stylexjs/stylex'
import { choiceStyles } from '../field/choiceStyles.ts'
import { useReadOnly } from '../field/sending.ts'
import type { Styled } from '../scales.ts'
import { colors, motion, radii } from '../tokens.stylex'

export type CheckboxProps = Styled<BaseCheckbox.Root.Props> & { size?: 'sm' | 'md' }

export function Checkbox({ size = 'md', readOnly, style, ...others }: CheckboxProps) {
  // A box that is off gets the check as well, but transparent. The indicator stays mounted for
  // that reason: the mark can fade and grow on the way in and also on the way out.
  const Mark = others.indeterminate ? MinusIcon : CheckIcon
  return (
    <BaseCheckbox.Root
      {...others}
      readOnly={useReadOnly(readOnly)}
      {...stylex.props(choiceStyles.control, styles.box, sizes[size], style)}
    >
      <BaseCheckbox.Indicator keepMounted {...stylex.props(styles.mark)}>
        <Mark aria-hidden weight="bold" {...stylex.props(styles.glyph)} />
      </BaseCheckbox.Indicator>
    </BaseCheckbox.Root>
  )
}

/**
 * Base UI sets these attributes on the box and on its indicator alike, so one selector serves
 * both.
 */
const marked = ':is([data-checked], [data-indeterminate])'
const disabled = ':is([data-disabled])'

/**
 * A hovered box that is on shows how the layers work: `--box-fill` becomes `bgHover`, but the
 * background comes from the `marked` branch and stays `brand`.
 */
const styles = stylex.create({
  box: {
    // Layered, because a hover otherwise wins over what the box is.
    '--box-border': { default: colors.borderStrong, ':hover': colors.brand, [marked]: colors.brand },
    '--box-fill': { default: colors.bgBase, ':hover': colors.bgHover },
    overflow: 'hidden',
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: { default: 'var(--box-border)', [disabled]: colors.border },
    backgroundColor: {
      default: 'var(--box-fill)',
      [marked]: { default: colors.brand, [disabled]: colors.textTertiary },
      [disabled]: colors.bgMuted,
    },
  },
  mark: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    width: '100%',
    height: '100%',
    pointerEvents: 'none',
    color: colors.brandForeground,
    opacity: { default: 0, [marked]: 1 },
    transform: { default: 'scale(0.6)', [marked]: 'scale(1)' },
    transitionProperty: 'opacity, transform',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  glyph: { width: '80%', height: '80%' },
})

const sizes = stylex.create({
  sm: { width: 14, height: 14, borderRadius: radii.xs },
  md: { width: 16, height: 16, borderRadius: radii.sm },
})
