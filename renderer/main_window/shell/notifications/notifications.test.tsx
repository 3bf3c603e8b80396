/*
 * Runs the whole app against a demo service and a fake desktop host, and checks what notifications
 * do to the screen. The tests cover the bell's popup, comments and recordings that refresh when a
 * notification tells of them, and signing out. Changes are made in the service's own data or
 * through its API, and notify then plays the server event that makes the app aware of them.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { api, type InAppNotificationData } from '~/api/index.ts'
import type { FakeHost } from '../../core/testing/fakeDesktop.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService } from '../../testService.ts'
// Loaded here, before any test's time runs.
import '../../recordings/screens/RecordingPage.tsx'
import '../../tasks/screens/TaskPage.tsx'

beforeEach(() => page.viewport(1200, 900))

/**
 * Sends an unseen, unread notification with a fresh id through the host, as an event for the
 * workspace 'senna'. It doesn't add it to the service's data.
 */
function notify(host: FakeHost, data: InAppNotificationData) {
  const flags = { has_seen: false, has_read: false }
  const notification = {
    id: crypto.randomUUID(),
    name: data.type,
    created_at: new Date().toISOString(),
    ...flags,
    data,
  }
  host.emit('notifications', 'onServerEvent', {
    workspaceId: 'senna',
    event: { event: 'notification-created', notification },
  })
}

test('the bell closes for good when a notification is followed', async () => {
  const service = createDemoService()
  const { notifications } = service.data
  const [newest] = notifications
  // Copies of the newest entry fill the list up to 80, enough for several pages. Each gets its own
  // id, and they go to the end, so the original entries stay on top.
  notifications.push(
    ...Array.from({ length: 80 - notifications.length }, (_, index) => ({ ...newest!, id: `more-${index}` })),
  )
  const { router, host } = await renderApp({ client: service.client, path: '/senna/tasks' })
  const bell = page.getByRole('button', { name: /^Notifications, \d+ unread$/ })
  const list = page.getByRole('dialog')
  await expect.element(bell).toBeVisible()
  // Holding back the answer lets the arrow key be pressed while the list is still loading; the
  // focus must then land on the first link once the items arrive.
  const first = service.faults.hold('listInAppNotifications')
  await bell.click()
  await expect.element(list).toBeVisible()
  await userEvent.keyboard('{ArrowDown}')
  first.release()
  await expect.element(list.getByRole('listitem').first().getByRole('link')).toHaveFocus()
  // Opening the bell made the first request, so each press brings the count to 2, 3 and 4. After
  // that nothing is left to load and the button goes.
  for (const pages of [2, 3, 4]) {
    await list.getByRole('button', { name: 'Load more' }).click()
    await expect.poll(() => service.requestsOf('listInAppNotifications')).toHaveLength(pages)
  }
  await expect.element(list.getByRole('button', { name: 'Load more' })).not.toBeInTheDocument()

  await list.getByRole('link', { name: /Audit checklist/ }).click()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/files/doc-audit')
  // Its button has the focus for a moment.
  await expect.poll(() => document.activeElement?.closest('main')).toBeTruthy()
  // Following the link must also tell the server that this one notification was read.
  const [shared] = notifications.filter(({ data }) => data.type === 'entity_shared')
  expect(host.request('notifications', 'send').mock.calls).toContainEqual([
    'senna',
    { event: 'mark-read', ids: [shared!.id] },
  ])
  // Going back returns to the page where the bell was open, and the popup must not come back with
  // it.
  router.history.back()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/tasks')
  await expect.element(list).not.toBeInTheDocument()
})

test('the bell also closes when a notification leads to the page that is open', async () => {
  const service = createDemoService()
  // The task is taken from an existing comment notification, so that its link leads to the very
  // page the app starts on. No change of path happens there that could close the popup.
  const { data } = service.data.notifications.find(({ data }) => data.type === 'task_comment')!
  const { task_id, task_title } = data as { task_id: string; task_title: string }
  await renderApp({ client: service.client, path: `/senna/tasks/${task_id}` })
  await page.getByRole('button', { name: /^Notifications/ }).click()
  const list = page.getByRole('dialog', { name: 'Notifications' })
  await list
    .getByRole('link', { name: `${task_title} ` })
    .first()
    .click()
  await expect.element(list).not.toBeInTheDocument()
})

test('comments that notifications tell of are there at once, by one read, while one writes', async () => {
  const service = createDemoService()
  const { host } = await renderApp({ client: service.client, path: '/senna/tasks/pd-1' })
  const composer = page.getByRole('textbox', { name: 'Leave a comment…' })
  await composer.click()
  // Typed before the comments arrive and continued after, to show that the refresh leaves an
  // unfinished draft and its focus alone.
  await userEvent.keyboard('My own ')
  await service.answered()
  // A baseline, taken after the page's own requests, so that the last line counts what the
  // notifications caused.
  const reads = service.requestsOf('listTaskActivities').length
  const client = service.clientOf('aisha')
  for (const body of ['One', 'Two', 'Three']) {
    const path = { workspace_id: 'senna', task_id: 'pd-1' }
    // Written as another user straight to the service, so this window learns of the comments
    // through the notifications.
    await api.createTaskComment({ client, path, body: { body, parent_comment_id: null, attachments: [] } })
    const fields = { task_id: 'pd-1', task_title: 'Reminders', commenter_name: 'Aisha', comment_body: body }
    notify(host, { type: 'task_comment', ...fields })
  }
  await expect.element(page.getByRole('main').getByText('Three', { exact: true })).toBeVisible()
  await userEvent.keyboard('words')
  await expect.element(composer).toHaveTextContent('My own words')
  // Three notifications in quick succession must share one read, not cause three.
  expect(service.requestsOf('listTaskActivities')).toHaveLength(reads + 1)
})

test('a recording that is ready to view can be viewed, and its summary read', async () => {
  const service = createDemoService()
  const { host } = await renderApp({ client: service.client, path: '/senna/recordings/renewal' })
  // Makes sure that the unfinished state was on screen first; otherwise its absence later would
  // prove nothing.
  await expect.element(page.getByText('Waiting for summary')).toBeVisible()
  const { summary, transcript } = service.data.recordings.find(({ id }) => id === 'portal-kickoff')!
  const recording = service.data.recordings.find(({ id }) => id === 'renewal')!
  const processed = { status: 'processed', transcription_status: 'processed', summary_status: 'processed' } as const
  // Changes the service's own record, borrowing summary and transcript from a finished recording.
  // The page keeps its old data until the notification makes it read again.
  Object.assign(recording, { ...processed, summary, transcript })
  notify(host, { type: 'recording_ready', recording_id: 'renewal', recording_title: recording.title })
  await expect.element(page.getByText('Waiting for summary')).not.toBeInTheDocument()
  await expect.element(page.getByRole('button', { name: 'Play', exact: true })).toBeVisible()
})

test('what came in for somebody is gone from the screen once they have signed out', async () => {
  const service = createDemoService()
  const { host } = await renderApp({ client: service.client, path: '/senna/tasks' })
  // A window without the focus shows none.
  await page.getByRole('button', { name: /^Notifications/ }).click()
  await expect.element(page.getByText('See all')).toBeVisible()
  notify(host, { type: 'task_assigned', task_id: 'pd-1', task_title: 'Only for Linh', assigned_by_name: null })
  // Waits until the notification is really on screen, so that its disappearance after signing out
  // means something.
  await expect.element(page.getByRole('button', { name: 'View', exact: true })).toBeVisible()
  host.emit('auth', 'onStatusChange', 'signedOut')
  // The sign-in button shows that the app has handled the sign-out before the absence is checked.
  await expect.element(page.getByRole('button', { name: 'Continue with Google' })).toBeVisible()
  await expect.element(page.getByText('Only for Linh')).not.toBeInTheDocument()
})
