/*
 * Measures a chat of 300 messages: how often its thread is requested while it opens, and how much
 * React draws for one key and for an answer that grows. The set drawnElements in the page is
 * shared by both helpers: forget empties it just before a measured step, and drawn reads it just
 * after. The watching starts before the chat is opened, and the steps run in one page, so their
 * order matters.
 */
import type { Page } from 'playwright-core'
import { test } from 'vitest'
import { startClient } from '../harness/index.ts'
import { watchDrawing } from '../harness/watchDrawing.ts'
import { figure } from './figure.ts'

const MESSAGE = '[data-message]'

/** Elements that React has drawn since they were last forgotten, or how many of the given kind hold one. */
const drawn = (page: Page, kind?: string) =>
  page.evaluate((selector) => {
    // Elements that have left the document are skipped. With a kind, three elements inside one
    // message count as 1, and those outside any message give null, which the Boolean filter drops.
    const elements = [...drawnElements].filter((element) => element.isConnected)
    return selector
      ? new Set(elements.map((element) => element.closest(selector)).filter(Boolean)).size
      : elements.length
  }, kind)
const forget = (page: Page) => page.evaluate(() => drawnElements.clear())

test('a chat of 300 messages', async () => {
  const client = await startClient()
  const page = await client.signIn()
  await watchDrawing(page)
  const requests: string[] = []
  page.on('request', (request) => requests.push(new URL(request.url()).pathname))
  await client.openLink('com.tavrinhq.desktop://senna/chat/thread-long')
  const message = page.getByRole('textbox', { name: 'Message' })
  await message.waitFor()
  await page.waitForFunction((selector) => document.querySelectorAll(selector).length === 300, MESSAGE)
  await page.waitForLoadState('networkidle')
  const reads = requests.filter((path) => path.includes('/threads/thread-long')).length
  figure('Reads when a chat opens', reads, { atMost: 2, digits: 0 })

  await message.pressSequentially('Who has how')
  await forget(page)
  await page.keyboard.press('x')
  figure('Elements drawn by a key in the composer', await drawn(page), { atMost: 2, digits: 0 })

  const { faults } = client.service
  // Both holds are set before Enter, so that the answer meets them. What is counted is then the
  // stretch from the release of the first to the arrival at the second.
  const begin = faults.hold('createThreadMessage', 'tool')
  const end = faults.hold('createThreadMessage', 'response')
  await page.keyboard.press('Enter')
  await begin.arrived
  await page.getByText('Thinking').waitFor()
  await forget(page)
  begin.release()
  await end.arrived
  figure('Messages drawn while an answer grows', await drawn(page, MESSAGE), { atMost: 1, digits: 0 })
  end.release()
})
