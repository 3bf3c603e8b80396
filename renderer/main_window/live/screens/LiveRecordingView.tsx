/*
 * Lays out the notes, the live panels and the status bar of one recording. The URL holds the
 * choice of panel: `useLivePanel` reads and writes it, a missing panel stands for the notes side,
 * and `LiveTabs` shows the chosen one. The live data is fetched once at the top and handed down to
 * each panel. A thread in the URL is different: it is a one-time request, passed to the chat
 * session and then cleared.
 */
import { use, useEffect, useEffectEvent, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { parseAsString, parseAsStringLiteral } from 'nuqs'
import type { Recording } from '~/api/index.ts'
import { AppLayoutInset } from '~/ui/app-layout/AppLayout.tsx'
import { Badge } from '~/ui/badge/Badge.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { SplitView, SplitViewPane, SplitViewToggle } from '~/ui/split-view/SplitView.tsx'
import { Tab, Tabs, TabsList, TabsPanel } from '~/ui/tabs/Tabs.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { contentWidths, spacing } from '~/ui/tokens.stylex'
import { useChatSession } from '../../chat/session/ChatSession.ts'
import { useRecorder } from '../../core/desktop/contexts.ts'
import { useUrlState } from '../../core/navigation/useUrlState.ts'
import { EntityNoteEditor } from '../../entities/EntityNoteEditor.tsx'
import { useRecordingLiveAssist, type RecordingLiveAssist } from '../liveHooks.ts'
import { LivePanelContent } from '../panels/LivePanelContent.tsx'
import { LIVE_PANEL_ORDER, LIVE_PANELS, type LivePanel } from '../panels/livePanels.ts'
import { TranscriptEditsContext } from '../panels/TranscriptEditsContext.ts'
import { LiveCaptureStatusBar } from './LiveCaptureStatusBar.tsx'
import { LiveViewVolumeNotice } from './LiveViewVolumeNotice.tsx'

/**
 * A panel that isn't in the list parses to null, so an unknown name in the URL leads to the notes
 * rather than to an empty tab.
 */
const PARAMS = { panel: parseAsStringLiteral(LIVE_PANEL_ORDER), thread: parseAsString }

/** Notes on one side, and on the other what the assistant makes of the meeting. */
export function LiveRecordingView({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const recorder = useRecorder()
  const live = useRecordingLiveAssist(recording)
  // Null means the notes side. The toggle back to the live side opens the insights, not the panel
  // that was open before, as null keeps no memory of it. The tabs fall back to the insights too,
  // so they have a selection when the URL names none.
  const { panel, setPanel } = useLivePanel()
  const { id, workspace_id, title, capabilities } = recording
  return (
    <AppLayoutInset>
      {recorder && <LiveViewVolumeNotice recorder={recorder} recording={recording} />}
      <SplitView style={styles.view}>
        <SplitViewPane active={!panel}>
          <ScrollArea fillViewport style={styles.scroll}>
            <div {...stylex.props(styles.notes)}>
              <Text as="h1" variant="heading2" style={styles.title}>
                {title}
              </Text>
              <EntityNoteEditor
                variant="canvas"
                workspaceId={workspace_id}
                entityId={id}
                canUpdate={capabilities.can_update}
              />
            </div>
          </ScrollArea>
        </SplitViewPane>
        <SplitViewPane active={Boolean(panel)} label={t`Live`} style={styles.live}>
          <LiveTabs recording={recording} live={live} current={panel ?? 'insights'} onChange={setPanel} />
        </SplitViewPane>
        <div {...stylex.props(styles.status)}>
          <LiveCaptureStatusBar recorder={recorder} recording={recording} />
        </div>
        <SplitViewToggle
          value={panel ? 'live' : 'notes'}
          onValueChange={(side) => setPanel(side === 'live' ? 'insights' : null)}
        >
          <Tab value="notes">{t`Notes`}</Tab>
          <Tab value="live">{t`Live`}</Tab>
        </SplitViewToggle>
      </SplitView>
    </AppLayoutInset>
  )
}

/** The host opens the window at a panel, and the chat at a thread. */
function useLivePanel() {
  const { state, set } = useUrlState(PARAMS)
  const { openThread } = useChatSession()
  const { panel, thread } = state
  // An effect event sees the latest `openThread` and `set` without making them dependencies;
  // otherwise a new identity of either could run the effect again.
  const open = useEffectEvent((threadId: string) => {
    openThread(threadId)
    // Clearing the parameter makes the request count once. If the same thread is asked for later,
    // the value changes from null again and the effect runs; left in place, it would look
    // unchanged.
    set({ thread: null })
  })
  // Runs once more after the clearing, finds null and does nothing.
  useEffect(() => {
    if (thread) open(thread)
  }, [thread])
  return { panel, setPanel: (next: LivePanel | null) => set({ panel: next }) }
}

interface LiveTabsProps {
  recording: Recording
  live: RecordingLiveAssist
  /**
   * Not nullable: the view has already replaced a missing panel with the insights.
   */
  current: LivePanel
  onChange: (panel: LivePanel) => void
}

function LiveTabs({ recording, live, current, onChange }: LiveTabsProps) {
  const { t } = useLingui()
  // Zero while the data is loading.
  const count = live.data?.insights.length ?? 0
  // How many insights there were when the insights tab was last entered or left through `choose`.
  // It starts at zero, so when the view opens at another tab, the insights already there count as
  // unseen.
  const [seen, setSeen] = useState(0)
  // With unsaved edits the transcript's panel stays mounted behind the other tabs, since
  // unmounting it would lose them. Without edits it needn't be kept.
  const [hasTranscriptEdits] = use(TranscriptEditsContext)
  // While the insights are open nothing is unseen, even though `seen` isn't updated for each one
  // that arrives.
  const unseen = current === 'insights' ? 0 : count - seen
  const choose = (next: LivePanel) => {
    // Leaving counts as well as entering, to include what came while the tab was open. Left with 5
    // insights, the badge shows 2 once there are 7; entering then sets `seen` to 7.
    if (current === 'insights' || next === 'insights') setSeen(count)
    onChange(next)
  }
  return (
    <Tabs value={current} onValueChange={choose} style={styles.tabs}>
      <TabsList style={styles.tabList}>
        {LIVE_PANEL_ORDER.map((type) => {
          const { Icon, label } = LIVE_PANELS[type]
          return (
            <Tab key={type} value={type} style={styles.tab}>
              <span {...stylex.props(styles.tabLabel)}>
                <Icon aria-hidden {...stylex.props(iconSizeStyles.md)} />
                {t(label)}
                {type === 'insights' && unseen > 0 && (
                  <Badge size="sm" variant="info">
                    {unseen}
                  </Badge>
                )}
              </span>
            </Tab>
          )
        })}
      </TabsList>
      {LIVE_PANEL_ORDER.map((type) => (
        <TabsPanel
          key={type}
          value={type}
          keepMounted={type === 'transcript' && hasTranscriptEdits}
          style={styles.panel}
        >
          <LivePanelContent type={type} recording={recording} live={live} />
        </TabsPanel>
      ))}
    </Tabs>
  )
}

/**
 * The fixed width of the live column in the grid. In a view of 1200px it leaves the notes at most
 * 740px, just below their own maximum of 760.
 */
const LIVE_WIDTH = 460

/**
 * In the grid the live pane spans both rows, so the status bar stands under the notes only. The
 * zero minimums let panes shrink and scroll inside instead of growing with their content. The
 * panel's rule for `[hidden]` is needed because its own `display: flex` would override the
 * browser's hiding, and a transcript kept mounted would show under another tab.
 */
const styles = stylex.create({
  // The notes end above the bar: nobody writes under it, or presses “End” instead of a word.
  view: {
    display: { default: 'flex', [contentWidths.from900]: 'grid' },
    gridTemplateColumns: `minmax(0, 1fr) ${LIVE_WIDTH}px`,
    gridTemplateRows: 'minmax(0, 1fr) auto',
  },
  scroll: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0 },
  notes: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    gap: spacing.lg,
    width: '100%',
    maxWidth: 760,
    marginInline: 'auto',
    padding: spacing.xl2,
  },
  title: { overflowWrap: 'anywhere' },
  live: { gridColumn: '2', gridRow: '1 / -1' },
  tabs: { display: 'flex', flexDirection: 'column', flexGrow: 1, minHeight: 0 },
  // All four fit, whatever their language, with a count beside the first.
  tabList: { flexShrink: 0, gap: 0, paddingInline: spacing.xs },
  tab: { paddingInline: spacing.sm },
  tabLabel: { display: 'inline-flex', alignItems: 'center', gap: spacing.xs },
  panel: {
    display: { default: 'flex', ':is([hidden])': 'none' },
    flexDirection: 'column',
    flexGrow: 1,
    minHeight: 0,
    paddingTop: 0,
  },
  status: {
    display: 'flex',
    flexShrink: 0,
    justifyContent: 'center',
    paddingTop: spacing.sm,
    paddingBottom: { default: 0, [contentWidths.from900]: spacing.xl },
  },
})
