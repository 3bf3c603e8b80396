import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { PermissionRequest, Workspace } from '~/api/index.ts'
import { Field, FieldDescription, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { SettingsPage, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { WorkspaceSettingsForm } from '../../workspaces/WorkspaceSettingsForm.tsx'
import { mergePermissions, permissionsEqual } from '../permissions.ts'
import { GeneralAccessEditor } from '../sharing/GeneralAccessEditor.tsx'

const LISTS = ['default_recording_permissions', 'default_directory_permissions', 'default_file_permissions'] as const
type ListName = (typeof LISTS)[number]
type Lists = Record<ListName, PermissionRequest[]>
/** What the user has made of a list, and what it was before. */
type Edits = Partial<Record<ListName, { from: PermissionRequest[]; to: PermissionRequest[] }>>

const isChanged = ({ from, to }: NonNullable<Edits[ListName]>) => !permissionsEqual(from, to)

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
  const [edits, setEdits] = useState<Edits>({})
  const readNow = useReadNow()

  const listsWithin = (current: Lists): Lists => {
    const entries = LISTS.map((name) => {
      const edit = edits[name]
      return [name, edit ? mergePermissions(edit.from, edit.to, current[name]) : current[name]]
    })
    return Object.fromEntries(entries) as Lists
  }
  const texts: Record<ListName, { label: string; description?: string }> = {
    default_recording_permissions: {
      label: t`Recordings`,
      description: t`Applies to new recordings and recordings in Teamspace.`,
    },
    default_directory_permissions: { label: t`Contacts and companies` },
    default_file_permissions: { label: t`Docs`, description: t`Applies to docs in Teamspace.` },
  }
  return (
    <SettingsSection title={t`Default sharing settings`} description={t`You can change access on any item.`}>
      <WorkspaceSettingsForm
        workspace={workspace}
        fields={LISTS}
        canSave={Object.values(edits).some(isChanged)}
        readChanges={async () => listsWithin(await readNow('fetchWorkspace', { path: { workspace_id: workspace.id } }))}
        onSaved={() => setEdits({})}
      >
        {(disabled) =>
          LISTS.map((name) => (
            <Field key={name} name={name}>
              <FieldLabel render={<span />} nativeLabel={false}>
                {texts[name].label}
              </FieldLabel>
              {texts[name].description && <FieldDescription>{texts[name].description}</FieldDescription>}
              <GeneralAccessEditor
                permissions={edits[name]?.to ?? workspace[name]}
                onPermissionsChange={(to) =>
                  setEdits((known) => ({ ...known, [name]: { from: known[name]?.from ?? workspace[name], to } }))
                }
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
