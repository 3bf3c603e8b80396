/*
 * Drives the tasks page in a real browser, by mouse and keyboard, against a demo service that is
 * made anew for each test. Tests reach into the service in three ways: they edit its data as if
 * someone else had, hold or fail requests to freeze a moment in between, and read back the
 * requests that were sent. Where polling matters, only the interval timers are faked, so that
 * advancing 30 seconds sets off the next read while the rest of the page runs in real time.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { at, mouse } from '~/ui/kit/mouse.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'
// Loaded with the test, and not while it waits for it.
import './TasksPage.tsx'

let service: DemoService
// The size is set each time because some tests change it, and what is drawn or read depends on it.
beforeEach(async () => {
  await page.viewport(1280, 800)
  service = createDemoService()
})

const show = (query = '') => renderApp({ client: service.client, path: `/senna/tasks${query}` })
const task = (title: string) => page.getByRole('listitem', { name: title })
/** One without tasks is no list. */
const lane = (name: string) =>
  page.getByRole('list', { name, exact: true }).or(page.getByRole('group', { name, exact: true }))
const DRIFT = 'Moved instances drift across daylight saving'

/** By the edge of a card, where nothing else takes the press. */
async function drag(from: Element, to: Element, down: number) {
  const start = at(from, 0.05)
  await mouse('mousePressed', start)
  // The press has to be taken up as a drag before the pointer moves on.
  await expect.poll(() => from.matches('[data-dragging]')).toBe(true)
  const end = at(to, down)
  // Goes in four steps, the last one exactly on the target, so that the page sees a movement and
  // not a single jump.
  for (const part of [0.1, 0.5, 0.9, 1]) {
    await mouse('mouseMoved', { x: start.x + (end.x - start.x) * part, y: start.y + (end.y - start.y) * part })
  }
  // The announcement shows that the page has settled on a place to drop. Releasing earlier could
  // drop the card nowhere.
  await expect.element(page.getByText(/^(Before|After|Into) /)).toBeInTheDocument()
  await mouse('mouseReleased', end)
}

test('each lane reads its own tasks, as the address filters and sorts them', async () => {
  await show('?status=active&assignee=none&sort=due_at&dir=desc&priority=high')
  await expect.element(lane('To do')).toBeVisible()
  await expect.element(lane('Paused (In progress)')).toBeInTheDocument()
  expect(lane('Backlog').elements()).toEqual([])
  const sent = service.requestsOf('listTasks').map(({ query }) => query)
  // As many requests as different status names means that no lane was read twice.
  expect(sent).toHaveLength(new Set(sent.map(({ status_name }) => status_name)).size)
  // The address and the service use different words: `assignee=none` becomes an empty
  // `assignee_id`, and `sort` and `dir` become `sort_by` and `sort_direction`.
  expect(sent[0]).toEqual({
    assignee_id: '',
    priority: 'high',
    sort_by: 'due_at',
    sort_direction: 'desc',
    status_category: 'started',
    status_name: 'In progress',
    page: '1',
  })
  await page.getByText('Clear filters').click()
  await expect.element(task(DRIFT)).toBeVisible()
  // Clearing takes away assignee and priority, but leaves the status view and the sorting.
  await expect.poll(() => location.search).toBe('?status=active&sort=due_at&dir=desc')
})

test('what is found shows from its beginning, wherever the list was scrolled to', async () => {
  await show()
  await expect.element(task(DRIFT)).toBeVisible()
  const scroller = document.querySelector('main [data-keep-place]')!
  scroller.scrollTo(0, 150)
  await page.getByText('Active', { exact: true }).click()
  await expect.poll(() => location.search).toBe('?status=active')
  expect(scroller.scrollTop).toBe(0)
})

test('beside the open chat a title has the room that it needs', async () => {
  await show()
  const title = page.getByRole('link', { name: 'Reminder wording in English and Vietnamese' })
  await expect.element(title).toBeVisible()
  // As wide as that leaves the page.
  ;(page.getByRole('main').element() as HTMLElement).style.maxWidth = '614px'
  // Text that is cut off has a scroll width greater than its client width, so equal widths mean
  // that the whole title fits.
  expect(title.element().scrollWidth).toBe(title.element().clientWidth)
})

test('a list follows what others do, also into a status that is new', async () => {
  // Timeouts stay real; faking them as well could stall the page or the waiting of the assertions.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  await show()
  await expect.element(lane('In progress').getByRole('listitem', { name: DRIFT })).toBeVisible()
  // Changed behind the page's back, so only the next periodic read can tell it.
  service.data.tasks.find(({ id }) => id === 'eng-1')!.status_id = 'eng-in-review'
  vi.advanceTimersByTime(30_000)
  await expect.element(lane('In review').getByRole('listitem', { name: DRIFT })).toBeVisible()

  const status = service.data.taskStatuses.find(({ id }) => id === 'eng-in-review')!
  // There is no lane for this status yet. The page has to learn of the status as well as of the
  // task in it.
  service.data.taskStatuses.push({ ...status, id: 'eng-on-trial', name: 'On trial' })
  service.data.tasks.find(({ id }) => id === 'eng-1')!.status_id = 'eng-on-trial'
  vi.advanceTimersByTime(30_000)
  await expect.element(lane('On trial').getByRole('listitem', { name: DRIFT })).toBeVisible()
})

test('a task that moves leaves its old lane with the first read of the new one', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  await show()
  await expect.element(lane('In progress').getByRole('listitem', { name: DRIFT })).toBeVisible()
  await expect.element(lane('In review')).toBeVisible()
  service.data.tasks.find(({ id }) => id === 'eng-1')!.status_id = 'eng-in-review'
  // Holds back one read of a lane until the test ends. The task shows up under "In review" all the
  // same, so its old lane has to give it up without waiting for the reads to finish.
  const { arrived, release } = service.faults.hold('listTasks')
  onTestFinished(release)
  vi.advanceTimersByTime(30_000)
  await arrived
  await expect.element(lane('In review').getByRole('listitem', { name: DRIFT })).toBeVisible()
  await expect.element(lane('In progress').getByRole('listitem', { name: DRIFT })).not.toBeInTheDocument()
})

test('a lane is read once it comes near the view, and followed only while it stays there', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  // So narrow that the board's later lanes begin outside the view.
  await page.viewport(480, 800)
  await show('?view=board&status=all')
  await expect.element(task(DRIFT)).toBeInTheDocument()
  const readsOf = (name: string) => service.requestsOf('listTasks').filter(({ query }) => query.status_name === name)
  expect(readsOf('Canceled')).toEqual([])

  page.getByText('Canceled', { exact: true }).element().scrollIntoView()
  await expect.element(lane('Canceled')).toBeVisible()
  const before = readsOf('In progress').length
  vi.advanceTimersByTime(30_000)
  // One read when the lane came near, and one from the interval.
  await expect.poll(() => readsOf('Canceled').length).toBe(2)
  // The first lane has been scrolled away by now, so the same interval must not read it again.
  expect(readsOf('In progress')).toHaveLength(before)
})

test('a card is dragged into another lane, between two others, and stands there before the lanes have been read again', async () => {
  await show('?view=board')
  await expect.element(task('Empty state of the appointment list')).toBeVisible()
  const cards = lane('In review').getByRole('listitem')
  const [first, last] = cards.elements().map((card) => card.ariaLabel)
  // From here on no read of a lane is answered. The order seen after the drop can only come from
  // the page itself.
  service.faults.add('listTasks', { hang: true, times: Infinity })
  await drag(task(DRIFT).element(), task('Empty state of the appointment list').element(), 0.2)
  await expect.poll(() => cards.elements().map((card) => card.ariaLabel)).toEqual([first, DRIFT, last])
  expect(lane('In progress').getByRole('listitem', { name: DRIFT }).elements()).toEqual([])
  // A place is sent as the ids of the two neighbours, not as a number, along with the status of
  // the lane.
  expect(service.requestsOf('reorderTask').map(({ body }) => body)).toEqual([
    { status_id: 'eng-in-review', previous_task_id: 'eng-2', next_task_id: 'pd-4' },
  ])
})

test('a task that is still on its way is moved again, and changed, by who stays with it', async () => {
  await show()
  await expect.element(task(DRIFT)).toBeVisible()
  ;(task(DRIFT).element() as HTMLElement).focus()
  // Keeps the first move under way while the task is moved a second time and given another
  // priority.
  const { arrived, release } = service.faults.hold('reorderTask')
  onTestFinished(release)
  // Space picks the task up and Space puts it down. Waiting for both announcements keeps the keys
  // of one move from running into the next.
  const moveDown = async (keys: string) => {
    await userEvent.keyboard(' ')
    await expect.element(page.getByText(`Moving ${DRIFT}.`)).toBeInTheDocument()
    await userEvent.keyboard(`${keys} `)
    await expect.element(page.getByText('Dropped.')).toBeInTheDocument()
  }
  await moveDown('{ArrowDown}')
  await arrived
  await moveDown('{ArrowDown}{ArrowDown}')
  await userEvent.keyboard('p')
  await expect.element(page.getByRole('option', { name: 'Urgent' })).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}{Enter}')
  release()
  // The picker starts on "Urgent", so one step down chooses "high". The change must arrive once,
  // after the held move is let go.
  await expect.poll(() => service.requestsOf('updateTask').map(({ body }) => body)).toEqual([{ priority: 'high' }])
  await expect.element(task(DRIFT)).toHaveFocus()
  const status_id = 'eng-in-progress'
  // Both moves are sent, in the order in which they were made.
  expect(service.requestsOf('reorderTask').map(({ body }) => body)).toEqual([
    { status_id, previous_task_id: 'care-1', next_task_id: 'eng-4' },
    { status_id, previous_task_id: 'eng-4', next_task_id: 'cal-148' },
  ])
})

test('who writes down one task after the other goes on where they were', async () => {
  await show()
  await expect.element(task(DRIFT)).toBeVisible()
  ;(task(DRIFT).element() as HTMLElement).focus()
  for (const title of ['Call An', 'Call Chi']) {
    // The letter `c` opens the dialog, the title is typed straight after it, and Control with
    // Enter saves. The focus must be back on the task each time, or the next `c` would go
    // elsewhere.
    await userEvent.keyboard(`c${title}{Control>}{Enter}{/Control}`)
    await expect.element(task(DRIFT)).toHaveFocus()
  }
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(task('Lịch đào tạo lễ tân đợt một')).toHaveFocus()
  const created = service.requestsOf('createTask').map(({ body }) => (body as { title: string }).title)
  expect(created).toEqual(['Call An', 'Call Chi'])
})

test('a task lands where it was brought to, though others take away tasks meanwhile', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  await show()
  await expect.element(task(DRIFT)).toBeVisible()
  ;(task(DRIFT).element() as HTMLElement).focus()
  await userEvent.keyboard(' {ArrowDown}')
  await expect.element(page.getByText('After Lịch đào tạo lễ tân đợt một.')).toBeInTheDocument()
  // The button's text holds the number of tasks, so a change in it shows that the periodic read
  // has arrived.
  const header = page.getByRole('button', { name: /^In progress/ })
  const before = header.element().textContent
  // This task stands above the one being moved. A place remembered as a bare index would now point
  // one row too far.
  service.data.tasks = service.data.tasks.filter(({ id }) => id !== 'pd-1')
  vi.advanceTimersByTime(30_000)
  await expect.element(header).not.toHaveTextContent(before)
  await userEvent.keyboard('{ArrowDown} ')
  await expect.element(task('Reminder wording in English and Vietnamese')).not.toBeInTheDocument()
  // The second step still lands right behind `eng-4`, counted from where the task was before the
  // removal.
  await expect
    .poll(() => service.requestsOf('reorderTask')[0]?.body)
    .toEqual({ status_id: 'eng-in-progress', previous_task_id: 'eng-4', next_task_id: 'cal-148' })
})

test('without leaving the keyboard tasks are gone through, changed and opened', async () => {
  const { router } = await show()
  await expect.element(task(DRIFT)).toBeVisible()
  // With nothing focused the first press reaches the first task, and the second press the one
  // below.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}')
  await expect.element(task(DRIFT)).toHaveFocus()
  // Tab passes over the remaining tasks and the controls in the row, and goes straight to the next
  // lane's header.
  await userEvent.tab()
  await expect.element(page.getByRole('button', { name: /In review/ })).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(lane('In review').getByRole('listitem').first()).toHaveFocus()
  task(DRIFT).element().focus()
  // The controls of a row are reached by the right arrow, and Shift with Tab leads back to the
  // row.
  await userEvent.keyboard('{ArrowRight}')
  await expect.element(task(DRIFT).getByRole('combobox', { name: 'Set priority' })).toHaveFocus()
  await userEvent.tab({ shift: true })
  await expect.element(task(DRIFT)).toHaveFocus()

  await userEvent.keyboard('p')
  await expect.element(page.getByRole('option', { name: 'Urgent' })).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}{Enter}')
  await expect.poll(() => service.data.tasks.find(({ id }) => id === 'eng-1')!.priority).toBe('high')

  await userEvent.keyboard('a')
  await expect.element(page.getByRole('combobox', { name: 'Search members' })).toHaveFocus()
  await userEvent.keyboard('aisha')
  // Enter takes the highlighted option, so the search must have settled on one before it is
  // pressed.
  await expect.element(page.getByRole('option', { name: /Aisha/ })).toHaveAttribute('data-highlighted')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => service.data.tasks.find(({ id }) => id === 'eng-1')!.assignee_id).toBe('aisha')

  // Opens the other two pickers and leaves them by Escape, which must change nothing and return
  // the focus to the task.
  for (const letter of ['s', 'd']) {
    await userEvent.keyboard(letter)
    await expect.element(task(DRIFT)).not.toHaveFocus()
    await userEvent.keyboard('{Escape}')
    await expect.element(task(DRIFT)).toHaveFocus()
  }
  // Where a picker was left by mouse, a letter neither chooses a member nor a status.
  for (const name of ['Assign', 'Set status']) {
    task(DRIFT).getByRole('combobox', { name }).element().focus()
    await userEvent.keyboard('t')
  }
  task(DRIFT).element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => router.state.location.pathname).toBe('/senna/tasks/eng-1')
  // Only the priority and the assignee were changed. One more update would mean that a stray
  // letter or an Escape had saved something.
  expect(service.requestsOf('updateTask')).toHaveLength(2)
})

test('a task whose picker is open moves to its new lane once that is closed', async () => {
  await show()
  await expect.element(task(DRIFT)).toBeVisible()
  ;(task(DRIFT).element() as HTMLElement).focus()
  // The new status stays unsaved until `release`, which leaves time to open a second picker on the
  // same row.
  const { arrived, release } = service.faults.hold('updateTask')
  onTestFinished(release)
  await userEvent.keyboard('s')
  await page.getByRole('option', { name: 'In review' }).click()
  await arrived
  await userEvent.keyboard('p')
  await expect.element(page.getByRole('option', { name: 'Urgent' })).toHaveFocus()
  const reads = service.requestsOf('listTasks').length
  release()
  // More than one further read shows that the lanes have been read again while the picker is still
  // open. Moving the row at that moment would take the picker away from under the user.
  await expect.poll(() => service.requestsOf('listTasks').length).toBeGreaterThan(reads + 1)
  await userEvent.keyboard('{ArrowDown}{Enter}')
  // Choosing closes the picker. Only now is the row looked for in its new lane, and it must still
  // have the focus.
  await expect.element(lane('In review').getByRole('listitem', { name: DRIFT })).toHaveFocus()
  await expect.poll(() => service.data.tasks.find(({ id }) => id === 'eng-1')!.priority).toBe('high')
})

test('a task that leaves its lane keeps the focus, also while its new lane is still being read', async () => {
  await show()
  await expect.element(task(DRIFT)).toBeVisible()
  ;(task(DRIFT).element() as HTMLElement).focus()
  const header = page.getByRole('button', { name: /^In progress/ })
  // The header runs name and number together: "In progress7" gives 7, and the test later waits for
  // "In progress6".
  const [count] = /\d+/.exec(header.element().textContent)!
  await userEvent.keyboard('s')
  // Each hold catches one read, in the order in which they were set up: first that of the lane
  // being left, then that of the lane being entered.
  const left = service.faults.hold('listTasks')
  const entered = service.faults.hold('listTasks')
  onTestFinished(entered.release)
  await page.getByRole('option', { name: 'In review' }).click()
  await entered.arrived
  left.release()
  await expect.element(header).toHaveTextContent(`In progress${Number(count) - 1}`)
  // The old lane already counts one task less, yet the row stays there, because the new lane has
  // nothing to show so far. Removing it now would drop the focus.
  await expect.element(lane('In progress').getByRole('listitem', { name: DRIFT })).toHaveFocus()
  entered.release()
  await expect.element(lane('In review').getByRole('listitem', { name: DRIFT })).toHaveFocus()
})

test('when a task leaves the page no letter changes another one, and the arrow keys go on at its place', async () => {
  await show('?status=active')
  await expect.element(task(DRIFT)).toBeVisible()
  // Done lies outside the active statuses, so the task vanishes from this page altogether and
  // isn't just moved to another lane.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}s')
  await page.getByRole('option', { name: 'Done' }).click()
  await expect.element(task(DRIFT)).not.toBeInTheDocument()
  // The focus falls to the lane and not to a neighbouring task, so that letters typed on have no
  // task to act upon.
  await expect.element(lane('In progress')).toHaveFocus()
  await userEvent.keyboard('p3')
  expect(page.getByRole('option').elements()).toEqual([])
  // The lane remembers the gap: up leads to the task before it, and down from there to the one
  // that came after.
  await userEvent.keyboard('{ArrowUp}')
  await expect.element(task('Reminder wording in English and Vietnamese')).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(task('Lịch đào tạo lễ tân đợt một')).toHaveFocus()

  await userEvent.keyboard('{Enter}')
  const title = page.getByRole('textbox', { name: 'Task title' })
  await expect.element(title).toBeVisible()
  await page.getByRole('combobox', { name: 'Set status' }).first().click()
  await page.getByRole('option', { name: 'Done' }).click()
  await expect.poll(() => service.data.tasks.find(({ id }) => id === 'care-1')!.status_id).toMatch(/done/)
  // The task that was opened is gone from the list as well, so there is no row to return to. The
  // lane takes the focus again, and the down arrow goes to the task that now stands at that place.
  history.back()
  await expect.element(lane('In progress')).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(task('Import patients from CSV')).toHaveFocus()
})

test('who may not change a task reaches it by keyboard, but can neither edit nor move it', async () => {
  // Replaces the service from `beforeEach`. This has to happen before `show`, which takes its
  // client from the variable when it is called.
  service = createDemoService({ user: 'aisha' })
  await show()
  await expect.element(task(DRIFT)).toBeVisible()
  ;(task(DRIFT).element() as HTMLElement).focus()
  // Tries both ways at once: `s` would open the status picker, and the space would pick the task
  // up.
  await userEvent.keyboard('s ')
  expect(page.getByRole('option').elements()).toEqual([])
  expect(document.querySelector('[data-dragging]')).toBeNull()
  await expect.element(task(DRIFT).getByRole('combobox', { name: 'Set status' })).toBeDisabled()
})

test('of many tasks only those in view are drawn, and the way back leads to the one that was opened', async () => {
  // The copies differ only in id, number and title, so they share the lane of the original. They
  // are added before the page opens, to be part of its first read.
  const template = service.data.tasks.find(({ id }) => id === 'eng-1')!
  for (let index = 0; index < 100; index += 1) {
    service.data.tasks.push({ ...template, id: `many-${index}`, number: 1000 + index, title: `Many ${index}` })
  }
  await show('?team=eng&task_status=started:In+progress')
  for (let next = 2; next <= 5; next += 1) {
    await page.getByRole('button', { name: 'Load more' }).click()
    // Waits for each page to be requested before the next click, as otherwise two clicks could
    // fall into the same load.
    await expect.poll(() => service.requestsOf('listTasks').at(-1)!.query.page).toBe(String(next))
  }
  await userEvent.keyboard('{End}')
  await expect.element(task('Many 90')).toBeVisible()
  // Far more rows than this are loaded by now; the rest exist only as room to scroll.
  expect(document.querySelectorAll('[data-task]').length).toBeLessThan(45)

  ;(task('Many 90').element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('textbox', { name: 'Task title' })).toHaveValue('Many 90')
  history.back()
  // The row wasn't drawn at the top of the list, so going back has to load and scroll far enough
  // before it can be focused.
  await expect.element(task('Many 90')).toHaveFocus()
  await expect.element(task('Many 90')).toBeInViewport()
})

test('the way up from a task leads to its place in the list', async () => {
  await show()
  await expect.element(task(DRIFT)).toBeVisible()
  ;(task(DRIFT).element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('textbox', { name: 'Task title' })).toHaveValue(DRIFT)
  ;(page.getByRole('main').getByRole('link', { name: 'Tasks' }).element() as HTMLElement).focus()
  // Here a link is followed instead of the browser's history, and still the list must come back to
  // the same task.
  await userEvent.keyboard('{Enter}')
  await expect.element(task(DRIFT)).toHaveFocus()
})

test('a task that is changed stays in view when its sorted list takes it elsewhere', async () => {
  // Low enough that the twelve added tasks can't all be in view together with the changed one.
  await page.viewport(1280, 400)
  const template = service.data.tasks.find(({ id }) => id === 'eng-1')!
  for (let index = 0; index < 12; index += 1) {
    const other = { id: `other-${index}`, number: 1000 + index, title: `Other ${index}`, priority: 'low' as const }
    service.data.tasks.push({ ...template, ...other })
  }
  await show('?sort=priority&dir=asc&team=eng&task_status=started:In+progress')
  await expect.element(task(DRIFT)).toBeVisible()
  ;(task(DRIFT).element() as HTMLElement).focus()
  await userEvent.keyboard('p')
  await expect.element(page.getByRole('option', { name: 'Urgent' })).toHaveFocus()
  // End goes to the last priority in the picker, which sends the task down the ascending order.
  await userEvent.keyboard('{End}{Enter}')
  // Seeing the last added task shows that the list has been re-sorted and has scrolled along with
  // the row that holds the focus.
  await expect.element(task('Other 11')).toBeInViewport()
  await expect.element(task(DRIFT)).toBeInViewport()
  await expect.element(task(DRIFT)).toHaveFocus()
})
