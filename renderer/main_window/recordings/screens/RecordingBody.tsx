/*
 * Builds the page of a recording that can be played: media, header, nested items and tabs in one
 * pane, the transcript in the other. `RecordingPlayerProvider` stands around both panes, so the
 * media and the transcript can work with the same player. The layout below it only arranges the
 * parts and remembers which pane is chosen.
 */
import { useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { SectionsNavSlot } from '~/ui/sections-nav/SectionsNav.tsx'
import { SplitView, SplitViewPane, SplitViewToggle } from '~/ui/split-view/SplitView.tsx'
import { Tab } from '~/ui/tabs/Tabs.tsx'
import { contentWidths, spacing } from '~/ui/tokens.stylex'
import { useQuestionsFromBeside } from '../../chat/session/useQuestionsFromBeside.ts'
import { filePathOf } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useNavigateToAppPath } from '../../core/navigation/appPaths.ts'
import { EntityNotesProvider } from '../../intelligence/notes/EntityNotesProvider.tsx'
import { RecordingTranscriptPane } from '../../intelligence/transcript/RecordingTranscriptPane.tsx'
import { NestedItems } from '../../library/NestedItems.tsx'
import { RecordingPlayerProvider } from '../player/RecordingPlayerProvider.tsx'
import { RecordingHeader } from './header/RecordingHeader.tsx'
import { RecordingMedia } from './media/RecordingMedia.tsx'
import { RecordingTabs } from './RecordingTabs.tsx'

/** A recording that is made: to be played, read and worked with. */
export function RecordingBody({ recording }: { recording: Recording }) {
  useQuestionsFromBeside(recording.id)
  return (
    <RecordingPlayerProvider recording={recording}>
      <RecordingLayout
        recording={recording}
        player={<RecordingMedia recording={recording} />}
        transcript={<RecordingTranscriptPane recording={recording} />}
      />
    </RecordingPlayerProvider>
  )
}

/**
 * The media and the transcript arrive as ready elements made by `RecordingBody`. Choosing another
 * pane changes state in the layout alone, and React passes over elements that are still the same
 * objects, so the switch by itself does not draw them again.
 */
interface RecordingLayoutProps {
  recording: Recording
  player: ReactNode
  transcript: ReactNode
}

/**
 * The notes provider encloses the tabs alone and takes the right to edit from the recording's
 * capabilities. A document created among the nested items is opened at once, at its own path.
 */
function RecordingLayout({ recording, player, transcript }: RecordingLayoutProps) {
  const { t } = useLingui()
  const navigate = useNavigateToAppPath()
  // 'main' and 'transcript' must match the `active` tests and the values of the two tabs. Both
  // panes are rendered whichever is chosen; the choice only reaches them as `active`.
  const [pane, setPane] = useState('main')
  return (
    <SplitView>
      <SplitViewPane active={pane === 'main'}>
        <SectionsNavSlot>
          <ScrollArea style={styles.scroll}>
            <div {...stylex.props(styles.column)}>
              {player}
              <RecordingHeader recording={recording} />
              <NestedItems
                parent={recording.tree_path.item}
                renderLink={(href) => <AppLink href={href} />}
                onDocCreated={(doc) => navigate(filePathOf(doc))}
              />
              <EntityNotesProvider
                workspaceId={recording.workspace_id}
                entityId={recording.id}
                canUpdate={recording.capabilities.can_update}
              >
                <RecordingTabs recording={recording} />
              </EntityNotesProvider>
            </div>
          </ScrollArea>
        </SectionsNavSlot>
      </SplitViewPane>
      <SplitViewPane label={t`Transcript`} active={pane === 'transcript'} style={styles.transcript}>
        {transcript}
      </SplitViewPane>
      <SplitViewToggle value={pane} onValueChange={setPane}>
        <Tab value="main">{t`Notes`}</Tab>
        <Tab value="transcript">{t`Transcript`}</Tab>
      </SplitViewToggle>
    </SplitView>
  )
}

/** Room for the navigation that floats over the end of the page. */
const NAVIGATION_WIDTH = '48px'

/**
 * The column's 784 includes its padding because of `border-box`, so the text gets 784 less 48 at
 * the end and `xl3` at the start. The transcript shares the room by growing from 0 until the
 * `from900` width; from there on it is fixed at 460 and neither grows nor shrinks, which at 900
 * leaves at most 440 for the rest.
 */
const styles = stylex.create({
  scroll: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
  column: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xl3,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 784,
    marginInline: 'auto',
    paddingBlock: spacing.xl3,
    paddingInlineStart: spacing.xl3,
    paddingInlineEnd: NAVIGATION_WIDTH,
  },
  transcript: {
    flexGrow: { default: 1, [contentWidths.from900]: 0 },
    flexBasis: { default: 0, [contentWidths.from900]: 460 },
    flexShrink: { default: 1, [contentWidths.from900]: 0 },
  },
})
