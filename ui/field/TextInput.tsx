/*
 * Draws a text field as a frame around a Base UI input, with room for icons, a spinner, a clear
 * button and an addon at either end. The text lives with the caller if a `value` prop is passed,
 * otherwise in local state; typing and clearing both make that distinction and then tell the
 * caller. The frame takes the caller's `style`, while props not handled here go to the input
 * itself.
 */
import { useImperativeHandle, useRef, useState, type ReactNode } from 'react'
import { Input } from '@base-ui/react/input'
import { msg } from '@lingui/core/macro'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type IconSize, type Styled } from '../scales.ts'
import { Spinner } from '../spinner/Spinner.tsx'
import { colors, motion, radii, spacing } from '../tokens.stylex'
import { useKitText } from '../useKitText.ts'
import { CONTROL_ICON, CONTROL_TYPE, controlPaddingStyles, controlSizeStyles, type ControlSize } from './controlSize.ts'
import { focusFromFrame, inputFrameStyles } from './inputFrame.ts'
import { useReadOnly } from './sending.ts'

/**
 * The native `size` is a number of characters and gives way to the scale of the kit.
 * `onValueChange` is narrowed to the text alone, without the event details that Base UI hands
 * over.
 */
export type TextInputProps = Omit<Styled<Input.Props>, 'size' | 'onValueChange'> & {
  size?: ControlSize
  variant?: 'outline' | 'filled' | 'ghost'
  invalid?: boolean
  /** A spinner takes the place of what stands at the end. */
  loading?: boolean
  Icon?: IconGlyph
  IconEnd?: IconGlyph
  /** Content in a compartment of its own at either end of the frame. */
  leadingAddon?: ReactNode
  trailingAddon?: ReactNode
  /** Shows a button that empties the field while there is text. */
  clearable?: boolean
  clearLabel?: string
  /**
   * Called after `onValueChange('')`, so the caller has already heard of the empty text.
   */
  onClear?: () => void
  onValueChange?: (text: string) => void
}

export function TextInput(props: TextInputProps) {
  const kitText = useKitText()
  const {
    size = 'md',
    variant = 'outline',
    invalid = false,
    loading = false,
    Icon,
    IconEnd,
    leadingAddon,
    trailingAddon,
    clearable = false,
    clearLabel = kitText(msg`Clear`),
    onClear,
    value,
    defaultValue,
    onChange,
    onValueChange,
    onFocus,
    readOnly,
    style,
    ref,
    ...others
  } = props
  // Holds the `autoFocus` of the first render. Later changes of the prop have no effect, and the
  // first focus uses it up.
  const isOpening = useRef(others.autoFocus)
  const input = useRef<HTMLInputElement>(null)
  // The component needs the element itself, for the frame and for `clear`, so the caller's ref is
  // given the same one instead of being passed on to the input.
  useImperativeHandle(ref, () => input.current!)
  const [ownText, setOwnText] = useState(defaultValue ?? '')
  // A caller that has nothing to show yet passes undefined: the field is empty then, not left to itself.
  const controlled = 'value' in props
  // `value={undefined}` and `value={null}` both give '' here, and the input stays controlled.
  const text = controlled ? (value ?? '') : ownText
  const iconSize = iconSizeStyles[CONTROL_ICON[size]]

  const handleChange: NonNullable<typeof onChange> = (event) => {
    if (!controlled) setOwnText(event.currentTarget.value)
    onChange?.(event)
    onValueChange?.(event.currentTarget.value)
  }
  const handleFocus: NonNullable<typeof onFocus> = (event) => {
    // As after Tab: what is typed next takes the place of an old name.
    if (isOpening.current) event.currentTarget.select()
    // Without this, each later click into the field would select the whole text again.
    isOpening.current = false
    onFocus?.(event)
  }
  // No change event happens here, so `onChange` stays silent. A controlled field empties only when
  // its caller passes the new value. The button disappears along with the text, so focus has to be
  // moved to the input or it would be lost.
  const clear = () => {
    if (!controlled) setOwnText('')
    onValueChange?.('')
    onClear?.()
    input.current?.focus()
  }

  // An uncontrolled field with `clearable` is given `value` all the same: with `defaultValue` the
  // input would keep its text when `clear` empties the state. `String(text)` lets a number count
  // as text, so 0 still gets the button.
  return (
    <div
      role="presentation"
      onMouseDown={(event) => focusFromFrame(event, input.current)}
      {...stylex.props(
        typographyStyles[CONTROL_TYPE[size]],
        inputFrameStyles.base,
        controlSizeStyles[size],
        inputFrameStyles[variant],
        style,
      )}
    >
      {leadingAddon && <div {...stylex.props(styles.addon, styles.leading, addonStyles[size])}>{leadingAddon}</div>}
      <div {...stylex.props(styles.field, controlPaddingStyles[size], size === 'sm' && styles.smallGap)}>
        {Icon && <Icon aria-hidden {...stylex.props(iconSize, styles.icon)} />}
        <Input
          {...others}
          readOnly={useReadOnly(readOnly)}
          {...(invalid && { 'aria-invalid': true, 'data-invalid': '' })}
          {...(controlled || clearable ? { value: text } : { defaultValue })}
          ref={input}
          onChange={handleChange}
          onFocus={handleFocus}
          {...stylex.props(inputFrameStyles.input, styles.input)}
        />
        {clearable && !loading && String(text) !== '' && (
          <button type="button" aria-label={clearLabel} onClick={clear} {...stylex.props(styles.clear)}>
            <XIcon aria-hidden {...stylex.props(iconSizeStyles[CLEAR_GLYPH[size]])} />
          </button>
        )}
        {loading ? (
          <Spinner style={[iconSize, styles.icon]} />
        ) : (
          IconEnd && <IconEnd aria-hidden {...stylex.props(iconSize, styles.icon)} />
        )}
      </div>
      {trailingAddon && <div {...stylex.props(styles.addon, styles.trailing, addonStyles[size])}>{trailingAddon}</div>}
    </div>
  )
}

/**
 * The `Record` makes the compiler ask for a glyph when a control size is added.
 */
const CLEAR_GLYPH: Record<ControlSize, IconSize> = { sm: 'sm', md: 'sm', lg: 'md' }

/**
 * `clear` is hidden through a sibling selector, so the button has to come after the input in the
 * markup. WebKit's own cross in a search input is hidden, or it would stand beside the one drawn
 * here. `minWidth: 0` lets the field shrink below the width of its content.
 */
const styles = stylex.create({
  field: { display: 'flex', flexGrow: 1, alignItems: 'center', gap: spacing.md, minWidth: 0 },
  smallGap: { gap: spacing.sm },
  icon: { color: colors.textTertiary },
  addon: {
    display: 'flex',
    alignItems: 'center',
    flexShrink: 0,
    backgroundColor: colors.bgSubtle,
    color: colors.textTertiary,
    borderWidth: 0,
    borderStyle: 'solid',
    borderColor: colors.border,
  },
  leading: { borderInlineEndWidth: 1 },
  trailing: { borderInlineStartWidth: 1 },
  input: {
    width: '100%',
    height: '100%',
    appearance: 'none',
    '::-webkit-search-cancel-button': { display: 'none' },
  },
  clear: {
    display: { default: 'inline-flex', ':is(input:disabled ~ *)': 'none' },
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: 20,
    height: 20,
    padding: 0,
    borderWidth: 0,
    borderRadius: radii.sm,
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    color: { default: colors.textTertiary, ':hover': colors.textPrimary },
    cursor: 'pointer',
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: -1,
    transitionProperty: 'background-color, color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})

const addonStyles = stylex.create({
  sm: { paddingInline: spacing.sm },
  md: { paddingInline: spacing.md },
  lg: { paddingInline: spacing.lg },
})
