/*
 * Runs the push provider in a real browser page with a fake device, and reads the status from a
 * button that also toggles it. renderPush builds storage, permission and registration from a few
 * settings and hands back the spies and the stored choice. The table covers what happens on
 * start-up, and the last test covers presses and a change from another window.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { PushNotificationProvider, usePushNotification, type PushPermission } from './PushNotificationProvider.tsx'

function Status() {
  const { status, toggle } = usePushNotification()
  return <button onClick={() => void toggle()}>{status}</button>
}

interface Device {
  choice?: string
  permission?: PushPermission
  registers?: boolean | Error
  available?: boolean
}

async function renderPush({ choice, permission = 'granted', registers = true, available = true }: Device) {
  // Without a choice the map stays empty, so get gives null, which the provider treats differently
  // from a stored '0'.
  const stored = new Map(choice === undefined ? [] : [['push_notifications_enabled', choice]])
  const calls = {
    register: vi.fn(async () => {
      // An Error makes registration reject, which is a separate path from resolving to false: the
      // first ends in 'off', the second in 'unsupported'.
      if (registers instanceof Error) throw registers
      return registers
    }),
    unregister: vi.fn(async () => {}),
    onChange: vi.fn<(enabled: boolean) => void>(),
    onError: vi.fn<(operation: string) => void>(),
  }
  await render(
    <PushNotificationProvider
      storage={{ get: (key) => stored.get(key) ?? null, set: (key, value) => stored.set(key, value) }}
      available={available}
      getPermission={async () => permission}
      requestPermission={async () => permission}
      {...calls}
    >
      <Status />
    </PushNotificationProvider>,
  )
  return { ...calls, choice: () => stored.get('push_notifications_enabled') }
}

test.each<[string, Device, string, string | undefined]>([
  ['turned on where nobody chose', {}, 'on', '1'],
  ['left off', { choice: '0' }, 'off', '0'],
  ['taken back when the system forbids it', { choice: '1', permission: 'blocked' }, 'blocked', '0'],
  ['unsupported after all', { registers: false }, 'unsupported', undefined],
  ['off when it fails', { registers: new Error('offline') }, 'off', undefined],
  ['unsupported from the start', { available: false }, 'unsupported', undefined],
])('push is %s', async (_, device, status, choice) => {
  const push = await renderPush(device)
  await expect.element(page.getByRole('button')).toHaveTextContent(status)
  expect(push.choice()).toBe(choice)
  // onChange belongs to changes that the user makes, so settling the status on start-up must not
  // call it, even where push gets turned on or taken back.
  expect(push.onChange).not.toHaveBeenCalled()
})

test('two quick presses turn it off once, and another window turns it on again', async () => {
  const push = await renderPush({})
  const button = page.getByText('on', { exact: true })
  await expect.element(button).toBeVisible()
  const element = button.element() as HTMLElement
  // Both clicks run before the awaited unregister can settle. The status is still 'on' for the
  // second one, so it asks to disable again and has to be turned away.
  element.click()
  element.click()
  await expect.element(page.getByRole('button')).toHaveTextContent('off')
  expect(push.unregister).toHaveBeenCalledOnce()
  expect(push.onChange.mock.calls).toEqual([[false]])
  expect(push.choice()).toBe('0')

  // Browsers send storage events to the other windows, not to the one that wrote, so the test
  // dispatches one itself. The map still holds '0' here: the status follows the event's newValue.
  window.dispatchEvent(new StorageEvent('storage', { key: 'push_notifications_enabled', newValue: '1' }))
  await expect.element(page.getByRole('button')).toHaveTextContent('on')
})
