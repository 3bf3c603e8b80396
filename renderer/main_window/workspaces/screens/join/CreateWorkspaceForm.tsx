/*
 * Asks for a name, an address and a language, creates the workspace and leads on to its
 * onboarding. The address follows the name until the user edits it, and from then on the two are
 * independent. All three values are local state; one completeness check governs both the button
 * and the submit handler. Errors the service reports for the name or the address go through the
 * form to the matching field.
 */
import { useEffect, useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Language } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Form } from '~/ui/field/Form.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { FIELD_LIMITS } from '../../../core/limits/fieldLimits.ts'
import { IdentifierInput } from '../../../core/limits/IdentifierInput.tsx'
import { slugify } from '../../../core/limits/strings.ts'
import { AppLanguageSelect } from '../../../core/locale/AppLanguageSelect.tsx'
import { useNavigateToAppPath } from '../../../core/navigation/appPaths.ts'
import { useDialogRequest } from '../../../core/page/requestDialog.ts'
import { useCreateWorkspaceMutation } from '../../workspaceMutations.ts'

/**
 * Caps only the address derived from the name. One typed by hand is held to the limits of its own
 * field instead.
 */
const KEY_MAX_LENGTH = 20

export function CreateWorkspaceForm({ focusName }: { focusName: boolean }) {
  const { t } = useLingui()
  const navigateToAppPath = useNavigateToAppPath()
  const { mutateAsync } = useCreateWorkspaceMutation()
  const [name, setName] = useState('')
  const [urlKey, setUrlKey] = useState('')
  // Never goes back to false: even after the address is cleared, the name no longer fills it.
  const [keyEdited, setKeyEdited] = useState(false)
  const [language, setLanguage] = useState<Language | null>(null)
  const nameInput = useRef<HTMLInputElement>(null)
  // Keeps the value from the first render. If the choices above the form disappear later and
  // focusName turns true, the focus doesn't jump away from where the user is.
  const focusAtFirst = useRef(focusName)
  useEffect(() => {
    if (focusAtFirst.current) nameInput.current?.focus()
  }, [])

  // The language starts as null, so the user has to choose one. The non-null assertion in send
  // relies on this check, which the submit handler makes before it calls submit.
  const isComplete = name.trim() !== '' && urlKey !== '' && language !== null
  const { submit, isPending, errors } = useDialogRequest({
    send: () => mutateAsync({ body: { name: name.trim(), url_key: urlKey, language: language! } }),
    fields: ['name', 'url_key'],
    failureTitle: t`Couldn't create the workspace`,
    // The path is built from the address in the service's answer rather than from the local state.
    leadOn: ({ url_key }) => navigateToAppPath(`/${url_key}/onboarding`),
  })

  // With no address typed yet, ' My Team of the Northern Clinics' gives 'my_team_of_the_north':
  // lower case, underscores between the words, no leading one, and a cut at 20 characters.
  const changeName = (text: string) => {
    setName(text)
    if (!keyEdited) setUrlKey(slugify(text, { separator: '_', maxLength: KEY_MAX_LENGTH }))
  }
  // Any change to the address counts as an edit by hand, including clearing it.
  const changeKey = (text: string) => {
    setKeyEdited(true)
    setUrlKey(text)
  }
  return (
    <Form sending={isPending} errors={errors} onFormSubmit={() => void (isComplete && submit())} style={styles.form}>
      <Field name="name">
        <FieldLabel required>{t`Workspace name`}</FieldLabel>
        <TextInput
          ref={nameInput}
          size="lg"
          value={name}
          onValueChange={changeName}
          placeholder="Acme Inc."
          {...FIELD_LIMITS.workspaceName.field}
        />
        <FieldError />
      </Field>
      <Field name="url_key">
        <FieldLabel required>{t`Workspace URL`}</FieldLabel>
        <IdentifierInput
          size="lg"
          value={urlKey}
          onValueChange={changeKey}
          leadingAddon={`${new URL(import.meta.env.WORKSPACE_APP_URL).host}/`}
          {...FIELD_LIMITS.workspaceUrlKey.field}
        />
        <FieldError />
      </Field>
      <Field name="language">
        <FieldLabel required>{t`Language`}</FieldLabel>
        <AppLanguageSelect size="lg" fullWidth value={language} onValueChange={setLanguage} />
      </Field>
      <Button type="submit" size="lg" fullWidth loading={isPending} disabled={!isComplete}>
        {t`Create workspace`}
      </Button>
    </Form>
  )
}

const styles = stylex.create({ form: { display: 'flex', flexDirection: 'column', gap: spacing.xl } })
