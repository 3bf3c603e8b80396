import { useState, type ReactElement } from 'react'
import { toDayBoundary, type DayBoundary } from '../format/date.ts'
import type { PopoverContentProps } from '../popover/Popover.tsx'
import { Calendar, type CalendarProps } from './Calendar.tsx'
import { DateInput, type DateInputProps } from './DateInput.tsx'
import { DatePopup, type ClearableProps } from './DatePopup.tsx'
import { formatPattern } from './dates.ts'
import { useFieldValue, type FieldValueProps } from './useFieldValue.ts'

export type DatePickerProps = Omit<DateInputProps, 'label' | 'placeholder'> &
  FieldValueProps<Date> &
  ClearableProps &
  Pick<CalendarProps, 'minDate' | 'maxDate' | 'excludeDates'> & {
    /** Whether a day stands for its first or its last moment. */
    dayBoundary?: DayBoundary
    placeholder?: string
    dateFormat?: string
    /** Takes the place of the field's own button. */
    render?: ReactElement
    align?: PopoverContentProps['align']
  }

export function DatePicker(props: DatePickerProps) {
  const {
    value: _value,
    defaultValue: _defaultValue,
    onValueChange: _onValueChange,
    dayBoundary = 'start',
    placeholder = 'Pick a date',
    dateFormat = 'PP',
    minDate,
    maxDate,
    excludeDates,
    clearable = false,
    clearLabel = 'Clear',
    onClear,
    render,
    align,
    ...input
  } = props
  const [value, change] = useFieldValue(props)
  const [open, setOpen] = useState(false)

  const pick = (day: Date | undefined) => {
    change(day && toDayBoundary(day, dayBoundary))
    setOpen(false)
  }
  const clear = () => {
    pick(undefined)
    onClear?.()
  }

  return (
    <DatePopup
      trigger={render ?? <DateInput {...input} placeholder={placeholder} label={formatPattern(value, dateFormat)} />}
      disabled={input.disabled}
      label={placeholder}
      open={open}
      onOpenChange={setOpen}
      align={align}
      onClear={clearable && value ? clear : undefined}
      clearLabel={clearLabel}
    >
      {(calendar) => (
        <Calendar
          containerRef={calendar}
          selected={value}
          onSelect={pick}
          required={!clearable}
          {...{ minDate, maxDate, excludeDates }}
        />
      )}
    </DatePopup>
  )
}
