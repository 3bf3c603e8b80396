/*
 * Renders an entity's summary from the notes context: loading or error state first, then section
 * navigation, template control and the sections themselves. Without sections, an empty state
 * chosen by the summary's status takes their place. The markdown props are passed through, so each
 * kind of page can bring its own links and plugins.
 */
import { useLingui } from '@lingui/react/macro'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { SectionsNav } from '~/ui/sections-nav/SectionsNav.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { AiFeedbackButtons } from '../AiFeedbackButtons.tsx'
import { useEntityNotes } from './entityNotes.ts'
import { SummaryEmptyState, SummaryStatusBanner } from './SummaryStatus.tsx'
import { SummarySections, type SummaryMarkdownProps } from './SummarySections.tsx'
import { toSectionNavItem } from './summarySections.ts'
import { SummaryTemplateControl } from './SummaryTemplateControl.tsx'

export function EntitySummaryView(markdown: SummaryMarkdownProps) {
  const { t } = useLingui()
  const { canUpdate, summaryQuery, isGeneratingSummary } = useEntityNotes()
  const { data, error } = summaryQuery
  // Data is checked before the error, so a failed refetch doesn't hide a summary that was loaded
  // earlier.
  if (!data) {
    return error ? (
      <LoadErrorState fill title={t`Couldn't load summary`} error={error} />
    ) : (
      <LoadingState fill label={t`Loading summary`} />
    )
  }
  // The rating buttons need both of these: a summary whose id they can send, and the status
  // `processed`, so that text still being written can't be rated.
  const { summary, summary_status } = data
  // No summary and a summary without sections come to the same empty list.
  const sections = summary?.summary_sections ?? []
  return (
    <Column gap="xl">
      <SectionsNav label={t`Sections`} items={sections.map(toSectionNavItem)} />
      {canUpdate && <SummaryTemplateControl />}
      {sections.length === 0 ? (
        <SummaryEmptyState />
      ) : (
        <>
          <SummaryStatusBanner />
          <SummarySections sections={sections} isAnimating={isGeneratingSummary} {...markdown} />
          {summary && summary_status === 'processed' && (
            <Row>
              <AiFeedbackButtons feedback={summary.feedback} target={{ type: 'summary', summary_id: summary.id }} />
            </Row>
          )}
        </>
      )}
    </Column>
  )
}
