/*
 * Edits a project's start and end dates, its teams and its members in place. The two date pickers
 * differ in their bounds, labels and the field they send, and share one component that draws
 * either a full picker or a small button. The teams and members editors share one hook, which
 * gives the shared list its stored value, a fresh read and a way to save. Dates go out through
 * `useUpdateProject`, lists through the update mutation, and each control is disabled unless the
 * project's `can_update` capability is set.
 */
import { useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { CalendarCheckIcon } from '@phosphor-icons/react/CalendarCheck'
import * as stylex from '@stylexjs/stylex'
import { endOfDay } from 'date-fns'
import type { Id, Project, ProjectUpdateBody, Timestamp } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { DatePicker, type DatePickerProps } from '~/ui/calendar/DatePicker.tsx'
import { formatShortDate } from '~/ui/format/date.ts'
import { readDate } from '~/ui/format/format.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { OnDemand } from '~/ui/popover/OnDemand.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useSharedList } from '../../core/edits/useSharedList.ts'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { useIsPast } from '../../core/useNow.ts'
import { MemberMultiSelect } from '../../workspaces/MemberMultiSelect.tsx'
import { TeamMultiSelect } from '../../workspaces/TeamMultiSelect.tsx'
import { projectEnd } from '../projectDates.ts'
import { ProjectField, type ProjectEditorProps } from '../ProjectEditors.tsx'
import { useUpdateProjectMutation } from '../projectMutations.ts'
import { useUpdateProject } from '../useUpdateProject.ts'

/**
 * The size and appearance travel on untouched, as the rest props called `look` in the two pickers
 * below.
 */
export interface ProjectDatePickerProps extends Pick<DatePickerProps, 'size' | 'appearance'> {
  project: Project
  /** The date alone, as a small button. */
  compact?: boolean
}

/**
 * The end date is the upper bound here as the start is the lower one in the end picker, so each
 * field limits the other. A cleared picker gives no day, which is sent as an explicit null.
 */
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
      maxDate={readDate(project.end_date)}
      disabled={!project.capabilities.can_update}
    />
  )
}

/**
 * The chosen day passes through `projectEnd` along with the start before it is sent, so the
 * instant stored needn't be the one the picker gave. An end on 10 March turns overdue only once
 * the 10th is over in local time, and a project without an end date hands null to `useIsPast`.
 */
export function ProjectEndDatePicker({ project, ...look }: ProjectDatePickerProps) {
  const { t } = useLingui()
  const { update } = useUpdateProject(project)
  const { end_date, status } = project
  const start = readDate(project.start_date)
  // A completed or canceled project isn't shown as late, however long ago its end date was.
  const isOpen = status.category !== 'completed' && status.category !== 'canceled'
  // The last day belongs to the project.
  const isOver = useIsPast(end_date && endOfDay(end_date))
  return (
    <ProjectDatePicker
      {...look}
      Icon={CalendarCheckIcon}
      date={end_date}
      overdue={isOpen && isOver}
      label={t`Set end date`}
      onValueChange={(day) => update({ end_date: projectEnd(day, start)?.toISOString() ?? null })}
      placeholder={t`End date`}
      clearLabel={t`Clear end date`}
      minDate={start}
      disabled={!project.capabilities.can_update}
    />
  )
}

interface DateFieldProps extends DatePickerProps {
  Icon: IconGlyph
  /**
   * Null while no date is set; the compact button then shows the label as a placeholder.
   */
  date: Timestamp | null
  /** What the compact one is called. */
  label: string
  /**
   * Colours the compact button only: it is taken out of the props, so the full picker isn't given
   * it.
   */
  overdue?: boolean
  compact?: boolean
}

/**
 * What is left in `props`, such as the bounds, the icon and the change handler, reaches the picker
 * in both forms, so a new picker option needs no change here.
 */
function ProjectDatePicker({ date, label, overdue = false, compact = false, ...props }: DateFieldProps) {
  const { i18n } = useLingui()
  const picker = { ...props, value: readDate(date), clearable: true }
  if (!compact) return <DatePicker {...picker} align="start" />

  const day = date && formatShortDate(i18n, date)
  // An `aria-label` replaces the visible text for screen readers, so the day has to be part of it:
  // "Set end date" and "Mar 10" become "Set end date Mar 10", and without a date the label stands
  // alone.
  const name = [label, day].filter(Boolean).join(' ')
  const button = (
    <Button
      variant="ghost"
      size="sm"
      Icon={props.Icon}
      aria-label={name}
      disabled={props.disabled}
      style={styles.button}
    >
      <Text variant="body2" color={!date ? 'textPlaceholder' : overdue ? 'danger' : 'textTertiary'} style={styles.date}>
        {day || label}
      </Text>
    </Button>
  )
  // The same element is the button of `OnDemand` and what the picker renders, so both carry one
  // name, one look and one disabled state. The picker starts open.
  return (
    <OnDemand popup="dialog" button={button}>
      <DatePicker {...picker} align="end" defaultOpen render={button} />
    </OnDemand>
  )
}

/**
 * `bodyOf` is needed because a project lists records under `members` and `teams`, while the update
 * takes bare ids under `member_user_ids` and `team_ids`.
 */
function useProjectList(
  project: Project,
  list: 'members' | 'teams',
  bodyOf: (ids: Id[]) => ProjectUpdateBody,
  minimum?: number,
) {
  const { t } = useLingui()
  const readNow = useReadNow()
  const { mutateAsync } = useUpdateProjectMutation()
  const path = { workspace_id: project.workspace_id, project_id: project.id }
  return useSharedList({
    stored: project[list],
    // Read anew rather than taken from the `project` prop, which may be older than what others
    // have changed since.
    read: async () => (await readNow('fetchProject', { path }))[list],
    // The whole list is sent, not the difference, so ids missing from it would be lost to the
    // project.
    save: (ids) => mutateAsync({ path, body: bodyOf(ids) }),
    failureTitle: t`Couldn't update project`,
    minimum,
  })
}

const namesOf = (records: readonly { name: string }[]) => records.map(({ name }) => name).join(', ')

/** A project keeps one. */
const MIN_TEAMS = 1

/**
 * `TeamsEditor` is passed as a component defined once in the module. One created during render
 * would be a new type each time, and React would mount it afresh and drop its state.
 */
export function ProjectTeamsPicker(props: ProjectEditorProps) {
  const { t } = useLingui()
  return <ProjectField {...props} label={t`Set teams`} text={namesOf(props.project.teams)} Editor={TeamsEditor} />
}

function TeamsEditor({ project, ...look }: ProjectEditorProps) {
  const { t } = useLingui()
  // The same minimum goes to the list and to the select, so that both agree on when the last team
  // can't be taken away.
  const { ids, choose } = useProjectList(project, 'teams', (team_ids) => ({ team_ids }), MIN_TEAMS)
  return (
    <TeamMultiSelect
      {...look}
      placeholder={t`Set teams`}
      workspaceId={project.workspace_id}
      value={ids}
      onValueChange={(next) => choose(next)}
      extraTeams={project.teams}
      minSelected={MIN_TEAMS}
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
  // No minimum is given, unlike for teams.
  const { ids, choose } = useProjectList(project, 'members', (member_user_ids) => ({ member_user_ids }))
  return (
    <MemberMultiSelect
      {...look}
      placeholder={t`Set members`}
      workspaceId={project.workspace_id}
      value={ids}
      onValueChange={(next) => choose(next)}
      extraUsers={project.members}
      disabled={!project.capabilities.can_update}
    />
  )
}

const styles = stylex.create({
  // Who can't change a date still reads it.
  button: { opacity: 1 },
  date: { fontVariantNumeric: 'tabular-nums' },
})
