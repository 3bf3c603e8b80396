/*
 * A controlled select for who receives a recap. It makes its rows from the shared options with
 * translated labels, and keeps no value of its own.
 */
import { useLingui } from '@lingui/react/macro'
import type { RecapRecipients } from '~/api/index.ts'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger, type SelectTriggerProps } from '~/ui/select/SelectTrigger.tsx'
import { RECAP_RECIPIENT_LABELS, RECAP_RECIPIENT_OPTIONS } from './recordingVocabulary.ts'

export interface RecapRecipientsSelectProps extends Pick<SelectTriggerProps, 'disabled' | 'size' | 'fullWidth'> {
  value: RecapRecipients
  onValueChange: (value: RecapRecipients) => void
}

/**
 * `disabled` is taken out for the Select itself, while the size and width props go on to the
 * trigger. An empty selection is dropped, so onValueChange gets only real options.
 */
export function RecapRecipientsSelect({ value, onValueChange, disabled, ...trigger }: RecapRecipientsSelectProps) {
  const { t } = useLingui()
  // Used both for the Select's `items` and for the rows, so their values and labels can't drift
  // apart.
  const items = RECAP_RECIPIENT_OPTIONS.map((option) => ({ value: option, label: t(RECAP_RECIPIENT_LABELS[option]) }))
  return (
    <Select items={items} value={value} onValueChange={(next) => next && onValueChange(next)} disabled={disabled}>
      <SelectTrigger aria-label={t`Recap recipients`} {...trigger} />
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
