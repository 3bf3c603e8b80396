/*
 * Measures a workspace of 300 projects as a table and as a timeline: how many rows exist, how many
 * are drawn again by a change, a pointer move or a drag, and how many elements the days take. The
 * projects replace the workspace's own before sign-in. Both views rely on drawnRows, which counts
 * and then empties the page's set drawnElements. A call whose result is unused therefore serves as
 * a reset just before the measured step.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { ServiceData } from '~/service/data.ts'
import { createProjectRow } from '~/service/rows.ts'
import { startClient } from '../harness/index.ts'
import { watchDrawing } from '../harness/watchDrawing.ts'
import { figure } from './figure.ts'

const PROJECTS = 300
const SPAN = 780
const TABLE_ROW = '[role=row][data-index]'
/**
 * Matches the element that has a move part as its grandchild, which is the same row that the label
 * count reaches by going up two parents.
 */
const TIMELINE_ROW = ':has(> * > [data-part=move])'

function fillProjects(data: ServiceData): void {
  const day = (offset: number) => new Date(Date.now() + offset * 86_400_000).toISOString()
  // 97 and 780 share no factor, so the 300 starts fall on different days between -390 and 389.
  // Project 1 starts at 97 - 390 = -293 and ends at -263; project 9 wraps round, as 873 % 780 =
  // 93, and starts at -297.
  const projects = Array.from({ length: PROJECTS }, (_, index) =>
    createProjectRow({
      id: `many-${index}`,
      workspace_id: 'senna',
      name: `Project ${index} of many`,
      status_id: 'senna-in-progress',
      team_ids: ['pd', 'eng'],
      lead_id: ['linh', 'marcus', 'aisha', 'bao'][index % 4],
      start_date: day(((index * 97) % SPAN) - SPAN / 2),
      end_date: day(((index * 97) % SPAN) - SPAN / 2 + 30),
    }),
  )
  data.projects = data.projects.filter(({ workspace_id }) => workspace_id !== 'senna').concat(projects)
}

/** Rows of which React has drawn something since it was last asked. */
const drawnRows = (page: Page, row: string) =>
  page.evaluate((selector) => {
    // The search starts at the parent, so drawing the row element itself doesn't count, while
    // anything drawn within it does. Several elements of one row count once.
    const rows = new Set([...drawnElements].map((element) => element.parentElement?.closest(selector)).filter(Boolean))
    drawnElements.clear()
    return rows.size
  }, row)

test('300 projects', async () => {
  const client = await startClient()
  fillProjects(client.service.data)
  const page = await client.signIn()
  await watchDrawing(page)
  await page.getByRole('link', { name: 'Projects', exact: true }).click()
  const rows = page.getByRole('row')
  // Counting on 20 projects a page, this clicks 14 times, for 20 shown up to 280, which brings the
  // list to 300.
  for (let shown = 20; shown < PROJECTS; shown += 20) {
    await page.getByRole('button', { name: 'Load more' }).click()
    await page.waitForLoadState('networkidle')
  }
  figure('Rows drawn of 300 projects', await rows.count(), { atMost: 50, digits: 0 })

  await rows.getByRole('combobox', { name: 'Set priority' }).last().click()
  await page.getByRole('option', { name: 'Low' }).waitFor()
  // Opening the menu may draw in the table too. This reset leaves just the effect of the choice to
  // be counted.
  await drawnRows(page, TABLE_ROW)
  await page.getByRole('option', { name: 'Low' }).click()
  await page.waitForLoadState('networkidle')
  figure('Projects drawn again when one changes', await drawnRows(page, TABLE_ROW), { atMost: 1, digits: 0 })

  await page.getByRole('button', { name: 'Timeline view' }).click()
  const bar = page.locator('[data-part=move]').first()
  await bar.waitFor()
  // All elements inside the rows' container are subtracted from those of the element around it.
  // What remains is the container itself and everything beside it, however many rows there are.
  const labels = await page.evaluate(() => {
    const row = document.querySelector('[data-part=move]')!.parentElement!.parentElement!
    const content = row.parentElement!.parentElement!
    return content.querySelectorAll('*').length - row.parentElement!.querySelectorAll('*').length
  })
  figure('Elements for the days of a timeline of 300 projects', labels, { atMost: 400, digits: 0 })

  // Others lie under their cards, or beyond what is visible.
  const [x, y] = await page.evaluate(() => {
    // A bar serves when the topmost element at its centre is the bar itself. A point outside the
    // window gives null and one under a card gives the card, and both are passed over.
    for (const part of document.querySelectorAll('[data-part=move]')) {
      const { left, width, top, height } = part.getBoundingClientRect()
      const place = [left + width / 2, top + height / 2] as const
      if (document.elementFromPoint(...place) === part) return place
    }
    throw new Error('No bar is in view')
  })
  await page.mouse.move(x, y)
  await drawnRows(page, TIMELINE_ROW)
  await page.mouse.move(x + 5, y)
  figure('Rows drawn again when the pointer moves', await drawnRows(page, TIMELINE_ROW), { atMost: 0, digits: 0 })
  await page.mouse.down()
  await drawnRows(page, TIMELINE_ROW)
  await page.mouse.move(x + 40, y)
  const dragged = await drawnRows(page, TIMELINE_ROW)
  // A drag that never took hold would draw 0 rows and still keep within the limit below, so it has
  // to fail here.
  expect(dragged).toBeGreaterThan(0)
  figure('Rows drawn again when a bar is dragged by a day', dragged, { atMost: 1, digits: 0 })
  await page.mouse.up()
})
