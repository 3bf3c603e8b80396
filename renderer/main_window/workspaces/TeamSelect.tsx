/*
 * Offers the teams of a workspace for a single choice. `usePickerTeams` supplies the options, and
 * a filter puts an entry for any team before them. The team found for the value then decides the
 * trigger's glyph and text, in the full as well as in the compact look.
 */
import { useLingui } from '@lingui/react/macro'
import { UsersThreeIcon } from '@phosphor-icons/react/UsersThree'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { SearchPicker } from '~/ui/select/SearchPicker.tsx'
import { SelectValue } from '~/ui/select/SelectValue.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { pickerTrigger, type PickerIntent, type PickerLook } from './pickerTrigger.ts'
import { usePickerTeams, type PickerTeam, type TeamPickerOption } from './usePickerTeams.tsx'

export interface TeamSelectProps extends PickerLook {
  workspaceId: Id
  value: Id | null
  onValueChange: (value: Id | null) => void
  intent?: PickerIntent
  /** Shown although they aren't loaded: the chosen one belongs here. */
  extraTeams?: readonly PickerTeam[]
  invalid?: boolean
}

/** Chooses one team of the workspace; only a filter can do without. */
export function TeamSelect({
  workspaceId,
  value,
  onValueChange,
  intent = 'select',
  extraTeams,
  invalid,
  ...look
}: TeamSelectProps) {
  const { t } = useLingui()
  const { placeholder, compact = false, disabled, contentAlign } = look
  const teams = usePickerTeams(workspaceId, value ? [value] : [], extraTeams)
  // Its value is null, so choosing it clears the filter. Its `team` is null too, which makes the
  // trigger treat it like no choice.
  const anyTeam: TeamPickerOption = { value: null, label: t`Any team`, team: null, fixed: true }
  const options = intent === 'filter' ? [anyTeam, ...teams.options] : teams.options
  // Empty for null and also for an id whose team has no option; both show `emptyLabel`.
  const team = options.find((option) => option.value === value)?.team
  const emptyLabel = intent === 'filter' ? t`Any team` : (placeholder ?? '')

  // In the compact look this is all that can be seen, so the icon needs a label of its own. In the
  // full look it is used only with a team, because `EmptyIcon` covers the other case.
  const mark = team ? (
    <AccessoryGlyph accessory={team.accessory} variant="team" size="sm" />
  ) : (
    <UsersThreeIcon aria-label={emptyLabel || undefined} {...stylex.props(iconSizeStyles.md)} />
  )

  return (
    <SearchPicker<Id | null>
      {...teams.picker}
      options={options}
      emptyText={t`No teams found`}
      value={value}
      onValueChange={onValueChange}
      disabled={disabled}
      align={contentAlign}
      trigger={{
        ...pickerTrigger(look, {
          label: placeholder,
          EmptyIcon: team ? undefined : UsersThreeIcon,
          children: <SelectValue leading={team && mark}>{team?.name ?? emptyLabel}</SelectValue>,
        }),
        ...(compact && {
          icon: true,
          leading: (
            <>
              {mark}
              <UnseenText>{team?.name}</UnseenText>
            </>
          ),
        }),
        invalid,
        loading: teams.isFirstLoad && !compact,
      }}
    />
  )
}
