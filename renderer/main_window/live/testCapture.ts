/*
 * Builds the common ground for tests of a running capture: a demo service, a fake desktop with a
 * recorder, and a recorder state that refers to a recording read from that service.
 */
import { api } from '~/api/index.ts'
import type { CaptureState, RecorderState } from '~/bridge/index.ts'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { createDemoService } from '../testService.ts'

/** Linh records the meeting that is going on. */
export async function captureAllHands() {
  const service = createDemoService()
  // Changed before the recording is fetched below; a later change would come after the copy that
  // goes into the capture.
  service.data.recordings.find(({ id }) => id === 'all-hands')!.owner_id = 'linh'
  const host = createFakeDesktop({ recorder: true })
  const { data: recording } = await api.fetchRecording({
    client: service.client,
    path: { workspace_id: 'senna', recording_id: 'all-hands' },
    throwOnError: true,
  })
  const capture: Extract<CaptureState, { status: 'recording' }> = {
    status: 'recording',
    recording,
    source: { type: 'app', pid: 7, name: 'Zoom' },
    captureInfo: { actualTarget: { type: 'system' }, fallback: true, volumeDependent: true } as never,
    microphoneMuted: false,
    clock: { type: 'running', startedAt: Date.now() - 59_000 },
    connection: 'connected',
  }
  // Merges one level deep: `state({ microphoneMuted: true })` keeps the rest, but a new `clock` or
  // `source` has to be given whole.
  const state = (change: Partial<typeof capture> = {}): RecorderState => ({
    capture: { ...capture, ...change },
    saving: [],
    interrupted: [],
  })
  // The answer for a recorder that is asked at the start. The clock in it began 59 seconds ago,
  // one second short of a full minute.
  host.request('recorder', 'getState').mockResolvedValue(state())
  return { service, host, recording, state }
}
