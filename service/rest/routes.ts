/*
 * Makes a Hono route of each operation in `served` and turns what its handler returns into a
 * response. A request passes `faults`, then `serve`, which has `readCall` check the sign-in and
 * the membership before the handler runs. The operation's `kind` decides how the answer is sent.
 * Whatever is thrown on the way ends in `onError`, which answers with an error record.
 */
import { Hono, type Context } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import type { ApiError } from '~/api/errors.ts'
import type { Operation } from '~/api/operation.ts'
import type { ServiceData } from '../data.ts'
import type { ServerEvent } from '../events.ts'
import type { Faults } from '../faults.ts'
import type { SignIn, Viewer } from '../views/viewer.ts'
import { isMember } from '../views/workspaces.ts'
import { sendEvents } from './eventStream.ts'
import { served, type Call, type Handler, type ServedId, type Surroundings } from './handler.ts'
import { handlers } from './handlers.ts'
import { cutPage } from './paging.ts'
import { find, notFound, Refusal, unauthenticated } from './refusal.ts'

/** What people who aren't members may do with a workspace. */
const OPEN_TO_ALL: ReadonlySet<ServedId> = new Set(['joinWorkspace', 'cancelWorkspaceJoinRequest'])

interface RestOptions {
  data: ServiceData
  faults: Faults
  findSignIn(authorization: string | undefined): SignIn | undefined
  /**
   * Called once a request other than a GET has been handled, and passed on to the event stream.
   */
  changed(): void
  surroundings: Surroundings
}

export function restRoutes({ data, faults, findSignIn, changed, surroundings }: RestOptions): Hono {
  const app = new Hono()

  // The first check that fails decides the answer: 401 without a sign-in, 404 outside the
  // workspace, then 400 for a body that isn't JSON. For operations open to all, `find` still
  // refuses a workspace that doesn't exist.
  async function readCall(c: Context, id: ServedId): Promise<Call<ServedId>> {
    const signIn = findSignIn(c.req.header('authorization'))
    if (!signIn) throw unauthenticated()
    const { origin, searchParams: query } = new URL(c.req.url)
    const viewer: Viewer = { data, user: signIn.user, origin }
    const path = c.req.param() as Record<string, string>
    if (path.workspace_id && !isMember(viewer, path.workspace_id) && !OPEN_TO_ALL.has(id)) throw notFound('workspace')
    return {
      ...viewer,
      ...surroundings,
      passwordAt: signIn.passwordAt,
      workspace: path.workspace_id ? find(data.workspaces, 'id', path.workspace_id, 'workspace') : undefined,
      path,
      query,
      body: served[id].json ? await readJson(c) : undefined,
    } as unknown as Call<ServedId>
  }

  async function serve(c: Context, id: ServedId): Promise<Response> {
    const handler = handlers[id] as Handler<ServedId> | undefined
    if (!handler) {
      const message = `The local service doesn't serve ${id} yet.`
      console.error(message)
      // Not `internal`, after which pages would try again.
      throw new Refusal({ code: 'bad_request', message }, 501)
    }
    const call = await readCall(c, id)
    const answer: unknown = await handler(call)
    // A handler that throws doesn't get here, so a refused request reports no change.
    if (c.req.method !== 'GET') changed()
    switch (served[id].kind) {
      case 'paged':
      case 'cursor':
        return c.json(
          cutPage(served[id].kind, answer as Parameters<typeof cutPage>[1], new URL(c.req.url).searchParams),
        )
      case 'stream':
        return c.body(sendEvents(answer as AsyncIterable<ServerEvent>, { id, faults, changed }), 200, {
          'Content-Type': 'text/event-stream',
        })
      default:
        // A handler that returns nothing, such as a deletion, gives an empty 204; null would be
        // sent as JSON.
        return answer === undefined ? c.body(null, 204) : c.json(answer)
    }
  }

  for (const [id, { method, path }] of Object.entries(served) as [ServedId, Operation][]) {
    // Hono writes parameters with a colon: `/tasks/{task_id}` becomes `/tasks/:task_id`, and
    // `readCall` finds the value under `task_id`.
    app.on(method, path.replace(/\{(\w+)\}/g, ':$1'), (c) => faults.answer(c, id, () => serve(c, id)))
  }

  // Has to come after the operations, as Hono tries routes in the order they were added and this
  // one fits every path under `/api/`.
  app.all('/api/*', (c) => refuse(c, notFound('operation')))
  app.onError((error, c) => {
    // A refusal is an expected answer and isn't logged; any other error is, and goes out as a 500.
    if (error instanceof Refusal) return refuse(c, error)
    console.error(error)
    return refuse(c, new Refusal({ code: 'internal', message: String(error) }))
  })
  return app
}

async function readJson(c: Context): Promise<unknown> {
  try {
    // An empty body fails to parse as well, and so is refused.
    return await c.req.json()
  } catch {
    throw new Refusal({ code: 'bad_request', message: 'The request’s body is not JSON.' })
  }
}

const refuse = (c: Context, { record, status }: { record: ApiError; status: number }) =>
  c.json(record, status as ContentfulStatusCode)
