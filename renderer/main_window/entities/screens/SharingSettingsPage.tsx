/*
 * Lets a workspace's default permissions be edited, one list for each kind of item. The edits keep
 * the lists as they were read beside the lists as they stand in the form. Comparing the two
 * decides whether there is anything to save, and on saving the difference is merged into a fresh
 * read of the workspace. WorkspaceSettingsForm gets the edits and the function that builds the
 * request.
 */
import { useLingui } from '@lingui/react/macro'
import type { Workspace, WorkspaceUpdate } from '~/api/index.ts'
import { Field, FieldDescription, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { usePageEdits } from '../../core/edits/useEdits.ts'
import { SettingsPage, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { WorkspaceSettingsForm } from '../../workspaces/WorkspaceSettingsForm.tsx'
import { mergePermissions, permissionsEqual } from '../permissions.ts'
import { GeneralAccessEditor } from '../sharing/GeneralAccessEditor.tsx'

/**
 * Drives the comparison, the request and the order of the fields, so a further list has to be
 * added here as well as to the edits and the texts.
 */
const LISTS = ['default_recording_permissions', 'default_directory_permissions', 'default_file_permissions'] as const

function SharingSettingsPage() {
  const { t } = useLingui()
  return (
    <SettingsPage title={t`Sharing`}>
      <SharingSettingsForm workspace={useWorkspace()} />
    </SettingsPage>
  )
}

/** Who may see and change new items of each kind. All lists are saved at once; one that wasn't touched stays as it is. */
function SharingSettingsForm({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  const { default_recording_permissions, default_directory_permissions, default_file_permissions } = workspace
  const edits = usePageEdits('sharing', {
    default_recording_permissions,
    default_directory_permissions,
    default_file_permissions,
  })
  const { from, values, set } = edits
  const readNow = useReadNow()

  // Reads the workspace again just before saving, because the request names every list and would
  // otherwise overwrite a colleague's change. If a list went from a viewer grant to nothing in the
  // form, the grant is removed from the current list; if from and values are the same, the current
  // list goes out as it is.
  async function readChanges(): Promise<WorkspaceUpdate> {
    const current = await readNow('fetchWorkspace', { path: { workspace_id: workspace.id } })
    return Object.fromEntries(LISTS.map((name) => [name, mergePermissions(from[name], values[name], current[name])]))
  }
  const texts: Record<(typeof LISTS)[number], { label: string; description?: string }> = {
    default_recording_permissions: {
      label: t`Recordings`,
      description: t`Applies to new recordings and recordings in Teamspace.`,
    },
    default_directory_permissions: { label: t`Contacts and companies` },
    default_file_permissions: { label: t`Docs`, description: t`Applies to docs in Teamspace.` },
  }
  // Saving depends on the content, not on whether a menu was used. A workspace grant that was a
  // viewer, set to Restricted and then back, returns with the default editor role and so still
  // counts as a change.
  return (
    <SettingsSection title={t`Default sharing settings`} description={t`You can change access on any item.`}>
      <WorkspaceSettingsForm
        workspace={workspace}
        edits={edits}
        fields={LISTS}
        canSave={LISTS.some((name) => !permissionsEqual(from[name], values[name]))}
        readChanges={readChanges}
      >
        {(disabled) =>
          LISTS.map((name) => (
            <Field key={name} name={name} role="group" aria-label={texts[name].label}>
              <FieldLabel render={<span />} nativeLabel={false}>
                {texts[name].label}
              </FieldLabel>
              {texts[name].description && <FieldDescription>{texts[name].description}</FieldDescription>}
              <GeneralAccessEditor
                permissions={values[name]}
                onPermissionsChange={(permissions) => set({ [name]: permissions })}
                disabled={disabled}
              />
              <FieldError />
            </Field>
          ))
        }
      </WorkspaceSettingsForm>
    </SettingsSection>
  )
}

export { SharingSettingsPage as component }
