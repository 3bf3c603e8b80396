/*
 * Lets a user change a company's name, domain, industry, employee range and description in a
 * dialog. The outer component hands the open state to RequestDialog, and the form inside it holds
 * the edits through useDialogEdits, under a key made from the company's id. The fields show values
 * and report back through set. On submit the form reads the company again, lays the edits over
 * that reading with editedRecord and gives the whole set of fields to the update mutation.
 */
import { useLingui } from '@lingui/react/macro'
import type { Company } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { useDialogEdits } from '../../core/edits/useEdits.ts'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { validateDomain } from '../../core/limits/validators.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { useUpdateCompanyMutation } from '../companyHooks.ts'
import { EmployeeRangeSelect, IndustrySelect } from '../CompanySelects.tsx'
import { editedRecord } from './editedRecord.ts'
import { EditRecordForm } from './EditRecordForm.tsx'
import { RecordTextField } from './RecordTextField.tsx'

export interface EditCompanyDialogProps {
  company: Company
  open: boolean
  onOpenChange: (open: boolean) => void
}

export const EditCompanyDialog = ({ company, ...dialog }: EditCompanyDialogProps) => (
  <RequestDialog {...dialog}>
    <EditCompanyForm company={company} />
  </RequestDialog>
)

/**
 * Cuts a company down to the five fields that the dialog edits, so that ids and capabilities stay
 * out of the body. The record that was passed in and the one read on submit go through the same
 * cut, which gives editedRecord objects of one shape.
 */
const editedOf = ({ name, domain, industry, employee_range, description }: Company) => ({
  name,
  domain,
  industry,
  employee_range,
  description,
})

function EditCompanyForm({ company }: { company: Company }) {
  const { t } = useLingui()
  const { from, values, changes, set } = useDialogEdits(`company:${company.id}`, editedOf(company))
  const readNow = useReadNow()
  const { mutateAsync } = useUpdateCompanyMutation()
  const request = useDialogRequest({
    // The read has to come before the mutation, as untouched fields are sent too. Say the dialog
    // opened with industry retail, somebody else has since chosen energy, and the user changed
    // just the name: the body carries the new name and energy. A changed description is merged
    // with the stored one. If the read fails, the await throws and nothing is sent.
    async send() {
      const path = { workspace_id: company.workspace_id, company_id: company.id }
      return mutateAsync({ path, body: editedRecord(from, changes, editedOf(await readNow('fetchCompany', { path }))) })
    },
    fields: Object.keys(values),
    failureTitle: t`Couldn't save company`,
  })
  return (
    <EditRecordForm
      {...{ request, set }}
      fields={values}
      title={t`Edit company`}
      description={t`Update details for this company.`}
      limits={{ name: FIELD_LIMITS.companyName, description: FIELD_LIMITS.companyDescription }}
      namePlaceholder={t`Acme Health`}
    >
      <RecordTextField
        name="domain"
        label={t`Domain`}
        limit={FIELD_LIMITS.companyDomain}
        placeholder="example.com"
        validate={validateDomain}
        value={values.domain ?? ''}
        onValueChange={(domain) => set({ domain })}
      />
      <Field name="industry">
        <FieldLabel>{t`Industry`}</FieldLabel>
        <IndustrySelect
          unsetLabel={t`No industry`}
          value={values.industry}
          onValueChange={(industry) => set({ industry })}
        />
        <FieldError />
      </Field>
      <Field name="employee_range">
        <FieldLabel>{t`Employees`}</FieldLabel>
        <EmployeeRangeSelect
          unsetLabel={t`Unknown size`}
          value={values.employee_range}
          onValueChange={(range) => set({ employee_range: range })}
        />
        <FieldError />
      </Field>
    </EditRecordForm>
  )
}
