/*
 * Renders the app on its recordings page with a fake desktop host, and takes the start item of the
 * menu through three stages: disabled while a capture is starting, enabled once the host reports
 * idle, and a failure message when starting is rejected.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { RecorderState } from '~/bridge/index.ts'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { renderApp } from '../testApp.tsx'
import { createDemoService } from '../testService.ts'
// Loaded with the test, and not while it waits for it.
import './screens/RecordingsPage.tsx'

const item = (name: string) => page.getByRole('menuitem', { name })

test('a recording starts under the moment it begins at, unless one is being made, and a refusal is told', async () => {
  const host = createFakeDesktop({ platform: 'darwin', recorder: true })
  const idle: RecorderState = { capture: { status: 'idle' }, saving: [], interrupted: [] }
  // Both answers are set before renderApp, so the first state the page reads is already one in
  // which the capture isn't idle.
  host.request('recorder', 'getState').mockResolvedValue({ ...idle, capture: { status: 'starting' } } as RecorderState)
  host.request('recorder', 'start').mockRejectedValue({ name: 'Error', message: 'The capture module is missing.' })
  await renderApp({ client: createDemoService().client, host, path: '/senna/recordings' })
  const menu = page.getByRole('button', { name: 'New recording' }).first()
  await menu.click()
  await expect.element(item('Upload recording')).toBeVisible()
  await expect.element(item('Start recording')).toHaveAttribute('aria-disabled', 'true')

  // The mocked getState would still answer 'starting', so it is the pushed state that enables the
  // item.
  host.emit('recorder', 'onChange', idle)
  await item('Start recording').click()
  // The title depends on the clock, so only its shape is checked, ending in something like "9:07
  // AM". The \s also matches the narrow no-break space that some Intl data puts before AM.
  expect(host.request('recorder', 'start').mock.calls).toEqual([
    [
      {
        type: 'new',
        workspaceId: 'senna',
        title: expect.stringMatching(/^\w{3} \d+, \d{4}, \d+:\d\d\s[AP]M$/),
        calendarEvent: null,
      },
    ],
  ])
  await expect.element(page.getByText("Couldn't start recording").first()).toBeVisible()
})
