/*
 * Lets the user pick a first and a last day in a popup that shows two months by default. The
 * calendar reports straight to `change`, so a half-made range reaches the owner too.
 */
import { msg } from '@lingui/core/macro'
import { useKitText } from '../useKitText.ts'
import { Calendar, type CalendarProps, type DateRange } from './Calendar.tsx'
import { DateField, type DateFieldProps } from './DateField.tsx'
import { formatPattern } from './dates.ts'
import { useDateLocale } from './useDateLocale.ts'
import { useFieldValue } from './useFieldValue.ts'

export type DateRangeInputProps = Omit<DateFieldProps<DateRange>, 'appearance' | 'Icon'> &
  Pick<CalendarProps, 'numberOfMonths'>

/** Stays open while the user picks, and reports `from` alone until the second day is chosen. */
export function DateRangeInput({
  placeholder,
  dateFormat = 'PP',
  numberOfMonths = 2,
  minDate,
  maxDate,
  excludeDates,
  ...field
}: DateRangeInputProps) {
  const text = useKitText()
  const locale = useDateLocale()
  const [value, change] = useFieldValue(field)
  // Written apart, so that a range without an end can show its start alone, as in "Jan 20, 2025".
  const [from, to] = [value?.from, value?.to].map((date) => formatPattern(date, dateFormat, locale)) as [string, string]
  // A range with just an end has an empty label, so `filled` is worked out from both parts to keep
  // it clearable.
  return (
    <DateField
      {...field}
      label={from && to ? `${from} – ${to}` : from}
      filled={Boolean(from || to)}
      placeholder={placeholder ?? text(msg`Pick a date range`)}
      change={change}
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
    </DateField>
  )
}
