/*
 * Builds the parts of the capture pipeline and joins them. The detection module comes first, as
 * the recorder and the prompt manager share it; the windows follow, since they listen to those
 * two. The account helpers come last and get the finished parts along with the session.
 */
import path from 'node:path'
import { app } from 'electron'
import type { ApiClient } from '~/api/client.ts'
import type { Id } from '~/api/records.ts'
import { loadMeetingRecord } from '~/packages/meeting-record/index.ts'
import type { AuthSession } from '../auth/AuthSession.ts'
import type { PreferencesFileStore } from '../preferences/PreferencesFileStore.ts'
import type { LiveViewWindows } from '../windows/LiveViewWindows.ts'
import { CaptureInterruptionStore } from './CaptureInterruptionStore.ts'
import { followAccount } from './followAccount.ts'
import { MeetingPromptManager } from './prompts/MeetingPromptManager.ts'
import { OverlayWindow } from './prompts/OverlayWindow.ts'
import { Recorder } from './Recorder.ts'
import { RecordingBarWindow } from './RecordingBarWindow.ts'
import { watchAccountDeletion } from './watchAccountDeletion.ts'

const PLATFORMS: NodeJS.Platform[] = ['darwin', 'win32']

export interface RecorderStack {
  recorder: Recorder
  prompts: MeetingPromptManager
  overlay: OverlayWindow
  bar: RecordingBarWindow
  expectAccountDeletion(userId: Id | null): void
}

interface Options {
  apiUrl: string
  baseUrl: string
  preload: string
  auth: AuthSession
  client: ApiClient
  liveViews: LiveViewWindows
  preferences: PreferencesFileStore
}

/** The capture pipeline. Null on systems that audio can't be captured on. */
export async function createRecorderStack(options: Options): Promise<RecorderStack | null> {
  // Checked first, so that the capture module isn't loaded on Linux, for instance.
  if (!PLATFORMS.includes(process.platform)) return null
  const { apiUrl, baseUrl, preload, auth, client, liveViews, preferences } = options
  const meetingRecord = await loadMeetingRecord()
  // Audio and interruptions are kept on disk in the user's data folder, so they outlast the
  // process.
  const recorder = new Recorder({
    meetingRecord,
    apiUrl,
    auth,
    client,
    spoolDir: path.join(app.getPath('userData'), 'recordings'),
    interruptions: new CaptureInterruptionStore(path.join(app.getPath('userData'), 'capture-interruptions.json')),
  })
  // A function and not a value, because the workspace can change while the app runs. The prompt
  // manager asks before its calendar request and again after it.
  const getWorkspaceId = () => preferences.get().lastWorkspaceId
  const prompts = new MeetingPromptManager({ meetingRecord, recorder, client, getWorkspaceId })
  const overlay = new OverlayWindow({ baseUrl, preload, prompts })
  const bar = new RecordingBarWindow({ baseUrl, preload, recorder, liveViews })

  // Detection is ended with the app, whether or not the prompt manager was still watching.
  app.on('will-quit', () => meetingRecord.meetings.unwatch())
  followAccount({ auth, preferences, recorder, prompts })
  return { recorder, prompts, overlay, bar, expectAccountDeletion: watchAccountDeletion({ auth, client, recorder }) }
}
