/*
 * Gives tests a real API client whose `fetch` never leaves the page. A call is matched to an
 * operation by method and path, recorded, and answered from the table by that operation's id.
 */
import { createApiClient, operations, type AnswerOf, type ApiClient, type OperationId } from '~/api/index.ts'

export interface ServiceRequest {
  id: OperationId
  path: Record<string, string>
  query: Record<string, string>
  body: unknown
}

type Answers = {
  [Id in OperationId]?:
    | AnswerOf<(typeof operations)[Id]>
    | ((request: ServiceRequest) => AnswerOf<(typeof operations)[Id]> | Response | Promise<Response | unknown>)
}

/**
 * Turns each path template into an anchored pattern with named groups: `/tasks/{id}` would become
 * `^/tasks/(?<id>[^/]+)$`, so a parameter never spans a slash.
 */
const patterns = (Object.keys(operations) as OperationId[]).map((id) => ({
  id,
  method: operations[id].method,
  pattern: new RegExp(`^${operations[id].path.replace(/\{(\w+)\}/g, '(?<$1>[^/]+)')}$`),
}))

/** What a call of the client asks for. */
export function readRequest(input: RequestInfo | URL, { method, body }: RequestInit = {}): ServiceRequest {
  const url = new URL(String(input))
  // The first match wins, and the query string takes no part in it.
  const entry = patterns.find((operation) => operation.method === method && operation.pattern.test(url.pathname))
  if (!entry) throw new Error(`No operation ${method} ${url.pathname}`)
  return {
    id: entry.id,
    path: { ...entry.pattern.exec(url.pathname)?.groups },
    query: Object.fromEntries(url.searchParams),
    body: typeof body === 'string' ? JSON.parse(body) : undefined,
  }
}

/** The service as a table of answers by operation, which a test may change; what it lacks is not found. */
export function createFakeService(answers: Answers): {
  client: ApiClient
  answers: Answers
  requests: ServiceRequest[]
} {
  const requests: ServiceRequest[] = []

  async function answer(input: RequestInfo | URL, options: RequestInit = {}): Promise<Response> {
    const { signal } = options
    signal?.throwIfAborted()
    const request = readRequest(input, options)
    // Recorded before the answer is looked up, so refused calls count too.
    requests.push(request)
    // Looked up on each call, so a test can change `answers` between requests.
    const given = answers[request.id] as unknown
    if (given === undefined) return refusal('not_found', 404)
    const data = typeof given === 'function' ? await given(request) : given
    // The request may have been aborted while the answer was being prepared; it then rejects as a
    // real fetch would.
    signal?.throwIfAborted()
    // A ready-made `Response` can be read only once; for repeated calls, give a function that
    // makes a new one.
    return data instanceof Response ? data : Response.json(data)
  }

  return { client: createApiClient('https://api.test', { fetch: answer }), answers, requests }
}

/**
 * `fields` come last and can replace the code or the message.
 */
export const refusal = (code: string, status = 400, fields: object = {}): Response =>
  Response.json({ code, message: `Refused: ${code}`, ...fields }, { status })
