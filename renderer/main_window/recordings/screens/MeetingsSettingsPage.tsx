import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Workspace } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Form } from '~/ui/field/Form.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { useToastManager } from '~/ui/toast/toast-manager.ts'
import { spacing } from '~/ui/tokens.stylex'
import { OptionalTooltip } from '~/ui/tooltip/OptionalTooltip.tsx'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { SettingsCard, SettingsPage, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { useUpdateWorkspaceMutation } from '../../workspaces/workspaceMutations.ts'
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
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending } = useUpdateWorkspaceMutation(workspace)
  const [recipients, setRecipients] = useState(workspace.default_recap_recipients)
  const isAllowed = workspace.capabilities.can_update
  const isChanged = recipients !== workspace.default_recap_recipients

  async function save(): Promise<void> {
    if (!isAllowed || !isChanged || isPending) return
    try {
      await mutateAsync({ body: { default_recap_recipients: recipients } })
      toasts.add({ title: t`Workspace updated`, type: 'success' })
    } catch (error) {
      showFailure(t`Couldn't update workspace`, error)
    }
  }
  return (
    <SettingsSection
      title={t`Default recap settings`}
      description={t`Choose who receives a recap when a meeting ends. You can change recipients on any recap.`}
    >
      <SettingsCard>
        <Form onFormSubmit={() => void save()} style={styles.form}>
          <Field name="default_recap_recipients">
            <FieldLabel>{t`Recipients`}</FieldLabel>
            <RecapRecipientsSelect
              value={recipients}
              onValueChange={setRecipients}
              disabled={!isAllowed || isPending}
            />
            <FieldError />
          </Field>
          <Row>
            <OptionalTooltip content={isAllowed ? null : t`You don't have permission to update this workspace.`}>
              <Button type="submit" loading={isPending} disabled={!isAllowed || !isChanged}>
                {t`Save changes`}
              </Button>
            </OptionalTooltip>
          </Row>
        </Form>
      </SettingsCard>
    </SettingsSection>
  )
}

const styles = stylex.create({ form: { display: 'flex', flexDirection: 'column', gap: spacing.xl } })

export { MeetingsSettingsPage as component }
