/*
 * Asks for confirmation before a company or contact is deleted, then sends the request. Both
 * dialogs hand ConfirmDialog their wording, a send function and what is to follow, and the
 * deletion hooks clean up the caches on success.
 */
import { useLingui } from '@lingui/react/macro'
import type { Company, Contact } from '~/api/index.ts'
import { ConfirmDialog } from '../../core/page/ConfirmDialog.tsx'
import { useDeleteCompanyMutation } from '../companyHooks.ts'
import { useDeleteContactMutation } from '../contactHooks.ts'

interface DeleteDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /**
   * Handed to ConfirmDialog as leadOn, under which name it is the step that follows. It may be
   * left out.
   */
  onDeleted?: () => void
}

export interface DeleteCompanyDialogProps extends DeleteDialogProps {
  /**
   * The id and the workspace are enough, so a caller needn't have the full company.
   */
  company: Pick<Company, 'id' | 'workspace_id'>
}

export function DeleteCompanyDialog({ company, onDeleted, ...dialog }: DeleteCompanyDialogProps) {
  const { t } = useLingui()
  // The hook needs the company for its cache work, and send needs the same ids for the path. Both
  // must come from this one record, or the wrong entry would leave the cache.
  const { mutateAsync } = useDeleteCompanyMutation(company)
  return (
    <ConfirmDialog
      {...dialog}
      title={t`Delete company?`}
      description={t`This removes the company and its links to recordings, files, and contacts. This can't be undone.`}
      confirmLabel={t`Delete`}
      send={() => mutateAsync({ path: { workspace_id: company.workspace_id, company_id: company.id } })}
      failureTitle={t`Couldn't delete company`}
      leadOn={onDeleted}
    />
  )
}

export interface DeleteContactDialogProps extends DeleteDialogProps {
  contact: Pick<Contact, 'id' | 'workspace_id'>
}

export function DeleteContactDialog({ contact, onDeleted, ...dialog }: DeleteContactDialogProps) {
  const { t } = useLingui()
  // As above, the contact given to the hook and the one in the path have to be the same.
  const { mutateAsync } = useDeleteContactMutation(contact)
  return (
    <ConfirmDialog
      {...dialog}
      title={t`Delete contact?`}
      description={t`This removes the contact and its links to recordings, files, and companies. This can't be undone.`}
      confirmLabel={t`Delete`}
      send={() => mutateAsync({ path: { workspace_id: contact.workspace_id, contact_id: contact.id } })}
      failureTitle={t`Couldn't delete contact`}
      leadOn={onDeleted}
    />
  )
}
