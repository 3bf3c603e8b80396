/*
 * Measures moving about the workspace: the frames until another area is drawn, the elements drawn
 * again without a change, and whether a record opened from a list shows its name before the
 * service answers. In the first test follow clicks a link inside the page and counts frames there,
 * while drawnBy watches the same move for needless drawing. The second test makes the service hang
 * between the click on a record and the check of its field, and lets it answer again for the next
 * area.
 */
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
    // The count ends when the title differs from this one, so following the link of the area
    // already shown would never resolve. Going round AREAS avoids that, as Recordings comes after
    // Tasks.
    const before = title()
    return new Promise<number>((drawn) => {
      let frames = 0
      const count = () => {
        frames += 1
        // What stands in the document now is what this frame shows.
        if (title() === before) requestAnimationFrame(count)
        else drawn(frames)
      }
      // Clicking within a frame callback fixes the starting point: a title that has changed by the
      // very next frame gives 1, and one frame later gives 2.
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
  // This unmeasured pass visits each area once, so that loading its code doesn't slow the rounds
  // below.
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

/** The areas, each with the field that shows a record's name on its page. */
const NAMES = { Projects: 'Project name', Contacts: 'Contact name', Companies: 'Company name' }

test('records opened from a list while the service answers nothing', async () => {
  const client = await startClient()
  const page = await client.signIn()
  const main = page.getByRole('main')
  const waiting: string[] = []
  for (const [area, field] of Object.entries(NAMES)) {
    await page.getByRole('link', { name: area, exact: true }).click()
    const record = main.getByRole('row').getByRole('link').first()
    await record.waitFor()
    // The hang begins once the row is there, since the list needs answers of its own.
    const answerAgain = client.service.faults.add('/api', { hang: true, times: Infinity })
    await record.click()
    // A field that doesn't appear in time notes its area instead of ending the test, so the
    // remaining areas are still tried.
    await main
      .getByLabel(field)
      .waitFor({ timeout: 20_000 })
      .catch(() => waiting.push(area))
    answerAgain()
  }
  figure('Records of a list that show only after an answer', waiting.length, { atMost: 0, digits: 0 })
})
