import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { User, UserUpdate } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Form } from '~/ui/field/Form.tsx'
import { Textarea } from '~/ui/field/Textarea.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { useToastManager } from '~/ui/toast/toast-manager.ts'
import { spacing } from '~/ui/tokens.stylex'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { SettingsCard, SettingsPage, SettingsRow, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useUpdateCurrentUser } from '../../core/session/currentUser.ts'
import { useSession } from '../../core/session/session.ts'
import { DeleteAccountDialog } from './DeleteAccountDialog.tsx'

function ProfilePage() {
  const { t } = useLingui()
  const { user } = useSession().session
  return (
    <SettingsPage title={t`Profile`}>
      <ProfileSection user={user} />
      <DangerZoneSection user={user} />
    </SettingsPage>
  )
}

type Profile = Pick<User, 'name' | 'job_title' | 'bio'>

function ProfileSection({ user }: { user: User }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useUpdateCurrentUser()
  const [name, setName] = useState(user.name)
  const [jobTitle, setJobTitle] = useState(user.job_title ?? '')
  const [bio, setBio] = useState(user.bio ?? '')
  const [changed, setChanged] = useState(false)
  // Not the user itself, who may have changed the other fields elsewhere since.
  const [saved, setSaved] = useState<Profile>({ name: user.name, job_title: user.job_title, bio: user.bio })
  const draft: Profile = { name: name.trim(), job_title: jobTitle.trim() || null, bio: bio.trim() || null }

  const { submit, isPending, errors } = useDialogRequest({
    async send() {
      // What is typed from now on is for the next time.
      setChanged(false)
      const fields = (['name', 'job_title', 'bio'] as const).filter((field) => draft[field] !== (saved[field] ?? null))
      if (fields.length === 0) return undefined
      const body: UserUpdate = Object.fromEntries(fields.map((field) => [field, draft[field]]))
      return mutateAsync({ body })
    },
    fields: ['name', 'job_title', 'bio'],
    failureTitle: t`Couldn't update your profile`,
    onError() {
      setChanged(true)
      return false
    },
    onSuccess(answer) {
      setSaved(draft)
      if (answer) toasts.add({ title: t`Profile updated`, type: 'success' })
    },
  })
  const minimum = FIELD_LIMITS.userName.field.minLength
  const change = (set: (text: string) => void) => (text: string) => {
    set(text)
    setChanged(true)
  }
  return (
    <SettingsSection title={t`Profile`} description={t`Your profile is shared across workspaces.`}>
      <SettingsCard>
        <Form errors={errors} onFormSubmit={() => void (changed && submit())} style={styles.form}>
          <Field
            name="name"
            // Browsers count the blanks too.
            validate={(text) => (String(text).trim().length < minimum ? t`Use at least ${minimum} characters.` : null)}
          >
            <FieldLabel required>{t`Name`}</FieldLabel>
            <TextInput
              value={name}
              onValueChange={change(setName)}
              placeholder={t`Your name`}
              autoComplete="name"
              {...FIELD_LIMITS.userName.field}
            />
            <FieldError />
          </Field>
          <Field name="job_title">
            <FieldLabel>{t`Job title`}</FieldLabel>
            <TextInput
              value={jobTitle}
              onValueChange={change(setJobTitle)}
              placeholder={t`e.g. Product Designer`}
              {...FIELD_LIMITS.userJobTitle.field}
            />
            <FieldError />
          </Field>
          <Field name="bio">
            <FieldLabel>{t`Bio`}</FieldLabel>
            <Textarea value={bio} onValueChange={change(setBio)} {...FIELD_LIMITS.userBio.field} />
            <FieldError />
          </Field>
          <Field name="email">
            <FieldLabel>{t`Email`}</FieldLabel>
            <TextInput value={user.email} readOnly />
          </Field>
          <Row>
            <Button type="submit" loading={isPending} disabled={!changed}>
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

const styles = stylex.create({ form: { display: 'flex', flexDirection: 'column', gap: spacing.xl } })

export { ProfilePage as component }
