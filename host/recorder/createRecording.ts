/*
 * Makes a new recording at the service and returns it as the service describes it. The workspace
 * is fetched first, because its default permissions and recap recipients go into the body of the
 * second request. The meeting adds nothing but the platform. Both requests throw when they fail,
 * so a failed fetch ends the call before anything is made.
 */
import type { ApiClient } from '~/api/client.ts'
import { api, hostApi } from '~/api/endpoints.ts'
import type { Recording } from '~/api/records.ts'
import type { MeetingRef, RecordingTarget } from '~/bridge/recorder.ts'
import { limitRequest } from '../limitRequest.ts'
import { buildRecordingCreateBody } from '../uploads/buildRecordingCreateBody.ts'

/** The service's own. */
const TITLE_LIMIT = 100

const PLATFORMS: Record<string, string | null> = {
  meet: 'google_meet',
  teams: 'microsoft_teams',
  browser: null,
  unknown: null,
}

function platformOf(meeting: MeetingRef | null): string | null {
  if (!meeting) return null
  const name = PLATFORMS[meeting.platform]
  // Compared with undefined because null is an answer too: ‘browser’ is in the table and is sent
  // as null, where `??` would send ‘browser’. A platform that the table lacks goes out under its
  // own name.
  return name === undefined ? meeting.platform : name
}

/** A meeting's title is whatever its window shows, and no reason to refuse the recording. */
const limitTitle = (title: string) => title.trim().slice(0, TITLE_LIMIT).toWellFormed()

export async function createRecording(
  client: ApiClient,
  target: RecordingTarget & { type: 'new' },
  meeting: MeetingRef | null,
  signal: AbortSignal,
): Promise<Recording> {
  const path = { workspace_id: target.workspaceId }
  // This request makes nothing, so the caller may still drop it.
  const { data: workspace } = await api.fetchWorkspace({
    client,
    path,
    signal: limitRequest(signal),
    throwOnError: true,
  })
  const fields = buildRecordingCreateBody(
    {
      title: limitTitle(target.title),
      projectId: null,
      language: 'auto',
      expectedSpeakerCount: null,
      transcriptionTerms: [],
      summaryTemplateId: null,
      permissions: workspace.default_recording_permissions,
      recapRecipients: workspace.default_recap_recipients,
      participants: [],
      relatedItems: [],
      externalCalendarEvent: target.calendarEvent,
    },
    { type: 'record' },
    'desktop_record',
  )
  // Not with `signal`: a request that is dropped half-way may have made a recording that nobody would ever end.
  const { data: recording } = await hostApi.createRecording({
    client,
    path,
    body: { ...fields, platform: platformOf(meeting) },
    signal: limitRequest(),
    throwOnError: true,
  })
  return recording
}
