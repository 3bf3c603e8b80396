/*
 * Shows a select of two languages with a search field inside it, for a value that the parent
 * holds. On each render the labels are translated, sorted and narrowed by the search text, which
 * is the only state kept here. As a filter the list has one more entry, whose value is null.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Language } from '~/bridge/index.ts'
import { plainLetters } from '~/ui/format/plainLetters.ts'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectEmpty, SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectSearch } from '~/ui/select/SelectSearch.tsx'
import { SelectTrigger, type SelectTriggerProps } from '~/ui/select/SelectTrigger.tsx'

export interface AppLanguageSelectProps extends Pick<
  SelectTriggerProps,
  'disabled' | 'size' | 'appearance' | 'fullWidth' | 'hideChevron' | 'Icon'
> {
  /**
   * With the `select` intent no entry has the value null, so null then means that nothing is
   * chosen.
   */
  value: Language | null
  /** Null only for "Any language". */
  onValueChange: (language: Language | null) => void
  /** `filter` offers "Any language" too. */
  intent?: 'select' | 'filter'
}

/** Chooses the language of a workspace, rather than that of the interface. */
export function AppLanguageSelect({ value, onValueChange, intent = 'select', ...trigger }: AppLanguageSelectProps) {
  const { t, i18n } = useLingui()
  const [search, setSearch] = useState('')
  // Sorted after translation and by the rules of the active locale, since the order depends on the
  // translated names.
  const languages = [
    { value: 'en' as const, label: t`English` },
    { value: 'vi' as const, label: t`Vietnamese` },
  ].toSorted((a, b) => a.label.localeCompare(b.label, i18n.locale))
  // Put in front after the sort, so that "Any language" stays first whatever its translation.
  const items = intent === 'filter' ? [{ value: null, label: t`Any language` }, ...languages] : languages
  // Both sides go through `plainLetters` to be compared in the same form, so ` VIET` finds
  // "Vietnamese". An empty search is contained in each label and keeps the whole list.
  const found = items.filter(({ label }) => plainLetters(label).includes(plainLetters(search).trim()))
  // `items` is the full list and not `found`, so it still holds the chosen value and its label
  // while the search hides that row.
  return (
    <Select<Language | null> items={items} value={value} onValueChange={(next) => onValueChange(next)}>
      <SelectTrigger aria-label={t`Language`} placeholder={t`Select language`} {...trigger} />
      <SelectContent>
        <SelectSearch value={search} onValueChange={setSearch} placeholder={t`Search languages`} />
        {found.map((item) => (
          <SelectItem key={item.label} value={item.value}>
            {item.label}
          </SelectItem>
        ))}
        {found.length === 0 && <SelectEmpty>{t`No languages found`}</SelectEmpty>}
      </SelectContent>
    </Select>
  )
}
