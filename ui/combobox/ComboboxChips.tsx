/*
 * Draws the field of a combobox with several values: a frame around wrapping chips and a bare text
 * input, with an optional button that clears them all. The parts mostly add styles to those of
 * Base UI, and the selection itself belongs to the combobox root around them. Clearing goes
 * another way: the button calls the owner's onClear, which has to empty the value, and then uses
 * the frame's ref to put the focus into the text input.
 */
import { useRef } from 'react'
import { Combobox } from '@base-ui/react/combobox'
import { msg } from '@lingui/core/macro'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { CONTROL_TYPE, controlSizeStyles, type ControlSize } from '../field/controlSize.ts'
import { inputFrameStyles } from '../field/inputFrame.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { CutText } from '../text/CutText.tsx'
import { TooltipRoot, TooltipTrigger } from '../tooltip/Tooltip.tsx'
import { TooltipPopup } from '../tooltip/TooltipPopup.tsx'
import { colors, motion, radii, shadows, sizes, spacing } from '../tokens.stylex'
import { useKitText } from '../useKitText.ts'
import { ComboboxTextInput, type ComboboxTextInputProps } from './ComboboxInput.tsx'

export type ComboboxChipsProps = Styled<Combobox.InputGroup.Props> & {
  size?: ControlSize
  /** Shows a button that removes all values. */
  onClear?: () => void
  /**
   * Names the clear button for screen readers and fills its tooltip. Without it, a translated
   * "Clear selection" serves for both.
   */
  clearLabel?: string
}

/** The field of several values, shown as chips in front of the text. */
export function ComboboxChips({ size = 'md', onClear, clearLabel, style, children, ...others }: ComboboxChipsProps) {
  const kitText = useKitText()
  const clearText = clearLabel ?? kitText(msg`Clear selection`)
  const frame = useRef<HTMLDivElement>(null)
  // The owner may stop passing onClear once nothing is chosen, which removes the pressed button,
  // so the focus is handed to the text input in the same click. It goes to the first input inside
  // the frame: another one placed in front of the text input would get it instead.
  const clear = () => {
    onClear?.()
    frame.current?.querySelector('input')?.focus()
  }
  // The ref stands after the spread props because clear depends on it; a ref passed by the caller
  // would otherwise take its place.
  return (
    <Combobox.InputGroup
      {...others}
      ref={frame}
      {...stylex.props(
        typographyStyles[CONTROL_TYPE[size]],
        inputFrameStyles.base,
        inputFrameStyles.outline,
        controlSizeStyles[size],
        styles.frame,
        frameSizes[size],
        style,
      )}
    >
      {children}
      {onClear && (
        <TooltipRoot>
          <TooltipTrigger
            render={
              <button
                type="button"
                aria-label={clearText}
                onClick={clear}
                {...stylex.props(styles.button, styles.clear)}
              >
                <XIcon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
              </button>
            }
          />
          <TooltipPopup>{clearText}</TooltipPopup>
        </TooltipRoot>
      )}
    </Combobox.InputGroup>
  )
}

export type ComboboxChipListProps = Styled<Combobox.Chips.Props>

export function ComboboxChipList({ style, ...others }: ComboboxChipListProps) {
  return <Combobox.Chips {...others} {...stylex.props(styles.list, style)} />
}

export type ComboboxChipProps = Styled<Combobox.Chip.Props>

/**
 * The children are the text and, where there is one, the remove button. Both go through CutText,
 * so a change there must keep the button visible beside a long text.
 */
export function ComboboxChip({ style, children, ...others }: ComboboxChipProps) {
  return (
    <Combobox.Chip {...others} {...stylex.props(styles.chip, style)}>
      <CutText>{children}</CutText>
    </Combobox.Chip>
  )
}

export type ComboboxChipRemoveProps = Styled<Combobox.ChipRemove.Props>

/**
 * The icon is hidden from screen readers, so the caller has to pass an aria-label that says which
 * value is removed.
 */
export function ComboboxChipRemove({ style, ...others }: ComboboxChipRemoveProps) {
  return (
    <Combobox.ChipRemove {...others} {...stylex.props(styles.button, styles.remove, style)}>
      <XIcon aria-hidden {...stylex.props(iconSizeStyles.xs)} />
    </Combobox.ChipRemove>
  )
}

export type ComboboxChipInputProps = ComboboxTextInputProps

/**
 * The caller's style comes last and so wins over the chip input's own sizes.
 */
export function ComboboxChipInput({ style, ...others }: ComboboxChipInputProps) {
  return <ComboboxTextInput {...others} style={[styles.input, style]} />
}

/**
 * Shared by the chips and the text input, so a row is equally high whether it holds chips, the
 * input or both. In a medium field one row takes 22 + 4 + 4 = 30 px with the padding of
 * frameSizes.
 */
const CHIP_HEIGHT = 22

/**
 * The frame's automatic height must come after the fixed control size in the list of styles, or
 * the field couldn't grow when chips wrap. Its flex-start alignment keeps the clear button at the
 * first row. That button hides itself when an element before it in the frame contains a disabled
 * input, so it depends on standing behind the chip list.
 */
const styles = stylex.create({
  frame: { alignItems: 'flex-start', height: 'auto', paddingInline: spacing.xs },
  list: {
    display: 'flex',
    flexWrap: 'wrap',
    flexGrow: 1,
    alignItems: 'center',
    gap: spacing.sm,
    minWidth: 0,
  },
  chip: {
    display: 'inline-flex',
    alignItems: 'center',
    gap: spacing.xs,
    boxSizing: 'border-box',
    maxWidth: '100%',
    height: CHIP_HEIGHT,
    paddingInlineStart: spacing.sm,
    paddingInlineEnd: spacing.half,
    overflow: 'hidden',
    whiteSpace: 'nowrap',
    borderRadius: radii.sm,
    color: colors.textPrimary,
    backgroundColor: colors.bgMuted,
    outline: 'none',
    boxShadow: { default: 'none', ':focus': shadows.shadowFocus },
    cursor: 'default',
  },
  button: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    padding: 0,
    borderWidth: 0,
    borderRadius: radii.xs,
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    color: { default: colors.textTertiary, ':hover': colors.textPrimary },
    cursor: 'pointer',
    outline: 'none',
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
    transitionProperty: 'background-color, color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  remove: { width: 18, height: 18 },
  input: { flexBasis: 80, flexShrink: 1, height: CHIP_HEIGHT, paddingInlineStart: spacing.xs },
  clear: {
    display: { default: 'inline-flex', ':is(:has(input:disabled) ~ *)': 'none' },
    width: sizes.controlXs,
    height: sizes.controlXs,
    marginBlock: -1,
  },
})

/**
 * These are least heights: a field with one row lines up with other controls of its size, and each
 * further row of chips makes it higher.
 */
const frameSizes = stylex.create({
  sm: { minHeight: sizes.controlSm, paddingBlock: 2 },
  md: { minHeight: sizes.controlMd, paddingBlock: 4 },
  lg: { minHeight: sizes.controlLg, paddingBlock: 6 },
})
