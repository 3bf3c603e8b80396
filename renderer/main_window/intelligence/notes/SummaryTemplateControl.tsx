/*
 * Lets the user pick the summary's template, manage templates and regenerate. `choose` saves the
 * pick at once if there is no summary, or else keeps it in `chosen` and opens the confirmation
 * dialog, which calls `save`. Saving updates the entity first and then generates the summary anew
 * if there was one.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { SummaryTemplate } from '~/api/index.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useUpdateEntityMutation } from '../../entities/entityMutations.ts'
import { ManageSummaryTemplatesDialog } from '../templates/ManageSummaryTemplatesDialog.tsx'
import { SummaryTemplatePicker } from '../templates/SummaryTemplatePicker.tsx'
import { useEntityNotes } from './entityNotes.ts'
import { RegenerateSummaryDialog } from './RegenerateSummaryDialog.tsx'

/** Shows and changes the template of an entity's summary. A summary that exists is written anew with another one. */
export function SummaryTemplateControl() {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { workspaceId, entityId, summaryQuery, isGeneratingSummary, generateSummary } = useEntityNotes()
  const updateEntity = useUpdateEntityMutation()
  const [isManaging, setManaging] = useState(false)
  // Null can mean that the default template was chosen, so whether the dialog is open needs a
  // state of its own.
  const [chosen, setChosen] = useState<SummaryTemplate | null>(null)
  const [isAsking, setAsking] = useState(false)
  const current = summaryQuery.data?.summary_template ?? null
  const hasSummary = Boolean(summaryQuery.data?.summary)

  // The template is stored before generating because `generateSummary` isn't told about it. If
  // storing fails, the early return leaves the present summary untouched.
  async function save(template: SummaryTemplate | null): Promise<void> {
    try {
      await updateEntity.mutateAsync({
        path: { workspace_id: workspaceId, entity_id: entityId },
        body: { summary_template_id: template?.id ?? null },
      })
    } catch (error) {
      showFailure(t`Couldn't update template`, error)
      return
    }
    if (hasSummary) await generateSummary({})
  }

  function choose(template: SummaryTemplate | null): void {
    // Compares ids, with null for the default template. Picking the default when it is already set
    // gives null on both sides and ends here, without a request or a question.
    if ((template?.id ?? null) === (current?.id ?? null)) return
    // With no summary to lose there is nothing to confirm.
    if (!hasSummary) return void save(template)
    setChosen(template)
    setAsking(true)
  }

  return (
    <div>
      <SummaryTemplatePicker
        selectedTemplate={current}
        onSelectTemplate={choose}
        onManageTemplates={() => setManaging(true)}
        onRegenerate={hasSummary ? () => void generateSummary({}) : undefined}
        disabled={updateEntity.isPending || isGeneratingSummary}
      />
      <ManageSummaryTemplatesDialog open={isManaging} onOpenChange={setManaging} />
      <RegenerateSummaryDialog
        open={isAsking}
        onOpenChange={setAsking}
        templateTitle={chosen?.title ?? null}
        onConfirm={() => void save(chosen)}
      />
    </div>
  )
}
