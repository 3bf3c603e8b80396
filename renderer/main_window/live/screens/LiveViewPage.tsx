/*
 * Decides what the live window shows for a recording: the live view, a note that it has ended, a
 * loading state, or what is left when it can't be loaded. The view stays after the meeting if
 * transcript edits are open or anything has been typed, and both flags live here, above the view
 * they keep. The chat and notes providers wrap the view alone, so its content is mounted and
 * unmounted together with them. `LiveViewRoute` only supplies the id from the route.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { ArrowUUpLeftIcon } from '@phosphor-icons/react/ArrowUUpLeft'
import type { Id, Recording } from '~/api/index.ts'
import { AppLayoutInset, AppLayoutMain } from '~/ui/app-layout/AppLayout.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { WholePageContext } from '~/ui/state/StateParts.tsx'
import { spacing, windowWidths } from '~/ui/tokens.stylex'
import { ChatSessionProvider } from '../../chat/session/ChatSessionProvider.tsx'
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { DesktopAppLayout } from '../../core/window/DesktopAppLayout.tsx'
import { useDrafts } from '../../core/drafts/useDrafts.ts'
import { DocumentTitle } from '../../core/window/DocumentTitle.tsx'
import { EntityNotesProvider } from '../../intelligence/notes/EntityNotesProvider.tsx'
import { LostRecording } from '../../recordings/LostRecording.tsx'
import { useRecordingQuery } from '../../recordings/recordingQueries.ts'
import { TranscriptEditsContext } from '../panels/TranscriptEditsContext.ts'
import { LiveRecordingView } from './LiveRecordingView.tsx'
import { OpenRecordingButton, useReturnToApp } from './returnToApp.tsx'

/** The window beside a running meeting. */
export function LiveViewPage({ recordingId }: { recordingId: Id }) {
  const { t } = useLingui()
  // Data is looked at before `isPending` and `error`, so a recording that is there is shown even
  // if a later fetch fails.
  const { data: recording, error, isPending } = useRecordingQuery(useWorkspace().id, recordingId)
  // Its texts are read only when the recording is lost, so that what was written can still be
  // handed to `LostRecording`.
  const drafts = useDrafts()
  // The whole pair of value and setter goes into the context: a panel deep inside can report its
  // edits, and this page reads them to keep the view open.
  const transcriptEdits = useState(false)
  const [hasTranscriptEdits] = transcriptEdits
  // Goes from false to true and is never reset here. Input events bubble, so typing in any field
  // within the main area sets it. If somebody types one word and the meeting then ends, the view
  // stays; without typing or transcript edits, the ended state replaces it.
  const [hasWritten, setWritten] = useState(false)
  return (
    <DesktopAppLayout titleBar={<BackToAppButton />}>
      <AppLayoutMain onInput={() => setWritten(true)} style={styles.main}>
        <DocumentTitle title={recording?.title} />
        {/* A meeting that ends takes nothing with it that is being written, nor the notes from who has taken them. */}
        {recording && (recording.is_live || hasTranscriptEdits || hasWritten) ? (
          <ChatSessionProvider>
            <EntityNotesProvider
              workspaceId={recording.workspace_id}
              entityId={recording.id}
              canUpdate={recording.capabilities.can_update}
            >
              <TranscriptEditsContext value={transcriptEdits}>
                <LiveRecordingView recording={recording} />
              </TranscriptEditsContext>
            </EntityNotesProvider>
          </ChatSessionProvider>
        ) : (
          <AppLayoutInset>
            <WholePageContext value>
              {recording ? (
                <LiveRecordingEndedState recording={recording} />
              ) : isPending ? (
                <PageLoadingState label={t`Loading recording`} />
              ) : (
                // All that is written in this window is about the recording.
                <LostRecording recordingId={recordingId} error={error} texts={drafts.texts()} />
              )}
            </WholePageContext>
          </AppLayoutInset>
        )}
      </AppLayoutMain>
    </DesktopAppLayout>
  )
}

// No sidebar stands before the card.
const styles = stylex.create({ main: { paddingInlineStart: { default: 0, [windowWidths.from1024]: spacing.sm } } })

function BackToAppButton() {
  const { t } = useLingui()
  const returnToApp = useReturnToApp()
  return <IconButton label={t`Back to Tavrin`} Icon={ArrowUUpLeftIcon} onClick={() => void returnToApp()} />
}

/**
 * Reached only when the meeting is over and there is nothing to keep, so it offers the way to the
 * recording instead.
 */
function LiveRecordingEndedState({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  return <EmptyState title={t`Recording ended`} action={<OpenRecordingButton recording={recording} />} />
}

/**
 * Reads the parameter here so that the page itself takes a plain id and doesn't depend on the
 * route.
 */
function LiveViewRoute() {
  const recordingId = useRouteParam('recording_id')
  return <LiveViewPage recordingId={recordingId} />
}

/**
 * The route component is exported under the fixed name `component`, which whoever loads this
 * module has to use.
 */
export { LiveViewRoute as component }
