/*
 * Checks what a client sends and what it makes of the answers, by giving it a `fetch` that records
 * each request and replies from a function of the test. The calls go through the generated `api`
 * functions, so addresses and headers are tested as callers get them. Token tests add a source
 * with a current and a refreshed token, and follow the order of fetching, refusal, renewal and
 * sign-out. The last group separates refusals, lost answers and cancelled calls.
 */
import { describe, expect, test, vi } from 'vitest'
import { api, createApiClient, isUnanswered, type ApiClient, type TokenSource } from './index.ts'

type Answer = (request: Request) => Response | Promise<Response>

function clientOver(answer: Answer, auth?: TokenSource): { client: ApiClient; requests: Request[] } {
  const requests: Request[] = []
  // The trailing slash is trimmed before the path is added, so the expected addresses have one
  // slash there.
  const client = createApiClient('https://api.test/', {
    credentials: 'omit',
    auth,
    fetch: async (input, init) => {
      // Building a real `Request` normalises address and headers as a browser would. It needs an
      // absolute address here, which is why the default client is tested through the global
      // `fetch` instead.
      const request = new Request(input as string, init)
      requests.push(request)
      return answer(request)
    },
  })
  return { client, requests }
}

const path = { workspace_id: 'w1', task_id: 't1' }
/**
 * A function, since a response's body can be read once and a refused call may get this answer
 * twice.
 */
const refused = () => Response.json({ code: 'unauthenticated', message: 'Token refused' }, { status: 401 })

/**
 * `current` is what the first attempt carries, `refreshed` what a 401 brings; the mocks show which
 * of the two steps ran.
 */
function tokens(current: string, refreshed: string | null = 'fresh'): TokenSource {
  return {
    getAccessToken: async () => current,
    recoverAccessToken: vi.fn(async () => refreshed),
    handleUnauthenticated: vi.fn(async () => {}),
  }
}

describe('the address of a call', () => {
  test.each([
    ['a value with a slash', { ...path, task_id: 'a/b?c' }, 'https://api.test/api/workspaces/w1/tasks/a%2Fb%3Fc'],
    ['another base', path, 'https://other.test/api/workspaces/w1/tasks/t1', 'https://other.test'],
  ])('%s', async (_, values, url, baseUrl?: string) => {
    const { client, requests } = clientOver(() => Response.json({}))
    await api.fetchTask({ client, path: values, baseUrl })
    expect(requests.map((request) => request.url)).toEqual([url])
  })

  test.each(['..', '.', ''])('a path value "%s" would reach another operation and is refused', async (task_id) => {
    const { client, requests } = clientOver(() => Response.json({}))
    // Rejects even without `throwOnError`, because the address is built before the client starts
    // turning failures into results.
    await expect(api.fetchTask({ client, path: { ...path, task_id } })).rejects.toThrow('task_id')
    expect(requests).toEqual([])
  })

  test('the default client stands on the page’s own origin', async () => {
    // The spy works although the default client already exists, because the global `fetch` is
    // looked up at each call. Its base `/` is trimmed to nothing, which leaves a path relative to
    // the origin.
    const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json([]))
    await api.listWorkspaces()
    expect(fetched.mock.lastCall?.[0]).toBe('/api/workspaces')
    fetched.mockRestore()
  })

  test('lists repeat their parameter, absent values stay out', async () => {
    const { client, requests } = clientOver(() => Response.json({ items: [] }))
    await api.listRecordings({
      client,
      path: { workspace_id: 'w1' },
      query: { participant_emails: ['a', 'b'], user_id: undefined },
    })
    expect(new URL(requests[0]!.url).search).toBe('?participant_emails=a&participant_emails=b')
  })
})

test('a JSON operation names its content type unless the caller does', async () => {
  const { client, requests } = clientOver(() => Response.json({}))
  await api.updateTask({ client, path, body: { title: 'A' } })
  // The caller's headers are spread after the default one and so replace it.
  await api.updateTask({ client, path, body: { title: 'A' }, headers: { 'Content-Type': 'application/merge+json' } })
  await api.fetchTask({ client, path })
  expect(requests.map((request) => request.headers.get('content-type'))).toEqual([
    'application/json',
    'application/merge+json',
    null,
  ])
})

describe('a refused token', () => {
  test('is refreshed once and the call repeated', async () => {
    const auth = tokens('stale')
    const { client, requests } = clientOver(
      ({ headers }) => (headers.get('authorization') === 'Bearer fresh' ? Response.json({ id: 't1' }) : refused()),
      auth,
    )
    expect((await api.fetchTask({ client, path })).data).toEqual({ id: 't1' })
    expect(requests).toHaveLength(2)
    expect(auth.handleUnauthenticated).not.toHaveBeenCalled()
  })

  test('that takes too long to renew keeps no caller waiting, and nothing is sent later', async () => {
    let renew = (_: string) => {}
    const renewal = new Promise<string>((resolve) => (renew = resolve))
    const { client, requests } = clientOver(() => Response.json([]), {
      ...tokens('stale'),
      // Must come after the spread, or the token would be there at once.
      getAccessToken: () => renewal,
    })
    const { error } = await api.listWorkspaces({ client, signal: AbortSignal.timeout(20) })
    // The signal has aborted, yet its reason is a `TimeoutError`, which counts as a missing answer
    // and not as a cancellation.
    expect(isUnanswered(error)).toBe(true)
    renew('fresh')
    // A timer turn lets the callbacks of the late token run first; checking at once could miss a
    // request they cause.
    await new Promise((passed) => setTimeout(passed))
    expect(requests).toEqual([])
  })

  test('whose successor is refused too ends the session of the successor', async () => {
    const auth = tokens('stale')
    const { client } = clientOver(refused, auth)
    expect((await api.fetchTask({ client, path })).error).toMatchObject({ code: 'unauthenticated' })
    // 'stale' was replaced by 'fresh' before the second 401, so the sign-out must name 'fresh'.
    // Naming the old token would look like a refusal that has been dealt with.
    expect(auth.handleUnauthenticated).toHaveBeenCalledExactlyOnceWith('fresh')
  })
})

describe('a failed call', () => {
  // An unknown code with a message is passed on as it came. The HTML page has no message, so its
  // status 502 becomes `internal`; a rejected `fetch` gives its own error.
  test.each<[string, Answer, object]>([
    ['the service’s record', () => Response.json({ code: 'pool', message: 'Busy' }, { status: 503 }), { code: 'pool' }],
    [
      'a code of a later version',
      () => Response.json({ code: 'new', message: 'Hm' }, { status: 400 }),
      { message: 'Hm' },
    ],
    ['a proxy’s page', () => new Response('<html>', { status: 502 }), { code: 'internal' }],
    ['no response', () => Promise.reject(new TypeError('Failed to fetch')), { message: 'Failed to fetch' }],
  ])('gives %s as its error, and rejects with it when asked to', async (_, answer, error) => {
    const { client } = clientOver(answer)
    expect((await api.fetchTask({ client, path })).error).toMatchObject(error)
    await expect(api.fetchTask({ client, path, throwOnError: true })).rejects.toMatchObject(error)
  })

  test.each([
    ['a cancelled one', undefined, false],
    ['one that has taken too long', new DOMException('Too late', 'TimeoutError'), true],
  ])('%s has no response', async (_, reason, isFailure) => {
    const { client } = clientOver(({ signal }) => Promise.reject(signal.reason))
    const result = await api.fetchTask({ client, path, signal: AbortSignal.abort(reason) })
    expect(result).toEqual({ error: expect.any(DOMException) })
    expect(isUnanswered(result.error)).toBe(isFailure)
  })
})
