/*
 * Checks when the chat hint appears, what keeps it from appearing again, and that its popover
 * yields to transcript editing. The first two tests drive the hook alone on a fake clock, and the
 * last renders the popover in a real browser page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render, renderHook } from 'vitest-browser-react'
import { openTranscript } from '../../intelligence/transcript/testTranscript.tsx'
import { useChatHint } from './chatHint.ts'
import { ChatHintPopover } from './ChatHintPopover.tsx'

// Just the two functions the hook's delay uses are faked, so everything else keeps running in real
// time.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }))
afterEach(() => void vi.useRealTimers())

async function renderHint() {
  const { result, rerender, act } = await renderHook((props) => useChatHint(props!), {
    initialProps: { panelOpen: false, enabled: true },
  })
  // Advancing inside act lets the state set by the timer render before the test reads the result.
  return { result, rerender, wait: (seconds: number) => act(() => void vi.advanceTimersByTime(seconds * 1000)) }
}

test('the hint shows once a session, after 15 seconds without leaving, and stays until it is closed', async () => {
  const { result, rerender, wait } = await renderHint()
  // Leaving after 14 seconds clears the timer, so the next 14 start from zero. The hint is due one
  // second later, at 15.
  await wait(14)
  await rerender({ panelOpen: false, enabled: false })
  await rerender({ panelOpen: false, enabled: true })
  await wait(14)
  expect(result.current.hinting).toBe(false)
  await wait(1)
  expect(result.current.hinting).toBe(true)
  await rerender({ panelOpen: false, enabled: false })
  expect(result.current.hinting).toBe(true)

  // A second mount has fresh state, so what holds the hint back is the mark in session storage.
  const again = await renderHint()
  await again.wait(20)
  expect(again.result.current.hinting).toBe(false)
})

test('whoever has opened the chat needs no hint any more', async () => {
  const { rerender } = await renderHint()
  await rerender({ panelOpen: true, enabled: true })
  const { result, wait } = await renderHint()
  await wait(20)
  expect(result.current.hinting).toBe(false)
})

test('the hint makes way for the buttons of who corrects a transcript', async () => {
  // This test waits for rendered elements and not for the hint's delay.
  vi.useRealTimers()
  const { edit } = await openTranscript(['linh: One'])
  await render(
    <ChatHintPopover open anchor={{ current: document.body }} onClose={() => {}} dismissLabel="Dismiss" title="Ask">
      About this page
    </ChatHintPopover>,
  )
  const hint = page.getByText('About this page')
  await expect.element(hint).toBeVisible()
  await edit()
  // The open prop never changes here, so the style alone hides and restores the hint.
  await expect.element(hint).not.toBeVisible()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect.element(hint).toBeVisible()
})
