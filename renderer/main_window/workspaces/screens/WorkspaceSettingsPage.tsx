/*
 * Shows a workspace's general settings: a form for its name and language, and below it a section
 * for deleting the workspace. The page reads the workspace once and hands it down to both
 * sections. The details section keeps its edits in one object, which the inputs write to and the
 * form receives for saving. The deletion section holds only whether its dialog is open; the dialog
 * gets that state and its setter, and success leads away to the app's root.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Workspace } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Field, FieldDescription, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { OptionalTooltip } from '~/ui/tooltip/OptionalTooltip.tsx'
import { useActionReauthentication } from '../../core/auth/useActionReauthentication.ts'
import { usePageEdits } from '../../core/edits/useEdits.ts'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { hostnameWithoutWww } from '../../core/limits/strings.ts'
import { AppLanguageSelect } from '../../core/locale/AppLanguageSelect.tsx'
import { useNavigateToAppPath } from '../../core/navigation/appPaths.ts'
import { SettingsCard, SettingsPage, SettingsRow, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useSession, useWorkspace } from '../../core/session/session.ts'
import { WorkspaceSettingsForm } from '../WorkspaceSettingsForm.tsx'
import { DeleteWorkspaceDialog } from './DeleteWorkspaceDialog.tsx'

/**
 * Both sections get the same workspace object, so the name in the form and the right to delete
 * come from one reading of it.
 */
function WorkspaceSettingsPage() {
  const { t } = useLingui()
  const workspace = useWorkspace()
  return (
    <SettingsPage title={t`General`}>
      <WorkspaceDetailsSection workspace={workspace} />
      <WorkspaceDangerZoneSection workspace={workspace} />
    </SettingsPage>
  )
}

/**
 * The form owns the saving and passes down whether its fields are locked; this section supplies
 * the edits and the rule for when saving is allowed. The URL and the ID are shown straight from
 * the workspace, not from the edits, so they can be read and copied but not changed here.
 */
function WorkspaceDetailsSection({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  // Seeded with the two values that can be edited here. A further editable field has to be added
  // to this object, or values and set won't know it.
  const edits = usePageEdits('workspace', { name: workspace.name, language: workspace.language })
  const { values, set } = edits
  // Saving needs an edit and a name that isn't blank: a name of three spaces trims to an empty
  // string, so canSave is false though the field was touched. The language select can report an
  // empty choice, which is dropped before set, so the edits keep the last real language.
  return (
    <SettingsSection title={t`Workspace details`}>
      <WorkspaceSettingsForm
        workspace={workspace}
        edits={edits}
        fields={['name']}
        canSave={edits.isTouched && values.name.trim() !== ''}
      >
        {(disabled) => (
          <>
            <Field name="name">
              <FieldLabel required>{t`Name`}</FieldLabel>
              <TextInput
                value={values.name}
                onValueChange={(name) => set({ name })}
                readOnly={disabled}
                {...FIELD_LIMITS.workspaceName.field}
              />
              <FieldError />
            </Field>
            <Field name="url_key">
              <FieldLabel>{t`Workspace URL`}</FieldLabel>
              <TextInput
                value={workspace.url_key}
                readOnly
                leadingAddon={`${hostnameWithoutWww(import.meta.env.WORKSPACE_APP_URL)}/`}
              />
            </Field>
            <Field name="id">
              <FieldLabel>{t`Workspace ID`}</FieldLabel>
              <TextInput value={workspace.id} readOnly />
            </Field>
            <Field name="language">
              <FieldLabel>{t`Language`}</FieldLabel>
              <FieldDescription>
                {t`The language used for AI chat, summaries, and other communication in this workspace.`}
              </FieldDescription>
              <AppLanguageSelect
                value={values.language}
                onValueChange={(language) => language && set({ language })}
                disabled={disabled}
              />
            </Field>
          </>
        )}
      </WorkspaceSettingsForm>
    </SettingsSection>
  )
}

/**
 * A click on the button deletes nothing; it only opens the dialog. Without the right to delete,
 * the button is disabled and the tooltip says why; with it, the tooltip's content is null.
 */
function WorkspaceDangerZoneSection({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  const [deleting, setDeleting] = useState(false)
  const canDelete = workspace.capabilities.can_delete
  return (
    <SettingsSection title={t`Danger zone`}>
      <SettingsCard>
        <SettingsRow title={t`Delete workspace`} description={t`Permanently delete this workspace and all its data.`}>
          <OptionalTooltip content={canDelete ? null : t`You don't have permission to delete this workspace.`}>
            <Button variant="destructive" disabled={!canDelete} onClick={() => setDeleting(true)}>
              {t`Delete workspace`}
            </Button>
          </OptionalTooltip>
        </SettingsRow>
      </SettingsCard>
      <WorkspaceDeletionDialog workspace={workspace} open={deleting} onOpenChange={setDeleting} />
    </SettingsSection>
  )
}

interface WorkspaceDeletionDialogProps {
  workspace: Workspace
  open: boolean
  onOpenChange: (open: boolean) => void
}

/**
 * The open state stays with the parent, so everything that closes the dialog goes through
 * onOpenChange.
 */
function WorkspaceDeletionDialog({ workspace, open, onOpenChange }: WorkspaceDeletionDialogProps) {
  const navigateToAppPath = useNavigateToAppPath()
  // Reauthentication gets a callback that closes this dialog, along with the user of the current
  // session.
  const onReauthenticate = useActionReauthentication(useSession().session.user, () => onOpenChange(false))
  // Success leads to the root, because the current path belongs to the workspace that has just
  // been deleted.
  return (
    <DeleteWorkspaceDialog
      {...{ workspace, open, onOpenChange, onReauthenticate }}
      onSuccess={() => navigateToAppPath('/')}
    />
  )
}

export { WorkspaceSettingsPage as component }
