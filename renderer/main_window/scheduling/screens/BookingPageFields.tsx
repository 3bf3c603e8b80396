/*
 * Holds the fields that the booking page form draws from fixed choices: numbers, location and
 * scheduling mode. Each shows the value it is given and reports a choice through one shared
 * `ChangeField`, naming the form value to change. They are memoized, so typing in a text field of
 * the form leaves them alone as long as their props stay the same.
 */
import { memo } from 'react'
import type { MessageDescriptor } from '@lingui/core'
import { useLingui } from '@lingui/react/macro'
import { RepeatIcon } from '@phosphor-icons/react/Repeat'
import { UserIcon } from '@phosphor-icons/react/User'
import type { BookingLocationType, SchedulingMode } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { RadioGroup } from '~/ui/radio/Radio.tsx'
import { RadioCard } from '~/ui/radio/RadioCard.tsx'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'
import type { BookingPageFormValues } from '../bookingPageForm.ts'
import { BOOKING_LOCATION_LABELS, BOOKING_LOCATION_TYPES, SCHEDULING_MODE_LABELS } from '../bookingVocabulary.ts'

/**
 * Ties the value to the field: `duration_minutes` takes a number, and a text for it doesn't
 * compile.
 */
export type ChangeField = <Name extends keyof BookingPageFormValues>(
  field: Name,
  value: BookingPageFormValues[Name],
) => void

/**
 * Maps each form value to its own name if it is a number and to `never` if not, then reads out the
 * union, from which `never` vanishes. So `duration_minutes` stays and `title` drops out.
 */
type NumberName = {
  [Name in keyof BookingPageFormValues]: BookingPageFormValues[Name] extends number ? Name : never
}[keyof BookingPageFormValues]

interface NumberFieldProps {
  name: NumberName
  label: string
  required?: boolean
  /** An `InfoTooltip` beside the label. */
  info?: { label: string; content: string }
  /**
   * Labels are descriptors, translated on drawing, so the lists can be constants outside any
   * component.
   */
  options: { value: number; label: MessageDescriptor }[]
  value: number
  onChange: ChangeField
}

/**
 * Props are compared one by one by identity. `options`, `info` and `onChange` must therefore be
 * kept between renders by the caller; an object written inline would undo the memo.
 */
export const NumberField = memo(function NumberField(props: NumberFieldProps) {
  const { t } = useLingui()
  const { name, label, required, info, options, value, onChange } = props
  return (
    <Field name={name}>
      <Row align="center" gap="xs">
        <FieldLabel required={required}>{label}</FieldLabel>
        {info && <InfoTooltip {...info} />}
      </Row>
      <OptionSelect
        items={options.map((option) => ({ value: option.value, label: t(option.label) }))}
        value={value}
        onValueChange={(next) => onChange(name, next)}
      />
      <FieldError />
    </Field>
  )
})

interface LocationFieldProps {
  value: BookingLocationType
  onChange: ChangeField
}

export const LocationField = memo(function LocationField({ value, onChange }: LocationFieldProps) {
  const { t } = useLingui()
  return (
    <Field name="location_type">
      <FieldLabel required>{t`Location`}</FieldLabel>
      <OptionSelect
        items={BOOKING_LOCATION_TYPES.map((type) => ({ value: type, label: t(BOOKING_LOCATION_LABELS[type]) }))}
        value={value}
        onValueChange={(next) => onChange('location_type', next)}
      />
      <FieldError />
    </Field>
  )
})

/**
 * Needs an entry for each mode that `HostChoice` lists.
 */
const MODE_ICONS = { personal: UserIcon, round_robin: RepeatIcon }

interface HostChoiceProps {
  value: SchedulingMode
  onChange: ChangeField
}

/**
 * The field is called `owner`, yet a choice changes `scheduling_mode`. The form names `owner`
 * among its request's fields for a new page, so the two have to be renamed together.
 */
export const HostChoice = memo(function HostChoice({ value, onChange }: HostChoiceProps) {
  const { t } = useLingui()
  return (
    <Field name="owner">
      <FieldLabel>{t`Who will host?`}</FieldLabel>
      <RadioGroup orientation="horizontal" value={value} onValueChange={(next) => onChange('scheduling_mode', next)}>
        {(['personal', 'round_robin'] as const).map((mode) => (
          <RadioCard
            key={mode}
            value={mode}
            title={t(SCHEDULING_MODE_LABELS[mode].title)}
            description={t(SCHEDULING_MODE_LABELS[mode].description)}
            Icon={MODE_ICONS[mode]}
          />
        ))}
      </RadioGroup>
      <FieldError />
    </Field>
  )
})
