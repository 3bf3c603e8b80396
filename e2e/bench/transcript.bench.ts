import type { Page } from 'playwright-core'
import { test } from 'vitest'
import { startClient } from '../harness/index.ts'
import { figure, median } from './figure.ts'

const KEYS = 15

/** Opens a recording's transcript for editing, and answers with the main thread's milliseconds for one letter. */
async function timeKey(page: Page, title: string): Promise<number> {
  await page.getByRole('link', { name: 'Recordings', exact: true }).first().click()
  await page.getByRole('link', { name: title }).first().click()
  await page.locator('[aria-label="Edit transcript"]').click()
  // Finding it by its role would ask thousands of lines for theirs.
  await page.locator('[data-line="3"]').click()
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable')
  const readBusy = async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000
  }
  const times: number[] = []
  for (let key = 0; key < KEYS; key += 1) {
    const before = await readBusy()
    await page.keyboard.type('a')
    await page.waitForTimeout(100)
    times.push((await readBusy()) - before)
  }
  await session.detach()
  await page.locator('[aria-label="Edit transcript"]').click()
  return median(times)
}

test('typing into the transcript of four hours', async () => {
  const client = await startClient()
  const { recordings } = client.service.data
  const long = recordings.find(({ id }) => id === 'planning-day')!
  const captions = long.transcript.captions.slice(0, 100)
  recordings.push({
    ...structuredClone(long),
    id: 'short-day',
    title: 'Short day',
    transcript: { version: 1, captions },
  })

  const page = await client.signIn()
  // The first time also costs the compiling of the code.
  await timeKey(page, 'Short day')
  const whole = await timeKey(page, long.title)
  const short = await timeKey(page, 'Short day')
  figure('A letter typed among 4,000 captions, against 100', whole / short, { atMost: 3 })
})
