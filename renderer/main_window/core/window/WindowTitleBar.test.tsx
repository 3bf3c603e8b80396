/*
 * Runs the title bar in a real browser against a fake desktop, and checks what differs between
 * platforms: the room for the window buttons, the menu button and the overlay colours. It also
 * checks that the navigation buttons follow the browser's own history.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { createFakeService } from '../testing/fakeService.ts'
import { TestProviders } from '../testing/TestProviders.tsx'
import { WindowTitleBar } from './WindowTitleBar.tsx'

/**
 * Starts out of full screen, since `getState` answers false. `padding` is a function so that a
 * poll measures the bar anew at each try.
 */
async function renderOn(platform: string) {
  const host = createFakeDesktop({ platform })
  host.request('app', 'getState').mockResolvedValue(false)
  await render(
    <TestProviders host={host} client={createFakeService({}).client}>
      <WindowTitleBar />
    </TestProviders>,
  )
  const bar = page.getByRole('banner')
  return { host, bar, padding: () => getComputedStyle(bar.element()).paddingInlineStart }
}

test('on macOS the bar leaves room for the window buttons, except in full screen', async () => {
  const { host, padding } = await renderOn('darwin')
  // 88px is the room beside the window buttons; the 6px in full screen is the bar's ordinary
  // padding.
  expect(padding()).toBe('88px')
  host.emit('app', 'onChange', true)
  await expect.poll(padding).toBe('6px')
  host.emit('app', 'onChange', false)
  await expect.poll(padding).toBe('88px')
  expect(page.getByRole('button', { name: 'App menu' }).elements()).toEqual([])
  expect(host.request('app', 'setTitleBarOverlay')).not.toHaveBeenCalled()
})

test('elsewhere it opens the menu, and gives the window buttons its colours', async () => {
  const { host, bar } = await renderOn('win32')
  await page.getByRole('button', { name: 'App menu' }).click()
  expect(host.request('app', 'openMenu')).toHaveBeenCalledOnce()
  const { backgroundColor, color } = getComputedStyle(bar.element())
  // The colours are sent from a `ResizeObserver`, which reports only after layout, so the call has
  // to be waited for.
  await expect
    .poll(() => host.request('app', 'setTitleBarOverlay').mock.lastCall)
    .toEqual([{ height: 44, color: backgroundColor, symbolColor: color }])
})

test('back and forward follow the window’s history', async () => {
  const { host } = await renderOn('linux')
  const [back, forward] = ['Go back', 'Go forward'].map((name) => page.getByRole('button', { name }))
  // A pushed entry has one behind it and none ahead, as pushing drops whatever lay ahead.
  history.pushState({}, '')
  await expect.element(back!).toBeEnabled()
  await expect.element(forward!).toBeDisabled()
  // Going back takes effect later, so the next line waits until the button is enabled.
  history.back()
  await expect.element(forward!).toBeEnabled()
  await forward!.click()
  expect(host.request('app', 'goForward')).toHaveBeenCalledOnce()
})
