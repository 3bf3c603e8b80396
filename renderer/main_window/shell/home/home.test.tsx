/*
 * Runs the app in a browser against a demo service and checks the home page by what it displays.
 * Data and faults are set before renderApp, so that the first load already meets them, and awaited
 * checks then give the page time to load. Only the last test also changes the service afterwards,
 * to see a notification bring the change on screen.
 */
import { addDays, setHours, startOfDay } from 'date-fns'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createFakeDesktop } from '../../core/testing/fakeDesktop.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService } from '../../testService.ts'

beforeEach(() => page.viewport(1200, 1600))

/**
 * Climbs from the heading to its section, so that a check on text or links leaves the rest of the
 * page out. It reads the page at once and doesn't wait, so it belongs after an awaited check.
 */
const section = (name: string) =>
  page.getByRole('main').getByRole('heading', { name, exact: true }).element().closest('section')!

// The twelve cancelled meetings are more than a page of ten, so the one that counts comes only
// with the second request. Its empty title shows as untitled. The pattern wants the day label
// right after the heading, with nothing in between.
test('meetings that are still to come show, however many were cancelled before them', async () => {
  const service = createDemoService()
  const [event] = service.data.calendarEvents
  // Day 1 is tomorrow in local time, so these meetings lie ahead at whatever hour the test runs.
  const at = (day: number, hour: number) => setHours(addDays(startOfDay(new Date()), day), hour).toISOString()
  service.data.calendarEvents = [
    ...Array.from({ length: 12 }, (_, index) => ({
      ...event!,
      title: `Cancelled ${index}`,
      status: 'CANCELLED' as const,
      start_at: at(1, 8),
      end_at: at(1, 9),
      reference: { ...event!.reference, external_event_id: `cancelled-${index}` },
    })),
    { ...event!, title: '', start_at: at(1, 10), end_at: at(1, 11) },
  ]
  await renderApp({ client: service.client, path: '/senna' })
  await expect.element(page.getByText('Untitled event')).toBeVisible()
  expect(section('Up next').textContent).toMatch(/^Up nextTomorrow/)
  expect(service.requestsOf('listExternalCalendarEvents')).toHaveLength(2)
})

// The two users differ in the state of their calendar connection. The text differs with it, but
// both are offered the same button.
test.each([
  ['marcus', 'No calendar connected'],
  ['wilhelmina', 'Calendar connection needs attention'],
])('%s reads “%s”', async (user, text) => {
  await renderApp({ client: createDemoService({ user }).client, path: '/senna' })
  await expect.element(page.getByText(text)).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Connect calendar' })).toBeVisible()
})

test('a question asked on the home page opens its chat', async () => {
  const { router } = await renderApp({ client: createDemoService().client, path: '/senna' })
  await page.getByRole('textbox', { name: 'Message' }).fill('What is due this week?')
  await userEvent.keyboard('{Enter}')
  // The dot at the end asks for at least one character after the slash, so the bare chat path
  // isn't enough.
  await expect.poll(() => router.state.location.pathname).toMatch(/^\/senna\/chat\/./)
  await expect.element(page.getByRole('main').getByText('What is due this week?').first()).toBeVisible()
})

// One status for all tasks and one assignee for the first six put these side by side. The odd
// fields then go over the first four, which leaves the tasks at index 4 and 5 as ordinary
// neighbours. The last check asks for at least four links in the section.
test('odd records leave the page and their neighbours alone', async () => {
  const service = createDemoService()
  const { tasks } = service.data
  const { status_id } = tasks[0]!
  tasks.forEach((task, index) => Object.assign(task, { status_id, assignee_id: index < 6 ? 'linh' : null }))
  // Typed as bare objects, since the values don't fit a task: a priority the app doesn't know, a
  // date that can't be parsed, a missing title, and an object where text belongs.
  const odd: object[] = [
    { title: 'Newer priority', priority: 'soon' },
    { title: 'No day', due_at: 'never' },
    { title: null },
    // Nothing at all can be made of this one.
    { title: { text: 'An object' } },
  ]
  odd.forEach((fields, index) => Object.assign(tasks[index]!, fields))
  await renderApp({ client: service.client, path: '/senna' })
  await expect.element(page.getByText('Newer priority').first()).toBeVisible()
  await expect.element(page.getByText('No day').first()).toBeVisible()
  await expect.element(page.getByText("Couldn't show this item").first()).toBeVisible()
  expect(section('My work').querySelectorAll('a').length).toBeGreaterThan(3)
})

// Three lists fail, so three retry buttons must show. Pressing the first has to bring back all of
// them, not just its own list.
test('lists that a cut line kept from loading all come at one press', async () => {
  const { client, faults } = createDemoService()
  faults.add('listTasks', { close: true })
  faults.add('listProjects', { close: true, times: 2 })
  faults.add('listExternalCalendarEvents', { close: true })
  await renderApp({ client, path: '/senna' })
  const retry = page.getByRole('main').getByRole('button', { name: 'Try again' })
  await expect.poll(() => retry.elements()).toHaveLength(3)
  await retry.first().click()
  await expect.element(retry).not.toBeInTheDocument()
  expect(section('My work').querySelectorAll('a').length).toBeGreaterThan(0)
})

test('meetings that are over make way for those to come, and a notification brings what it tells of', async () => {
  const service = createDemoService()
  const [event] = service.data.calendarEvents
  const now = Date.now()
  // Index 0 to 7 lasted a millisecond each, just after today's midnight. Index 8 to 13 start 8 to
  // 13 hours from now and last an hour. Were the eight that are over to count towards the limit of
  // ten, only two others would fit and Next 13 wouldn't show.
  service.data.calendarEvents = Array.from({ length: 14 }, (_, index) => ({
    ...event!,
    title: index < 8 ? `Over ${index}` : `Next ${index}`,
    start_at: new Date(index < 8 ? startOfDay(now).getTime() + index : now + index * 3_600_000).toISOString(),
    end_at: new Date(index < 8 ? startOfDay(now).getTime() + index + 1 : now + (index + 1) * 3_600_000).toISOString(),
    reference: { ...event!.reference, external_event_id: `event-${index}` },
  }))
  const host = createFakeDesktop()
  await renderApp({ client: service.client, path: '/senna', host })
  await expect.element(page.getByText('Next 13')).toBeVisible()

  // The task changes in the service before the event goes out, so that a read set off by the event
  // finds it already handed over.
  const task = service.data.tasks.find(({ assignee_id, team_id }) => assignee_id !== 'linh' && team_id === 'eng')!
  Object.assign(task, { title: 'Handed over', assignee_id: 'linh', due_at: new Date(0).toISOString() })
  const notification = service.data.notifications[0]!
  // The workspace must be the one in view, as NotificationProvider drops server events of any
  // other.
  host.emit('notifications', 'onServerEvent', {
    workspaceId: 'senna',
    event: { event: 'notification-created', notification },
  } as never)
  await expect.element(page.getByRole('main').getByText('Handed over')).toBeVisible()
})
