/*
 * Shows the dialog that creates a contact, built like the one for companies. RequestDialog gets
 * the open state, and the form inside keeps job title, email, phone and the chosen company. The
 * shared fields and the workspace come from useNewRecord. On submit, send merges both into one
 * request, with the company sent as a link to another entity.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { CompanySummary } from '~/api/index.ts'
import { ChipField } from '~/ui/field/ChipField.tsx'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { CompanyPicker } from '../CompanyPicker.tsx'
import { useCreateContactMutation } from '../contactHooks.ts'
import { ContactAddressFields } from './ContactAddressFields.tsx'
import { JobTitleChip } from './JobTitleChip.tsx'
import { NEW_RECORD_FIELDS, NewRecordForm, useNewRecord, type NewRecordProps } from './NewRecordForm.tsx'
import { trimToNull } from './RecordTextField.tsx'

/**
 * There is no default for the company, so the form starts without one even when the other fields
 * are filled in.
 */
interface CreateContactFormProps extends NewRecordProps {
  defaultJobTitle?: string | null
  defaultEmail?: string | null
  defaultPhone?: string | null
}

export interface CreateContactDialogProps extends CreateContactFormProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

export const CreateContactDialog = ({ open, onOpenChange, ...form }: CreateContactDialogProps) => (
  <RequestDialog open={open} onOpenChange={onOpenChange} size="md">
    <CreateContactForm {...form} />
  </RequestDialog>
)

/**
 * refSuggestionId is taken out because it is sent as it came, and onCreated because it runs after
 * success. The rest are starting values.
 */
function CreateContactForm({ refSuggestionId, onCreated, ...defaults }: CreateContactFormProps) {
  const { t } = useLingui()
  const record = useNewRecord(defaults)
  // The defaults count on the first render alone, so later changes to the props don't overwrite
  // what has been typed.
  const [jobTitle, setJobTitle] = useState(defaults.defaultJobTitle ?? '')
  const [email, setEmail] = useState(defaults.defaultEmail ?? '')
  const [phone, setPhone] = useState(defaults.defaultPhone ?? '')
  // The whole summary is kept since the picker takes it as its value, though the request needs
  // just the id.
  const [company, setCompany] = useState<CompanySummary | null>(null)
  const { mutateAsync } = useCreateContactMutation()
  // The list of fields repeats the body's keys, and the chips and text fields carry the same
  // names. The company picker is therefore named linked_entity_ids, not company.
  const request = useDialogRequest({
    // The chosen company travels as a list: one with the id "c1" gives ["c1"], and no choice gives
    // an empty list, not null.
    send: () =>
      mutateAsync({
        path: { workspace_id: record.workspaceId },
        body: {
          ...record.body,
          job_title: trimToNull(jobTitle),
          email: trimToNull(email),
          phone: trimToNull(phone),
          linked_entity_ids: company ? [company.id] : [],
          ref_contact_suggestion_id: refSuggestionId,
        },
      }),
    fields: [...NEW_RECORD_FIELDS, 'linked_entity_ids', 'job_title', 'email', 'phone'],
    failureTitle: t`Couldn't create contact`,
    // Tells the caller that a contact was made, but not which one.
    onSuccess: () => onCreated?.(),
  })

  return (
    <NewRecordForm
      {...{ request, record }}
      title={t`New contact`}
      description={t`Add a contact to this workspace.`}
      submitLabel={t`Create contact`}
      nameLimit={FIELD_LIMITS.contactName}
      namePlaceholder={t`Alex Morgan`}
      chips={
        <>
          <ChipField name="linked_entity_ids" hint={t`Set company`}>
            <CompanyPicker
              appearance="chip"
              workspaceId={record.workspaceId}
              value={company}
              onValueChange={setCompany}
            />
          </ChipField>
          <ChipField name="job_title" hint={t`Set job title`}>
            <JobTitleChip value={jobTitle} onValueChange={setJobTitle} />
          </ChipField>
        </>
      }
    >
      <ContactAddressFields {...{ email, setEmail, phone, setPhone }} />
    </NewRecordForm>
  )
}
