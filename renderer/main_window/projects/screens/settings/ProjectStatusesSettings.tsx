/*
 * Shows the settings page for the project statuses of the current workspace. The page frame
 * renders at once, while the inner component loads the list and switches between the groups, an
 * error and a loading state.
 */
import { useLingui } from '@lingui/react/macro'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { SettingsPage, SettingsSection } from '../../../core/page/SettingsPage.tsx'
import { useWorkspace } from '../../../core/session/session.ts'
import { useProjectStatusesQuery } from '../../projectQueries.ts'
import { StatusCategoryGroups } from './StatusCategoryGroups.tsx'

function ProjectStatusesSettings() {
  const { t } = useLingui()
  return (
    <SettingsPage title={t`Project statuses`}>
      <SettingsSection
        title={t`Project statuses`}
        description={t`Set the stages your projects move through, from planning to completion.`}
      >
        <Statuses />
      </SettingsSection>
    </SettingsPage>
  )
}

function Statuses() {
  const { t } = useLingui()
  const { id, capabilities } = useWorkspace()
  const { data: statuses, error } = useProjectStatusesQuery(id)
  // Data is tested before the error, so a list that is already there stays visible even if an
  // error is set too. The right to update the workspace decides whether statuses can be created.
  if (statuses)
    return <StatusCategoryGroups statuses={statuses} canCreate={capabilities.can_update} place={{ workspaceId: id }} />
  if (error) return <LoadErrorState title={t`Couldn't load project statuses`} error={error} />
  return <LoadingState label={t`Loading project statuses`} />
}

export { ProjectStatusesSettings as component }
