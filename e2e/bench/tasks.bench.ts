/*
 * Measures a list of 10,000 tasks: how many rows stand in the document after several pages are
 * loaded, and how many tasks are drawn again when the priority of one changes. The statuses and
 * tasks are replaced in the service's data before sign-in, so that the client never sees the
 * former ones. The set drawnElements in the page is emptied once the menu is open, and drawnTasks
 * reads it after the choice has settled.
 */
import type { Page } from 'playwright-core'
import { test } from 'vitest'
import type { ServiceData } from '~/service/data.ts'
import { createTaskRow } from '~/service/rows.ts'
import { startClient } from '../harness/index.ts'
import { watchDrawing } from '../harness/watchDrawing.ts'
import { figure } from './figure.ts'

const TASKS = 10_000
const LANES = 15

/** One team has more statuses than the others, and far more tasks. */
function fillLanes(data: ServiceData): void {
  // Each lane copies an existing status and gets its own id, name and position. The copying must
  // come before the filter below, which removes the status copied from.
  const statuses = Array.from({ length: LANES }, (_, position) => ({
    ...data.taskStatuses.find(({ id }) => id === 'eng-in-progress')!,
    id: `eng-lane-${position}`,
    name: `Lane ${position}`,
    position,
  }))
  data.taskStatuses = data.taskStatuses.filter(({ workspace_id }) => workspace_id !== 'senna').concat(statuses)
  // Task 7 goes to lane 7 with priority medium, assignee bao, project portal and estimate 3. Every
  // fourth task has no assignee, so linh at index 0 is never picked. As 15 is a multiple of 5, all
  // tasks of a lane share one priority.
  const tasks = Array.from({ length: TASKS }, (_, index) =>
    createTaskRow({
      id: `many-${index}`,
      workspace_id: 'senna',
      team_id: 'eng',
      number: 1000 + index,
      title: `Task ${index} of many, with a title of the usual length`,
      status_id: `eng-lane-${index % LANES}`,
      priority: (['urgent', 'high', 'medium', 'low', 'none'] as const)[index % 5],
      assignee_id: index % 4 ? ['linh', 'marcus', 'aisha', 'bao'][index % 4] : null,
      project_id: index % 3 ? 'portal' : null,
      estimate: index % 2 ? 3 : null,
    }),
  )
  data.tasks = data.tasks.filter(({ workspace_id }) => workspace_id !== 'senna').concat(tasks)
}

/** Tasks of which React has drawn more than the frame. */
const drawnTasks = (page: Page) =>
  page.evaluate(() => {
    // Starting at the parent leaves out a task's outer element, and the set counts a task once
    // however much of it was drawn.
    const inner = [...drawnElements].map((element) => element.parentElement?.closest('[data-task]'))
    return new Set(inner.filter(Boolean)).size
  })

test('a list of 10,000 tasks', async () => {
  const client = await startClient()
  fillLanes(client.service.data)
  const page = await client.signIn()
  await watchDrawing(page)
  await page.getByRole('link', { name: 'Tasks', exact: true }).click()
  const priority = page.getByRole('listitem').getByRole('combobox', { name: 'Set priority' }).first()
  await priority.waitFor()
  // Five further pages are loaded, one at a time, always with the first button on the page.
  for (let pages = 1; pages <= 5; pages += 1) {
    await page.getByRole('button', { name: 'Load more' }).first().click()
    await page.waitForLoadState('networkidle')
  }
  figure('Rows drawn of 400 loaded tasks', await page.locator('[data-task]').count(), { atMost: 60, digits: 0 })

  await priority.click()
  await page.getByRole('option', { name: 'Low' }).waitFor()
  await page.evaluate(() => drawnElements.clear())
  await page.getByRole('option', { name: 'Low' }).click()
  await page.waitForLoadState('networkidle')
  figure('Tasks drawn again when one changes', await drawnTasks(page), { atMost: 1, digits: 0 })
})
