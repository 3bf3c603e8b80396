/*
 * Connects the list of a workspace's teams to a picker with several choices and an optional lower
 * limit. `usePickerTeams` supplies options and loading state; each change passes through `choose`
 * before the caller, who owns the value, hears of it. The trigger lists the names, or only a
 * number when compact.
 */
import { useLingui } from '@lingui/react/macro'
import { UsersThreeIcon } from '@phosphor-icons/react/UsersThree'
import type { Id } from '~/api/index.ts'
import { SearchPicker } from '~/ui/select/SearchPicker.tsx'
import { SelectValue } from '~/ui/select/SelectValue.tsx'
import { MultiPickerValue } from './MultiPickerValue.tsx'
import { pickerTrigger, type PickerLook } from './pickerTrigger.ts'
import { usePickerTeams, type PickerTeam } from './usePickerTeams.tsx'

export interface TeamMultiSelectProps extends PickerLook {
  workspaceId: Id
  value: Id[]
  onValueChange: (value: Id[]) => void
  /** Shown although they aren't loaded: the chosen ones belong here. */
  extraTeams?: readonly PickerTeam[]
  /** A choice of fewer is ignored. */
  minSelected?: number
  invalid?: boolean
  defaultOpen?: boolean
}

/** Chooses several teams of the workspace. */
export function TeamMultiSelect({
  workspaceId,
  value,
  onValueChange,
  extraTeams,
  minSelected = 0,
  invalid,
  defaultOpen,
  ...look
}: TeamMultiSelectProps) {
  const { t } = useLingui()
  const { placeholder = t`Select teams`, compact = false, disabled, contentAlign } = look
  const { options, isFirstLoad, picker } = usePickerTeams(workspaceId, value, extraTeams)
  // Keeps the order of `value` and leaves out ids whose team has no option yet, so there can be
  // fewer names than chosen ids.
  const names = value.flatMap((id) => options.find((option) => option.value === id)?.label ?? [])

  function choose(ids: (Id | null)[]): void {
    // With `minSelected` 1, unticking the last team gives zero ids: the caller isn't told, `value`
    // stays, and so the team remains chosen. The default of 0 lets every choice pass.
    if (ids.length >= minSelected) onValueChange(ids.filter((id) => id !== null))
  }

  return (
    <SearchPicker<Id | null>
      {...picker}
      multiple
      options={options}
      emptyText={t`No teams found`}
      value={value}
      onValueChange={choose}
      disabled={disabled}
      defaultOpen={defaultOpen}
      align={contentAlign}
      trigger={{
        ...pickerTrigger(look, {
          label: placeholder,
          EmptyIcon: value.length === 0 ? UsersThreeIcon : undefined,
          children: compact ? (
            <MultiPickerValue Icon={UsersThreeIcon} label={placeholder} names={[]} count={value.length} compact />
          ) : (
            <SelectValue value={names} placeholder={placeholder}>
              {names.join(', ')}
            </SelectValue>
          ),
        }),
        invalid,
        loading: isFirstLoad && !compact,
      }}
    />
  )
}
