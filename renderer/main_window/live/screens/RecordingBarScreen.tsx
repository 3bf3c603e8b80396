/*
 * Finds the recording that the bar is about and sets up the chat session and the notes around it.
 * The id comes from the route, the recorder from context, and the recording from either the
 * service or the recorder's own state. The bar appears as soon as one of the two knows the
 * recording, and until then nothing is drawn.
 */
import type { Id } from '~/api/index.ts'
import type { Desktop } from '~/bridge/index.ts'
import { ChatSessionProvider } from '../../chat/session/ChatSessionProvider.tsx'
import { useRecorder } from '../../core/desktop/contexts.ts'
import { useMirroredState } from '../../core/desktop/mirroredState.ts'
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { EntityNotesProvider } from '../../intelligence/notes/EntityNotesProvider.tsx'
import { useRecordingQuery } from '../../recordings/recordingQueries.ts'
import { RecordingBar } from './RecordingBar.tsx'

export function RecordingBarScreen({ recordingId }: { recordingId: Id }) {
  // Without a recorder nothing is rendered. The check stands in a component of its own, so that
  // the hooks of CapturedRecording run with a recorder that exists.
  const recorder = useRecorder()
  return recorder && <CapturedRecording {...{ recorder, recordingId }} />
}

/** Whatever the service says about the recording, its capture can be seen and ended while it runs. */
function CapturedRecording({ recorder, recordingId }: { recorder: Desktop['recorder']; recordingId: Id }) {
  // The mirrored state can be missing, hence the optional access; the capture then counts as
  // absent.
  const capture = useMirroredState(recorder)?.capture
  const { data: stored } = useRecordingQuery(useWorkspace().id, recordingId)
  // The recorder may be capturing another recording than the one in the route, so the ids have to
  // match before its copy is used. The stored one is preferred when both are there.
  const captured = capture?.status === 'recording' && capture.recording.id === recordingId ? capture.recording : null
  const recording = stored ?? captured
  if (!recording) return null
  return (
    <ChatSessionProvider>
      <EntityNotesProvider
        workspaceId={recording.workspace_id}
        entityId={recording.id}
        canUpdate={recording.capabilities.can_update}
      >
        <RecordingBar recorder={recorder} recording={recording} />
      </EntityNotesProvider>
    </ChatSessionProvider>
  )
}

const RecordingBarRoute = () => <RecordingBarScreen recordingId={useRouteParam('recording_id')} />

export { RecordingBarRoute as component }
