import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Workspace } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { SettingsPage, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { WorkspaceSettingsForm } from '../../workspaces/WorkspaceSettingsForm.tsx'
import { RecapRecipientsSelect } from '../RecapRecipientsSelect.tsx'

function MeetingsSettingsPage() {
  const { t } = useLingui()
  return (
    <SettingsPage title={t`Recap email`}>
      <DefaultRecapSettingsForm workspace={useWorkspace()} />
    </SettingsPage>
  )
}

function DefaultRecapSettingsForm({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  const [recipients, setRecipients] = useState(workspace.default_recap_recipients)
  return (
    <SettingsSection
      title={t`Default recap settings`}
      description={t`Choose who receives a recap when a meeting ends. You can change recipients on any recap.`}
    >
      <WorkspaceSettingsForm
        workspace={workspace}
        fields={['default_recap_recipients']}
        canSave={recipients !== workspace.default_recap_recipients}
        readChanges={() => ({ default_recap_recipients: recipients })}
      >
        {(disabled) => (
          <Field name="default_recap_recipients">
            <FieldLabel>{t`Recipients`}</FieldLabel>
            <RecapRecipientsSelect value={recipients} onValueChange={setRecipients} disabled={disabled} />
            <FieldError />
          </Field>
        )}
      </WorkspaceSettingsForm>
    </SettingsSection>
  )
}

export { MeetingsSettingsPage as component }
