/*
 * Shows the calendar and its date fields as a set of stories, keyed by title. The stories with a
 * bare `Calendar` keep the choice in state, since it draws the `selected` it is given. The fields
 * are given at most a default value.
 */
import { useState } from 'react'
import { addDays } from 'date-fns'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { Calendar, type DateRange } from './Calendar.tsx'
import { DatePicker } from './DatePicker.tsx'
import { DateRangeInput } from './DateRangeInput.tsx'
import { DateTimeInput } from './DateTimeInput.tsx'

/**
 * Read once when the module loads, so the story offsets count from one moment.
 */
const today = new Date()

function OneDay() {
  // Both calendars share this day. Two days ahead lies within the first one's limit of five days
  // back and beside its excluded day, four ahead.
  const [day, setDay] = useState<Date | undefined>(addDays(today, 2))
  return (
    <Row gap="xl" align="start" wrap>
      <Calendar selected={day} onSelect={setDay} minDate={addDays(today, -5)} excludeDates={addDays(today, 4)} />
      <Calendar size="lg" selected={day} onSelect={setDay} weekStartsOn={1} />
    </Row>
  )
}

function Range() {
  const [range, setRange] = useState<DateRange | undefined>({ from: addDays(today, -3), to: addDays(today, 9) })
  return <Calendar mode="range" numberOfMonths={2} selected={range} onSelect={setRange} />
}

export const stories: Stories = {
  'One day, in both sizes': OneDay,
  Range,
  'Date fields': () => (
    <Row gap="lg" align="center" wrap>
      <DatePicker clearable fullWidth={false} />
      <DatePicker defaultValue={today} size="sm" fullWidth={false} appearance="ghost" />
      <DatePicker defaultValue={today} appearance="chip" clearable placeholder="Due date" />
      <DatePicker disabled fullWidth={false} size="lg" />
    </Row>
  ),
  'Range and time fields': () => (
    <Row gap="lg" align="center" wrap>
      <DateRangeInput clearable fullWidth={false} />
      <DateTimeInput defaultValue={today} clearable fullWidth={false} />
      <DateTimeInput withSeconds appearance="chip" placeholder="Start date" />
    </Row>
  ),
}
