/*
 * Draws the button of a date field, either as a chip or as a field-like trigger, and ties it to
 * the form. `DateInput` passes the written date to Base UI's `Field.Control` as the value, takes
 * back the control's props and works out the accessible name. `DateButton` then draws the look
 * from those props and the ones set aside in `look`.
 */
import type { ComponentPropsWithRef, ReactNode, Ref } from 'react'
import { Field } from '@base-ui/react/field'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import * as stylex from '@stylexjs/stylex'
import { Chip } from '../field/Chip.tsx'
import type { ControlSize } from '../field/controlSize.ts'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, type Styled } from '../scales.ts'
import { triggerProps, triggerStyles } from '../select/triggerLook.ts'
import { truncateStyles } from '../text/truncate.ts'

/**
 * The button's own value and children are left out, as `label` stands for both.
 */
export type DateInputProps = Omit<Styled<ComponentPropsWithRef<'button'>>, 'value' | 'defaultValue' | 'children'> & {
  size?: ControlSize
  appearance?: 'default' | 'ghost' | 'chip'
  /** The date as it is written; the empty text when there is none. */
  label?: string
  placeholder?: ReactNode
  Icon?: IconGlyph
  fullWidth?: boolean
}

/** The button that every date field shows. A form knows it as the field's control. */
export function DateInput({
  label = '',
  'aria-label': ownName,
  disabled,
  id,
  name: fieldName,
  ref,
  ...look
}: DateInputProps) {
  const { placeholder } = look
  // An explicit `aria-label` comes first. The placeholder serves as a name if there is no field
  // label and it is plain text, since other nodes can't go into an attribute.
  const nameBy = (fieldLabel: string | undefined) =>
    ownName ?? (!fieldLabel && typeof placeholder === 'string' ? placeholder : undefined)
  // The name joins what the field is called with its date. With `aria-label="Period"` it reads
  // "Period Jan 2, 2025 – Jan 4, 2025". With a field label, `aria-labelledby` lists the label's id
  // and then the button's own, giving "Due Jan 30, 2025"; without the second id the date would go
  // unread.
  return (
    <Field.Control
      value={label}
      disabled={disabled}
      id={id}
      name={fieldName}
      ref={ref as Ref<HTMLElement>}
      render={({ 'aria-labelledby': fieldLabel, ...control }) => (
        <DateButton
          {...(control as DateInputProps)}
          {...look}
          // A name alone would hide the date from those who can't see it.
          aria-label={[nameBy(fieldLabel), label].filter(Boolean).join(' ') || undefined}
          aria-labelledby={fieldLabel && `${fieldLabel} ${control.id}`}
          label={label}
        />
      )}
    />
  )
}

function DateButton({
  size = 'md',
  appearance = 'default',
  label,
  placeholder,
  Icon = CalendarBlankIcon,
  fullWidth = true,
  style,
  ...button
}: DateInputProps) {
  // A chip takes no `size` or `fullWidth`, so both are dropped here.
  if (appearance === 'chip') {
    return (
      <Chip {...button} value={label} placeholder={placeholder} Icon={Icon} style={[styles.chip, style]}>
        {label}
      </Chip>
    )
  }
  // `type="button"` keeps a press from submitting the form around it.
  return (
    <button type="button" data-field="" {...button} {...triggerProps({ size, appearance, fullWidth, style })}>
      <span {...stylex.props(triggerStyles.leading)}>
        <Icon aria-hidden {...stylex.props(iconSizeStyles.md, triggerStyles.glyph)} />
      </span>
      <span {...stylex.props(truncateStyles.line, triggerStyles.value, label === '' && triggerStyles.placeholder)}>
        {label || placeholder}
      </span>
    </button>
  )
}

/**
 * This comes before the caller's `style` in the list, so a caller can still set another width.
 */
const styles = stylex.create({
  // A time of day stands at its end.
  chip: { maxWidth: 'none' },
})
