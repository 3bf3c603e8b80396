/*
 * Runs the project screens in a real browser against a demo service held in memory, from the
 * address to the stored data. Each test makes its own service, so none sees another's changes.
 * They work the page by role and name, then check what is shown, where the router stands, or what
 * the service holds or was asked. Requests are held, made to hang or robbed of their answer
 * through `service.faults`, to look at the moments in between. Locators are looked up anew at each
 * use, so they survive a redraw.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { TaskRelation } from '~/api/index.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService } from '../../testService.ts'

// The first load of a screen compiles it with the frame around it, which isn't the time of any test.
beforeAll(async () => {
  // This service is separate from those of the tests, so the warm-up leaves no data behind.
  await renderApp({ client: createDemoService().client, path: '/senna/projects?member=bao' })
  // A minute is allowed here so that the tests themselves can keep to short waits.
  await vi.waitUntil(() => row('Calendar sync').elements().length > 0, 60_000)
})
// Set again before each test, because some shrink the window. At this width the table shows all of
// its columns.
beforeEach(() => page.viewport(1600, 900))

const row = (name: string) => page.getByRole('row', { name })

// Checks both directions between address and list: the filters are read from the address at the
// start, and each click on a header is written back to it.
test('an address brings back what was listed, and the headers sort it', async () => {
  const service = createDemoService()
  const { router } = await renderApp({ client: service.client, path: '/senna/projects?status=completed&member=aisha' })
  await expect.element(row('Self-serve onboarding')).toBeVisible()
  // Checked only after a matching row is visible, as a list still loading would lack this project
  // too.
  expect(row('Patient portal 2.0').elements()).toEqual([])
  await page.getByRole('button', { name: 'Clear filters' }).click()
  await page.getByRole('tab', { name: 'All' }).click()
  await expect.element(row('Patient portal 2.0')).toBeVisible()

  const priority = page.getByRole('columnheader', { name: 'Priority' })
  // Three clicks on one header run the whole cycle. The last leaves the search part of the address
  // empty, not with empty parameters in it.
  for (const [sorted, address] of [
    ['ascending', '?sort=priority&dir=asc'],
    ['descending', '?sort=priority&dir=desc'],
    ['none', ''],
  ] as const) {
    await priority.getByRole('button').click()
    await expect.element(priority).toHaveAttribute('aria-sort', sorted)
    await expect.poll(() => router.state.location.searchStr).toBe(address)
  }
})

// The update is held from before the choice until the end, so what the row shows in between can't
// come from the service's answer.
test('a field is changed in its row', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/projects?member=bao' })
  const { release } = service.faults.hold('updateProject')
  await row('Calendar sync').getByRole('combobox', { name: 'Set priority' }).click()
  await page.getByRole('option', { name: 'Urgent' }).click()
  // Shows the new value while the update is still held.
  const priority = row('Calendar sync').getByRole('combobox', { name: 'Set priority' })
  await expect.element(priority).toHaveTextContent('Urgent')
  // It isn't chosen once more by who goes on.
  await expect.element(priority).toHaveFocus()
  // One step down and one back up lands on the row itself rather than in the priority field, so
  // the arrows moved between rows and didn't reopen the choice.
  await userEvent.keyboard('{ArrowDown}{ArrowUp}')
  await expect.element(row('Calendar sync')).toHaveFocus()
  release()
  // Looked for in the service's data, since the page has shown the new value all along.
  await expect.poll(() => service.data.projects.find(({ id }) => id === 'sync')?.priority).toBe('urgent')
})

// The list has to open without the deleted project being fetched, and its page must not remain in
// the history.
test('a deleted project is left for the list without being asked for again', async () => {
  const service = createDemoService()
  // Starts on another page, so that there is an entry before the project to go back to.
  const { router } = await renderApp({ client: service.client, path: '/senna/contacts' })
  await router.navigate({ href: '/senna/projects/sync' })
  await page.getByRole('button', { name: 'More options for Calendar sync' }).click()
  await page.getByRole('menuitem', { name: 'Delete project' }).click()
  // Emptied after the page and its menu have loaded; what is recorded from here on follows from
  // the deletion.
  service.requests.length = 0
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/projects')
  await expect.element(row('Patient portal 2.0')).toBeVisible()
  expect(service.requestsOf('fetchProject')).toEqual([])
  // The way back leads past it.
  router.history.back()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/contacts')
})

// Goes through the dialog with the keyboard wherever focus allows, so it also checks that the name
// field has the focus from the start.
test('a new project needs a name and a team, and opens once it exists', async () => {
  const service = createDemoService()
  const { router, events } = await renderApp({ client: service.client, path: '/senna/projects' })
  await page.getByRole('button', { name: 'New project' }).click()
  const dialog = page.getByRole('dialog', { name: 'New project' })
  await expect.element(dialog.getByPlaceholder('Project name')).toHaveFocus()
  // Disabled at first, while the name is still empty.
  await expect.element(dialog.getByRole('button', { name: 'Create project' })).toBeDisabled()
  // The spaces around the name are there on purpose: the project is expected without them.
  await userEvent.keyboard('  Waiting room screen ')
  await dialog.getByRole('textbox', { name: 'Description' }).click()
  // Submitted before the editor has told of the last key.
  await userEvent.keyboard('Shows **who** is next')
  // The project is stored but its answer is lost, and the page must open on it all the same.
  service.faults.add('createProject', { loseAnswer: true })
  await dialog.getByRole('button', { name: 'Create project' }).click()
  await expect.element(page.getByRole('textbox', { name: 'Project name' })).toHaveValue('Waiting room screen')
  // The service appends, so the newest project is the last one.
  const created = service.data.projects.at(-1)!
  // No team was picked in the dialog, so `pd` is the one it had filled in by itself.
  expect(created).toMatchObject({ name: 'Waiting room screen', status_id: 'senna-planned', team_ids: ['pd'] })
  // The end of the text is what would be missing if the last keys hadn't reached the form.
  expect(created.description).toContain('is next')
  await expect.poll(() => router.state.location.pathname).toBe(`/senna/projects/${created.id}`)
  expect(events).toContainEqual(['capture', 'project:compose_open', {}])
})

// Holding the statuses puts a gap between pressing Enter and the creation, and the typing that
// follows falls into it.
test('a new project is created as it was when Enter was pressed, though the statuses are still being read', async () => {
  const service = createDemoService()
  const { release } = service.faults.hold('listProjectStatuses')
  await renderApp({ client: service.client, path: '/senna/projects' })
  await page.getByRole('button', { name: 'New project' }).click()
  await expect.element(page.getByPlaceholder('Project name')).toHaveFocus()
  await userEvent.keyboard('Quick hands{Enter}')
  // These keys come after the submit and aren't meant for the project.
  await userEvent.keyboard(' type on')
  release()
  await expect.element(page.getByRole('heading', { name: 'Quick hands' })).toBeVisible()
})

// Takes the last of the workspace's projects, one that a first page of the list might not include,
// and expects its name in the new task's dialog nonetheless.
test('a new task names its project, however far down the list that stands', async () => {
  const service = createDemoService()
  const { id, name } = service.data.projects.findLast(({ workspace_id }) => workspace_id === 'senna')!
  await renderApp({ client: service.client, path: `/senna/projects/${id}/tasks` })
  await page.getByRole('button', { name: 'New task' }).first().click()
  const project = page.getByRole('dialog', { name: 'New task' }).getByRole('combobox', { name: 'Set project' })
  await expect.element(project).toHaveTextContent(name)
})

// Covers the fresh read in `useProjectList`: a save built from the page's own list would drop the
// member who joined meanwhile.
test('two people ticked one right after the other both become members, and whoever else has joined stays', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/projects/insights' })
  // Keeps the first save unanswered while the second person is ticked, so the two changes overlap.
  const { release } = service.faults.hold('updateProject')
  await page.getByRole('combobox', { name: 'Set members' }).click()
  // Written straight into the service after the page has loaded, as if someone else had added him.
  // The page doesn't know of it yet.
  service.data.projects.find(({ id }) => id === 'insights')!.member_user_ids.push('bao')
  await page.getByRole('option', { name: 'Marcus Feld' }).click()
  await page.getByRole('option', { name: 'Aisha Okafor' }).click()
  release()
  // The order tells the story: `jo` was there, `bao` joined from outside, and the two ticked come
  // after in the order of the clicks.
  await expect
    .poll(() => service.data.projects.find(({ id }) => id === 'insights')?.member_user_ids)
    .toEqual(['jo', 'bao', 'marcus', 'aisha'])
})

// Changes the data behind the page's back twice, first a field and then the whole project, and
// moves the clock to the next reading each time.
test('a project follows what others do', async () => {
  // Only intervals are faked. Timeouts stay real, because the waiting assertions would otherwise
  // stand still.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  // Registered at once, so real timers come back even if an assertion below fails.
  onTestFinished(() => void vi.useRealTimers())
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/projects/sync' })
  const priority = page.getByRole('combobox', { name: 'Set priority' })
  await expect.element(priority).toHaveTextContent('Medium')
  service.data.projects.find(({ id }) => id === 'sync')!.priority = 'urgent'
  vi.advanceTimersByTime(30_000)
  await expect.element(priority).toHaveTextContent('Urgent')
  // After the removal the next reading finds nothing, and the page has to say so instead of
  // keeping what it had.
  service.data.projects = service.data.projects.filter(({ id }) => id !== 'sync')
  vi.advanceTimersByTime(30_000)
  await expect.element(page.getByText("Couldn't load project")).toBeVisible()
})

// The attachments are never answered. The latest update must appear anyway, with a loading text
// standing where the files would be.
test('the latest update of a project doesn’t wait for its files for long', async () => {
  const service = createDemoService()
  service.faults.add('listProjectAttachments', { hang: true })
  await renderApp({ client: service.client, path: '/senna/projects/portal' })
  await expect.element(page.getByText('Latest update')).toBeVisible()
  await expect.element(page.getByText('Loading files and related items')).toBeVisible()
})

// Checks that both the focus and the scroll position are restored, in a window small enough for
// the row to lie outside it.
test('going back to a timeline leads to the row from which one came', async () => {
  await page.viewport(1000, 500)
  const { router } = await renderApp({
    client: createDemoService().client,
    path: '/senna/projects/portal/tasks?view=timeline',
  })
  const link = page.getByRole('link', { name: 'Sign in with Zalo' })
  await expect.element(link).toBeInTheDocument()
  ;(link.element() as HTMLElement).focus()
  // Opened from the keyboard, so the link has the focus at the moment of leaving.
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('textbox', { name: 'Task title' })).toBeVisible()
  router.history.back()
  // Having the focus isn't enough: the row could still be scrolled out of sight, hence the check
  // that follows.
  await expect.element(link).toHaveFocus()
  await expect.element(link).toBeInViewport()
})

// Draws a relation with two clicks in place of a drag, then compares the line on screen with the
// request that was sent.
test('a line from the end of one task to the start of another makes the second wait for the first', async () => {
  await page.viewport(1000, 500)
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/projects/portal/tasks?view=timeline' })
  // The handles are hidden from the accessibility tree, where a search by role wouldn't find them
  // without this option.
  const ends = page.getByRole('button', { name: /^Create relation from/, includeHidden: true })
  // Waits for at least four, so that the two taken next are surely there.
  await expect.poll(() => ends.elements().length).toBeGreaterThan(3)
  const [, first, second] = ends.elements() as [HTMLElement, HTMLElement, HTMLElement]
  // "Create relation from " is 21 characters long, so the cut leaves the task's title alone.
  const [blocker, blocked] = [first, second].map((end) => end.getAttribute('aria-label')!.slice(21))
  first.click()
  // The second end takes a click only once the first has begun a relation.
  await expect.element(second).toBeEnabled()
  second.click()
  await expect.element(page.getByRole('button', { name: `${blocker} → ${blocked}` })).toBeInTheDocument()
  // The first request recorded is the one that the two clicks caused.
  const [{ path, body } = {}] = service.requestsOf('createTaskRelation')
  const titleOf = (taskId: unknown) => service.data.tasks.find(({ id }) => id === taskId)?.title
  const { relation_type, related_task_id } = body as TaskRelation
  // The relation is stored on the waiting task: drawn from the first to the second, it is sent for
  // the second as `blocked_by` the first. Titles are compared because the buttons don't give ids.
  expect([titleOf(path?.task_id), relation_type, titleOf(related_task_id)]).toEqual([blocked, 'blocked_by', blocker])
})

// Guards against the name and description fields keeping their earlier texts when the page is
// opened again.
test('a project that is opened again shows the texts that it has by then', async () => {
  const service = createDemoService()
  // The very object that the service holds, so assigning to it later changes what the service
  // answers.
  const project = service.data.projects.find(({ id }) => id === 'portal')!
  const { router } = await renderApp({ client: service.client, path: '/senna/projects/portal' })
  const name = page.getByRole('textbox', { name: 'Project name' })
  await expect.element(name).toHaveValue(project.name)
  await router.navigate({ href: '/senna/tasks' })
  // Makes sure that the page is gone before the data changes; otherwise the fields might not have
  // been mounted anew.
  await expect.element(name).not.toBeInTheDocument()
  Object.assign(project, { name: 'Named by Marcus', description: 'Written by Marcus.' })
  router.history.back()
  await expect.element(name).toHaveValue('Named by Marcus')
  await expect.element(page.getByText('Written by Marcus.')).toBeVisible()
})
