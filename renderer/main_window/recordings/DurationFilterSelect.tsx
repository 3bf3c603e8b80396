/*
 * Lets the user narrow recordings by one of the fixed durations, or by none. The parent owns the
 * value and hears of each choice through onValueChange.
 */
import { useLingui } from '@lingui/react/macro'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger } from '~/ui/select/SelectTrigger.tsx'
import { DURATION_FILTER_LABELS, DURATION_FILTERS, type DurationFilter } from './recordingVocabulary.ts'

export interface DurationFilterSelectProps {
  value: DurationFilter | null
  onValueChange: (value: DurationFilter | null) => void
}

export function DurationFilterSelect({ value, onValueChange }: DurationFilterSelectProps) {
  const { t } = useLingui()
  // No filter is an ordinary first entry with the value null, so choosing it clears the filter.
  // The same list is given to Select and drawn as rows, which keeps the two in step.
  const items = [
    { value: null, label: t`Any duration` },
    ...DURATION_FILTERS.map((filter) => ({ value: filter, label: t(DURATION_FILTER_LABELS[filter]) })),
  ]
  return (
    <Select<DurationFilter | null> items={items} value={value} onValueChange={(next) => onValueChange(next)}>
      <SelectTrigger aria-label={t`Filter by duration`} />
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
