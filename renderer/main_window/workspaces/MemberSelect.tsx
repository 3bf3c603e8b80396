/*
 * Offers the members of a workspace for a single choice, with an entry for nobody on top and, in a
 * filter, one for items without an assignee. The caller's value is translated to the picker's on
 * the way in and back again on the way out, so `UNASSIGNED` never leaves this component. The
 * option found for the value decides what the trigger shows: avatar and name, or an icon and a
 * label.
 */
import { useLingui } from '@lingui/react/macro'
import { UserIcon } from '@phosphor-icons/react/User'
import { UserCircleIcon } from '@phosphor-icons/react/UserCircle'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { SearchPicker } from '~/ui/select/SearchPicker.tsx'
import { SelectValue } from '~/ui/select/SelectValue.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { pickerTrigger, type PickerIntent, type PickerLook } from './pickerTrigger.ts'
import { UserAvatar, usePickerMembers, type MemberPickerOption, type PickerUser } from './usePickerMembers.tsx'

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
  defaultOpen?: boolean
}

/** The kit takes an empty text for no value at all. */
const UNASSIGNED = 'unassigned'

/** Chooses one member of the workspace, or nobody. */
export function MemberSelect({
  workspaceId,
  value,
  onValueChange,
  unselectedLabel,
  intent = 'select',
  extraUsers,
  defaultOpen,
  ...look
}: MemberSelectProps) {
  const { t } = useLingui()
  const { placeholder, compact = false, disabled, contentAlign } = look
  // The chosen id is passed along with the query for the options; null gives an empty list.
  const members = usePickerMembers(workspaceId, value ? [value] : [], extraUsers)
  const fixed = { user: null, fixed: true }
  // In a filter, null means no restriction. Otherwise it means nobody, named by `unselectedLabel`,
  // then by `placeholder`, and by no text if both are missing.
  const nobody: MemberPickerOption = {
    ...fixed,
    value: null,
    label: intent === 'filter' ? t`Any assignee` : (unselectedLabel ?? placeholder ?? ''),
  }
  const unassigned: MemberPickerOption = {
    ...fixed,
    value: UNASSIGNED,
    label: t`Unassigned`,
    Icon: UserIcon,
  }
  // Outside a filter `unassigned` is left out, as null already stands for nobody there.
  const options = [nobody, ...(intent === 'filter' ? [unassigned] : []), ...members.options]
  // The first half of the translation; `onValueChange` below does the reverse and has to match it.
  const chosen = value === UNASSIGNED_MEMBER_VALUE ? UNASSIGNED : value
  // An id without an option, such as a member who isn't loaded, falls back to `nobody`, so
  // `current` is never undefined.
  const current = options.find((option) => option.value === chosen) ?? nobody

  return (
    <SearchPicker<Id | null>
      {...members.picker}
      options={options}
      value={chosen}
      onValueChange={(next) => onValueChange(next === UNASSIGNED ? UNASSIGNED_MEMBER_VALUE : next)}
      disabled={disabled}
      defaultOpen={defaultOpen}
      align={contentAlign}
      trigger={{
        ...pickerTrigger(look, {
          label: placeholder,
          EmptyIcon: current.user ? undefined : UserCircleIcon,
          children: (
            <MemberSelectValue
              option={current}
              value={chosen}
              placeholder={intent === 'select' ? placeholder : undefined}
              hideIcon={look.appearance === 'chip'}
            />
          ),
        }),
        ...(compact && { icon: true, leading: <MemberMark {...current} /> }),
        loading: members.isFirstLoad && !compact,
      }}
    />
  )
}

/** Who is chosen, where there is no room for a name. */
export function MemberMark({ user, label }: { user: PickerUser | null; label?: string }) {
  // The name stays available to screen readers beside the avatar. Without a user the icon carries
  // the label, and an empty label is dropped instead of being set as an empty attribute.
  return user ? (
    <>
      <UserAvatar user={user} />
      <UnseenText>{user.name}</UnseenText>
    </>
  ) : (
    <UserCircleIcon aria-label={label || undefined} {...stylex.props(iconSizeStyles.md)} />
  )
}

interface MemberSelectValueProps {
  option: MemberPickerOption
  value: Id | null
  placeholder: string | undefined
  /** A chip has the icon already. */
  hideIcon: boolean
}

function MemberSelectValue({ option, value, placeholder, hideIcon }: MemberSelectValueProps) {
  // An avatar is shown even in a chip. Only the icon for nobody is held back there, since it would
  // stand next to the trigger's own `EmptyIcon`.
  const leading = (option.user || !hideIcon) && <MemberMark {...option} />
  return (
    <SelectValue value={value} placeholder={placeholder} leading={leading}>
      {option.label}
    </SelectValue>
  )
}
