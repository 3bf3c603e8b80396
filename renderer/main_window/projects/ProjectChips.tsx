/*
 * Shows the choices for a new project, apart from its texts, as a row of chips. It keeps nothing
 * itself: values come from `choices`, and a change goes out as an object with just the part that
 * changed, to come back through the props. The two dates limit each other, so the picker of one
 * depends on the value of the other.
 */
import { useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { CalendarCheckIcon } from '@phosphor-icons/react/CalendarCheck'
import type { ContextItem, Id, Priority, Team } from '~/api/index.ts'
import { DateChipField } from '~/ui/calendar/DateChipField.tsx'
import { ChipField, ChipRow } from '~/ui/field/ChipField.tsx'
import { PrioritySelect } from '../tasks/fields/PrioritySelect.tsx'
import { WorkContextChip } from '../tasks/context/WorkContextChip.tsx'
import { MemberMultiSelect } from '../workspaces/MemberMultiSelect.tsx'
import { MemberSelect } from '../workspaces/MemberSelect.tsx'
import { TeamMultiSelect } from '../workspaces/TeamMultiSelect.tsx'
import { projectEnd } from './projectDates.ts'
import { ProjectStatusSelect } from './ProjectStatusSelect.tsx'

/** All of a new project but its texts. */
export interface ProjectChoices {
  /**
   * One team is the least: the select is told to keep a minimum of one, and the form can't be
   * submitted with none.
   */
  teamIds: Id[]
  /** The workspace's default as long as nothing is chosen. */
  statusId: Id | null
  priority: Priority
  /**
   * Null stands for "No lead", which the user can pick again. The lead is kept apart from the
   * members, and choosing one here doesn't add anyone to `memberIds`.
   */
  leadId: Id | null
  memberIds: Id[]
  context: ContextItem[]
  /**
   * Undefined means that no date is set, which is also what clearing the chip leads to; the form
   * sends it as null.
   */
  startDate: Date | undefined
  endDate: Date | undefined
}

export interface ProjectChipsProps {
  workspaceId: Id
  /** The user's own, offered first. */
  teams: readonly Team[]
  choices: ProjectChoices
  /**
   * The caller has to merge the part into what it knows. Putting it in place of the choices would
   * lose the others.
   */
  onChange: (changes: Partial<ProjectChoices>) => void
  /**
   * Separate from an empty `teamIds`, so the caller decides when to complain: the form waits until
   * there is a title, and a form just opened shows no error.
   */
  teamMissing: boolean
}

/**
 * The `name` of each chip is the key of that value in the request body and has to stay in step
 * with the form's list of fields. The status select takes a string, so a null status is passed as
 * an empty one.
 */
export function ProjectChips({ workspaceId, teams, choices, onChange, teamMissing }: ProjectChipsProps) {
  const { t } = useLingui()
  // Each date bounds the other's picker. With a start on 10 March the end picker gets that day as
  // its minimum, and with an end on 20 March the start picker gets that day as its maximum. A
  // missing date sets no bound. A picked end also passes through `projectEnd` together with the
  // start before it is reported, while a picked start is reported as it is and leaves the end
  // alone.
  const { startDate, endDate } = choices
  return (
    <ChipRow>
      <ChipField name="team_ids" hint={t`Set teams`}>
        <TeamMultiSelect
          appearance="chip"
          workspaceId={workspaceId}
          placeholder={t`Teams`}
          extraTeams={teams}
          minSelected={1}
          value={choices.teamIds}
          onValueChange={(teamIds) => onChange({ teamIds })}
          invalid={teamMissing}
        />
      </ChipField>
      <ChipField name="status_id" hint={t`Set status`}>
        <ProjectStatusSelect
          appearance="chip"
          workspaceId={workspaceId}
          value={choices.statusId ?? ''}
          onValueChange={(statusId) => onChange({ statusId })}
        />
      </ChipField>
      <ChipField name="priority" hint={t`Set priority`}>
        <PrioritySelect
          appearance="chip"
          value={choices.priority}
          onValueChange={(priority) => onChange({ priority })}
        />
      </ChipField>
      <ChipField name="lead_id" hint={t`Set lead`}>
        <MemberSelect
          appearance="chip"
          workspaceId={workspaceId}
          placeholder={t`Lead`}
          unselectedLabel={t`No lead`}
          value={choices.leadId}
          onValueChange={(leadId) => onChange({ leadId })}
        />
      </ChipField>
      <ChipField name="member_user_ids" hint={t`Set members`}>
        <MemberMultiSelect
          appearance="chip"
          workspaceId={workspaceId}
          placeholder={t`Members`}
          value={choices.memberIds}
          onValueChange={(memberIds) => onChange({ memberIds })}
        />
      </ChipField>
      <ChipField name="context">
        <WorkContextChip
          workspaceId={workspaceId}
          parentType="project"
          value={choices.context}
          onValueChange={(context) => onChange({ context })}
        />
      </ChipField>
      <DateChipField
        name="start_date"
        hint={t`Set start date`}
        Icon={CalendarBlankIcon}
        placeholder={t`Start date`}
        value={startDate}
        onValueChange={(next) => onChange({ startDate: next })}
        maxDate={endDate}
        clearLabel={t`Clear start date`}
      />
      <DateChipField
        name="end_date"
        hint={t`Set end date`}
        Icon={CalendarCheckIcon}
        placeholder={t`End date`}
        value={endDate}
        onValueChange={(next) => onChange({ endDate: projectEnd(next, startDate) })}
        minDate={startDate}
        clearLabel={t`Clear end date`}
      />
    </ChipRow>
  )
}
