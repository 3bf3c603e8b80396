import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { PermissionRequest, Workspace } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Field, FieldDescription, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Form } from '~/ui/field/Form.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { useToastManager } from '~/ui/toast/toast-manager.ts'
import { spacing } from '~/ui/tokens.stylex'
import { OptionalTooltip } from '~/ui/tooltip/OptionalTooltip.tsx'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { SettingsCard, SettingsPage, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { useUpdateWorkspaceMutation } from '../../workspaces/workspaceMutations.ts'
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
  const toasts = useToastManager()
  const [edits, setEdits] = useState<Edits>({})
  const readNow = useReadNow()
  const { mutateAsync } = useUpdateWorkspaceMutation(workspace)

  const listsWithin = (current: Lists): Lists => {
    const entries = LISTS.map((name) => {
      const edit = edits[name]
      return [name, edit ? mergePermissions(edit.from, edit.to, current[name]) : current[name]]
    })
    return Object.fromEntries(entries) as Lists
  }
  const { submit, isPending, errors } = useDialogRequest({
    send: async () => {
      const current = await readNow('fetchWorkspace', { path: { workspace_id: workspace.id } })
      return mutateAsync({ body: listsWithin(current) })
    },
    fields: LISTS,
    failureTitle: t`Couldn't update workspace`,
    onSuccess: () => {
      setEdits({})
      toasts.add({ title: t`Workspace updated`, type: 'success' })
    },
  })

  const isAllowed = workspace.capabilities.can_update
  const canSave = isAllowed && Object.values(edits).some(isChanged)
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
      <SettingsCard>
        <Form errors={errors} onFormSubmit={() => void (canSave && submit())} style={styles.form}>
          {LISTS.map((name) => (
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
                disabled={!isAllowed || isPending}
              />
              <FieldError />
            </Field>
          ))}
          <Row>
            <OptionalTooltip content={isAllowed ? null : t`You don't have permission to update this workspace.`}>
              <Button type="submit" loading={isPending} disabled={!canSave} focusableWhenDisabled={!isAllowed}>
                {t`Save changes`}
              </Button>
            </OptionalTooltip>
          </Row>
        </Form>
      </SettingsCard>
    </SettingsSection>
  )
}

const styles = stylex.create({ form: { display: 'flex', flexDirection: 'column', gap: spacing.xl, width: '100%' } })

export { SharingSettingsPage as component }
