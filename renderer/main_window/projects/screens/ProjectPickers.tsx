import { useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { CalendarCheckIcon } from '@phosphor-icons/react/CalendarCheck'
import * as stylex from '@stylexjs/stylex'
import { endOfDay } from 'date-fns'
import type { Project, Timestamp } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { DatePicker, type DatePickerProps } from '~/ui/calendar/DatePicker.tsx'
import { formatShortDate, isPastDate } from '~/ui/format/date.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { OnDemand } from '~/ui/popover/OnDemand.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { MemberMultiSelect } from '../../workspaces/MemberMultiSelect.tsx'
import { TeamMultiSelect } from '../../workspaces/TeamMultiSelect.tsx'
import { ProjectField, type ProjectEditorProps } from '../ProjectEditors.tsx'
import { useUpdateProject } from '../useUpdateProject.ts'
import { useChosenIds } from './useChosenIds.ts'

export interface ProjectDatePickerProps extends Pick<DatePickerProps, 'size' | 'appearance'> {
  project: Project
  /** The date alone, as a small button. */
  compact?: boolean
}

const toDate = (value: Timestamp | null) => (value ? new Date(value) : undefined)

export function ProjectStartDatePicker({ project, ...look }: ProjectDatePickerProps) {
  const { t } = useLingui()
  const { update } = useUpdateProject(project)
  return (
    <ProjectDatePicker
      {...look}
      Icon={CalendarBlankIcon}
      date={project.start_date}
      label={t`Set start date`}
      onValueChange={(day) => update({ start_date: day?.toISOString() ?? null })}
      placeholder={t`Start date`}
      clearLabel={t`Clear start date`}
      maxDate={toDate(project.end_date)}
      disabled={!project.capabilities.can_update}
    />
  )
}

export function ProjectEndDatePicker({ project, ...look }: ProjectDatePickerProps) {
  const { t } = useLingui()
  const { update } = useUpdateProject(project)
  const { end_date, status } = project
  const isOpen = status.category !== 'completed' && status.category !== 'canceled'
  return (
    <ProjectDatePicker
      {...look}
      Icon={CalendarCheckIcon}
      date={end_date}
      // The last day belongs to the project.
      overdue={isOpen && end_date !== null && isPastDate(endOfDay(end_date))}
      label={t`Set end date`}
      onValueChange={(day) => update({ end_date: day?.toISOString() ?? null })}
      placeholder={t`End date`}
      clearLabel={t`Clear end date`}
      minDate={toDate(project.start_date)}
      disabled={!project.capabilities.can_update}
    />
  )
}

interface DateFieldProps extends DatePickerProps {
  Icon: IconGlyph
  date: Timestamp | null
  /** Of the compact one. */
  label: string
  overdue?: boolean
  compact?: boolean
}

function ProjectDatePicker({ date, label, overdue = false, compact = false, ...props }: DateFieldProps) {
  const { i18n } = useLingui()
  const picker = { ...props, value: toDate(date), clearable: true }
  if (!compact) return <DatePicker {...picker} align="start" />

  const button = (
    <Button variant="ghost" size="sm" Icon={props.Icon} aria-label={label} disabled={props.disabled}>
      <Text variant="body2" color={!date ? 'textPlaceholder' : overdue ? 'danger' : 'textTertiary'} style={styles.date}>
        {date ? formatShortDate(i18n, date) : label}
      </Text>
    </Button>
  )
  return (
    <OnDemand popup="dialog" button={button}>
      <DatePicker {...picker} align="end" defaultOpen render={button} />
    </OnDemand>
  )
}

const namesOf = (records: readonly { name: string }[]) => records.map(({ name }) => name).join(', ')

/** A project keeps at least one team. */
export function ProjectTeamsPicker(props: ProjectEditorProps) {
  const { t } = useLingui()
  return <ProjectField {...props} label={t`Set teams`} text={namesOf(props.project.teams)} Editor={TeamsEditor} />
}

function TeamsEditor({ project, ...look }: ProjectEditorProps) {
  const { t } = useLingui()
  const { save } = useUpdateProject(project)
  const [teamIds, choose] = useChosenIds(project.teams, (team_ids) => save({ team_ids }))
  return (
    <TeamMultiSelect
      {...look}
      placeholder={t`Set teams`}
      workspaceId={project.workspace_id}
      value={teamIds}
      onValueChange={choose}
      extraTeams={project.teams}
      minSelected={1}
      disabled={!project.capabilities.can_update}
    />
  )
}

export function ProjectMembersEditor(props: ProjectEditorProps) {
  const { t } = useLingui()
  return <ProjectField {...props} label={t`Set members`} text={namesOf(props.project.members)} Editor={MembersEditor} />
}

function MembersEditor({ project, ...look }: ProjectEditorProps) {
  const { t } = useLingui()
  const { save } = useUpdateProject(project)
  const [memberIds, choose] = useChosenIds(project.members, (member_user_ids) => save({ member_user_ids }))
  return (
    <MemberMultiSelect
      {...look}
      placeholder={t`Set members`}
      workspaceId={project.workspace_id}
      value={memberIds}
      onValueChange={choose}
      extraUsers={project.members}
      disabled={!project.capabilities.can_update}
    />
  )
}

const styles = stylex.create({ date: { fontVariantNumeric: 'tabular-nums' } })
