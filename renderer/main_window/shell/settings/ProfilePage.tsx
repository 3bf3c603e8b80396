/*
 * Shows the user's profile for editing and offers to delete the account. Name and job title are
 * kept as one set of edits and the bio as another, but a single save sends the changes of both and
 * then resets both. Deletion is separate from the form: its button only mounts the dialog, which
 * does the rest.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { User } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Form } from '~/ui/field/Form.tsx'
import { Textarea } from '~/ui/field/Textarea.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { spacing } from '~/ui/tokens.stylex'
import { usePageEdits } from '../../core/edits/useEdits.ts'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { SettingsCard, SettingsPage, SettingsRow, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useUpdateCurrentUser } from '../../core/session/currentUser.ts'
import { useSession } from '../../core/session/session.ts'
import { DeleteAccountDialog } from './DeleteAccountDialog.tsx'

function ProfilePage() {
  const { t } = useLingui()
  // The user comes from the session and is passed down, so both sections work on the same account.
  const { user } = useSession().session
  return (
    <SettingsPage title={t`Profile`}>
      <ProfileSection user={user} />
      <DangerZoneSection user={user} />
    </SettingsPage>
  )
}

function ProfileSection({ user }: { user: User }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useUpdateCurrentUser()
  // Only these three fields can be edited. The email is shown read-only from `user` and never
  // enters the request.
  const { name, job_title, bio } = user
  const { values, changes, isChanged, isTouched, set, reset } = usePageEdits('profile', { name, job_title })
  // It takes time to write, and waits for whoever comes back by another way, too.
  const about = usePageEdits('bio', { bio }, user.id)
  // Either set of edits is enough to enable the button. The submit handler checks it again,
  // because pressing Enter in a field can submit a form too.
  const hasEdits = isTouched || about.isTouched

  // The names in `fields` are the same as those of the `Field` elements below, and `errors` goes
  // to the form, so a refused value can be shown at its own input.
  const { submit, isPending, errors } = useDialogRequest({
    // Sends only what differs, merged from both sets, which share no key. If fields were touched
    // but nothing changed, the answer is `false` and no request is made.
    send: async () => (isChanged || about.isChanged) && mutateAsync({ body: { ...changes, ...about.changes } }),
    fields: ['name', 'job_title', 'bio'],
    failureTitle: t`Couldn't update your profile`,
    // Both sets are reset even when nothing was sent, which disables the button again. The toast
    // needs a real answer, so it doesn't claim an update that never happened.
    onSuccess(answer) {
      reset()
      about.reset()
      if (answer) toasts.add({ title: t`Profile updated`, type: 'success' })
    },
  })
  // Used for the check and for its message, so the two can't disagree. The check trims first: if
  // the minimum were 2, " a " would have three characters for the browser but only one here, and
  // be refused.
  const minimum = FIELD_LIMITS.userName.field.minLength
  return (
    <SettingsSection title={t`Profile`} description={t`Your profile is shared across workspaces.`}>
      <SettingsCard>
        <Form errors={errors} onFormSubmit={() => void (hasEdits && submit())} style={styles.form}>
          <Field
            name="name"
            // Browsers count the blanks too.
            validate={(text) => (String(text).trim().length < minimum ? t`Use at least ${minimum} characters.` : null)}
          >
            <FieldLabel required>{t`Name`}</FieldLabel>
            <TextInput
              value={values.name}
              onValueChange={(text) => set({ name: text })}
              placeholder={t`Your name`}
              autoComplete="name"
              {...FIELD_LIMITS.userName.field}
            />
            <FieldError />
          </Field>
          <Field name="job_title">
            <FieldLabel>{t`Job title`}</FieldLabel>
            <TextInput
              value={values.job_title ?? ''}
              onValueChange={(text) => set({ job_title: text })}
              placeholder={t`e.g. Product Designer`}
              {...FIELD_LIMITS.userJobTitle.field}
            />
            <FieldError />
          </Field>
          <Field name="bio">
            <FieldLabel>{t`Bio`}</FieldLabel>
            <Textarea
              value={about.values.bio ?? ''}
              onValueChange={(text) => about.set({ bio: text })}
              {...FIELD_LIMITS.userBio.field}
            />
            <FieldError />
          </Field>
          <Field name="email">
            <FieldLabel>{t`Email`}</FieldLabel>
            <TextInput value={user.email} readOnly />
          </Field>
          <Row>
            <Button type="submit" loading={isPending} disabled={!hasEdits}>
              {t`Save changes`}
            </Button>
          </Row>
        </Form>
      </SettingsCard>
    </SettingsSection>
  )
}

function DangerZoneSection({ user }: { user: User }) {
  const { t } = useLingui()
  // The dialog exists only while this is true. Its setter serves as `onOpenChange`, so passing
  // false unmounts the dialog, and opening it again starts with no successors chosen.
  const [deleting, setDeleting] = useState(false)
  return (
    <SettingsSection title={t`Danger zone`}>
      <SettingsCard>
        <SettingsRow title={t`Delete account`} description={t`Permanently delete your profile and private data.`}>
          <Button variant="destructive" onClick={() => setDeleting(true)}>
            {t`Delete account`}
          </Button>
        </SettingsRow>
      </SettingsCard>
      {deleting && <DeleteAccountDialog user={user} onOpenChange={setDeleting} />}
    </SettingsSection>
  )
}

/**
 * The wide gap goes between the fields and the button row, as the form itself is the flex
 * container.
 */
const styles = stylex.create({ form: { display: 'flex', flexDirection: 'column', gap: spacing.xl } })

export { ProfilePage as component }
