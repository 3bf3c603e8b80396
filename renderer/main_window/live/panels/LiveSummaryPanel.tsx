/*
 * Shows the summary that builds up during a meeting, with a picker for its template above it for
 * those who may update. The summary comes in as a prop, while the template is read from and
 * written to the entity of the notes context. The two meet only on the server: choosing a template
 * sends an update and changes nothing in the sections here.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArticleIcon } from '@phosphor-icons/react/Article'
import type { LiveSummary, SummaryTemplate } from '~/api/index.ts'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useUpdateEntityMutation } from '../../entities/entityMutations.ts'
import { useEntityNotes } from '../../intelligence/notes/entityNotes.ts'
import { SummarySections } from '../../intelligence/notes/SummarySections.tsx'
import { ManageSummaryTemplatesDialog } from '../../intelligence/templates/ManageSummaryTemplatesDialog.tsx'
import { SummaryTemplatePicker } from '../../intelligence/templates/SummaryTemplatePicker.tsx'

export function LiveSummaryPanel({ summary }: { summary: LiveSummary | null }) {
  const { t } = useLingui()
  const { canUpdate } = useEntityNotes()
  // Sections without text yet are left out: of three with one filled, one is shown. If all are
  // empty, or the summary is null, the list is empty and the waiting state appears.
  const sections = summary?.summary_sections.filter(({ content }) => content !== '') ?? []
  return (
    <>
      {canUpdate && <LiveSummaryTemplateControl />}
      {sections.length > 0 ? (
        <SummarySections sections={sections} isAnimating={false} />
      ) : (
        <EmptyState
          media={{ Icon: ArticleIcon }}
          title={t`Waiting for summary`}
          description={t`The summary builds as the meeting progresses.`}
        />
      )}
    </>
  )
}

/**
 * Apart from the panel, so that its mutation and its dialog exist only for those who may update.
 */
function LiveSummaryTemplateControl() {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { workspaceId, entityId, summaryQuery } = useEntityNotes()
  const { mutateAsync, isPending } = useUpdateEntityMutation()
  const [managing, setManaging] = useState(false)
  // Null both while the query has no data and when no template is set. The picker follows the
  // query and not the click, so a failed update leaves the former template selected.
  const current = summaryQuery.data?.summary_template ?? null

  async function choose(template: SummaryTemplate | null): Promise<void> {
    const summary_template_id = template?.id ?? null
    // Choosing the current template again sends nothing, and neither does choosing none when none
    // is set, as both sides are null then.
    if (summary_template_id === (current?.id ?? null)) return
    try {
      await mutateAsync({ path: { workspace_id: workspaceId, entity_id: entityId }, body: { summary_template_id } })
    } catch (error) {
      // Caught here because the picker's handler drops the promise, and a rejection would go
      // unhandled.
      showFailure(t`Couldn't update template`, error)
    }
  }
  return (
    <div>
      <SummaryTemplatePicker
        selectedTemplate={current}
        onSelectTemplate={(template) => void choose(template)}
        onManageTemplates={() => setManaging(true)}
        disabled={isPending}
      />
      <ManageSummaryTemplatesDialog open={managing} onOpenChange={setManaging} />
    </div>
  )
}
