/*
 * Shows the task statuses of one team at a time, with a select to switch between the workspace's
 * teams. The outer component loads the teams and settles which one is shown; TeamStatuses then
 * loads that team's statuses and passes them to the category groups and to the card for
 * duplicates. Each of the two has its own loading and error state, so a failure to load statuses
 * leaves the team select usable.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { UsersIcon } from '@phosphor-icons/react/Users'
import type { Id } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { SettingsPage, SettingsSection } from '../../../core/page/SettingsPage.tsx'
import { useWorkspace } from '../../../core/session/session.ts'
import { useTaskStatusesQuery } from '../../../tasks/taskQueries.ts'
import { useWorkspaceTeams } from '../../../workspaces/teamHooks.ts'
import { TeamSelect } from '../../../workspaces/TeamSelect.tsx'
import { DuplicateStatusCard } from './DuplicateStatusCard.tsx'
import { StatusCategoryGroups } from './StatusCategoryGroups.tsx'
import { groupStatusesByCategory } from './statusRequests.ts'

function TaskStatusesSettings() {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  const { data, error } = useWorkspaceTeams(workspaceId)
  // Stays undefined until the first page has arrived, which is how the page tells "still loading"
  // from "no teams", an empty array.
  const teams = data?.pages.flatMap(({ items }) => items)
  const [chosenId, setChosenId] = useState<Id | null>(null)
  // Until a team is picked, the first loaded one is shown. The choice is kept apart from this
  // default, so no effect is needed to set it once the teams arrive; with no teams the result is
  // undefined.
  const teamId = chosenId ?? teams?.[0]?.id

  // The chosen team is also handed to the select as an extra one. The key on TeamStatuses mounts
  // it anew for another team, so state held below it does not carry over.
  return (
    <SettingsPage title={t`Task statuses`}>
      <SettingsSection
        title={t`Task statuses`}
        description={t`Set up task statuses to match how each team works.`}
        actions={
          teamId !== undefined && (
            <TeamSelect
              workspaceId={workspaceId}
              value={teamId}
              onValueChange={setChosenId}
              extraTeams={teams?.filter(({ id }) => id === teamId)}
              placeholder={t`Select team`}
              fullWidth={false}
              contentAlign="end"
            />
          )
        }
      >
        {teamId !== undefined ? (
          <TeamStatuses key={teamId} workspaceId={workspaceId} teamId={teamId} />
        ) : teams ? (
          <EmptyState
            fill
            media={{ Icon: UsersIcon }}
            title={t`No teams`}
            description={t`Create a team to customize its task statuses.`}
          />
        ) : error ? (
          <LoadErrorState title={t`Couldn't load teams`} error={error} />
        ) : (
          <LoadingState label={t`Loading teams`} />
        )}
      </SettingsSection>
    </SettingsPage>
  )
}

function TeamStatuses({ workspaceId, teamId }: { workspaceId: Id; teamId: Id }) {
  const { t } = useLingui()
  const { data, error } = useTaskStatusesQuery(workspaceId, { team_id: teamId })
  // Data is checked before the error, so statuses that were loaded once stay on screen if a later
  // refetch fails.
  if (data)
    return (
      <Column gap="xl">
        <StatusCategoryGroups
          statuses={data.items}
          canCreate={data.capabilities.can_create}
          place={{ workspaceId, teamId }}
        />
        <DuplicateStatusCard statuses={groupStatusesByCategory(data.items).canceled} />
      </Column>
    )
  if (error) return <LoadErrorState title={t`Couldn't load task statuses`} error={error} />
  return <LoadingState label={t`Loading task statuses`} />
}

export { TaskStatusesSettings as component }
