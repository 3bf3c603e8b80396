import type { Page } from 'playwright-core'
import { test } from 'vitest'
import { startClient } from '../harness/index.ts'
import { drawnBy, watchDrawing } from '../harness/watchDrawing.ts'
import { figure, median } from './figure.ts'

const AREAS = ['Recordings', 'Contacts', 'Companies', 'Bookings', 'Tasks']
const ROUNDS = 5

/** Follows a link of the sidebar, and answers with how many frames it took until the next page was drawn. */
const follow = (page: Page, name: string): Promise<number> =>
  page.getByRole('link', { name, exact: true }).evaluate((link: HTMLElement) => {
    const title = () => document.querySelector('main [aria-current="page"]')?.textContent
    const before = title()
    return new Promise<number>((drawn) => {
      let frames = 0
      const count = () => {
        frames += 1
        // What stands in the document now is what this frame shows.
        if (title() === before) requestAnimationFrame(count)
        else drawn(frames)
      }
      requestAnimationFrame(() => {
        link.click()
        requestAnimationFrame(count)
      })
    })
  })

test('moving between areas of the workspace whose code is loaded', async () => {
  const client = await startClient()
  const page = await client.signIn()
  await watchDrawing(page)
  for (const area of AREAS) await follow(page, area)

  const frames: number[] = []
  const needless: string[] = []
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const area of AREAS) {
      const drawn = await drawnBy(page, async () => void frames.push(await follow(page, area)))
      needless.push(...drawn.needless)
    }
  }
  figure('Frames until the next area is drawn', median(frames), { atMost: 2, digits: 0 })
  figure('Elements of the frame drawn again without a change', needless.length, { atMost: 0, digits: 0 })
})
