/*
 * Renders a select of statuses that are handed in, so it reads and saves nothing itself. The list
 * offered is the loaded one, plus the record's own status if that is missing from it, and the
 * trigger shows the icon of whichever entry matches `value`. Its look and props types are shared
 * with the other field editors. `compact` sets the defaults of `appearance` and `fullWidth`, which
 * a caller can still override.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id, Status } from '~/api/index.ts'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent, type SelectContentProps } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger, type SelectTriggerProps } from '~/ui/select/SelectTrigger.tsx'
import { StatusCategoryIcon } from './StatusCategoryIcon.tsx'

/** How the selects of the fields of a task or project look. */
export interface FieldSelectLook extends Pick<SelectTriggerProps, 'size' | 'appearance' | 'fullWidth'> {
  /** The icon alone. */
  compact?: boolean
  contentAlign?: SelectContentProps['align']
  defaultOpen?: boolean
}

export interface StatusChoiceProps extends FieldSelectLook {
  value: Id | ''
  /** The record's own. A colleague may have made it since the statuses were read. */
  selectedStatus?: Status
  onValueChange: (statusId: Id) => void
  disabled?: boolean
}

interface StatusSelectProps extends StatusChoiceProps {
  /** Nothing until they are there. */
  statuses: readonly Status[] | undefined
  /**
   * Told apart from `statuses`, because an undefined list becomes an empty one below and would
   * look the same as having no statuses.
   */
  isLoading: boolean
}

/** Chooses the status of a task or project. */
export function StatusSelect({
  statuses: loaded = [],
  isLoading,
  value,
  selectedStatus,
  onValueChange,
  disabled,
  compact = false,
  size = 'md',
  appearance = compact ? 'ghost' : 'default',
  fullWidth = !compact,
  contentAlign,
  defaultOpen,
}: StatusSelectProps) {
  const { t } = useLingui()
  const isListed = !selectedStatus || loaded.some(({ id }) => id === selectedStatus.id)
  // With a and b loaded and a record in c, the list is a, b, c. Before anything is loaded it is c
  // alone, which is enough to name the current status and to keep the select enabled.
  const statuses = isListed ? loaded : [...loaded, selectedStatus]
  // Undefined when `value` is empty or not in the list; the trigger then has no icon and, unless
  // compact, may show that it is loading.
  const selected = statuses.find(({ id }) => id === value)

  return (
    <Select
      items={statuses.map(({ id, name }) => ({ value: id, label: name }))}
      value={value || null}
      onValueChange={(next) => next && onValueChange(next)}
      disabled={disabled || statuses.length === 0}
      defaultOpen={defaultOpen}
    >
      <SelectTrigger
        {...{ size, appearance, fullWidth }}
        aria-label={t`Set status`}
        data-hint={compact ? t`Set status` : undefined}
        placeholder={t`Status`}
        leading={selected && <StatusCategoryIcon category={selected.category} size={16} />}
        icon={compact}
        hideChevron={compact}
        loading={isLoading && !selected && !compact}
      />
      <SelectContent align={contentAlign} loading={isLoading}>
        {statuses.map(({ id, name, category }) => (
          <SelectItem key={id} value={id} leading={<StatusCategoryIcon category={category} />}>
            {name}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}
