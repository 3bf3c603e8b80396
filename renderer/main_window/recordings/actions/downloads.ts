/*
 * Builds the download addresses of a recording and tells which kinds of download it has to offer.
 * The two halves are independent: the builders return an address for any recording, ready or not,
 * so callers ask isDownloadAvailable first.
 */
import type { Id, Recording } from '~/api/index.ts'

// These addresses open in the system's browser, which the user is signed in to by itself.

export type RecordingDownloadKind = 'video' | 'audio' | 'transcript' | 'summary'
export type DownloadFormat = 'word' | 'pdf'

type RecordingKey = Pick<Recording, 'id' | 'workspace_id'>

/**
 * Each segment is encoded by itself, so a slash inside an id can't add a path level. Workspace w1
 * and recording r1 give /api/workspaces/w1/recordings/r1/audio/download for the audio.
 */
const address = (workspaceId: Id, ...segments: string[]) =>
  `${import.meta.env.API_URL}/api/workspaces/${[workspaceId, ...segments].map(encodeURIComponent).join('/')}`

const recordingAddress = ({ id, workspace_id }: RecordingKey, kind: string) =>
  address(workspace_id, 'recordings', id, kind, 'download')

export const recordingVideoDownloadUrl = (recording: RecordingKey) => recordingAddress(recording, 'video')
export const recordingAudioDownloadUrl = (recording: RecordingKey) => recordingAddress(recording, 'audio')
export const recordingTranscriptDownloadUrl = (recording: RecordingKey, format: DownloadFormat) =>
  `${recordingAddress(recording, 'transcript')}?format=${format}`
export const entitySummaryDownloadUrl = (workspaceId: Id, entityId: Id, format: DownloadFormat) =>
  `${address(workspaceId, 'entities', entityId, 'summary', 'download')}?format=${format}`

export function isDownloadAvailable(recording: Recording, kind: RecordingDownloadKind): boolean {
  // Without this capability no kind is offered, whatever the statuses say. After it each kind
  // looks at its own status, so audio can be ready while the transcript isn't.
  if (!recording.capabilities.can_download) return false
  switch (kind) {
    case 'video':
      return recording.status === 'processed' && recording.has_video
    case 'audio':
      return recording.status === 'processed'
    case 'transcript':
      return recording.transcription_status === 'processed'
    case 'summary':
      return recording.summary_status === 'processed'
  }
}
