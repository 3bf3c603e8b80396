/*
 * Splits what belongs to a recording into three tabs: AI insights, notes and outcomes. The chosen
 * tab is kept in the URL, so the callout in the insights tab can open the outcomes by setting the
 * same state that the tab list sets. Summary and suggestions come from `useEntityNotes`, not from
 * the recording, and a hook at the end refetches both sides when their summary statuses disagree.
 */
import { useEffect } from 'react'
import { useLingui } from '@lingui/react/macro'
import { NotePencilIcon } from '@phosphor-icons/react/NotePencil'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import { TargetIcon } from '@phosphor-icons/react/Target'
import * as stylex from '@stylexjs/stylex'
import { parseAsStringLiteral } from 'nuqs'
import type { Recording } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { Tab, Tabs, TabsList, TabsPanel } from '~/ui/tabs/Tabs.tsx'
import { useUrlState } from '../../core/navigation/useUrlState.ts'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { countUndismissedSuggestions } from '../../core/vocabulary/suggestions.ts'
import { EntityNoteEditor } from '../../entities/EntityNoteEditor.tsx'
import { useEntityNotes } from '../../intelligence/notes/entityNotes.ts'
import { RecordingSummaryView } from '../../intelligence/notes/RecordingSummaryView.tsx'
import { OutcomesCallout } from '../../intelligence/outcomes/OutcomesCallout.tsx'
import { OutcomesPanel } from '../../intelligence/outcomes/OutcomesPanel.tsx'

const TABS = ['insights', 'notes', 'outcomes'] as const
/**
 * With no `tab` in the address, or one that isn't in TABS, the parser falls back to 'insights'. A
 * new tab has to be added to TABS before it can be reached.
 */
const TAB_PARAMS = { tab: parseAsStringLiteral(TABS).withDefault('insights') }

/** What has come out of the recording. */
export function RecordingTabs({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { state, set } = useUrlState(TAB_PARAMS)
  // No id is passed here, so the notes must already be those of `recording`; otherwise the count
  // and the status check would mix two entities.
  const { suggestionsQuery } = useEntityNotes()
  useReadWithSummary(recording)
  // Zero until the suggestions have loaded, and a zero isn't drawn, so the tab shows no number
  // rather than a false one.
  const outcomeCount = suggestionsQuery.data ? countUndismissedSuggestions(suggestionsQuery.data) : 0
  const entity = {
    workspaceId: recording.workspace_id,
    entityId: recording.id,
    canUpdate: recording.capabilities.can_update,
  }
  return (
    <Tabs value={state.tab} onValueChange={(tab: (typeof TABS)[number]) => set({ tab })}>
      <TabsList>
        <Tab value="insights" style={styles.tab}>
          <SparkleIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />
          {t`AI insights`}
        </Tab>
        <Tab value="notes" style={styles.tab}>
          <NotePencilIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />
          {t`Notes`}
        </Tab>
        <Tab value="outcomes" style={styles.tab}>
          <TargetIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />
          {t`Outcomes`}
          {outcomeCount > 0 && <Text color="textTertiary">{outcomeCount}</Text>}
        </Tab>
      </TabsList>
      <TabsPanel value="insights">
        <Column gap="xl">
          <OutcomesCallout onView={() => set({ tab: 'outcomes' })} />
          <RecordingSummaryView />
        </Column>
      </TabsPanel>
      <TabsPanel value="notes">
        <EntityNoteEditor {...entity} />
      </TabsPanel>
      <TabsPanel value="outcomes">
        <OutcomesPanel />
      </TabsPanel>
    </Tabs>
  )
}

/**
 * A new summary comes after the recording has stopped being read again, which tells whether there is one to download.
 * When the recording is transcribed anew it is the other way round: the summary is the old one.
 */
function useReadWithSummary({ id, workspace_id, summary_status }: Recording): void {
  const caches = useOperationCaches()
  const { summaryQuery } = useEntityNotes()
  // One-sided on purpose: it holds when the summary says 'processed' and the recording says
  // anything else. While the summary hasn't loaded, the left side is undefined and nothing
  // happens.
  const differs = summaryQuery.data?.summary_status === 'processed' && summary_status !== 'processed'
  // The dependency is the boolean, not the two statuses, so a lasting difference doesn't
  // invalidate again on every render. Once the refetched data agrees, `differs` turns false and
  // the next difference can trigger it again.
  useEffect(() => {
    if (!differs) return
    // Which of the two is out of date can't be told from here, so both are fetched again. Dropping
    // either call would leave one of the two cases described above unresolved.
    caches.invalidate(['fetchRecording'], { path: { workspace_id, recording_id: id } })
    caches.invalidate(['fetchEntitySummary'], { path: { workspace_id, entity_id: id } })
  }, [differs, caches, workspace_id, id])
}

const styles = stylex.create({ tab: { display: 'inline-flex', alignItems: 'center', gap: 6 } })
