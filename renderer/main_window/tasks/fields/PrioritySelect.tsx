/*
 * Lets the member choose a priority, translating between the "none" that callers use and the null
 * that the select uses. The translation happens on the way in and on the way out, so callers never
 * meet null. Trigger and rows draw their icons from the untranslated priority, which gives "none"
 * an icon as well.
 */
import { useLingui } from '@lingui/react/macro'
import type { Priority } from '~/api/index.ts'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger } from '~/ui/select/SelectTrigger.tsx'
import { PriorityIcon } from './PriorityIcon.tsx'
import type { FieldSelectLook } from './StatusSelect.tsx'
import { PRIORITIES, PRIORITY_LABELS } from '../taskLabels.ts'

export interface PrioritySelectProps extends FieldSelectLook {
  value: Priority
  onValueChange: (priority: Priority) => void
  disabled?: boolean
}

export function PrioritySelect({
  value,
  onValueChange,
  disabled,
  compact = false,
  size = 'md',
  appearance = compact ? 'ghost' : 'default',
  fullWidth = !compact,
  contentAlign,
  defaultOpen,
}: PrioritySelectProps) {
  // Labels are translated during render, so the options are rebuilt each time.
  const { t } = useLingui()
  // The control takes "none" for an empty choice, which shows its placeholder.
  const options = PRIORITIES.map((priority) => ({
    priority,
    value: priority === 'none' ? null : priority,
    label: t(PRIORITY_LABELS[priority]),
  }))
  // `items` leaves out the option whose value is null, so an empty choice finds no label there,
  // yet the list below still shows its row. Choosing that row gives null, which goes out as
  // "none"; choosing "high" goes out unchanged.
  return (
    <Select
      items={options.filter((option) => option.value)}
      value={value === 'none' ? null : value}
      onValueChange={(next) => onValueChange(next ?? 'none')}
      disabled={disabled}
      defaultOpen={defaultOpen}
    >
      <SelectTrigger
        {...{ size, appearance, fullWidth }}
        aria-label={t`Set priority`}
        data-hint={compact ? t`Set priority` : undefined}
        placeholder={t`Set priority`}
        leading={<PriorityIcon priority={value} />}
        icon={compact}
        hideChevron={compact}
      />
      <SelectContent align={contentAlign}>
        {options.map(({ priority, value: option, label }) => (
          <SelectItem key={priority} value={option} leading={<PriorityIcon priority={priority} size={14} />}>
            {label}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}
