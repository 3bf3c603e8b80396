/*
 * Lets the user say how many speakers to expect, either as a bare select or as a form field with a
 * label, an explanation and a place for errors. The field hands its props to the select unchanged,
 * so both are controlled in the same way.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'
import { EXPECTED_SPEAKER_COUNTS } from '../recordingVocabulary.ts'

export interface ExpectedSpeakersProps {
  value: number | null
  onValueChange: (count: number | null) => void
}

export function ExpectedSpeakersSelect(props: ExpectedSpeakersProps) {
  const { t } = useLingui()
  // Null is an entry of its own, so a count can be withdrawn again. Only the labels are strings:
  // picking "3" passes the number 3 on, not the text.
  const items = [
    { value: null, label: t`Not provided` },
    ...EXPECTED_SPEAKER_COUNTS.map((value) => ({ value, label: String(value) })),
  ]
  return <OptionSelect aria-label={t`Expected speakers`} placeholder={t`Not provided`} items={items} {...props} />
}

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
