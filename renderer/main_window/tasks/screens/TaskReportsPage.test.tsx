/*
 * Runs the reports page in a browser against a demo service and checks it from the outside: what
 * the cards show, and what the service was asked. Each test gets a fresh service, opens the page
 * by its address through `show`, and finds a card by its region name. Expected numbers are counted
 * from the tasks themselves, read page by page through the API.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { subMonths, startOfDay } from 'date-fns'
import { api, type OperationId, type Task } from '~/api/index.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'

/**
 * The order matters: `lastQueries` keeps it, and a test reads the breakdown's query at index 0.
 */
const REPORTS = [
  'queryTaskBreakdown',
  'queryTaskTimeSeries',
  'queryTaskDuePerformance',
  'queryTaskLifecycleMetrics',
] satisfies OperationId[]

let service: DemoService
beforeEach(async () => {
  await page.viewport(1280, 1000)
  service = createDemoService()
})

const card = (name: string) => page.getByRole('region', { name, exact: true })
const show = (query = '') => renderApp({ client: service.client, path: `/senna/reports/tasks${query}` })
/**
 * An entry stays undefined until its report has been requested, so tests poll before they look
 * inside.
 */
const lastQueries = () => REPORTS.map((id) => service.requestsOf(id).at(-1)?.query)

/**
 * Asks for pages of 100 until the service says that there is no next one, so the count doesn't
 * depend on how many tasks the demo data holds.
 */
async function allTasks(): Promise<Task[]> {
  const tasks: Task[] = []
  for (let number = 1; ; number++) {
    const query = { page: number, page_size: 100 }
    const { data } = await api.listTasks({ client: service.clientOf('linh'), path: { workspace_id: 'senna' }, query })
    tasks.push(...data!.items)
    if (!data!.has_next) return tasks
  }
}

test('the breakdown agrees with the tasks counted by hand, and no group is its own segment', async () => {
  // Has to match the range that the page starts with. The comparison below is one of text, which
  // orders ISO timestamps by time as long as both have the same form.
  const from = startOfDay(subMonths(new Date(), 6)).toISOString()
  const tasks = (await allTasks()).filter(({ created_at }) => created_at >= from)
  const cellsOf = async (row: string) => {
    const cells = card('Task breakdown')
      .getByRole('row', { name: new RegExp(`^${row}`) })
      .getByRole('cell')
    // `elements()` takes what is there at once and doesn't retry, so the row has to be awaited
    // first.
    await expect.element(cells.first()).toBeVisible()
    return cells.elements().map(({ textContent }) => textContent)
  }
  const counted = (matches: (task: Task) => boolean) => String(tasks.filter(matches).length)

  await show()
  expect((await cellsOf('Total')).at(-1)).toBe(counted(() => true))
  expect((await cellsOf('Completed')).at(-1)).toBe(counted(({ status }) => status.category === 'completed'))
  // The cell at index 1 belongs to the urgent tasks: the breakdown starts out segmented by
  // priority.
  expect((await cellsOf('Total'))[1]).toBe(counted(({ priority }) => priority === 'urgent'))

  const groupBy = card('Task breakdown').getByRole('combobox', { name: 'Group by' })
  await groupBy.click()
  // With no team chosen, the plain status is not offered. The exact name keeps "Status category"
  // from matching.
  await expect.element(page.getByRole('option', { name: 'Status', exact: true })).not.toBeInTheDocument()
  await page.getByRole('option', { name: 'Priority' }).click()
  // Priority was the segment until now. Once it becomes the group, the segment has to give way to
  // another field.
  await expect
    .element(card('Task breakdown').getByRole('combobox', { name: 'Segment by' }))
    .toHaveTextContent('Status category')
})

test('the filters in the address hold for every card, unassigned tasks too', async () => {
  // An empty `assignee_id` means unassigned and must reach the service as empty text; leaving it
  // out would ask for tasks of any assignee.
  const { router } = await show('?team_id=eng&assignee_id=')
  await expect.poll(() => lastQueries().every(Boolean)).toBe(true)
  for (const query of lastQueries()) expect(query).toMatchObject({ team_id: 'eng', assignee_id: '' })
  await expect.element(page.getByRole('combobox', { name: 'Any assignee' })).toHaveTextContent('Unassigned')
  await expect.element(card('Task breakdown').getByRole('combobox', { name: 'Group by' })).toHaveTextContent('Status')

  await page.getByRole('combobox', { name: 'Any team' }).click()
  await page.getByRole('option', { name: 'Any team' }).click()
  await expect.poll(() => router.state.location.searchStr).toBe('?assignee_id=')
  // Checks for the key itself, since a cleared team must be left out of the query, not sent empty.
  await expect.poll(() => lastQueries().every((query) => !('team_id' in query!))).toBe(true)
  // Without the team the breakdown goes by status category.
  expect(lastQueries()[0]).toMatchObject({ group_by: 'status_category' })
})

test('a report that can’t be read says so, and the others stand', async () => {
  // Up to nine requests fail, so a few repeats of the read would not bring the card back.
  service.faults.add('queryTaskTimeSeries', { error: { status: 400 }, times: 9 })
  await show()
  await expect.element(card('Cumulative flow diagram').getByText("Couldn't load data")).toBeVisible()
  await expect.element(card('On-time performance').getByText('No due date')).toBeVisible()
})

test('a point tells of its task once the pointer rests, and a click or Enter opens it', async () => {
  const { router } = await show()
  const chart = card('Cycle time / lead time').getByRole('application', { name: 'Cycle time' })
  await expect.element(chart).toBeVisible()
  const points = chart.element().querySelector('path[stroke-linecap=round]')!.getAttribute('d')!
  // The points share one path, each a move followed by a line of no length. The pattern is tied to
  // the end, so it finds the last one: "M10 20h0M30 40h0" gives x 30 and y 40.
  const [x, y] = /M(\S+) (\S+)h0$/.exec(points)!.slice(1).map(Number) as [number, number]
  const { left, top, width } = chart.element().getBoundingClientRect()
  let rests = 0
  // Sweeps the pointer across the chart in 100 steps, at the height of the chosen point, pausing
  // about 10 ms at each.
  for (let step = 0; step < 100; step++) {
    const moved = performance.now()
    const place = { clientX: left + (width * step) / 100, clientY: top + y, bubbles: true }
    chart.element().dispatchEvent(new MouseEvent('mousemove', place))
    await new Promise((resolve) => setTimeout(resolve, 10))
    // When the machine is busy, the pointer may stand still.
    if (performance.now() - moved > 100) rests++
  }
  // A moving pointer may cause five reads at most, plus one for each step slow enough to count as
  // a rest.
  expect(service.requestsOf('fetchTask').length).toBeLessThan(6 + rests)

  await chart.hover({ position: { x, y } })
  await expect.element(card('Cycle time / lead time').getByText('Completed in')).toBeVisible()
  // The chart doesn't tell the test which task a point stands for, so the id comes from the read
  // that the hover caused. The click must then open that same task.
  const { task_id } = service.requestsOf('fetchTask').at(-1)!.path
  await chart.click({ position: { x, y } })
  await expect.poll(() => router.state.location.pathname).toBe(`/senna/tasks/${task_id}`)

  await router.navigate({ href: '/senna/reports/tasks' })
  await expect.element(chart).toBeVisible()
  ;(chart.element() as HTMLElement).focus()
  await userEvent.keyboard('{ArrowRight}')
  await expect.element(card('Cycle time / lead time').getByText('Completed in')).toBeVisible()
  await userEvent.keyboard('{Enter}')
  // Which point the arrow key reaches is left open; here it is enough that a task opens.
  await expect.poll(() => router.state.location.pathname).toMatch('/senna/tasks/')
})
