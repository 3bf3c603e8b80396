import type { Id } from '~/api/index.ts'
import { ChatSessionProvider } from '../../chat/ChatSessionProvider.tsx'
import { useRecorder } from '../../core/desktop/contexts.ts'
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { EntityNotesProvider } from '../../intelligence/notes/EntityNotesProvider.tsx'
import { useRecordingQuery } from '../../recordings/recordingQueries.ts'
import { RecordingBar } from './RecordingBar.tsx'

/** Nothing shows in the window until there is something to show: it has no frame of its own. */
export function RecordingBarScreen({ recordingId }: { recordingId: Id }) {
  const recorder = useRecorder()
  const { data: recording } = useRecordingQuery(useWorkspace().id, recordingId)
  if (!recorder || !recording) return null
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
