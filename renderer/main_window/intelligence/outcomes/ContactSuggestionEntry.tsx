/*
 * Draws a contact suggestion in one of two forms: the plain directory row once it has led to a
 * contact, or a suggestion row with its buttons and dialog. The buttons and the dialog props come
 * from the same useAcceptance call, so pressing one can open the other. An update opens a form
 * inside RequestDialog, while creating uses the directory's own dialog with the suggested values
 * as defaults.
 */
import { useLingui } from '@lingui/react/macro'
import type { ContactSuggestion } from '~/api/index.ts'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { CreateContactDialog } from '../../directory/dialogs/CreateContactDialog.tsx'
import { ContactRow } from '../../directory/DirectoryRows.tsx'
import { ContactSuggestionRow } from './DirectorySuggestionRows.tsx'
import { UpdateContactForm } from './UpdateDialogs.tsx'
import { useAcceptance, useMarkAccepted } from './useAcceptance.tsx'

/** Once accepted, the contact itself. */
export function ContactSuggestionEntry({ suggestion }: { suggestion: ContactSuggestion }) {
  // An accepted suggestion without a contact record falls through to the suggestion row.
  const { state, contact } = suggestion
  return state === 'accepted' && contact ? (
    <ContactRow compact contact={contact} />
  ) : (
    <ContactSuggestionItem suggestion={suggestion} />
  )
}

function ContactSuggestionItem({ suggestion }: { suggestion: ContactSuggestion }) {
  const { t } = useLingui()
  const isUpdate = suggestion.action === 'update'
  // The title is chosen before the dialog, so the two branches below must keep to the same
  // isUpdate test.
  const { actions, dialog } = useAcceptance(suggestion, isUpdate ? t`Update contact` : t`Create contact`)
  const markAccepted = useMarkAccepted(suggestion)
  return (
    <>
      <ContactSuggestionRow suggestion={suggestion} actions={actions} />
      {isUpdate ? (
        <RequestDialog {...dialog}>
          <UpdateContactForm suggestion={suggestion} />
        </RequestDialog>
      ) : (
        <CreateContactDialog
          {...dialog}
          refSuggestionId={suggestion.id}
          defaultName={suggestion.name ?? undefined}
          defaultJobTitle={suggestion.job_title}
          defaultEmail={suggestion.email}
          defaultPhone={suggestion.phone}
          defaultDescription={suggestion.description}
          onCreated={markAccepted}
        />
      )}
    </>
  )
}
