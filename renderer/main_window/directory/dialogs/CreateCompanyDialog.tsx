/*
 * Shows the dialog that creates a company. The outer component hands open state to RequestDialog
 * and the rest to the form. The form keeps domain, industry and size in its own state, while
 * useNewRecord holds what new records have in common, such as the workspace. On submit,
 * useDialogRequest calls send, which joins both into one request, and onCreated follows on
 * success.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { CompanyIndustry, EmployeeRange } from '~/api/index.ts'
import { ChipField } from '~/ui/field/ChipField.tsx'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { validateDomain } from '../../core/limits/validators.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { useCreateCompanyMutation } from '../companyHooks.ts'
import { EmployeeRangeSelect, IndustrySelect } from '../CompanySelects.tsx'
import { NEW_RECORD_FIELDS, NewRecordForm, useNewRecord, type NewRecordProps } from './NewRecordForm.tsx'
import { RecordTextField, trimToNull } from './RecordTextField.tsx'

/**
 * Starting values for the form. Null and undefined mean the same here: nothing is filled in.
 */
interface CreateCompanyFormProps extends NewRecordProps {
  defaultDomain?: string | null
  defaultIndustry?: CompanyIndustry | null
  defaultEmployeeRange?: EmployeeRange | null
}

export interface CreateCompanyDialogProps extends CreateCompanyFormProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

/**
 * The form is a component of its own, so its state belongs to the content inside RequestDialog and
 * not to the dialog's open flag.
 */
export const CreateCompanyDialog = ({ open, onOpenChange, ...form }: CreateCompanyDialogProps) => (
  <RequestDialog open={open} onOpenChange={onOpenChange} size="md">
    <CreateCompanyForm {...form} />
  </RequestDialog>
)

/**
 * What remains in `defaults` goes whole to useNewRecord, which takes the shared starting values,
 * and is read again below for the company's own fields.
 */
function CreateCompanyForm({ refSuggestionId, onCreated, ...defaults }: CreateCompanyFormProps) {
  const { t } = useLingui()
  const record = useNewRecord(defaults)
  // Read on the first render alone: if the default changes while the form is mounted, the typed
  // text stays. A text field needs a string, so a missing default becomes ''.
  const [domain, setDomain] = useState(defaults.defaultDomain ?? '')
  // Null is the select's value for none, so a missing default shows as "No industry" and is sent
  // as null.
  const [industry, setIndustry] = useState(defaults.defaultIndustry ?? null)
  const [employeeRange, setEmployeeRange] = useState(defaults.defaultEmployeeRange ?? null)
  const { mutateAsync } = useCreateCompanyMutation()
  // The names in `fields` match the keys of the body and the names of the form's fields. The size,
  // for instance, is employee_range in all three places, so rename them together.
  const request = useDialogRequest({
    // Built anew on each render, so the request carries the current values of the fields. The
    // shared part is spread first, and the company's own keys follow it.
    send: () =>
      mutateAsync({
        path: { workspace_id: record.workspaceId },
        body: {
          ...record.body,
          domain: trimToNull(domain),
          industry,
          employee_range: employeeRange,
          ref_company_suggestion_id: refSuggestionId,
        },
      }),
    fields: [...NEW_RECORD_FIELDS, 'domain', 'industry', 'employee_range'],
    failureTitle: t`Couldn't create company`,
    // The wrapper calls onCreated without arguments and does nothing when there is none.
    onSuccess: () => onCreated?.(),
  })

  return (
    <NewRecordForm
      {...{ request, record }}
      title={t`New company`}
      description={t`Add a company to this workspace.`}
      submitLabel={t`Create company`}
      nameLimit={FIELD_LIMITS.companyName}
      namePlaceholder={t`Acme Health`}
      chips={
        <>
          <ChipField name="industry" hint={t`Set industry`}>
            <IndustrySelect
              appearance="chip"
              unsetLabel={t`No industry`}
              value={industry}
              onValueChange={setIndustry}
            />
          </ChipField>
          <ChipField name="employee_range" hint={t`Set company size`}>
            <EmployeeRangeSelect
              appearance="chip"
              unsetLabel={t`Unknown size`}
              value={employeeRange}
              onValueChange={setEmployeeRange}
            />
          </ChipField>
        </>
      }
    >
      <RecordTextField
        name="domain"
        label={t`Domain`}
        limit={FIELD_LIMITS.companyDomain}
        placeholder="example.com"
        validate={validateDomain}
        value={domain}
        onValueChange={setDomain}
      />
    </NewRecordForm>
  )
}
