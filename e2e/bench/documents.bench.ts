/*
 * Compares the delay from a key press to its drawn frame in a document of 2,000 blocks with that
 * in one of 20. Both files are put into the service's data before sign-in, and typeInto then opens
 * one, types a sentence and returns the median delay. The result is a ratio for each round, so the
 * speed of the machine largely cancels out.
 */
import type { Page } from 'playwright-core'
import { test } from 'vitest'
import { createFileRow, forEveryone } from '~/service/rows.ts'
import { startClient } from '../harness/index.ts'
import { figure, median } from './figure.ts'

const SHORT = 20
const LONG = 2000
const ROUNDS = 4

/**
 * Block 0 is "## Day 0", block 1 is "Call 1 came…" and block 10 is "## Day 1". The text 'Call 1
 * came' that typeInto clicks stands in one block, as "Call 11 came" doesn't contain it.
 */
const textOf = (blocks: number) =>
  Array.from({ length: blocks }, (_, index) =>
    index % 10 === 0 ? `## Day ${index / 10}` : `Call ${index} came in the morning, and was answered before noon.`,
  ).join('\n\n')

/** How long it takes from a key to the frame that shows its letter. */
async function typeInto(page: Page, blocks: number): Promise<number> {
  await page.goto(`https://tavrin/senna/files/bench-${blocks}`)
  await page.getByText('Call 1 came').click()
  await page.waitForTimeout(500)
  await page.keyboard.press('End')
  // The listener lives in the document that goto has just loaded, so those of earlier rounds are
  // gone and can't add times.
  await page.evaluate(() => {
    const times: number[] = []
    Object.assign(window, { keyTimes: times })
    const channel = new MessageChannel()
    let start = 0
    // A message sent in a frame arrives when that frame has been drawn.
    channel.port1.addEventListener('message', () => times.push(performance.now() - start))
    channel.port1.start()
    const listen = () => {
      start = performance.now()
      requestAnimationFrame(() => channel.port2.postMessage(null))
    }
    // Capturing on the window comes before handlers further down, so the time spent in the
    // editor's own key handling is included.
    window.addEventListener('keydown', listen, { capture: true })
  })
  await page.keyboard.type(' and again in the evening by another colleague', { delay: 60 })
  const times = await page.evaluate(() => (window as unknown as { keyTimes: number[] }).keyTimes)
  // The first five keys are left out, as they may carry costs that later ones don't.
  return median(times.slice(5))
}

test('a document of 2,000 blocks', async () => {
  const client = await startClient()
  for (const blocks of [SHORT, LONG]) {
    client.service.data.files.push(
      createFileRow({
        id: `bench-${blocks}`,
        workspace_id: 'senna',
        title: `${blocks} blocks`,
        owner_id: 'linh',
        text: textOf(blocks),
        permissions: [forEveryone('senna')],
      }),
    )
  }
  const page = await client.signIn()
  const ratios: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    const short = await typeInto(page, SHORT)
    const long = await typeInto(page, LONG)
    ratios.push(long / short)
  }
  // With four ratios the median is the one at index 2, the higher of the middle two.
  figure('Key press, against a document of 20 blocks', median(ratios), { atMost: 1.5 })
})
