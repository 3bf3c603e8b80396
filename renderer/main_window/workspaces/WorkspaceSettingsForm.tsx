import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Workspace, WorkspaceUpdate } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Form } from '~/ui/field/Form.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { spacing } from '~/ui/tokens.stylex'
import { OptionalTooltip } from '~/ui/tooltip/OptionalTooltip.tsx'
import type { Edits } from '../core/edits/useEdits.ts'
import { useDialogRequest } from '../core/page/requestDialog.ts'
import { SettingsCard } from '../core/page/SettingsPage.tsx'
import { useUpdateWorkspaceMutation } from './workspaceMutations.ts'

export interface WorkspaceSettingsFormProps<Values extends object> {
  workspace: Workspace
  edits: Edits<Values>
  /** The fields that the body may hold: what the service says of them shows in the form. */
  fields: readonly (keyof WorkspaceUpdate)[]
  /** False while nothing is changed, or something is missing or wrong. */
  canSave?: boolean
  /** What is sent, unless it is just the changes. Nothing goes out when it is empty. */
  readChanges?: () => WorkspaceUpdate | Promise<WorkspaceUpdate>
  /** The fields; `disabled` for those who may not change them. */
  children: (disabled: boolean) => ReactNode
}

/** A card of the workspace's settings that are saved together. Whoever goes on meanwhile changes them for the next time. */
export function WorkspaceSettingsForm<Values extends object>(props: WorkspaceSettingsFormProps<Values>) {
  const { workspace, edits, fields, canSave = edits.isTouched, readChanges = () => edits.changes, children } = props
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useUpdateWorkspaceMutation(workspace)
  const { submit, isPending, errors } = useDialogRequest({
    async send() {
      const body = await readChanges()
      return Object.keys(body).length > 0 && mutateAsync({ body })
    },
    fields,
    failureTitle: t`Couldn't update workspace`,
    onSuccess: (answer) => {
      edits.reset()
      if (answer) toasts.add({ title: t`Workspace updated`, type: 'success' })
    },
  })
  const isAllowed = workspace.capabilities.can_update
  return (
    <SettingsCard>
      <Form errors={errors} onFormSubmit={() => void (isAllowed && canSave && submit())} style={styles.form}>
        {children(!isAllowed)}
        <Row>
          <OptionalTooltip content={isAllowed ? null : t`You don't have permission to update this workspace.`}>
            <Button type="submit" loading={isPending} disabled={!isAllowed || !canSave}>
              {t`Save changes`}
            </Button>
          </OptionalTooltip>
        </Row>
      </Form>
    </SettingsCard>
  )
}

const styles = stylex.create({ form: { display: 'flex', flexDirection: 'column', gap: spacing.xl } })
