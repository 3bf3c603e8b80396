/*
 * Collects the terms that a transcription should spell as given. Whether a text can be added is
 * decided by nextTranscriptionTerm alone, for typed and pasted texts alike, so the rules on
 * blanks, duplicates and the limit hold on both ways in. The list belongs to the caller; only the
 * text being typed is kept here.
 */
import { useState } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { SearchChips } from '~/ui/combobox/SearchChips.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'
import { MAX_TRANSCRIPTION_TERM_LENGTH, nextTranscriptionTerm } from './transcriptionTerms.ts'

export interface TranscriptionTermsFieldProps {
  value: string[]
  onValueChange: (terms: string[]) => void
}

/** What the transcription should spell as it is written here. */
export function TranscriptionTermsField({ value, onValueChange }: TranscriptionTermsFieldProps) {
  const { t } = useLingui()
  const [text, setText] = useState('')
  // Worked out on each render, it serves both as the single option offered and as what finish
  // adds, so the two can't differ.
  const next = nextTranscriptionTerm(value, text)
  // Adds what was typed when the field is left. A text that can't be added stays in the input.
  const finish = () => {
    if (next === undefined) return
    onValueChange([...value, next])
    setText('')
  }
  // Checks each text against the terms accepted so far, not just the value, so repeats within one
  // paste are caught and the limit holds midway: with A present, pasting a, B and b gives A and B.
  // The list is reported once, since separate calls would each start from the same old value.
  const addAll = (texts: string[]) =>
    onValueChange(
      texts.reduce((terms, each) => {
        // Trimmed before the cut so that leading blanks don't use up its 50 characters.
        const term = nextTranscriptionTerm(terms, each.trim().slice(0, MAX_TRANSCRIPTION_TERM_LENGTH))
        return term === undefined ? terms : [...terms, term]
      }, value),
    )
  const removeText = (selected: string) => t`Remove ${selected}`
  const addText = (term: string) => t`Add ‘${term}’`
  return (
    <Field name="transcription_terms">
      <Row align="center" gap="xs">
        <FieldLabel>
          <Trans>Key terms</Trans>
        </FieldLabel>
        <InfoTooltip
          label={t`About key terms`}
          content={t`Names, acronyms, and jargon the transcript should spell correctly.`}
        />
      </Row>
      <SearchChips
        label={t`Key terms`}
        value={value}
        onValueChange={onValueChange}
        options={next === undefined ? [] : [next]}
        search={{ text, onTextChange: setText, placeholder: t`Add a term…` }}
        renderOption={addText}
        removeLabel={removeText}
        emptyText={t`Add a name or term`}
        maxLength={MAX_TRANSCRIPTION_TERM_LENGTH}
        onLeft={finish}
        onPasteAll={addAll}
      />
      <FieldError />
    </Field>
  )
}
