/*
 * Runs the hub against the test service as one signed-in user and reads results from both ends:
 * the events the hub emits and the connections and data the service holds. `prepareGround` has to
 * be called before this file's own hooks are declared, since the hub is built from the client and
 * tokens that it sets for each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WorkspaceSocketEvent } from '~/bridge/notifications.ts'
import { eventually, prepareGround, workspaceOf } from '../recorder/testing.ts'
import { ReconnectingSocket } from './ReconnectingSocket.ts'
import { ServerEventHub } from './ServerEventHub.ts'

const ground = prepareGround()
let hub: ServerEventHub
let heard: WorkspaceSocketEvent[]

beforeEach(() => {
  hub = new ServerEventHub({ apiUrl: ground.service.url, auth: ground.auth, client: ground.client })
  heard = []
  // Both kinds go into one list, so that their order among each other can be checked.
  hub.on('server', (event) => heard.push(event))
  hub.on('client', (event) => heard.push(event))
})
afterEach(() => hub.closeAll())

const notify = () =>
  ground.service.notifications.notify(workspaceOf(ground), 'linh', {
    type: 'recording_ready',
    recording_id: 'r1',
    recording_title: 'Talk',
  })
const connections = () => ground.service.notifications.connectionsTo(workspaceOf(ground))
const connected = () => eventually(() => expect(connections()).toHaveLength(1))

test('notifications come, marks go and come back, also after the line was cut', async () => {
  const workspaceId = workspaceOf(ground)
  const mark = { event: 'mark-seen' as const, ids: ['n1'] }
  // No socket exists yet, and at the second try it isn't open yet. Both marks are dropped without
  // an echo, which is why none appears in the list expected below.
  hub.send(workspaceId, mark)
  await hub.connectAll()
  hub.connect(workspaceId)
  hub.send(workspaceId, mark)
  await connected()
  const [cut] = connections()
  cut!.terminate()
  // The next one may be there at once.
  await eventually(() => expect(connections()).not.toContain(cut))
  await connected()

  const notification = notify()
  const opened = { event: 'connected' }
  const heardHere = () => heard.filter((each) => each.workspaceId === workspaceId).map(({ event }) => event)
  await eventually(() => expect(heardHere()).toEqual([opened, opened, { event: 'notification-created', notification }]))
  const seen = { event: 'mark-seen' as const, ids: [notification.id] }
  hub.send(workspaceId, seen)
  // The echo is emitted within `send` itself, so there is nothing to wait for.
  expect(heard.at(-1)).toEqual({ workspaceId, event: seen })
  const stored = () => ground.service.data.notifications.find(({ id }) => id === notification.id)
  await eventually(() => expect(stored()).toMatchObject({ has_seen: true, has_read: false }))
})

test('after a start without a network the sockets open once there is one', async () => {
  // Only `setTimeout` is faked, and it moves along with real time, so the network goes on working
  // while the hub's wait of 30 seconds is skipped.
  vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true })
  ground.service.faults.add('listWorkspaces', { close: true })
  await hub.connectAll()
  await vi.advanceTimersByTimeAsync(30_000)
  vi.useRealTimers()
  await eventually(() => expect(connections()).toHaveLength(1))
})

test('a list of workspaces that comes after the sign-out opens nothing', async () => {
  const { arrived, release } = ground.service.faults.hold('listWorkspaces')
  const connecting = hub.connectAll()
  await arrived
  // Makes the pending list outdated: its answer is ignored once it is released.
  hub.closeAll()
  release()
  await connecting
  const other = ground.service.data.workspaces[1]!.id
  // Shows that the hub can still be used, and gives a wrongly opened socket time to appear before
  // the count of zero is checked.
  hub.connect(other)
  await eventually(() => expect(ground.service.notifications.connectionsTo(other)).toHaveLength(1))
  expect(connections()).toHaveLength(0)
})

test('a workspace that the user has left is given up', async () => {
  await hub.connectAll()
  await connected()
  const { data, notifications } = ground.service
  const { members } = data
  data.members = members.filter(({ workspace_id }) => workspace_id !== workspaceOf(ground))
  // The hub keeps its sockets to itself, so the call is watched on the prototype. The real method
  // still runs.
  const close = vi.spyOn(ReconnectingSocket.prototype, 'close')
  notifications.dropFormerMembers()
  await eventually(() => expect(close).toHaveBeenCalledOnce())
  // The service is started once for all tests here, so its members have to be put back.
  data.members = members
})
