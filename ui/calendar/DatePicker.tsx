/*
 * Lets the user pick one day from a popup that closes with the choice. The value comes from
 * `useFieldValue`; `DateField` shows it as text and `Calendar` marks it. A press in the calendar
 * goes through `pick`, which moves the day to its boundary, reports it and closes the popup.
 */
import { useState, type ReactElement } from 'react'
import { msg } from '@lingui/core/macro'
import { toDayBoundary, type DayBoundary } from '../format/date.ts'
import type { PopoverContentProps } from '../popover/Popover.tsx'
import { useKitText } from '../useKitText.ts'
import { Calendar } from './Calendar.tsx'
import { DateField, type DateFieldProps } from './DateField.tsx'
import { formatPattern } from './dates.ts'
import { useDateLocale } from './useDateLocale.ts'
import { useFieldValue } from './useFieldValue.ts'

export type DatePickerProps = DateFieldProps<Date> & {
  /** Whether a day stands for its first or its last moment. */
  dayBoundary?: DayBoundary
  /** Takes the place of the field's own button. */
  render?: ReactElement
  align?: PopoverContentProps['align']
  defaultOpen?: boolean
}

export function DatePicker({
  dayBoundary = 'start',
  placeholder,
  dateFormat = 'PP',
  minDate,
  maxDate,
  excludeDates,
  defaultOpen = false,
  ...field
}: DatePickerProps) {
  const text = useKitText()
  const locale = useDateLocale()
  // `field` still holds the value props afterwards; `DateField` takes them out before the rest
  // reaches the button.
  const [value, change] = useFieldValue(field)
  const [open, setOpen] = useState(defaultOpen)
  // January 5 with the boundary `end` is reported as January 5, 23:59:59.999. If the field is
  // clearable, a press on the chosen day gives `undefined`, which is passed on as it is and closes
  // the popup too.
  const pick = (day: Date | undefined) => {
    change(day && toDayBoundary(day, dayBoundary))
    setOpen(false)
  }
  return (
    <DateField
      {...field}
      label={formatPattern(value, dateFormat, locale)}
      placeholder={placeholder ?? text(msg`Pick a date`)}
      change={change}
      // It closes with the choice: room for the button would be left empty.
      clearable={field.clearable && value !== undefined}
      open={open}
      onOpenChange={setOpen}
    >
      {(calendar) => (
        <Calendar
          containerRef={calendar}
          selected={value}
          onSelect={pick}
          required={!field.clearable}
          {...{ minDate, maxDate, excludeDates }}
        />
      )}
    </DateField>
  )
}
