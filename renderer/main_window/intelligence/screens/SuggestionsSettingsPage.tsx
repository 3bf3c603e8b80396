/*
 * Renders the settings page on which suggestions can be set to apply automatically. The page takes
 * the workspace from the session and hands it to the section, whose switch shows the workspace's
 * own value and keeps no state besides. A toggle is sent as an update of the workspace, so the
 * switch moves for good once the workspace itself has changed.
 */
import { useLingui } from '@lingui/react/macro'
import type { Workspace } from '~/api/index.ts'
import { Switch } from '~/ui/switch/Switch.tsx'
import { OptionalTooltip } from '~/ui/tooltip/OptionalTooltip.tsx'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { SettingsCard, SettingsPage, SettingsRow, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { useUpdateWorkspaceMutation } from '../../workspaces/workspaceMutations.ts'

function SuggestionsSettingsPage() {
  const { t } = useLingui()
  return (
    <SettingsPage title={t`Smart suggestions`}>
      <SuggestionsSettingsSection workspace={useWorkspace()} />
    </SettingsPage>
  )
}

function SuggestionsSettingsSection({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync } = useUpdateWorkspaceMutation(workspace)
  // Without this right the switch is disabled and a tooltip gives the reason. With it, the tooltip
  // has no content.
  const { can_update } = workspace.capabilities

  // Sends just the one setting. A failure is caught here and shown as a toast, since the switch
  // drops the promise with `void` and nobody else would handle the rejection.
  async function save(auto_apply_suggestions: boolean): Promise<void> {
    try {
      await mutateAsync({ body: { auto_apply_suggestions } })
    } catch (error) {
      showFailure(t`Couldn't update workspace`, error)
    }
  }
  return (
    <SettingsSection title={t`Automations`}>
      <SettingsCard>
        <SettingsRow
          title={t`Auto-apply`}
          description={t`Apply new suggestions from recordings, emails, and conversations without review.`}
        >
          <OptionalTooltip content={can_update ? null : t`You don't have permission to update this workspace.`}>
            <Switch
              aria-label={t`Auto-apply suggestions`}
              checked={workspace.auto_apply_suggestions}
              disabled={!can_update}
              onCheckedChange={(checked) => void save(checked)}
            />
          </OptionalTooltip>
        </SettingsRow>
      </SettingsCard>
    </SettingsSection>
  )
}

export { SuggestionsSettingsPage as component }
