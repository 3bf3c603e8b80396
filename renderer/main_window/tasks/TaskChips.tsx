/*
 * Lays out the chips with which everything about a new task except its texts is chosen. It keeps
 * no state: the current choices come in as props, and each chip reports just the fields it
 * changes, which the owner has to merge and pass back. The team leads the status, as another team
 * clears the chosen status and the status chip stays disabled until there are statuses to pick
 * from. Start and due date limit each other.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { CalendarCheckIcon } from '@phosphor-icons/react/CalendarCheck'
import { endOfDay } from 'date-fns'
import type { ContextItem, Id, Priority, TaskStatus, Team } from '~/api/index.ts'
import { DateTimeInput } from '~/ui/calendar/DateTimeInput.tsx'
import { ChipField, ChipRow } from '~/ui/field/ChipField.tsx'
import { Tooltip } from '~/ui/tooltip/Tooltip.tsx'
import { ProjectSelect } from '../projects/ProjectSelect.tsx'
import { MemberSelect } from '../workspaces/MemberSelect.tsx'
import { TeamSelect } from '../workspaces/TeamSelect.tsx'
import { EstimateSelect } from './EstimateSelect.tsx'
import { PrioritySelect } from './PrioritySelect.tsx'
import { TaskStatusSelect } from './TaskStatusSelect.tsx'
import { WorkContextChip } from './WorkContextChip.tsx'

/** All of a new task but its texts. */
export interface TaskChoices {
  /**
   * An empty string means no team yet. The team select works with null instead, so the value is
   * converted on its way in and out.
   */
  teamId: Id | ''
  /** The team's default as long as nothing is chosen. */
  statusId: Id | null
  priority: Priority
  projectId: Id | null
  assigneeId: Id | null
  estimate: number | null
  /**
   * Both dates use undefined for "not set", where the other optional fields use null.
   */
  startDate: Date | undefined
  dueDate: Date | undefined
  context: ContextItem[]
}

export interface TaskChipsProps {
  workspaceId: Id
  teams: Team[]
  /** Of the chosen team, once they are there. */
  statuses: TaskStatus[] | undefined
  choices: TaskChoices
  /**
   * Gets only what changed, to be merged over the present choices. A new team comes with
   * `statusId: null` in the same call, so that no state in between pairs the new team with a
   * status of the old one.
   */
  onChange: (changes: Partial<TaskChoices>) => void
  /**
   * Decided by the owner; here it only marks the team chip as invalid.
   */
  teamMissing: boolean
}

/**
 * The due date is treated differently the first time. With none set, picking 5 March stores 5
 * March 23:59:59.999 local time; once one is set, a new value is stored as it comes, so a time
 * chosen by hand isn't pushed to the end of the day. Clearing passes undefined, which skips
 * `endOfDay`. The start date is stored as picked in either case.
 */
export function TaskChips({ workspaceId, teams, statuses, choices, onChange, teamMissing }: TaskChipsProps) {
  const { t } = useLingui()
  const { teamId, statusId, startDate, dueDate } = choices
  // Undefined while no team is chosen or the id isn't among `teams`; `extraTeams` is then
  // undefined too, not a list with a hole in it.
  const chosenTeam = teams.find(({ id }) => id === teamId)
  return (
    <ChipRow>
      <HintedChip name="team_id" hint={t`Select team`}>
        <TeamSelect
          appearance="chip"
          workspaceId={workspaceId}
          placeholder={t`Team`}
          extraTeams={chosenTeam && [chosenTeam]}
          value={teamId || null}
          onValueChange={(next) => onChange({ teamId: next ?? '', statusId: null })}
          invalid={teamMissing}
        />
      </HintedChip>
      <HintedChip name="status_id" hint={t`Set status`}>
        <TaskStatusSelect
          appearance="chip"
          workspaceId={workspaceId}
          teamId={teamId}
          value={statusId ?? ''}
          onValueChange={(next) => onChange({ statusId: next })}
          disabled={!statuses?.length}
        />
      </HintedChip>
      <HintedChip name="priority" hint={t`Set priority`}>
        <PrioritySelect
          appearance="chip"
          value={choices.priority}
          onValueChange={(priority) => onChange({ priority })}
        />
      </HintedChip>
      <HintedChip name="assignee_id" hint={t`Assign`}>
        <MemberSelect
          appearance="chip"
          workspaceId={workspaceId}
          placeholder={t`Assignee`}
          unselectedLabel={t`No assignee`}
          value={choices.assigneeId}
          onValueChange={(assigneeId) => onChange({ assigneeId })}
        />
      </HintedChip>
      <HintedChip name="project_id" hint={t`Set project`}>
        <ProjectSelect
          appearance="chip"
          workspaceId={workspaceId}
          value={choices.projectId}
          onValueChange={(projectId) => onChange({ projectId })}
        />
      </HintedChip>
      <ChipField name="context">
        <WorkContextChip
          workspaceId={workspaceId}
          parentType="task"
          value={choices.context}
          onValueChange={(context) => onChange({ context })}
        />
      </ChipField>
      <HintedChip name="estimate" hint={t`Set estimate`}>
        <EstimateSelect
          appearance="chip"
          value={choices.estimate}
          onValueChange={(estimate) => onChange({ estimate })}
        />
      </HintedChip>
      <HintedChip name="start_date" hint={t`Set start date`}>
        <DateTimeInput
          appearance="chip"
          Icon={CalendarBlankIcon}
          placeholder={t`Start date`}
          value={startDate}
          onValueChange={(next) => onChange({ startDate: next })}
          maxDate={dueDate}
          clearable
          clearLabel={t`Clear start date`}
        />
      </HintedChip>
      <HintedChip name="due_at" hint={t`Set due date`}>
        <DateTimeInput
          appearance="chip"
          Icon={CalendarCheckIcon}
          placeholder={t`Due date`}
          value={dueDate}
          // A day alone means all of it: nothing is late on the morning of its last day.
          onValueChange={(next) => onChange({ dueDate: next && !dueDate ? endOfDay(next) : next })}
          minDate={startDate}
          clearable
          clearLabel={t`Clear due date`}
        />
      </HintedChip>
    </ChipRow>
  )
}

/**
 * The field is outermost and carries the name, and the tooltip wraps the control alone. The
 * context chip uses `ChipField` directly and so has no hint.
 */
const HintedChip = ({ name, hint, children }: { name: string; hint: string; children: ReactNode }) => (
  <ChipField name={name}>
    <Tooltip content={hint}>{children}</Tooltip>
  </ChipField>
)
