import { useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { CalendarCheckIcon } from '@phosphor-icons/react/CalendarCheck'
import * as stylex from '@stylexjs/stylex'
import type { Project, Timestamp } from '~/api/index.ts'
import { Button, type ButtonProps } from '~/ui/button/Button.tsx'
import { DatePicker, type DatePickerProps } from '~/ui/calendar/DatePicker.tsx'
import { formatShortDate, isPastDate } from '~/ui/format/date.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { Text } from '~/ui/text/Text.tsx'
import { MemberMultiSelect, type MemberMultiSelectProps } from '../../workspaces/MemberMultiSelect.tsx'
import { TeamMultiSelect, type TeamMultiSelectProps } from '../../workspaces/TeamMultiSelect.tsx'
import { useUpdateProject } from '../useUpdateProject.ts'
import { useChosenIds } from './useChosenIds.ts'

export interface ProjectDatePickerProps extends Pick<DatePickerProps, 'size' | 'appearance'> {
  project: Project
  /** The date alone, as a small button. */
  compact?: boolean
}

const toDate = (value: Timestamp | null) => (value ? new Date(value) : undefined)

export function ProjectStartDatePicker({ project, compact, ...look }: ProjectDatePickerProps) {
  const { t } = useLingui()
  const { update } = useUpdateProject(project)
  return (
    <DatePicker
      {...look}
      Icon={CalendarBlankIcon}
      value={toDate(project.start_date)}
      onValueChange={(day) => update({ start_date: day?.toISOString() ?? null })}
      placeholder={t`Start date`}
      clearable
      clearLabel={t`Clear start date`}
      maxDate={toDate(project.end_date)}
      disabled={!project.capabilities.can_update}
      align={compact ? 'end' : 'start'}
      render={
        compact ? (
          <DateButton Icon={CalendarBlankIcon} date={project.start_date} label={t`Set start date`} />
        ) : undefined
      }
    />
  )
}

export function ProjectEndDatePicker({ project, compact, ...look }: ProjectDatePickerProps) {
  const { t } = useLingui()
  const { update } = useUpdateProject(project)
  const { category } = project.status
  const isOpen = category !== 'completed' && category !== 'canceled'
  return (
    <DatePicker
      {...look}
      Icon={CalendarCheckIcon}
      value={toDate(project.end_date)}
      onValueChange={(day) => update({ end_date: day?.toISOString() ?? null })}
      placeholder={t`End date`}
      clearable
      clearLabel={t`Clear end date`}
      minDate={toDate(project.start_date)}
      disabled={!project.capabilities.can_update}
      align={compact ? 'end' : 'start'}
      render={
        compact ? (
          <DateButton
            Icon={CalendarCheckIcon}
            date={project.end_date}
            label={t`Set end date`}
            overdue={isOpen && project.end_date !== null && isPastDate(project.end_date)}
          />
        ) : undefined
      }
    />
  )
}

interface DateButtonProps extends ButtonProps {
  Icon: IconGlyph
  date: Timestamp | null
  label: string
  overdue?: boolean
}

function DateButton({ date, label, overdue = false, ...button }: DateButtonProps) {
  const { i18n } = useLingui()
  return (
    <Button {...button} variant="ghost" size="sm" aria-label={label}>
      <Text variant="body2" color={!date ? 'textPlaceholder' : overdue ? 'danger' : 'textTertiary'} style={styles.date}>
        {date ? formatShortDate(i18n, date) : label}
      </Text>
    </Button>
  )
}

export interface ProjectTeamsPickerProps extends Omit<TeamMultiSelectProps, 'workspaceId' | 'value' | 'onValueChange'> {
  project: Project
}

/** A project keeps at least one team. */
export function ProjectTeamsPicker({ project, ...picker }: ProjectTeamsPickerProps) {
  const { t } = useLingui()
  const { save } = useUpdateProject(project)
  const [teamIds, choose] = useChosenIds(project.teams, (team_ids) => save({ team_ids }))
  return (
    <TeamMultiSelect
      placeholder={t`Set teams`}
      {...picker}
      workspaceId={project.workspace_id}
      value={teamIds}
      onValueChange={choose}
      extraTeams={project.teams}
      minSelected={1}
      disabled={!project.capabilities.can_update}
    />
  )
}

export interface ProjectMembersEditorProps extends Omit<
  MemberMultiSelectProps,
  'workspaceId' | 'value' | 'onValueChange'
> {
  project: Project
}

export function ProjectMembersEditor({ project, ...picker }: ProjectMembersEditorProps) {
  const { t } = useLingui()
  const { save } = useUpdateProject(project)
  const [memberIds, choose] = useChosenIds(project.members, (member_user_ids) => save({ member_user_ids }))
  return (
    <MemberMultiSelect
      placeholder={t`Set members`}
      {...picker}
      workspaceId={project.workspace_id}
      value={memberIds}
      onValueChange={choose}
      extraUsers={project.members}
      disabled={!project.capabilities.can_update}
    />
  )
}

const styles = stylex.create({ date: { fontVariantNumeric: 'tabular-nums' } })
