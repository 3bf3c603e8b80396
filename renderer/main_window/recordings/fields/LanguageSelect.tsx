/*
 * A searchable select for the language of a recording. The vocabulary's names are translated,
 * sorted and then narrowed by the search text, which is the only state here; the chosen code
 * belongs to the caller.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { plainLetters } from '~/ui/format/plainLetters.ts'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectEmpty, SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectSearch } from '~/ui/select/SelectSearch.tsx'
import { SelectTrigger } from '~/ui/select/SelectTrigger.tsx'
import { AUTO_DETECT_LANGUAGE, getTranscriptionLanguage, TRANSCRIPTION_LANGUAGES } from '../recordingVocabulary.ts'

export interface LanguageSelectProps {
  /** Whatever isn't in the list, such as no language at all, reads as found by itself. */
  value: string | null
  /**
   * Gets a code, not null: an empty selection is dropped before it gets here. Automatic detection
   * is passed on under its own code like any language.
   */
  onValueChange: (code: string) => void
}

/** The language that a recording is transcribed in. */
export function LanguageSelect({ value, onValueChange }: LanguageSelectProps) {
  const { t, i18n } = useLingui()
  // Emptied on opening, not on closing, so each opening starts from the full list and the entries
  // don't change while it closes.
  const [search, setSearch] = useState('')
  // Names are translated before anything else, because both the sorting and the search work on
  // what the user reads.
  const languages = TRANSCRIPTION_LANGUAGES.map(({ code, name }) => ({ value: code, label: t(name) }))
  const items = [
    { value: AUTO_DETECT_LANGUAGE.code, label: t(AUTO_DETECT_LANGUAGE.name) },
    ...languages.toSorted((a, b) => a.label.localeCompare(b.label, i18n.locale)),
  ]
  // Both sides go through plainLetters, so they are compared in the same form. An empty search is
  // part of every label and keeps all the items, with automatic detection still at the top, since
  // it was left out of the sorting.
  const found = items.filter(({ label }) => plainLetters(label).includes(plainLetters(search).trim()))
  return (
    <Select
      items={items}
      value={getTranscriptionLanguage(value).code}
      onValueChange={(code) => code && onValueChange(code)}
      onOpenChange={(open) => open && setSearch('')}
    >
      <SelectTrigger aria-label={t`Recording language`} placeholder={t`Select language`} />
      <SelectContent>
        <SelectSearch value={search} onValueChange={setSearch} placeholder={t`Search languages`} />
        {found.map((item) => (
          <SelectItem key={item.value} value={item.value}>
            {item.label}
          </SelectItem>
        ))}
        {found.length === 0 && <SelectEmpty>{t`No languages found`}</SelectEmpty>}
      </SelectContent>
    </Select>
  )
}
