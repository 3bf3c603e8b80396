import type { KeyboardEvent, ReactNode, SyntheticEvent } from 'react'
import { flushSync } from 'react-dom'
import { Select as BaseSelect } from '@base-ui/react/select'
import type { BaseUIEvent } from '@base-ui/react/types'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import * as stylex from '@stylexjs/stylex'
import { Chip } from '../field/Chip.tsx'
import { CONTROL_ICON, type ControlSize } from '../field/controlSize.ts'
import { isPlain } from '../focus/keyPlaces.ts'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, type Styled } from '../scales.ts'
import { Spinner } from '../spinner/Spinner.tsx'
import { truncateStyles } from '../text/truncate.ts'
import { isStray } from './isStray.ts'
import { useSelect } from './selectContext.ts'
import { triggerProps, triggerStyles } from './triggerLook.ts'

export type SelectTriggerProps = Omit<Styled<BaseSelect.Trigger.Props>, 'children'> & {
  size?: ControlSize
  appearance?: 'default' | 'ghost' | 'chip'
  invalid?: boolean
  /** A square button that shows its leading element alone. */
  icon?: boolean
  /** While loading the list can't be opened: keys wait until it can. */
  loading?: boolean
  Icon?: IconGlyph
  leading?: ReactNode
  placeholder?: ReactNode
  /** Draws the chosen value, where its label alone isn't enough. */
  renderValue?: (value: never) => ReactNode
  hideChevron?: boolean
  fullWidth?: boolean
  /** Without padding at its sides, to line up with text. */
  flush?: boolean
  /** For a trigger that is an icon alone: what the tooltip of the window says of it. */
  'data-hint'?: string
}

const keepClosed = (event: BaseUIEvent<SyntheticEvent>) => event.preventBaseUIHandler()

const stayClosed = { onPointerDown: keepClosed, onMouseDown: keepClosed, onClick: keepClosed }

/**
 * A letter typed on a closed list opens it and begins to search. By itself the control would choose the first option with
 * it, and what saves at once would have another value with each letter.
 */
const searchByLetter = {
  onKeyDown(event: BaseUIEvent<KeyboardEvent<HTMLElement>>) {
    const { key, currentTarget } = event
    if (key.length > 1 || key === ' ' || !isPlain(event)) return
    // There letters are commands, which open the fields themselves.
    if (currentTarget.closest('[data-key]')) return event.preventBaseUIHandler()
    if (currentTarget.ariaExpanded !== 'true') flushSync(() => currentTarget.click())
    const popup = document.getElementById(currentTarget.getAttribute('aria-controls') ?? '')
    const search = popup?.querySelector('input')
    // There the letter itself arrives after its key. Without a search the list takes the key, if it has opened.
    if (!popup || search || isStray(event, popup)) event.preventBaseUIHandler()
    search?.focus()
  },
}

export function SelectTrigger({
  size = 'md',
  appearance = 'default',
  invalid = false,
  icon = false,
  loading = false,
  Icon,
  leading,
  placeholder,
  renderValue,
  hideChevron = false,
  fullWidth = true,
  flush = false,
  disabled = false,
  style,
  ...others
}: SelectTriggerProps) {
  const { Parts, value, label } = useSelect()
  const busy = loading && !disabled
  const glyph = iconSizeStyles[appearance === 'chip' ? 'sm' : CONTROL_ICON[size]]
  const start = leading ?? (Icon && <Icon aria-hidden {...stylex.props(glyph, triggerStyles.glyph)} />)
  const text = renderValue ? renderValue(value as never) : label
  const trigger = {
    // Once a value is chosen nothing else says what it is of. The label of a field wins over it.
    'aria-label': typeof placeholder === 'string' ? placeholder : undefined,
    ...others,
    disabled,
    ...searchByLetter,
    // It stays a stop of the Tab key: else whoever is quick types into the next field.
    ...(busy && { 'aria-disabled': true, 'aria-busy': true, ...stayClosed }),
    ...(invalid && { 'data-invalid': '', 'aria-invalid': true }),
  }

  if (appearance === 'chip') {
    const chip = { value, placeholder, style, leading: start, trailing: busy && <Spinner style={glyph} /> }
    return <Parts.Trigger {...trigger} render={<Chip {...chip}>{text}</Chip>} />
  }

  const iconAlone = icon && Boolean(start)
  return (
    <Parts.Trigger {...trigger} {...triggerProps({ size, appearance, fullWidth, flush, icon, style })}>
      {start && !(iconAlone && busy) && (
        <span aria-hidden={!iconAlone} {...stylex.props(triggerStyles.leading)}>
          {start}
        </span>
      )}
      {!iconAlone && (
        <span {...stylex.props(truncateStyles.line, !icon && triggerStyles.value)}>
          {text ?? <span {...stylex.props(triggerStyles.placeholder)}>{placeholder}</span>}
        </span>
      )}
      {busy ? (
        <Spinner style={[glyph, triggerStyles.glyph]} />
      ) : (
        !hideChevron && !iconAlone && <CaretDownIcon aria-hidden {...stylex.props(glyph, triggerStyles.glyph)} />
      )}
    </Parts.Trigger>
  )
}
