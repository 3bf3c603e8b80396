import type { KeyboardEvent } from 'react'
import { Combobox } from '@base-ui/react/combobox'
import type { BaseUIEvent } from '@base-ui/react/types'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import * as stylex from '@stylexjs/stylex'
import {
  CONTROL_ICON,
  CONTROL_TYPE,
  controlPaddingStyles,
  controlSizeStyles,
  type ControlSize,
} from '../field/controlSize.ts'
import { inputFrameStyles } from '../field/inputFrame.ts'
import { liveComposition } from '../popover/liveComposition.ts'
import { useSearchKeys } from '../popover/useSearchKeys.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { Spinner } from '../spinner/Spinner.tsx'
import { colors, iconSizes, spacing } from '../tokens.stylex'

export type ComboboxInputProps = Omit<ComboboxTextInputProps, 'size'> & {
  size?: ControlSize
  /** A spinner takes the place of the button that opens the list. */
  loading?: boolean
}

/** The field of one value. */
export function ComboboxInput({ size = 'md', loading = false, style, ...others }: ComboboxInputProps) {
  const glyph = iconSizeStyles[CONTROL_ICON[size]]
  return (
    <Combobox.InputGroup
      {...stylex.props(
        typographyStyles[CONTROL_TYPE[size]],
        inputFrameStyles.base,
        inputFrameStyles.outline,
        controlSizeStyles[size],
        controlPaddingStyles[size],
        styles.field,
        style,
      )}
    >
      <ComboboxTextInput {...others} />
      {loading ? (
        <Spinner style={[glyph, styles.glyph]} />
      ) : (
        // For the mouse alone: by keyboard the field itself opens the list.
        <Combobox.Trigger aria-hidden {...stylex.props(styles.open)}>
          <CaretDownIcon aria-hidden {...stylex.props(glyph)} />
        </Combobox.Trigger>
      )}
    </Combobox.InputGroup>
  )
}

export type ComboboxTextInputProps = Styled<Combobox.Input.Props> & {
  /** For a search that is answered a moment later: false while the list still belongs to an earlier text. */
  settled?: boolean
  hurry?: () => void
  /** Chooses the first match for who has gone on before it came. */
  chooseFirst?: () => void
}

/** The bare text input of a combobox's field. */
export function ComboboxTextInput({
  settled,
  hurry,
  chooseFirst,
  style,
  onKeyDown,
  ...others
}: ComboboxTextInputProps) {
  const handleSearchKey = useSearchKeys(settled, hurry, chooseFirst)
  return (
    <Combobox.Input
      {...liveComposition}
      aria-busy={settled === false}
      {...others}
      onKeyDown={(event) => {
        onKeyDown?.(event)
        if (settled !== undefined) handleSearchKey(event)
        keepFromList(event)
      }}
      {...stylex.props(inputFrameStyles.input, style)}
    />
  )
}

/**
 * Escape closes the list, and then the dialog around the field: it isn't there to clear what was chosen. And an input
 * method takes its keys for itself: Enter ends a word and mustn't choose an item as well.
 */
function keepFromList(event: BaseUIEvent<KeyboardEvent<HTMLInputElement>>) {
  const open = event.currentTarget.getAttribute('aria-expanded') === 'true'
  if (event.nativeEvent.isComposing || (event.key === 'Escape' && !open)) event.preventBaseUIHandler()
}

const styles = stylex.create({
  field: { alignItems: 'center', gap: spacing.md },
  glyph: { color: colors.textTertiary },
  open: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: iconSizes.lg,
    height: iconSizes.lg,
    padding: 0,
    borderWidth: 0,
    backgroundColor: 'transparent',
    color: colors.textTertiary,
    cursor: { default: 'pointer', ':disabled': 'not-allowed' },
  },
})
