/*
 * Draws the collapsible part of the booking page form: description, time zone and four number
 * choices. It keeps no state; values and the open state come from the form, and edits go back
 * through `onChange`. Much of the code keeps props and elements the same between renders, so that
 * typing in the description doesn't draw the selects again.
 */
import { useMemo } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from '~/ui/collapsible/Collapsible.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Textarea } from '~/ui/field/Textarea.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import type { BookingPageFormValues } from '../bookingPageForm.ts'
import { BOOKING_BUFFERS, BOOKING_NOTICES, BOOKING_WINDOWS } from '../bookingVocabulary.ts'
import { NumberField, type ChangeField } from './BookingPageFields.tsx'
import { TimeZoneSelect } from './TimeZoneSelect.tsx'

/**
 * The form adds these names to its request's fields when it edits a page, as the section isn't
 * drawn for a new one. Each has to match the `name` of a field below, so a field added there
 * belongs here too.
 */
export const ADVANCED_FIELDS = [
  'description',
  'timezone',
  'buffer_before_minutes',
  'buffer_after_minutes',
  'minimum_notice_minutes',
  'booking_window_days',
]

interface BookingPageAdvancedFieldsProps {
  values: BookingPageFormValues
  /**
   * Has to stay the same function between renders, or the memoized fields below are drawn again on
   * every key.
   */
  onChange: ChangeField
  /**
   * Held by the form, which opens the section when a save fails with field errors, since the
   * message may belong to a field hidden in here.
   */
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** What a new page has sensible values for. */
export function BookingPageAdvancedFields({ values, onChange, open, onOpenChange }: BookingPageAdvancedFieldsProps) {
  const { t } = useLingui()
  // Taken out so that the memo below can depend on `timezone` alone. `values` is a new object
  // after each edit, in whatever field.
  const { description, timezone } = values
  return (
    <Collapsible open={open} onOpenChange={onOpenChange}>
      <CollapsibleTrigger variant="inline">{t`Advanced`}</CollapsibleTrigger>
      <CollapsiblePanel flush>
        <div {...stylex.props(styles.fields)}>
          <Field name="description">
            <FieldLabel>{t`Description`}</FieldLabel>
            <Textarea
              rows={3}
              value={description}
              onValueChange={(text) => onChange('description', text)}
              placeholder={t`What this meeting is about`}
              {...FIELD_LIMITS.calendarBookingPageDescription.field}
            />
            <FieldError />
          </Field>
          {useMemo(
            () => (
              <Field name="timezone">
                <FieldLabel required>{t`Time zone`}</FieldLabel>
                <TimeZoneSelect value={timezone} onValueChange={(next) => onChange('timezone', next)} />
                <FieldError />
              </Field>
            ),
            [t, timezone, onChange],
          )}
          <NumberFields values={values} onChange={onChange} />
        </div>
      </CollapsiblePanel>
    </Collapsible>
  )
}

/**
 * Both buffers share one list of options; notice and window have their own.
 */
function NumberFields({ values, onChange }: Pick<BookingPageAdvancedFieldsProps, 'values' | 'onChange'>) {
  const { t } = useLingui()
  // Built again only when `t` changes. That keeps each `info` object the same, which `NumberField`
  // needs to skip a render; written inline, they would be new each time. `as const` keeps the
  // names as literals, so that `values[field.name]` is known to be a number.
  const fields = useMemo(
    () =>
      [
        {
          name: 'buffer_before_minutes',
          label: t`Buffer before`,
          info: { label: t`About buffer before`, content: t`Leave time to prepare before this meeting.` },
          options: BOOKING_BUFFERS,
        },
        {
          name: 'buffer_after_minutes',
          label: t`Buffer after`,
          info: { label: t`About buffer after`, content: t`Leave time between this meeting and the next.` },
          options: BOOKING_BUFFERS,
        },
        {
          name: 'minimum_notice_minutes',
          label: t`Minimum notice`,
          info: {
            label: t`About minimum notice`,
            content: t`Prevent invitees from booking too close to the meeting time.`,
          },
          options: BOOKING_NOTICES,
        },
        {
          name: 'booking_window_days',
          label: t`Booking window`,
          info: { label: t`About booking window`, content: t`How far in advance invitees can book.` },
          options: BOOKING_WINDOWS,
        },
      ] as const,
    [t],
  )
  // After an edit of one buffer, the other three get equal props and aren't drawn again.
  return fields.map((field) => (
    <NumberField key={field.name} {...field} value={values[field.name]} onChange={onChange} />
  ))
}

const styles = stylex.create({
  fields: { display: 'flex', flexDirection: 'column', gap: spacing.lg, paddingTop: spacing.md },
})
