/*
 * Renders the live state once, against a fake desktop, and leads one recording through what the
 * recorder may say of it: nothing, interrupted, saving, failed. Each step after the first is an
 * emitted `onChange` that the mounted component has to follow, so the order of the steps matters.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { api } from '~/api/index.ts'
import type { RecorderState } from '~/bridge/index.ts'
import { RecorderContext } from '../../core/desktop/contexts.ts'
import { createFakeDesktop } from '../../core/testing/fakeDesktop.ts'
import { TestProviders } from '../../core/testing/TestProviders.tsx'
import { createDemoService } from '../../testService.ts'
import { RecordingLiveState } from './RecordingLiveState.tsx'

test('a live recording tells what this device does with it', async () => {
  const { client } = createDemoService({ user: 'marcus' })
  const path = { workspace_id: 'senna', recording_id: 'all-hands' }
  const { data: recording } = await api.fetchRecording({ client, path, throwOnError: true })
  const host = createFakeDesktop({ recorder: true })
  const idle: RecorderState = { capture: { status: 'idle' }, saving: [], interrupted: [] }
  // Each call starts from `idle` and not from the state told before, which is why `interrupted` is
  // passed again below.
  const tell = (state: Partial<RecorderState>) => host.emit('recorder', 'onChange', { ...idle, ...state })
  host.request('recorder', 'getState').mockResolvedValue(idle)
  await render(
    <TestProviders host={host} client={client}>
      <RecorderContext value={host.desktop.recorder}>
        <RecordingLiveState recording={recording} />
      </RecorderContext>
    </TestProviders>,
  )
  const button = (name: string) => page.getByRole('button', { name })
  await button('Open live view').click()
  expect(host.request('app', 'openLiveView').mock.calls).toEqual([[recording]])

  const interrupted = [
    { recordingId: recording.id, workspaceId: 'senna', title: recording.title },
  ] as RecorderState['interrupted']
  // A capture that is starting is not idle, so resuming is barred while ending stays possible.
  tell({ interrupted, capture: { status: 'starting' } as RecorderState['capture'] })
  await expect.element(button('Resume')).toBeDisabled()
  await expect.element(button('End')).toBeEnabled()
  // The recording is now in both lists and saving has to win. 0.999 is shown as 99%, rounded down.
  tell({ interrupted, saving: [{ recording, status: 'saving', progress: 0.999 }] })
  await expect.element(page.getByText('Saving recording 99%')).toBeVisible()
  tell({ saving: [{ recording, status: 'failed', error: { type: 'saving' } as never }] })
  await button('Retry').click()
  expect(host.request('recorder', 'retryDelivery')).toHaveBeenCalledExactlyOnceWith(recording.id)
})
