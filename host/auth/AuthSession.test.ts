/*
 * Tests the session and its OAuth client against a running service, with the token store, the
 * browser and the window focus replaced by mocks. A test opens a session, with stored tokens or
 * none, and begins a sign-in to get the address meant for the browser. It then plays the user by
 * posting to that address and following the redirect to the loopback listener. Races are made by
 * holding a request at the service, acting while it waits, and releasing it. The service is
 * shared, so faults and tokens are cleared before each test.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { SignInParams } from '~/bridge/auth.ts'
import { startService, type Service } from '~/service/index.ts'
import { trustingFetch } from '~/service/testing.ts'
import { activateLanguage, loadMessages } from '../messages.ts'
import { AuthSession } from './AuthSession.ts'
import { OAuthClient } from './OAuthClient.ts'
import type { StoredTokens } from './StoredTokens.ts'

const PARAMS: SignInParams = { provider: 'google', language: 'en' }

let service: Service

// The messages come first, because several tests compare errors with their English text.
beforeAll(async () => {
  loadMessages()
  activateLanguage('en')
  service = await startService()
})
afterAll(() => service.close())
beforeEach(() => {
  service.faults.clear()
  service.tokens.revokeAll()
})

/** What the user does in the browser; answers the status and address that the loopback listener sent it to. */
async function browse(url: string, form: Record<string, string> = { account: 'linh' }) {
  // Redirects are taken by hand, since the address in the answer is the listener's and is asked
  // for separately.
  const sent = await trustingFetch(service)(url, {
    method: 'POST',
    body: new URLSearchParams(form),
    redirect: 'manual',
  })
  return followRedirect(sent.headers.get('location')!)
}

async function followRedirect(url: string) {
  // The listener sends the browser on to a web page. That address is read but not visited, as
  // nothing answers there in a test.
  const answer = await fetch(url, { redirect: 'manual' })
  return { status: answer.status, landing: answer.headers.get('location') }
}

/**
 * Asks the service rather than the session, so it also tells whether a token was revoked. A
 * missing token becomes "Bearer null", which belongs to nobody.
 */
const isValid = (accessToken: string | null | undefined) => service.tokens.userOf(`Bearer ${accessToken}`) !== undefined

/**
 * The lifetime, in seconds, sets just the expiry that the session goes by. With 10 the session
 * wants to refresh at once, while the service still accepts the token.
 */
function tokensFor(userId: string, lifetime: number): StoredTokens {
  const { access_token: accessToken, refresh_token: refreshToken } = service.tokens.issue(userId)
  return { accessToken, refreshToken, expiresAt: Date.now() + lifetime * 1000 }
}

async function openSession(stored: StoredTokens | null = null) {
  const store = {
    load: vi.fn(async () => stored),
    save: vi.fn(async (_: StoredTokens) => {}),
    clear: vi.fn(async () => {}),
  }
  const openBrowser = vi.fn(async (_: string) => {})
  const focusApp = vi.fn()
  const session = new AuthSession({
    oauth: new OAuthClient({ issuer: service.url, clientId: 'tavrin-desktop', fetch: trustingFetch(service) }),
    store,
    identify: async (accessToken) => service.tokens.userOf(`Bearer ${accessToken}`)!,
    openBrowser,
    focusApp,
    personalAppUrl: 'https://me.example',
  })
  const statuses: string[] = []
  // Listens before the session is initialized, so the first entry is the status that the stored
  // tokens lead to.
  session.on('status', (status) => statuses.push(status))
  await session.initialize()

  /** Starts a sign-in and waits for the address that the browser gets. */
  async function begin(params = PARAMS) {
    // Forgets earlier calls, so that the wait and the address below belong to this sign-in even
    // when it is the second in a test.
    openBrowser.mockClear()
    const result = session.signIn(params)
    await vi.waitFor(() => expect(openBrowser).toHaveBeenCalled(), 10_000)
    return { result, url: openBrowser.mock.lastCall![0] }
  }
  return { session, store, statuses, focusApp, begin }
}

test('signs in through the browser and keeps the tokens', async () => {
  const { session, store, statuses, focusApp, begin } = await openSession()
  const { result, url } = await begin({ provider: 'password', language: 'vi', reauthenticate: true })
  // Reauthentication becomes the login prompt, and the language is passed on to the service. A
  // password sign-in names no identity provider.
  expect(Object.fromEntries(new URL(url).searchParams)).toMatchObject({ prompt: 'login', ui_locales: 'vi' })
  expect(url).not.toContain('identity_provider')

  const { password } = service.data
  const sent = await browse(url, { email: service.data.users[0]!.email, password })
  expect(sent).toEqual({ status: 302, landing: 'https://me.example/open-app?source=login' })
  expect(await result).toEqual({ type: 'success' })
  expect(statuses).toEqual(['signedOut', 'signedIn'])
  expect(focusApp).toHaveBeenCalledOnce()
  expect(isValid(await session.getAccessToken())).toBe(true)
  // The new token is well outside the refresh margin, so asking for it doesn't lead to a second
  // save.
  expect(store.save).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ accessToken: await session.getAccessToken() }),
  )
})

test('a refusal in the browser is a cancel', async () => {
  const { session, begin } = await openSession()
  const { result, url } = await begin()
  const sent = await browse(url, { deny: '1' })
  // The landing page learns of a cancel as access_denied, whether the user refused in the browser
  // or canceled in the app.
  expect(sent.landing).toBe('https://me.example/open-app?source=login&error=access_denied')
  expect(await result).toEqual({ type: 'canceled' })
  expect(session.status).toBe('signedOut')
})

test.each([
  ['an outage', { error: { status: 503 } }, { code: 'server_error' }],
  ['a cut line', { close: true }, { message: 'Check your internet connection, then try again.' }],
])('%s is told in words that a user knows', async (_, fault, told) => {
  const { session, begin } = await openSession()
  // Hits the request that comes before the browser opens, so the sign-in ends without anybody
  // browsing.
  service.faults.add('/.well-known', fault)
  expect(await session.signIn(PARAMS)).toMatchObject({ type: 'error', ...told })
  // The first fault is spent, so this sign-in reaches the browser and fails later, at the exchange
  // of the code.
  const { result, url } = await begin()
  service.faults.add('/oauth/token', fault)
  await browse(url)
  expect(await result).toMatchObject({ type: 'error', ...told })
})

test('an error of the authorization server reaches the page with its code', async () => {
  const { begin } = await openSession()
  const { result, url } = await begin()
  // With the redirect address and the state of the real request, the test can answer in place of
  // the authorization server.
  const { redirect_uri, state } = Object.fromEntries(new URL(url).searchParams)
  const query = new URLSearchParams({ state: state!, error: 'temporarily_unavailable', error_description: 'Later' })
  const sent = await followRedirect(`${redirect_uri}?${query}`)
  expect(sent.landing).toContain('error=temporarily_unavailable')
  expect(await result).toEqual({ type: 'error', message: 'Later', code: 'temporarily_unavailable' })
})

test('only the redirect that is waited for counts, and only once', async () => {
  const { begin } = await openSession()
  const { result, url } = await begin()
  const { redirect_uri: redirectUri, state } = Object.fromEntries(new URL(url).searchParams)
  // A wrong state is turned away without using up the request, so the genuine redirect further
  // down still succeeds.
  expect((await followRedirect(`${redirectUri}?code=x&state=forged`)).status).toBe(400)
  expect((await followRedirect(redirectUri!.replace('callback', 'else'))).status).toBe(404)
  expect((await fetch(redirectUri!, { method: 'POST' })).status).toBe(405)

  // Keeps the first redirect busy while a second one with the right state arrives. The session has
  // already taken the request off the attempt by then, so the second gets 400.
  const exchange = service.faults.hold('/oauth/token')
  const sent = browse(url)
  await exchange.arrived
  expect((await followRedirect(`${redirectUri}?code=x&state=${state}`)).status).toBe(400)
  exchange.release()
  expect((await sent).status).toBe(302)
  expect(await result).toEqual({ type: 'success' })
  // The sign-in has settled and its listener is closed, so the connection itself fails.
  await expect(fetch(redirectUri!)).rejects.toThrow('fetch failed')
})

test('a newer sign-in cancels the one that waits', async () => {
  const { begin } = await openSession()
  const first = await begin()
  const second = await begin()
  expect(await first.result).toEqual({ type: 'canceled' })
  // The service still answers the older address, but its redirect finds nobody listening.
  await expect(browse(first.url)).rejects.toThrow('fetch failed')
  await browse(second.url)
  expect(await second.result).toEqual({ type: 'success' })
})

test('a cancel while the code is exchanged signs nobody in', async () => {
  const { session, store, begin } = await openSession()
  // The session never hands out the tokens of a canceled sign-in, so the spy is the way to learn
  // them.
  const issue = vi.spyOn(service.tokens, 'issue')
  const exchange = service.faults.hold('/oauth/token')
  const { result, url } = await begin()
  const sent = browse(url)
  await exchange.arrived
  session.cancelSignIn()
  // The cancel settles the result while the exchange is still held.
  expect(await result).toEqual({ type: 'canceled' })
  exchange.release()
  // The redirect that was already taken in still gets its answer. The session finds the attempt
  // replaced, gives the new tokens back and reports a cancel.
  expect((await sent).landing).toContain('error=access_denied')
  expect(session.status).toBe('signedOut')
  expect(store.save).not.toHaveBeenCalled()
  const issued = issue.mock.results[0]!.value.access_token
  // The revocation runs on its own after the answer, hence the wait.
  await vi.waitFor(() => expect(isValid(issued)).toBe(false), 10_000)
})

test('a cancel doesn’t wait for a service that is slow to answer', async () => {
  const { session } = await openSession()
  // Stops the sign-in before it has an address to open, so begin() would wait in vain here.
  const discovery = service.faults.hold('/.well-known/oauth-authorization-server')
  const result = session.signIn(PARAMS)
  await discovery.arrived
  session.cancelSignIn()
  expect(await result).toEqual({ type: 'canceled' })
  discovery.release()
})

test('a sign-in that can’t be kept ends signed out', async () => {
  const { session, store, statuses, begin } = await openSession()
  store.save.mockRejectedValue(new Error('disk full'))
  const { result, url } = await begin()
  // A failed save has no code of its own, so the landing page falls back to server_error.
  expect((await browse(url)).landing).toContain('error=server_error')
  expect(await result).toEqual({ type: 'error', message: 'disk full' })
  expect(session.status).toBe('signedOut')
  // The tokens count before they are saved, so listeners see a short signedIn before the session
  // drops them.
  expect(statuses).toEqual(['signedOut', 'signedIn', 'signedOut'])
})

test('refreshes shortly before the token expires, once for all callers', async () => {
  // With 61 seconds left the token is outside the 60-second margin and is returned as it is. The
  // 59 seconds below are inside, and lead to a refresh.
  const far = await openSession(tokensFor('linh', 61))
  expect(await far.session.getAccessToken()).toBe((await far.store.load())!.accessToken)

  const stored = tokensFor('linh', 59)
  const { session, store, statuses } = await openSession(stored)
  const refresh = vi.spyOn(service.tokens, 'refresh')
  // All ten calls find the same tokens, so the first starts the refresh and the others get its
  // promise.
  const tokens = await Promise.all(Array.from({ length: 10 }, () => session.getAccessToken()))
  expect(refresh).toHaveBeenCalledOnce()
  expect(new Set(tokens).size).toBe(1)
  expect(tokens[0]).not.toBe(stored.accessToken)
  expect(isValid(tokens[0])).toBe(true)
  expect(store.save).toHaveBeenCalledOnce()
  // Exchanging one set of tokens for another leaves the status alone, so no second event comes.
  expect(statuses).toEqual(['signedIn'])

  // A token that has been replaced meanwhile is no reason to refresh again, or to sign out.
  expect(await session.recoverAccessToken(stored.accessToken)).toBe(tokens[0])
  await session.handleUnauthenticated(stored.accessToken)
  expect(session.status).toBe('signedIn')
  // The rejected token is the current one this time, so it is refreshed although it is far from
  // expiring.
  expect(await session.recoverAccessToken(tokens[0]!)).not.toBe(tokens[0])
})

test('a refused refresh signs out; one that fails leaves everything as it was', async () => {
  const { session, store } = await openSession(tokensFor('linh', 10))
  // A cut line says nothing about the tokens, so the caller gets the error and the session keeps
  // them for the next try.
  service.faults.add('/oauth/token', { close: true })
  await expect(session.getAccessToken()).rejects.toThrow('internet connection')
  expect(session.status).toBe('signedIn')

  service.tokens.revokeAll()
  // The service now refuses the refresh token. The caller gets null instead of an error, and the
  // stored tokens are cleared.
  expect(await session.getAccessToken()).toBeNull()
  expect(session.status).toBe('signedOut')
  expect(store.clear).toHaveBeenCalledOnce()
})

test('a refresh that ends after the sign-out brings nothing back', async () => {
  const { session, store } = await openSession(tokensFor('linh', 10))
  // Set up after tokensFor has issued its pair, so the first recorded result is the one from the
  // refresh.
  const issue = vi.spyOn(service.tokens, 'issue')
  const refresh = service.faults.hold('/oauth/token')
  const token = session.getAccessToken()
  await refresh.arrived
  // The service is late with the revocation too, so that the refresh still succeeds.
  const revocation = service.faults.hold('/oauth/revoke')
  await session.signOut()
  refresh.release()
  // The tokens are no longer those the refresh began with, so the session revokes the fresh ones
  // and tells the caller null.
  expect(await token).toBeNull()
  revocation.release()
  expect(store.save).not.toHaveBeenCalled()
  const issued = issue.mock.results[0]!.value.access_token
  await vi.waitFor(() => expect(isValid(issued)).toBe(false), 10_000)
})

test('another account’s sign-in doesn’t join the refresh of the one before', async () => {
  const { session, statuses, begin } = await openSession(tokensFor('linh', 10))
  const switched = vi.fn()
  session.on('switched', switched)
  const { result, url } = await begin()
  const other = service.data.users.find(({ id }) => id !== 'linh')!
  // Set after the sign-in has begun and before the old token is asked for, so the refresh is held
  // and the later exchange of the code gets through.
  const refresh = service.faults.hold('/oauth/token')
  const old = session.getAccessToken()
  await refresh.arrived
  await browse(url, { account: other.id })
  expect(await result).toEqual({ type: 'success' })
  // Refreshes are kept by the tokens they replace, so the new user's call can't end up waiting for
  // the old one.
  expect(service.tokens.userOf(`Bearer ${await session.getAccessToken()}`)).toBe(other.id)
  refresh.release()
  // The caller asked on behalf of the first user and must not receive the second user's token.
  expect(await old).toBeNull()
  expect(switched).toHaveBeenCalledOnce()
  // The session was signed in before and after, so the change of user shows in the switched event
  // alone.
  expect(statuses).toEqual(['signedIn'])
})

test('signing out cleans up with the token still valid, then revokes it though the file stays', async () => {
  const stored = tokensFor('linh', 600)
  const { session, store } = await openSession(stored)
  // 600 seconds are enough for the hook to get the stored token without a refresh.
  const hook = vi.fn(async () => expect(isValid(await session.getAccessToken())).toBe(true))
  session.registerBeforeSignOut(hook)
  // A failing hook is logged and holds up neither the other hooks nor the sign-out.
  session.registerBeforeSignOut(async () => Promise.reject(new Error('offline')))
  const removed = vi.fn(async () => {})
  // Registers the hook and removes it at once through the returned function.
  session.registerBeforeSignOut(removed)()
  // The status changes before the file is cleared, and the revocation follows even when clearing
  // fails. The error still reaches the caller.
  store.clear.mockRejectedValue(new Error('locked'))

  await expect(session.signOut()).rejects.toThrow('locked')
  // An assertion that fails inside a hook would merely be logged, so its outcome is checked here.
  expect(hook).toHaveResolved()
  expect(removed).not.toHaveBeenCalled()
  expect(session.status).toBe('signedOut')
  await vi.waitFor(() => expect(isValid(stored.accessToken)).toBe(false), 10_000)
})

test('signing out waits neither for ever for what belongs to it, nor for a token', async () => {
  const { session } = await openSession(tokensFor('linh', 10))
  const refresh = service.faults.hold('/oauth/token')
  const aborted = vi.fn()
  // With 10 seconds left this hook needs a refresh, which is held, so it can't finish in time.
  session.registerBeforeSignOut(() => session.getAccessToken())
  // This promise never settles. The time limit ends the wait, and the signal tells the hook to
  // stop.
  session.registerBeforeSignOut((signal) => new Promise(() => signal.addEventListener('abort', aborted)))
  // Just setTimeout is faked, and it keeps moving with real time, so the requests to the service
  // still run.
  vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true })
  const signingOut = session.signOut()
  await refresh.arrived
  // The 5000 milliseconds are the limit that the session sets for each hook. The hooks run side by
  // side, so one limit covers both.
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  await signingOut
  expect(session.status).toBe('signedOut')
  expect(aborted).toHaveBeenCalledOnce()
  refresh.release()
})

test('a clock that is wrong by hours keeps nobody out', async () => {
  const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url')
  // Passes requests through and adds an ID token to the answers of the token endpoint.
  const answerWithIdToken = async (...request: Parameters<typeof fetch>) => {
    const answer = await trustingFetch(service)(...request)
    if (!answer.url.endsWith('/oauth/token')) return answer
    const now = Date.now() / 1000
    // Issued 90,000 seconds ago and expired 86,400 seconds ago: valid for an hour, but a full day
    // in the past by this machine's clock.
    const claims = { iss: service.url, aud: 'tavrin-desktop', sub: 'linh', iat: now - 90_000, exp: now - 86_400 }
    const id_token = `${encode({ alg: 'RS256' })}.${encode(claims)}.${encode({})}`
    return Response.json({ ...(await answer.json()), id_token })
  }
  const oauth = new OAuthClient({ issuer: service.url, clientId: 'tavrin-desktop', fetch: answerWithIdToken })
  const { refreshToken } = tokensFor('linh', 10)
  expect(isValid((await oauth.refresh(refreshToken))?.accessToken)).toBe(true)
})

test.each([
  ['in its answer', {}],
  ['by a challenge', { 'WWW-Authenticate': 'Basic realm="Tavrin"' }],
])(
  'a service that no longer knows the client %s signs nobody out, and is not taken for a bad line',
  async (_, headers) => {
    // Refuses at the token endpoint alone, so the requests before it work as usual.
    const refuse = async (...request: Parameters<typeof fetch>) =>
      String(request[0]).endsWith('/oauth/token')
        ? Response.json({ error: 'invalid_client' }, { status: 401, headers: headers as HeadersInit })
        : trustingFetch(service)(...request)
    const oauth = new OAuthClient({ issuer: service.url, clientId: 'tavrin-desktop', fetch: refuse })
    // The client throws here rather than returning null. The session takes null as the end of the
    // sign-in, but keeps its tokens on an error.
    await expect(oauth.refresh('any')).rejects.toMatchObject({
      code: 'invalid_client',
      message: expect.stringContaining('this version of Tavrin'),
    })
  },
)

test('tokens go nowhere unencrypted but on this machine', async () => {
  const fetch = vi.fn()
  // Plain HTTP to another host. The client has to refuse before its first request, as the
  // untouched fetch shows.
  const client = new OAuthClient({ issuer: 'http://service.example', clientId: 'tavrin-desktop', fetch })
  await expect(client.refresh('secret')).rejects.toThrow('went wrong')
  expect(fetch).not.toHaveBeenCalled()
})
