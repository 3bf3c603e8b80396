/*
 * Lets the user pick a day and type a time, and joins both into one `Date`. The calendar and the
 * time box each report through `atTime`, the one with a new day, the other with a new text. The
 * text is kept apart from the value, so it can be typed before there is a day and isn't rewritten
 * halfway.
 */
import { useState } from 'react'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import { format } from 'date-fns'
import { Text } from '../text/Text.tsx'
import { TimeInput } from '../time-input/TimeInput.tsx'
import { spacing } from '../tokens.stylex'
import { Calendar } from './Calendar.tsx'
import { DateField, type DateFieldProps } from './DateField.tsx'
import { formatPattern } from './dates.ts'
import { useDateLocale } from './useDateLocale.ts'
import { useFieldValue } from './useFieldValue.ts'
import { useKitText } from '../useKitText.ts'

export type DateTimeInputProps = DateFieldProps<Date> & { withSeconds?: boolean }

/** `minDate` and `maxDate` bound the days alone, not the time of the first and the last one. */
export function DateTimeInput({
  placeholder,
  dateFormat = 'PP p',
  withSeconds = false,
  minDate,
  maxDate,
  excludeDates,
  ...field
}: DateTimeInputProps) {
  const text = useKitText()
  const locale = useDateLocale()
  const [value, change] = useFieldValue(field)
  const [time, setTime] = useTimeText(value, withSeconds)
  // Held here so that Enter in the time box can close the popup.
  const [open, setOpen] = useState(false)
  return (
    <DateField
      {...field}
      label={formatPattern(value, dateFormat, locale)}
      placeholder={placeholder ?? text(msg`Pick date & time`)}
      change={change}
      open={open}
      onOpenChange={setOpen}
    >
      {(calendar) => (
        <>
          <Calendar
            containerRef={calendar}
            selected={value}
            onSelect={(day) => change(atTime(day, time))}
            required
            {...{ minDate, maxDate, excludeDates }}
          />
          {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- Enter comes from its boxes */}
          <div
            role="group"
            aria-label={text(msg`Time`)}
            onKeyDown={({ key }) => void (key === 'Enter' && setOpen(false))}
            {...stylex.props(styles.time)}
          >
            <Text variant="label3" color="textSecondary">
              {text(msg`Time`)}
            </Text>
            <TimeInput
              size="sm"
              withSeconds={withSeconds}
              value={time}
              onValueChange={(text) => {
                // The text is stored even when there is no day and `change` gets `undefined`; the
                // day picked later takes its time from it.
                setTime(text)
                change(atTime(value, text))
              }}
            />
          </div>
        </>
      )}
    </DateField>
  )
}

/** The time as it is being typed, until the value gets another time than this text stands for. */
function useTimeText(value: Date | undefined, withSeconds: boolean) {
  // Without a value the box starts at midnight.
  const written = value ? format(value, withSeconds ? 'HH:mm:ss' : 'HH:mm') : withSeconds ? '00:00:00' : '00:00'
  // A text and not the `Date` itself, because an equal date may come back as another object.
  const source = `${value?.getTime()} ${withSeconds}`
  const [state, setState] = useState({ text: written, source })
  // Set while rendering, so React renders again at once and the old time is never shown beside the
  // new value. Storing the new `source` ends the loop.
  if (state.source !== source) {
    // Compared as numbers: `1:30` and `01:30` both read as 1,30,0, so the typed text stays. After
    // a clear, `9:30` differs from `00:00` and is replaced.
    const same = String(readTime(state.text)) === String(readTime(written))
    setState({ text: same ? state.text : written, source })
  }
  return [state.text, (text: string) => setState((known) => ({ ...known, text }))] as const
}

/** Parts that are missing or can't be read count as 0. */
function readTime(text: string): [hours: number, minutes: number, seconds: number] {
  // `9:` gives 9, 0, 0: the empty part isn't a number and the third one is missing.
  const [hours = 0, minutes = 0, seconds = 0] = text.split(':').map((part) => Number.parseInt(part, 10) || 0)
  return [hours, minutes, seconds]
}

function atTime(day: Date | undefined, time: string): Date | undefined {
  if (!day) return undefined
  // Copied first, since `setHours` changes the date it is called on.
  const date = new Date(day)
  date.setHours(...readTime(time))
  return date
}

const styles = stylex.create({
  time: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingInline: spacing.sm,
    paddingBottom: spacing.sm,
  },
})
