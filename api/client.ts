import { hasMessage, isApiError, type ApiError } from './errors.ts'
import { parseAnswer } from './fileNames.ts'
import type { Method } from './operation.ts'
import { SilenceError } from './silence.ts'

/** Supplies access tokens: the host's session, or a page's view of it. */
export interface TokenSource {
  getAccessToken(): Promise<string | null>
  /** A fresh token when the rejected one is still current, else the current one. */
  recoverAccessToken(rejected: string): Promise<string | null>
  /** Signs the user out when the rejected token is still current. */
  handleUnauthenticated(rejected: string): Promise<void>
}

export interface ClientConfig {
  baseUrl: string
  credentials?: RequestCredentials
  auth?: TokenSource
  fetch?: typeof fetch
}

export interface CallOptions {
  path?: Record<string, string>
  query?: object
  body?: unknown
  headers?: Record<string, string>
  signal?: AbortSignal
  baseUrl?: string
  /** A failed call rejects instead of resolving with an `error`. */
  throwOnError?: boolean
  /** `stream` leaves the body unread for the caller. */
  parseAs?: 'stream'
  /** The request is completed even when the page has gone. */
  keepalive?: boolean
}

export interface CallResult<Data = unknown> {
  data?: Data
  /** The service's refusal, or the failure itself when no response arrived. */
  error?: unknown
  response?: Response
}

type Call = (options: CallOptions & { url: string }) => Promise<CallResult>

export interface ApiClient extends Record<Lowercase<Method>, Call> {
  getConfig(): ClientConfig
}

export function fillPath(template: string, values: Record<string, string> = {}): string {
  return template.replace(/\{(\w+)\}/g, (_, name: string) => {
    const value = values[name]
    if (value === undefined || value === '') throw new TypeError(`Missing path parameter "${name}"`)
    // A browser resolves these segments even when they are encoded, and the call would reach another operation.
    if (value === '.' || value === '..') throw new TypeError(`Unusable path parameter "${name}"`)
    return encodeURIComponent(value)
  })
}

function writeQuery(query: object = {}): string {
  const parameters = new URLSearchParams()
  for (const [name, value] of Object.entries(query)) {
    for (const item of Array.isArray(value) ? value : [value]) {
      if (item === undefined || item === null) continue
      parameters.append(name, typeof item === 'object' ? JSON.stringify(item) : String(item))
    }
  }
  const text = parameters.toString()
  return text && `?${text}`
}

async function parseBody(response: Response): Promise<unknown> {
  const text = await response.text()
  if (!text) return undefined
  return response.headers.get('content-type')?.includes('json') ? parseAnswer(text) : text
}

/** A refusal without the service's record comes from something between: a proxy's page, a truncated answer. */
async function readRefusal(response: Response): Promise<ApiError | { message: string }> {
  const body = await parseBody(response).catch(() => undefined)
  // A record with a code that this version doesn't know still has a message to show.
  if (isApiError(body) || hasMessage(body)) return body
  return {
    code: response.status === 401 ? 'unauthenticated' : 'internal',
    message: `Request failed with status ${response.status}`,
  }
}

/** A token that has to be renewed first may take longer than the caller wants to wait. */
function whileWanted<Value>(waiting: Promise<Value>, signal?: AbortSignal): Promise<Value> {
  if (!signal) return waiting
  return new Promise((resolve, reject) => {
    const giveUp = () => reject(signal.reason)
    if (signal.aborted) giveUp()
    signal.addEventListener('abort', giveUp)
    waiting.then(resolve, reject).finally(() => signal.removeEventListener('abort', giveUp))
  })
}

const unanswered = new WeakSet<object>()

/** Whether a call failed because no whole answer arrived, rather than being refused or cancelled. */
export const isUnanswered = (error: unknown): boolean =>
  typeof error === 'object' && error !== null && unanswered.has(error)

/** For whoever reads an answer that is a stream: its line may be cut halfway. */
export function markUnanswered(error: unknown): void {
  if (typeof error === 'object' && error !== null) unanswered.add(error)
}

/** The caller has waited long enough, which is no wish to cancel the call. */
const isTimeout = (error: unknown) =>
  error instanceof SilenceError || (error instanceof DOMException && error.name === 'TimeoutError')

export function createApiClient(baseUrl: string, settings: Omit<ClientConfig, 'baseUrl'> = {}): ApiClient {
  const config: ClientConfig = { baseUrl, ...settings }
  const { auth } = config

  const addressOf = (options: CallOptions & { url: string }) =>
    (options.baseUrl ?? baseUrl).replace(/\/$/, '') + fillPath(options.url, options.path) + writeQuery(options.query)

  async function request(method: Method, url: string, options: CallOptions): Promise<CallResult> {
    const send = (token: string | null | undefined) =>
      (config.fetch ?? fetch)(url, {
        method,
        headers: { ...options.headers, ...(token && { Authorization: `Bearer ${token}` }) },
        body: options.body === undefined ? undefined : JSON.stringify(options.body),
        signal: options.signal,
        keepalive: options.keepalive,
        credentials: config.credentials,
      })

    let token = auth && (await whileWanted(auth.getAccessToken(), options.signal))
    let response = await send(token)
    if (response.status === 401 && auth && token) {
      const recovered = await whileWanted(auth.recoverAccessToken(token), options.signal)
      if (recovered && recovered !== token) {
        await response.body?.cancel()
        token = recovered
        response = await send(token)
      }
      if (response.status === 401) await auth.handleUnauthenticated(token)
    }
    if (!response.ok) return { error: await readRefusal(response), response }
    return { data: options.parseAs === 'stream' ? response.body : await parseBody(response), response }
  }

  const call =
    (method: Method): Call =>
    async (options) => {
      // Outside the try: a missing path value is the caller's mistake, not a result.
      const url = addressOf(options)
      let result: CallResult
      try {
        result = await request(method, url, options)
      } catch (error) {
        result = { error }
        if (!options.signal?.aborted || isTimeout(error)) markUnanswered(error)
      }
      if (options.throwOnError && 'error' in result) throw result.error
      return result
    }

  return {
    get: call('GET'),
    post: call('POST'),
    put: call('PUT'),
    patch: call('PATCH'),
    delete: call('DELETE'),
    getConfig: () => config,
  }
}

export const defaultClient = createApiClient('/')
