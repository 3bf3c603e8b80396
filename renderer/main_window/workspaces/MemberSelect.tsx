import { useLingui } from '@lingui/react/macro'
import { UserIcon } from '@phosphor-icons/react/User'
import { UserCircleIcon } from '@phosphor-icons/react/UserCircle'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { SearchPicker } from '~/ui/select/SearchPicker.tsx'
import { SelectValue } from '~/ui/select/SelectValue.tsx'
import { PickerTooltip, pickerTrigger, type PickerIntent, type PickerLook } from './pickerTrigger.tsx'
import { UserAvatar, usePickerMembers, type MemberOption, type PickerUser } from './usePickerMembers.tsx'

/** In a filter: items that nobody is assigned to. */
export const UNASSIGNED_MEMBER_VALUE = ''

export interface MemberSelectProps extends PickerLook {
  workspaceId: Id
  value: Id | null
  onValueChange: (value: Id | null) => void
  /** Names the choice of nobody. */
  unselectedLabel?: string
  intent?: PickerIntent
  /** Shown although they aren't loaded: whoever is chosen belongs here. */
  extraUsers?: readonly PickerUser[]
}

/** Chooses one member of the workspace, or nobody. */
export function MemberSelect({
  workspaceId,
  value,
  onValueChange,
  unselectedLabel,
  intent = 'select',
  extraUsers,
  ...look
}: MemberSelectProps) {
  const { t } = useLingui()
  const { placeholder, compact = false, disabled, contentAlign } = look
  const members = usePickerMembers(workspaceId, extraUsers)
  const fixed = { user: null, fixed: true }
  const nobody: MemberOption = {
    ...fixed,
    value: null,
    label: intent === 'filter' ? t`Any assignee` : (unselectedLabel ?? placeholder ?? ''),
  }
  const unassigned: MemberOption = {
    ...fixed,
    value: UNASSIGNED_MEMBER_VALUE,
    label: t`Unassigned`,
    Icon: UserIcon,
  }
  const options = [nobody, ...(intent === 'filter' ? [unassigned] : []), ...members.options]
  const current = options.find((option) => option.value === value) ?? nobody

  return (
    <PickerTooltip content={compact && placeholder}>
      <SearchPicker<Id | null>
        {...members.picker}
        options={options}
        value={value}
        onValueChange={onValueChange}
        disabled={disabled}
        align={contentAlign}
        trigger={{
          ...pickerTrigger(look, {
            label: placeholder,
            EmptyIcon: current.user ? undefined : UserCircleIcon,
            children: (
              <MemberSelectValue
                option={current}
                value={value}
                placeholder={intent === 'select' ? placeholder : undefined}
                hideIcon={look.appearance === 'chip'}
              />
            ),
          }),
          ...(compact && { icon: true, leading: <MemberMark option={current} /> }),
          loading: members.isFirstLoad && !compact,
        }}
      />
    </PickerTooltip>
  )
}

function MemberMark({ option: { user, label } }: { option: MemberOption }) {
  return user ? (
    <UserAvatar user={user} />
  ) : (
    <UserCircleIcon aria-label={label || undefined} {...stylex.props(iconSizeStyles.md)} />
  )
}

interface MemberSelectValueProps {
  option: MemberOption
  value: Id | null
  placeholder: string | undefined
  /** A chip has the icon already. */
  hideIcon: boolean
}

function MemberSelectValue({ option, value, placeholder, hideIcon }: MemberSelectValueProps) {
  const leading = (option.user || !hideIcon) && <MemberMark option={option} />
  return (
    <SelectValue value={value} placeholder={placeholder} leading={leading}>
      {option.label}
    </SelectValue>
  )
}
