/*
 * Chooses what a live panel shows. The transcript and the chat get their own data and return
 * first, so they work even if the live updates can't be loaded. Insights and summary share one
 * result, passed in as live, and one scrolling column.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { spacing } from '~/ui/tokens.stylex'
import type { RecordingLiveAssist } from '../liveHooks.ts'
import { LiveAskPanel } from './LiveAskPanel.tsx'
import { LiveInsightsList } from './LiveInsightsList.tsx'
import type { LivePanel } from './livePanels.ts'
import { LiveSummaryPanel } from './LiveSummaryPanel.tsx'
import { LiveTranscriptPanel } from './LiveTranscriptPanel.tsx'

export interface LivePanelContentProps {
  type: LivePanel
  recording: Recording
  live: RecordingLiveAssist
}

export function LivePanelContent({ type, recording, live }: LivePanelContentProps) {
  const { t } = useLingui()
  if (type === 'transcript') return <LiveTranscriptPanel recording={recording} />
  if (type === 'ask') return <LiveAskPanel />
  // The error fills the panel only while there is no data. Once something has loaded it stays
  // visible, and a later error goes to the insights list, which shows it above its items.
  const { data, error, workingSteps } = live
  if (!data) {
    return error ? (
      <PageErrorState title={t`Couldn't load live updates`} error={error} />
    ) : (
      <PageLoadingState label={t`Loading live updates`} />
    )
  }
  // Whatever type is left here shows the summary, so a new kind of panel needs its own branch
  // before this.
  return (
    <PanelColumn>
      {type === 'insights' ? (
        <LiveInsightsList recording={recording} insights={data.insights} workingSteps={workingSteps} error={error} />
      ) : (
        <LiveSummaryPanel summary={data.summary ?? null} />
      )}
    </PanelColumn>
  )
}

const PanelColumn = ({ children }: { children: ReactNode }) => (
  <ScrollArea fillViewport style={styles.scroll}>
    <div {...stylex.props(styles.column)}>{children}</div>
  </ScrollArea>
)

/**
 * A basis and a minimum height of 0 let the scroll area become smaller than its content. Without
 * them it would grow past the card, which cuts off what overflows, and the end couldn't be
 * reached.
 */
const styles = stylex.create({
  scroll: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0 },
  column: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    gap: spacing.lg,
    padding: spacing.lg,
  },
})
