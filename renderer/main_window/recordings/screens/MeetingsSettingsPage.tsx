/*
 * Shows the settings page for who gets the recap email by default. The value starts from the
 * workspace, lives in the page's edits while it is being changed, and is handed with them to
 * `WorkspaceSettingsForm`, which tells the select when to be disabled.
 */
import { useLingui } from '@lingui/react/macro'
import type { Workspace } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { usePageEdits } from '../../core/edits/useEdits.ts'
import { SettingsPage, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { WorkspaceSettingsForm } from '../../workspaces/WorkspaceSettingsForm.tsx'
import { RecapRecipientsSelect } from '../fields/RecapRecipientsSelect.tsx'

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
  // `default_recap_recipients` is the key of the edit, the entry in `fields` and the name of the
  // `Field`, so a rename has to reach all three.
  const edits = usePageEdits('recap', { default_recap_recipients: workspace.default_recap_recipients })
  return (
    <SettingsSection
      title={t`Default recap settings`}
      description={t`Choose who receives a recap when a meeting ends. You can change recipients on any recap.`}
    >
      <WorkspaceSettingsForm
        workspace={workspace}
        edits={edits}
        fields={['default_recap_recipients']}
        canSave={edits.isChanged}
      >
        {(disabled) => (
          <Field name="default_recap_recipients">
            <FieldLabel>{t`Recipients`}</FieldLabel>
            <RecapRecipientsSelect
              value={edits.values.default_recap_recipients}
              onValueChange={(recipients) => edits.set({ default_recap_recipients: recipients })}
              disabled={disabled}
            />
            <FieldError />
          </Field>
        )}
      </WorkspaceSettingsForm>
    </SettingsSection>
  )
}

/**
 * `component` is the only name this module exports, so whoever loads it depends on that and not on
 * the function's name.
 */
export { MeetingsSettingsPage as component }
