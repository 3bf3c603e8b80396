/*
 * Connects the list of a workspace's members to a picker with several choices. `usePickerMembers`
 * supplies the options and the picker's loading props, while the caller owns the chosen ids and
 * gets a full new list on each change. The trigger shows names, or a number when compact.
 */
import { useLingui } from '@lingui/react/macro'
import { UsersIcon } from '@phosphor-icons/react/Users'
import type { Id } from '~/api/index.ts'
import { SearchPicker } from '~/ui/select/SearchPicker.tsx'
import { pickerTrigger, type PickerLook } from './pickerTrigger.ts'
import { MultiPickerValue } from './MultiPickerValue.tsx'
import { usePickerMembers, type PickerUser } from './usePickerMembers.tsx'

export interface MemberMultiSelectProps extends PickerLook {
  workspaceId: Id
  value: Id[]
  onValueChange: (value: Id[]) => void
  /** Shown although they aren't loaded: whoever is chosen belongs here. */
  extraUsers?: readonly PickerUser[]
  defaultOpen?: boolean
}

/** Chooses any number of members of the workspace. */
export function MemberMultiSelect({
  workspaceId,
  value,
  onValueChange,
  extraUsers,
  defaultOpen,
  ...look
}: MemberMultiSelectProps) {
  const { t } = useLingui()
  const { placeholder = t`Select members`, compact = false, disabled, contentAlign, appearance } = look
  const { options, picker } = usePickerMembers(workspaceId, value, extraUsers)
  // Follows the order of `value` and skips ids without a loaded option. With three chosen and two
  // loaded, two names are shown; with none loaded, `MultiPickerValue` falls back to the count of
  // three.
  const names = value.flatMap((id) => options.find((option) => option.value === id)?.label ?? [])

  return (
    <SearchPicker<Id | null>
      {...picker}
      multiple
      options={options}
      emptyText={t`No members found`}
      value={value}
      onValueChange={(ids) => onValueChange(ids.filter((id) => id !== null))}
      disabled={disabled}
      defaultOpen={defaultOpen}
      align={contentAlign}
      trigger={pickerTrigger(look, {
        label: placeholder,
        EmptyIcon: value.length === 0 ? UsersIcon : undefined,
        children: (
          <MultiPickerValue
            Icon={UsersIcon}
            label={placeholder}
            names={compact ? [] : names}
            count={value.length}
            compact={compact}
            hideIcon={appearance === 'chip' && value.length === 0}
          />
        ),
      })}
    />
  )
}
