/*
 * Reads a workspace's join settings and lets them be edited: who can join, and from which email
 * domains. The form is mounted only once the settings are there, and usePageEdits lays the user's
 * edits over them. Saving reads the stored settings again, merges the edits into them, sends the
 * result and resets the form to the answer, so that a colleague's change made meanwhile isn't
 * overwritten.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id, JoinSettings, Workspace, WorkspaceJoinPolicy } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { DelimitedTagInput } from '~/ui/combobox/DelimitedTagInput.tsx'
import { Field, FieldDescription, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Form } from '~/ui/field/Form.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { spacing } from '~/ui/tokens.stylex'
import { OptionalTooltip } from '~/ui/tooltip/OptionalTooltip.tsx'
import { mergeLists } from '../../../core/edits/mergeLists.ts'
import { usePageEdits } from '../../../core/edits/useEdits.ts'
import { useDialogRequest } from '../../../core/page/requestDialog.ts'
import { SettingsCard, SettingsSection } from '../../../core/page/SettingsPage.tsx'
import { useReadNow } from '../../../core/query/useReadNow.ts'
import { useUpdateJoinSettingsMutation } from '../../workspaceMutations.ts'
import { useWorkspaceJoinSettings } from '../../workspaceQueries.ts'

export function JoinSettingsSection({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  // The settings are looked at before the error: when a later reading fails with data still there,
  // the form and the edits in it stay.
  const { data: settings, error } = useWorkspaceJoinSettings(workspace.id)
  return (
    <SettingsSection title={t`Joining this workspace`}>
      {settings ? (
        <SettingsCard>
          <JoinSettingsForm workspaceId={workspace.id} settings={settings} />
        </SettingsCard>
      ) : error ? (
        <LoadErrorState title={t`Couldn't load join settings`} error={error} />
      ) : (
        <LoadingState label={t`Loading join settings`} style={styles.loading} />
      )}
    </SettingsSection>
  )
}

const JOIN_POLICY_OPTIONS: readonly { value: WorkspaceJoinPolicy; label: MessageDescriptor }[] = [
  { value: 'invite_only', label: msg`Only people invited` },
  { value: 'request_to_join', label: msg`Anyone at an approved domain, after admin approval` },
  { value: 'open', label: msg`Anyone at an approved domain` },
]

const DOMAIN_PATTERN = /^[a-z0-9-]+(\.[a-z0-9-]+)+$/i

function JoinSettingsForm({ workspaceId, settings }: { workspaceId: Id; settings: JoinSettings }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useUpdateJoinSettingsMutation()
  const readNow = useReadNow()
  const { from, values, changes, set, reset } = usePageEdits('joining', settings)
  const { policy, domains } = values
  // Domains matter for the other two policies. Under invite_only their field is hidden, and they
  // are neither required nor sent.
  const byDomain = policy !== 'invite_only'
  const isMissingDomain = byDomain && domains.length === 0
  // An edit of the domains counts only while their field is shown: edit them, then go back to
  // invite_only when that is the stored policy, and there is nothing to save.
  const canSave = ('policy' in changes || (byDomain && 'domains' in changes)) && !isMissingDomain
  const path = { workspace_id: workspaceId }

  /** The request replaces both: what the user hasn't changed goes as it is by now. */
  async function send() {
    // Read at the moment of saving, as the settings in this closure may be older than what the
    // service holds by now.
    const stored = await readNow('getWorkspaceJoinSettings', { path })
    // Three lists: what the editing began with, what the user has now, and what is stored. From
    // [a.vn], with [a.vn, b.vn] here and [a.vn, c.vn] stored, comes [a.vn, c.vn, b.vn]. The key
    // makes Example.com and example.com one.
    const merged = mergeLists(from.domains, domains, stored.domains, (domain) => domain.toLowerCase())
    // Spreading false adds nothing, so under invite_only the body holds the policy alone and no
    // domains key.
    const body = { policy: changes.policy ?? stored.policy, ...(byDomain && { domains: merged }) }
    return mutateAsync({ path, body })
  }
  const { submit, isPending, errors } = useDialogRequest({
    send,
    fields: ['policy', 'domains'],
    failureTitle: t`Couldn't update join settings`,
    onSuccess(saved) {
      // Domains that weren't sent stay in the form.
      reset(byDomain ? saved : { policy: saved.policy })
      toasts.add({ title: t`Join settings updated`, type: 'success' })
    },
  })
  return (
    <Form errors={errors} onFormSubmit={() => void (canSave && submit())} style={styles.form}>
      <Field name="policy">
        <FieldLabel>{t`Who can join`}</FieldLabel>
        <FieldDescription>{t`Choose how people at your domains get access.`}</FieldDescription>
        <OptionSelect
          items={JOIN_POLICY_OPTIONS.map(({ value, label }) => ({ value, label: t(label) }))}
          value={policy}
          onValueChange={(next) => set({ policy: next })}
        />
        <FieldError />
      </Field>
      {byDomain && (
        <Field name="domains">
          <FieldLabel required>{t`Approved email domains`}</FieldLabel>
          <DelimitedTagInput
            value={domains}
            onValueChange={(next) => set({ domains: next })}
            isTagValid={(domain) => DOMAIN_PATTERN.test(domain)}
            getTagRemoveLabel={(domain) => t`Remove ${domain}`}
            placeholder="example.com"
            aria-label={t`Approved email domains`}
            required
          />
          <FieldError />
        </Field>
      )}
      <Row>
        <OptionalTooltip content={isMissingDomain ? t`Add at least one domain` : null}>
          <Button type="submit" loading={isPending} disabled={!canSave}>
            {t`Save changes`}
          </Button>
        </OptionalTooltip>
      </Row>
    </Form>
  )
}

const styles = stylex.create({
  form: { display: 'flex', flexDirection: 'column', gap: spacing.xl },
  // As high as the form, or the members below it would move from under the pointer.
  loading: { minHeight: 224 },
})
