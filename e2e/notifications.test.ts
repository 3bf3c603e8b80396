/*
 * Runs one client against the harness's service and checks how notifications travel: the service
 * notifies, a socket carries the event to the client, and the windows hear it through the desktop
 * bridge. The client and its first page are set up once, and the tests lean on the order they
 * stand in. The first two act for linh, the third signs marcus in over that account, and the
 * fourth starts from there. What windows hear is compared with the service's own rows and sockets.
 */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import type { WorkspaceSocketEvent } from '~/bridge/index.ts'
import type { NotificationRow } from '~/service/data/notifications.ts'
import { startClient, type Client } from './harness/index.ts'

let client: Client
let page: Page
beforeAll(async () => {
  client = await startClient()
  page = await client.signIn()
  await page.waitForURL('**/senna')
})

/**
 * Reads the sockets to the workspace anew at every call, so a poll on it sees lines come and go.
 */
const connections = () => client.service.notifications.connectionsTo('senna')
const notify = (task_title: string) =>
  client.service.notifications.notify('senna', 'linh', { type: 'task_assigned', task_id: 'pd-1', task_title })

/** What reaches a window from now on. */
async function listen(window: Page): Promise<() => Promise<WorkspaceSocketEvent[]>> {
  // The array stays in the window, where the listeners keep adding to it. The handle lets the
  // returned function copy its content as it is at the time of the call.
  const heard = await window.evaluateHandle(() => {
    const events: WorkspaceSocketEvent[] = []
    // A reconnect would otherwise add its own entry and break the exact comparisons below.
    desktop.notifications.onServerEvent((event) => event.event.event === 'connected' || events.push(event))
    desktop.notifications.onClientEvent((event) => events.push(event))
    return events
  })
  return () => heard.jsonValue()
}

test('an event reaches every window, also after the line was cut, and so do the marks on it', async () => {
  const isUnread = (row: NotificationRow) => row.workspace_id === 'senna' && row.user_id === 'linh' && !row.has_read
  await client.choose('New Window')
  await expect.poll(() => client.windows.length).toBe(2)
  const other = client.windows.find((window) => window !== page)!
  await other.waitForURL('**/senna')
  const heard = await Promise.all([listen(page), listen(other)])

  await expect.poll(connections).toHaveLength(1)
  const [cut] = connections()
  cut!.terminate()
  // Sent while the line is down, so no window hears it as an event. It can show up only in the
  // unread count.
  notify('Nobody is told of this')
  // The next one may be there at once.
  await expect.poll(() => connections().includes(cut!)).toBe(false)
  // Two windows are open, yet they share a single connection.
  await expect.poll(connections).toHaveLength(1)
  // Counted from the service's rows, the missed one included. A window that didn't fetch again
  // after the reconnect would show a lower number.
  const unread = client.service.data.notifications.filter(isUnread).length
  for (const window of [page, other]) await window.getByLabel(`Notifications, ${unread} unread`).waitFor()

  const notification = notify('Write the report')
  const seen = { event: 'mark-seen' as const, ids: [notification.id] }
  const created = { workspaceId: 'senna', event: { event: 'notification-created', notification } }
  for (const events of heard) await expect.poll(events).toEqual([created])
  // Sent from one window, the mark must come back to both, the sender among them.
  await other.evaluate((event) => desktop.notifications.send('senna', event), seen)
  for (const events of heard) await expect.poll(events).toEqual([created, { workspaceId: 'senna', event: seen }])
  await other.close()
})

test('the window in front shows what came in, and leads to it', async () => {
  await client.run(({ BrowserWindow }) => BrowserWindow.getAllWindows()[0]!.focus())
  const { id } = notify('Check the budget')
  await page.getByText('A teammate assigned this task to you.').waitFor()
  // Without exact, any text that contains "view" would match as well.
  await page.getByText('View', { exact: true }).click()
  await page.waitForURL('**/senna/tasks/pd-1')
  const stored = () => client.service.data.notifications.find((row) => row.id === id)
  await expect.poll(stored).toMatchObject({ has_seen: true, has_read: true })
})

test('another account that signs in over the first gets its own events, and none of the first', async () => {
  const before = connections()
  // Not awaited yet: the sign-in ends only after the account has been picked in the browser, which
  // happens below.
  const result = page.evaluate(() => desktop.auth.signIn({ provider: 'google', language: 'en' }))
  const browser = await client.browserPage(client.service.url)
  await browser.locator('button[value="marcus"]').click()
  expect(await result).toEqual({ type: 'success' })
  await expect.poll(() => connections().filter((socket) => !before.includes(socket))).toHaveLength(1)
  const events = await listen(page)
  // Goes out before the one for marcus, so if it leaked through it would stand first in the list
  // and fail the comparison.
  notify('For the one who has gone')
  const notification = client.service.notifications.notify('senna', 'marcus', {
    type: 'task_assigned',
    task_id: 'pd-1',
    task_title: 'For the one who is here',
  })
  await expect.poll(events).toEqual([{ workspaceId: 'senna', event: { event: 'notification-created', notification } }])
})

test('who joins the workspace that another account used before gets its notifications, also once let in again', async () => {
  const { data } = client.service
  const member = data.members.find(({ workspace_id, user_id }) => workspace_id === 'senna' && user_id === 'marcus')!
  // The member must be in the list at each call. For an absent one indexOf gives -1, and splice
  // would take out the last row instead.
  const leave = () => void data.members.splice(data.members.indexOf(member), 1)
  leave()
  await page.evaluate(() => desktop.auth.signOut())
  await client.signIn('marcus')
  await page.waitForURL('**/join')
  data.members.push(member)
  await page.goto('https://tavrin/senna')
  await expect.poll(connections).toHaveLength(1)

  leave()
  // Holds the client's question about its workspaces, so that it is certain to have been asked,
  // and is answered while marcus is no member.
  const asked = client.service.faults.hold('listWorkspaces')
  client.service.notifications.dropFormerMembers()
  await asked.arrived
  asked.release()
  // The client hears that it no longer belongs there.
  await new Promise((passed) => setTimeout(passed, 500))
  data.members.push(member)
  // The blur makes sure that a focus event follows even if the window was in front already.
  const returnToWindow = ({ BrowserWindow }: typeof import('electron')) => {
    const [window] = BrowserWindow.getAllWindows()
    window!.blur()
    window!.focus()
  }
  // Every attempt returns to the window again, so a check that came too early is simply repeated.
  await expect.poll(() => client.run(returnToWindow).then(connections)).toHaveLength(1)
})
