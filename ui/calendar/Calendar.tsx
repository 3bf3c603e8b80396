/*
 * Wraps the `DayPicker` of react-day-picker for one day or for a range, with the kit's look,
 * locale and limits. `mode` decides which picker is drawn and what `selected` and `onSelect`
 * carry; the remaining settings are built once and shared by both. The choice stays with the
 * owner: a press is reported through `onSelect` and shows once `selected` comes back changed. The
 * size goes down by context to the table cells and day buttons.
 */
import type { Ref } from 'react'
import * as stylex from '@stylexjs/stylex'
import { DayPicker, type DateRange as PickedRange, type Matcher } from 'react-day-picker'
import type { Style } from '../scales.ts'
import { calendarClasses, calendarStyles, SizeContext, type CalendarSize } from './look.ts'
import { Chevron, Day, DayButton } from './CalendarParts.tsx'
import { useDateLocale } from './useDateLocale.ts'

/**
 * Either part may be missing. The picker's own type asks for a `from` key, hence the cast where
 * the range is passed on.
 */
export interface DateRange {
  from?: Date
  to?: Date
}

export type ExcludedDates = Matcher | Matcher[]

export type CalendarProps = {
  size?: CalendarSize
  /** The first and the last day that can be chosen. */
  minDate?: Date | null
  maxDate?: Date | null
  excludeDates?: ExcludedDates
  /** 0 is Sunday, with which weeks start by default. */
  weekStartsOn?: 0 | 1 | 2 | 3 | 4 | 5 | 6
  defaultMonth?: Date
  numberOfMonths?: number
  containerStyle?: Style
  containerRef?: Ref<HTMLDivElement>
} & (
  | {
      /**
       * Left out, it means a single day, as the code tests for `range` alone.
       */
      mode?: 'single'
      selected?: Date | null
      onSelect?: (date: Date | undefined) => void
      /** A press on the chosen day keeps it; otherwise it empties the selection. */
      required?: boolean
    }
  | {
      mode: 'range'
      selected?: DateRange | null
      /** The first press gives `from` alone. */
      onSelect?: (range: DateRange | undefined) => void
      required?: never
    }
)

export function Calendar(props: CalendarProps) {
  const { size = 'md', minDate, maxDate, excludeDates = [], weekStartsOn = 0, containerStyle, containerRef } = props
  // Used to find the first month: a range opens at its start, or at its end if it has no start.
  const chosen = props.mode === 'range' ? (props.selected?.from ?? props.selected?.to) : props.selected
  const locale = useDateLocale()
  // The limits become matchers for the days before and after them, so the limit days themselves
  // can still be chosen. Excluded days are added as a list, whether one matcher or several were
  // given.
  const shared = {
    locale,
    weekStartsOn,
    classNames: calendarClasses[size],
    components: { Chevron, Day, DayButton },
    defaultMonth: props.defaultMonth ?? chosen ?? nearestToToday(minDate, maxDate),
    numberOfMonths: props.numberOfMonths,
    disabled: [
      ...(minDate ? [{ before: minDate }] : []),
      ...(maxDate ? [{ after: maxDate }] : []),
      ...(Array.isArray(excludeDates) ? excludeDates : [excludeDates]),
    ],
  }
  return (
    <SizeContext value={size}>
      <div ref={containerRef} {...stylex.props(calendarStyles.container, containerStyle)}>
        {props.mode === 'range' ? (
          <DayPicker
            {...shared}
            mode="range"
            resetOnSelect
            selected={props.selected ? ({ ...props.selected } as PickedRange) : undefined}
            onSelect={(range) => props.onSelect?.(range)}
          />
        ) : (
          <DayPicker
            {...shared}
            mode="single"
            required={props.required as false}
            selected={props.selected ?? undefined}
            onSelect={(date: Date | undefined) => props.onSelect?.(date)}
          />
        )}
      </div>
    </SizeContext>
  )
}

/** The month that is shown first should have a day that can be chosen. */
function nearestToToday(minDate: Date | null | undefined, maxDate: Date | null | undefined): Date {
  const today = new Date()
  // With today May 3 and a `minDate` of June 10, June is shown. With a `maxDate` of March 1 and no
  // later `minDate`, March is. Between the limits it is today's month.
  if (minDate && minDate > today) return minDate
  return maxDate && maxDate < today ? maxDate : today
}
