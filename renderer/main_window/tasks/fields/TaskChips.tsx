/*
 * Lays out the choices for a new task as a row of chips. The component keeps none of them itself:
 * a chip reads its value from `choices` and reports a change through `onChange`, with just the
 * keys that changed, so the owner has to merge them and render again. Two chips do more than pass
 * a value on: a new team also resets the status, and a first due date may be moved to the end of
 * its day. The start and due dates limit each other's calendars.
 */
import { useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { CalendarCheckIcon } from '@phosphor-icons/react/CalendarCheck'
import { endOfDay, isEqual, startOfDay } from 'date-fns'
import type { ContextItem, Id, Priority, Team } from '~/api/index.ts'
import { DateChipField } from '~/ui/calendar/DateChipField.tsx'
import { ChipField, ChipRow } from '~/ui/field/ChipField.tsx'
import { ProjectSelect } from '../../projects/ProjectSelect.tsx'
import { MemberSelect } from '../../workspaces/MemberSelect.tsx'
import { TeamSelect } from '../../workspaces/TeamSelect.tsx'
import { EstimateSelect } from './EstimateSelect.tsx'
import { PrioritySelect } from './PrioritySelect.tsx'
import { TaskStatusSelect } from './TaskStatusSelect.tsx'
import { WorkContextChip } from '../context/WorkContextChip.tsx'

/** All of a new task but its texts. */
export interface TaskChoices {
  /**
   * Empty while no team is chosen. The team select works with null instead, so its chip turns an
   * empty id into null on the way in and null into an empty id on the way out.
   */
  teamId: Id | ''
  /** The team's default as long as nothing is chosen. */
  statusId: Id | null
  priority: Priority
  projectId: Id | null
  assigneeId: Id | null
  estimate: number | null
  /**
   * Serves as the `minDate` of the due date, just as the due date is the `maxDate` of this one;
   * while either is undefined, the other has no limit.
   */
  startDate: Date | undefined
  /**
   * A value of exactly midnight that is picked while this is undefined is stored as the end of
   * that day: 5 March 00:00 becomes 5 March 23:59:59.999. Once a due date is set, the next value
   * is kept as it comes, so a midnight chosen then stays midnight.
   */
  dueDate: Date | undefined
  context: ContextItem[]
}

export interface TaskChipsProps {
  workspaceId: Id
  teams: Team[]
  choices: TaskChoices
  /**
   * Takes a partial change. A change of team brings `statusId: null` in the same call, since
   * statuses are offered by team and the old id might not be among those of the new one.
   */
  onChange: (changes: Partial<TaskChoices>) => void
  teamMissing: boolean
}

export function TaskChips({ workspaceId, teams, choices, onChange, teamMissing }: TaskChipsProps) {
  const { t } = useLingui()
  const { teamId, statusId, startDate, dueDate } = choices
  // Undefined when `teams` lacks the chosen id, in which case the team select gets no extra team.
  const chosenTeam = teams.find(({ id }) => id === teamId)
  return (
    <ChipRow>
      <ChipField name="team_id" hint={t`Select team`}>
        <TeamSelect
          appearance="chip"
          workspaceId={workspaceId}
          placeholder={t`Team`}
          extraTeams={chosenTeam && [chosenTeam]}
          value={teamId || null}
          onValueChange={(next) => onChange({ teamId: next ?? '', statusId: null })}
          invalid={teamMissing}
        />
      </ChipField>
      <ChipField name="status_id" hint={t`Set status`}>
        <TaskStatusSelect
          appearance="chip"
          workspaceId={workspaceId}
          teamId={teamId}
          value={statusId ?? ''}
          onValueChange={(next) => onChange({ statusId: next })}
        />
      </ChipField>
      <ChipField name="priority" hint={t`Set priority`}>
        <PrioritySelect
          appearance="chip"
          value={choices.priority}
          onValueChange={(priority) => onChange({ priority })}
        />
      </ChipField>
      <ChipField name="assignee_id" hint={t`Assign`}>
        <MemberSelect
          appearance="chip"
          workspaceId={workspaceId}
          placeholder={t`Assignee`}
          unselectedLabel={t`No assignee`}
          value={choices.assigneeId}
          onValueChange={(assigneeId) => onChange({ assigneeId })}
        />
      </ChipField>
      <ChipField name="project_id" hint={t`Set project`}>
        <ProjectSelect
          appearance="chip"
          workspaceId={workspaceId}
          value={choices.projectId}
          onValueChange={(projectId) => onChange({ projectId })}
        />
      </ChipField>
      <ChipField name="context">
        <WorkContextChip
          workspaceId={workspaceId}
          parentType="task"
          value={choices.context}
          onValueChange={(context) => onChange({ context })}
        />
      </ChipField>
      <ChipField name="estimate" hint={t`Set estimate`}>
        <EstimateSelect
          appearance="chip"
          value={choices.estimate}
          onValueChange={(estimate) => onChange({ estimate })}
        />
      </ChipField>
      <DateChipField
        name="start_date"
        hint={t`Set start date`}
        Icon={CalendarBlankIcon}
        placeholder={t`Start date`}
        value={startDate}
        onValueChange={(next) => onChange({ startDate: next })}
        maxDate={dueDate}
        clearLabel={t`Clear start date`}
      />
      <DateChipField
        name="due_at"
        hint={t`Set due date`}
        Icon={CalendarCheckIcon}
        placeholder={t`Due date`}
        value={dueDate}
        // A day alone means all of it: nothing is late on the morning of its last day.
        onValueChange={(next) =>
          onChange({ dueDate: next && !dueDate && isEqual(next, startOfDay(next)) ? endOfDay(next) : next })
        }
        minDate={startDate}
        clearLabel={t`Clear due date`}
      />
    </ChipRow>
  )
}
