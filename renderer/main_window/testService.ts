import { createApiClient, type ApiClient, type Id, type OperationId } from '~/api/index.ts'
import { createApi } from '~/service/api.ts'
import type { ServiceData } from '~/service/data.ts'
import { createDemoData } from '~/service/demo/index.ts'
import { addNotification } from '~/service/notifications.ts'
import type { EventChannels } from '~/service/events.ts'
import type { Faults, Line } from '~/service/faults.ts'
import type { FileStore } from '~/service/storage.ts'
import { byId } from '~/service/views/viewer.ts'
import { readRequest, type ServiceRequest } from './core/testing/fakeService.ts'

/**
 * The local service inside a test's own page: its real rules on its demo data (`service/demo/`), without a server. Each
 * test makes its own, and may change what it likes.
 *
 *     const service = createDemoService()                         // Linh, an admin of Senna, is signed in
 *     const { screen } = await renderApp({ client: service.client, path: '/senna/tasks' })     // a whole screen
 *     await render(<TestProviders host={host} client={service.client}>…</TestProviders>)       // or a piece
 *
 *     service.data.tasks[0]!.title = 'Changed by the test'        // what the next answers hold
 *     await api.updateTask({ client: service.clientOf('marcus'), … })         // a colleague does something meanwhile
 *     service.faults.add('listTasks', { error: { status: 503 } })             // refused, or `close`, `delay`, `hang`
 *     const { arrived, release } = service.faults.hold('updateTask')          // answered when the test says so
 *     service.faults.add('updateTask', { loseAnswer: true })                  // served, but the page doesn't hear of it
 *     service.faults.add('createThreadMessage', { at: 'delta', close: true }) // within a stream; see service/faults.ts
 *     service.events.publish('file/doc-tone', { data: … })        // what an open stream hears; see service/events.ts
 *     service.requestsOf('listTasks').length                      // what the page has asked, with path, query and body
 *     service.enterPassword()                                     // before what needs a recent sign-in
 */
export interface DemoService {
  client: ApiClient
  clientOf(userId: Id): ApiClient
  data: ServiceData
  faults: Faults
  events: EventChannels
  /** All that the signed-in user's page has sent so far. */
  requests: ServiceRequest[]
  requestsOf(id: OperationId): ServiceRequest[]
  /** Until the page has drawn all that it asks for. */
  answered(): Promise<void>
  enterPassword(): void
}

const ADDRESS = 'https://service.test'

/** Uploads go nowhere but into the test's memory. */
function createFileStore(): FileStore {
  const files = new Map<Id, Blob>()
  return {
    async receive(c, { id }) {
      files.set(id, await c.req.blob())
      return `received-${id}`
    },
    read: ({ id }) => files.get(id),
  }
}

const idle = () => new Promise<unknown>((resolve) => requestAnimationFrame(() => requestIdleCallback(resolve)))

/** Aborting a request also breaks off its answer while that is being read. */
function abortWith(signal: AbortSignal | null | undefined, response: Response): Response {
  if (!signal || !response.body) return response
  return new Response(response.body.pipeThrough(new TransformStream(), { signal }), response)
}

export function createDemoService({ user: signedIn = 'linh' } = {}): DemoService {
  const data = createDemoData()
  const requests: ServiceRequest[] = []
  let unanswered = 0
  let passwordAt: number | null = null
  const { routes, faults, events } = createApi({
    data,
    files: createFileStore(),
    findSignIn(authorization) {
      const user = byId(data.users, authorization?.replace('Bearer ', '') ?? null)
      return user && { user, passwordAt }
    },
    endSignInsOf() {},
    notify: (...notification) => void addNotification(data, ...notification),
    changed() {},
  })

  /** As a browser's: what is cut or aborted rejects, whatever the handler still does. */
  const send: typeof fetch = (input, init) =>
    new Promise((resolve, reject) => {
      const line: Line = {
        cut() {
          reject(new TypeError('Failed to fetch'))
          return new Promise(() => {})
        },
      }
      const { signal } = init ?? {}
      if (signal?.aborted) return reject(signal.reason)
      signal?.addEventListener('abort', () => reject(signal.reason))
      const answer = Promise.resolve(routes.fetch(new Request(input, init), line))
      void answer.then((response) => resolve(abortWith(signal, response))).catch(reject)
    })

  const clientOf = (userId: Id, fetch = send) =>
    createApiClient(ADDRESS, {
      fetch,
      auth: {
        getAccessToken: async () => userId,
        recoverAccessToken: async () => userId,
        handleUnauthenticated: async () => {},
      },
    })

  return {
    client: clientOf(signedIn, (input, init) => {
      requests.push(readRequest(String(input), init))
      unanswered += 1
      return send(input, init).finally(() => (unanswered -= 1))
    }),
    clientOf: (userId) => clientOf(userId),
    data,
    faults,
    events,
    requests,
    requestsOf: (id) => requests.filter((request) => request.id === id),
    async answered() {
      do await idle()
      while (unanswered > 0)
      await idle()
    },
    enterPassword: () => void (passwordAt = Date.now()),
  }
}
