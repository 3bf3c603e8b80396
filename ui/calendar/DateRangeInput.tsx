import { Calendar, type CalendarProps, type DateRange } from './Calendar.tsx'
import { DateInput, type DateInputProps } from './DateInput.tsx'
import { DatePopup, type ClearableProps } from './DatePopup.tsx'
import { formatPattern } from './dates.ts'
import { useFieldValue, type FieldValueProps } from './useFieldValue.ts'

export type DateRangeInputProps = Omit<DateInputProps, 'label' | 'placeholder' | 'appearance' | 'Icon'> &
  FieldValueProps<DateRange> &
  ClearableProps &
  Pick<CalendarProps, 'minDate' | 'maxDate' | 'excludeDates' | 'numberOfMonths'> & {
    placeholder?: string
    dateFormat?: string
  }

/** Stays open while the user picks, and reports `from` alone until the second day is chosen. */
export function DateRangeInput(props: DateRangeInputProps) {
  const {
    value: _value,
    defaultValue: _defaultValue,
    onValueChange: _onValueChange,
    placeholder = 'Pick a date range',
    dateFormat = 'MMM d, yyyy',
    numberOfMonths = 2,
    minDate,
    maxDate,
    excludeDates,
    clearable = false,
    clearLabel = 'Clear',
    onClear,
    ...input
  } = props
  const [value, change] = useFieldValue(props)
  const [from, to] = [value?.from, value?.to].map((date) => formatPattern(date, dateFormat))

  const clear = () => {
    change(undefined)
    onClear?.()
  }

  return (
    <DatePopup
      trigger={<DateInput {...input} placeholder={placeholder} label={from && to ? `${from} – ${to}` : from} />}
      disabled={input.disabled}
      label={placeholder}
      onClear={clearable && (from || to) ? clear : undefined}
      clearLabel={clearLabel}
    >
      {(calendar) => (
        <Calendar
          mode="range"
          containerRef={calendar}
          selected={value}
          onSelect={change}
          {...{ minDate, maxDate, excludeDates, numberOfMonths }}
        />
      )}
    </DatePopup>
  )
}
