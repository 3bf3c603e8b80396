/*
 * Asks for confirmation before a summary template is deleted. The shared confirm dialog is given
 * the request, the title for a failure and the steps that follow a success, while the owner holds
 * the open state and learns of the deletion through `onDeleted`.
 */
import { useLingui } from '@lingui/react/macro'
import type { SummaryTemplate } from '~/api/index.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { ConfirmDialog } from '../../core/page/ConfirmDialog.tsx'
import { useDeleteSummaryTemplateMutation } from './summaryTemplateHooks.ts'

export interface DeleteSummaryTemplateDialogProps {
  template: SummaryTemplate
  open: boolean
  onOpenChange: (open: boolean) => void
  onDeleted: () => void
}

export function DeleteSummaryTemplateDialog({
  template,
  open,
  onOpenChange,
  onDeleted,
}: DeleteSummaryTemplateDialogProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useDeleteSummaryTemplateMutation(template)
  const { id, workspace_id, title } = template
  return (
    <ConfirmDialog
      open={open}
      onOpenChange={onOpenChange}
      title={t`Delete ${title}?`}
      description={t`Summaries already generated with this template are kept, but the template will no longer be available. This can't be undone.`}
      confirmLabel={t`Delete template`}
      failureTitle={t`Couldn't delete template`}
      send={() => mutateAsync({ path: { workspace_id, template_id: id } })}
      onSuccess={() => {
        // The toast is added first, so it doesn't depend on this dialog still being there once the
        // owner has reacted to `onDeleted`.
        toasts.add({ title: t`Template deleted`, type: 'success' })
        onDeleted()
      }}
    />
  )
}
