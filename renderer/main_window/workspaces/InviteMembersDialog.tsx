/*
 * Collects e-mail addresses as tags and sends them as invitations in one request. The form keeps
 * the addresses with `useDialogState`, under a key for each workspace, and wraps the `submit` of
 * `useDialogRequest` with a check of its own. If the service answers that somebody is a member
 * already, the form looks up each address itself and marks the members' tags as invalid.
 */
import { useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { isApiError, type Workspace } from '~/api/index.ts'
import { DelimitedTagInput } from '~/ui/combobox/DelimitedTagInput.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useCaptureOnRender } from '../core/analytics/useAnalytics.ts'
import { isEmail } from '../core/limits/validators.ts'
import { useDialogState } from '../core/page/dialogDraft.ts'
import { useDialogRequest } from '../core/page/requestDialog.ts'
import { RequestDialog, RequestForm } from '../core/page/RequestDialog.tsx'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { findPerson } from './usePastedPeople.ts'
import { useAddWorkspaceMembersMutation } from './workspaceMutations.ts'

export interface InviteMembersDialogProps {
  workspace: Workspace
  open: boolean
  onOpenChange: (open: boolean) => void
  initialEmails?: string[]
  /** What led here, for analytics. */
  source?: string
}

/** Invites people to the workspace by their e-mail addresses. */
export const InviteMembersDialog = ({ open, onOpenChange, ...form }: InviteMembersDialogProps) => (
  <RequestDialog open={open} onOpenChange={onOpenChange}>
    <InviteMembersForm {...form} />
  </RequestDialog>
)

function InviteMembersForm({
  workspace,
  initialEmails = [],
  source,
}: Omit<InviteMembersDialogProps, 'open' | 'onOpenChange'>) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useAddWorkspaceMembersMutation()
  const [emails, setEmails] = useDialogState(`invites:${workspace.id}`, initialEmails)
  useCaptureOnRender('workspace:invite_open', () => ({ source }))
  // Addresses found to belong to members. They only feed `isTagValid`; `submit` looks at the form
  // of the addresses alone.
  const [members, setMembers] = useState<string[]>([])
  const client = useApiClient()
  /** The service only says that somebody is a member already. */
  const markMembers = (error: unknown) => {
    if (!isApiError(error) || error.business_code !== 'email_already_workspace_member') return false
    // The error doesn't name the address, so all are looked up, in parallel and without waiting.
    for (const email of emails) {
      // A result other than the address itself means that a member was found. The updater function
      // adds to the latest list, so lookups that end together don't overwrite each other. A failed
      // lookup is swallowed and leaves its tag unmarked.
      void findPerson(client, workspace.id, email).then(
        (person) => person !== email && setMembers((known) => [...known, email]),
        () => {},
      )
    }
    return false
  }
  const request = useDialogRequest({
    // `source` is left out of the body altogether when there is none.
    send: () =>
      mutateAsync({
        path: { workspace_id: workspace.id },
        body: { inviting_user_emails: emails, ...(source && { source }) },
      }),
    failureTitle: t`Couldn't send invites`,
    onError: markMembers,
    onSuccess: () => toasts.add({ title: t`Invites sent`, type: 'success' }),
  })
  const field = useRef<HTMLDivElement>(null)
  const submit = async () => {
    // An empty list passes `every`; the field's `required` covers that case.
    if (emails.every(isEmail)) return request.submit()
    // Nothing is sent: the focus moves to the first invalid element in the field, so the user can
    // correct it.
    field.current?.querySelector<HTMLElement>('[data-invalid]')?.focus()
  }
  return (
    <RequestForm
      request={{ ...request, submit }}
      title={t`Invite members`}
      description={t`Send workspace invitations by email.`}
      submitLabel={t`Send invites`}
    >
      <Field ref={field} name="emails">
        <FieldLabel required>{t`Email addresses`}</FieldLabel>
        <DelimitedTagInput
          value={emails}
          onValueChange={setEmails}
          isTagValid={(email) => isEmail(email) && !members.includes(email)}
          getTagRemoveLabel={(email) => t`Remove ${email}`}
          placeholder="name@example.com"
          aria-label={t`Email addresses`}
          required
        />
        <FieldError match="valueMissing">{t`At least one email address is required.`}</FieldError>
      </Field>
    </RequestForm>
  )
}
