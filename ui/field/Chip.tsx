/*
 * Draws a pill-shaped button out of an optional start, a label that may be cut short, and an
 * optional end. The value is never printed: it only decides whether the placeholder or the
 * children fill the label. That state and `invalid` are written to the element as data attributes,
 * which the styles below read. Through `render` another component can take over the element, and
 * the remaining props are merged onto it.
 */
import type { ReactNode } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { colors, motion, radii, shadows, sizes, spacing } from '../tokens.stylex'
import { truncateStyles } from '../text/truncate.ts'
import { isEmptyValue } from './isEmptyValue.ts'

/**
 * The button's own `value` is left out, as here it may be anything, such as a list or null.
 */
export type ChipProps = Omit<Styled<useRender.ComponentProps<'button'>>, 'value'> & {
  /** Decides whether the chip shows its placeholder or its children. */
  value?: unknown
  placeholder?: ReactNode
  Icon?: IconGlyph
  leading?: ReactNode
  trailing?: ReactNode
  invalid?: boolean
  /** Shows the placeholder whatever the value is. */
  'data-placeholder'?: string
}

/** A pill that shows a field's value and opens its picker. */
export function Chip(props: ChipProps) {
  // `data-placeholder` is taken out of `others`, so that the element gets the mark worked out
  // below and not the caller's own.
  const {
    value,
    placeholder,
    Icon,
    leading,
    trailing,
    invalid = false,
    children,
    render,
    style,
    ref,
    'data-placeholder': _forced,
    ...others
  } = props
  // A value of 0 or false counts as filled and shows the children; null, '' and [] show the
  // placeholder. With `data-placeholder` set, even a value of 1 shows it.
  const empty = props['data-placeholder'] !== undefined || isEmptyValue(value)
  // An `Icon` wins over `leading`, which isn't drawn when both are given.
  const start = Icon ? <Icon aria-hidden {...stylex.props(iconSizeStyles.sm)} /> : leading
  // With `render` the `type` is left open, since the element may not be a button; otherwise
  // 'button' keeps a press from submitting the form around it. `others` is merged last, so the
  // caller's attributes win over these.
  return useRender({
    defaultTagName: 'button',
    render,
    ref,
    props: mergeProps<'button'>(
      {
        type: render ? undefined : 'button',
        ...(empty && { 'data-placeholder': '' }),
        ...(invalid && { 'data-invalid': '' }),
        ...stylex.props(typographyStyles.label2, styles.chip, style),
        children: (
          <>
            {start && <span {...stylex.props(styles.side)}>{start}</span>}
            <span {...stylex.props(truncateStyles.line, styles.label)}>{empty ? placeholder : children}</span>
            {trailing && <span {...stylex.props(styles.side)}>{trailing}</span>}
          </>
        ),
      },
      others,
    ),
  })
}

/**
 * Set from outside, by the popup trigger that is drawn as this chip; `data-invalid` below is also
 * set by the chip itself.
 */
const popupOpen = ':is([data-popup-open])'
const invalidChip = ':is([data-invalid])'

/**
 * `--chip-border` settles the colour for rest, hover and an open popup, and `borderColor` lays
 * focus and invalid over it, so a focused invalid chip is red and not in the brand colour. Each
 * hover and active rule names `:disabled` again, or a disabled chip would still react to the
 * mouse. The sides don't shrink, so within the 180 px it is the label that gives way.
 */
const styles = stylex.create({
  chip: {
    '--chip-border': {
      default: colors.border,
      [popupOpen]: colors.borderStrong,
      ':hover': { default: colors.borderStrong, ':disabled': colors.border },
    },
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    gap: spacing.sm,
    boxSizing: 'border-box',
    width: 'fit-content',
    minWidth: 0,
    maxWidth: 180,
    height: sizes.controlSm,
    paddingInline: spacing.md,
    overflow: 'hidden',
    textAlign: 'start',
    textDecorationLine: 'none',
    whiteSpace: 'nowrap',
    userSelect: 'none',
    color: { default: colors.textPrimary, ':is([data-placeholder])': colors.textPlaceholder },
    backgroundColor: {
      default: 'transparent',
      [popupOpen]: colors.bgHover,
      ':hover': { default: colors.bgHover, ':disabled': 'transparent' },
      ':active': { default: colors.bgActive, ':disabled': 'transparent' },
    },
    borderWidth: 1,
    borderStyle: 'solid',
    borderRadius: radii.full,
    borderColor: {
      default: 'var(--chip-border)',
      ':focus-visible': { default: colors.brand, [invalidChip]: colors.danger },
      [invalidChip]: colors.danger,
    },
    boxShadow: {
      default: 'none',
      ':focus-visible': { default: shadows.shadowFocus, [invalidChip]: shadows.shadowFocusDanger },
    },
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    opacity: { default: 1, ':disabled': 0.55 },
    cursor: { default: 'pointer', ':disabled': 'not-allowed' },
    transitionProperty: 'background-color, border-color, box-shadow, color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  side: { display: 'inline-flex', alignItems: 'center', flexShrink: 0 },
  label: { flexGrow: 1, flexShrink: 1 },
})
