/*
 * Lets a user change a contact's name, job title, email, phone and description in a dialog.
 * RequestDialog gets the open state, while the form keeps the edits in useDialogEdits under a key
 * with the contact's id and passes them to the shared EditRecordForm. On submit the contact is
 * read again and the edits are laid over it before the mutation runs.
 */
import { useLingui } from '@lingui/react/macro'
import type { Contact } from '~/api/index.ts'
import { useDialogEdits } from '../../core/edits/useEdits.ts'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { useUpdateContactMutation } from '../contactHooks.ts'
import { ContactAddressFields } from './ContactAddressFields.tsx'
import { editedRecord } from './editedRecord.ts'
import { EditRecordForm } from './EditRecordForm.tsx'
import { RecordTextField } from './RecordTextField.tsx'

export interface EditContactDialogProps {
  contact: Contact
  open: boolean
  onOpenChange: (open: boolean) => void
}

export const EditContactDialog = ({ contact, ...dialog }: EditContactDialogProps) => (
  <RequestDialog {...dialog}>
    <EditContactForm contact={contact} />
  </RequestDialog>
)

/**
 * The fields that make up the body. A field added here is also among the names given to the
 * request, since those are taken from the keys of values, but it needs an input of its own in the
 * form below.
 */
const editedOf = ({ name, job_title, email, phone, description }: Contact) => ({
  name,
  job_title,
  email,
  phone,
  description,
})

function EditContactForm({ contact }: { contact: Contact }) {
  const { t } = useLingui()
  const { from, values, changes, set } = useDialogEdits(`contact:${contact.id}`, editedOf(contact))
  const readNow = useReadNow()
  const { mutateAsync } = useUpdateContactMutation()
  const request = useDialogRequest({
    async send() {
      // One path serves both the read and the update, so the record that the edits are laid over
      // is the one that gets written. If a colleague has changed the phone number since the dialog
      // opened and the user has edited the email, the body holds the new email and the colleague's
      // number.
      const path = { workspace_id: contact.workspace_id, contact_id: contact.id }
      return mutateAsync({ path, body: editedRecord(from, changes, editedOf(await readNow('fetchContact', { path }))) })
    },
    fields: Object.keys(values),
    failureTitle: t`Couldn't save contact`,
  })
  return (
    <EditRecordForm
      {...{ request, set }}
      fields={values}
      title={t`Edit contact`}
      description={t`Update details for this contact.`}
      limits={{ name: FIELD_LIMITS.contactName, description: FIELD_LIMITS.contactDescription }}
      namePlaceholder={t`Alex Morgan`}
    >
      <RecordTextField
        name="job_title"
        label={t`Job title`}
        limit={FIELD_LIMITS.contactJobTitle}
        placeholder={t`Operations manager`}
        value={values.job_title ?? ''}
        onValueChange={(title) => set({ job_title: title })}
      />
      <ContactAddressFields
        email={values.email ?? ''}
        setEmail={(email) => set({ email })}
        phone={values.phone ?? ''}
        setPhone={(phone) => set({ phone })}
      />
    </EditRecordForm>
  )
}
