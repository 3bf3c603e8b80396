/*
 * Offers a button that saves a copy of a template and hands the result to its owner. The copy is
 * built from the template and the sections passed in, under a title that ends in "(Copy)".
 */
import { useLingui } from '@lingui/react/macro'
import { NotePencilIcon } from '@phosphor-icons/react/NotePencil'
import type { Id, SummaryTemplate, SummaryTemplateSection } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { cloneSummaryTemplatePayload } from './summaryTemplateForm.ts'
import { useCloneSummaryTemplateMutation } from './summaryTemplateHooks.ts'

export interface CloneSummaryTemplateButtonProps {
  template: SummaryTemplate
  sections: readonly SummaryTemplateSection[]
  workspaceId: Id
  onCreated: (copy: SummaryTemplate) => void
}

export function CloneSummaryTemplateButton({
  template,
  sections,
  workspaceId,
  onCreated,
}: CloneSummaryTemplateButtonProps) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending } = useCloneSummaryTemplateMutation()
  // The macro names a placeholder after a plain variable, so translators see `templateTitle`; a
  // property access would give them a bare number.
  const templateTitle = template.title

  async function copy(): Promise<void> {
    try {
      const created = await mutateAsync({
        path: { workspace_id: workspaceId, template_id: template.id },
        body: cloneSummaryTemplatePayload(template, sections, t`${templateTitle} (Copy)`),
      })
      // Passes on what the service returned, not the payload that was sent. After a failed request
      // the owner hears nothing, and the user sees a toast.
      onCreated(created)
    } catch (error) {
      showFailure(t`Couldn't save copy`, error)
    }
  }

  return (
    <IconButton
      size="md"
      Icon={NotePencilIcon}
      label={t`Edit a copy`}
      loading={isPending}
      onClick={() => void copy()}
    />
  )
}
