/*
 * Asks how many speakers a recording is expected to have, as a bare select or as a form field with
 * label and explanation. The field passes its props on unchanged to the select, and the parent
 * holds the value. A count may be left open, which is null and not 0.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger } from '~/ui/select/SelectTrigger.tsx'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'
import { EXPECTED_SPEAKER_COUNTS } from './recordingVocabulary.ts'

export interface ExpectedSpeakersProps {
  value: number | null
  onValueChange: (count: number | null) => void
  disabled?: boolean
}

export function ExpectedSpeakersSelect({ value, onValueChange, disabled }: ExpectedSpeakersProps) {
  const { t } = useLingui()
  // Values stay numbers and just the labels are strings, so choosing '3' passes the number 3 on,
  // and 'Not provided' passes null.
  const items = [
    { value: null, label: t`Not provided` },
    ...EXPECTED_SPEAKER_COUNTS.map((count) => ({ value: count, label: String(count) })),
  ]
  return (
    <Select<number | null>
      items={items}
      value={value}
      onValueChange={(next) => onValueChange(next)}
      disabled={disabled}
    >
      <SelectTrigger aria-label={t`Expected speakers`} placeholder={t`Not provided`} />
      <SelectContent>
        {items.map((item) => (
          <SelectItem key={item.value} value={item.value}>
            {item.label}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}

/**
 * For use in a form, where the name expected_speaker_count identifies the field;
 * ExpectedSpeakersSelect serves where no visible label is wanted, as it carries an aria-label of
 * its own.
 */
export function ExpectedSpeakersField(props: ExpectedSpeakersProps) {
  const { t } = useLingui()
  return (
    <Field name="expected_speaker_count">
      <Row align="center" gap="xs">
        <FieldLabel>
          <Trans>Expected speakers</Trans>
        </FieldLabel>
        <InfoTooltip
          label={t`About expected speakers`}
          content={t`Providing the number of speakers improves speaker labeling during transcription.`}
        />
      </Row>
      <ExpectedSpeakersSelect {...props} />
      <FieldError />
    </Field>
  )
}
