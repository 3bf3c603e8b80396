/*
 * Runs the sign-in of the service against a real OAuth client library, from discovery to
 * revocation. One service and one client configuration serve all tests; `authorizationUrl` builds
 * the request, `submit` fills in the sign-in form, and the callback it gives is exchanged for
 * tokens. `submit` yields a URL when the browser is sent back to the client, and the text of a
 * page when it isn't, which is how the tests tell success from refusal.
 */
import * as oauth from 'openid-client'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startService, type Service } from '../index.ts'
import { submitSignIn, trustingFetch } from '../testing.ts'

let service: Service
let config: oauth.Configuration

beforeAll(async () => {
  service = await startService()
  // The client is a public one without a secret, hence `None()`. With `oauth2` the library looks
  // for the metadata of an OAuth authorization server instead of that of OpenID Connect.
  config = await oauth.discovery(new URL(service.url), 'tavrin-desktop', undefined, oauth.None(), {
    algorithm: 'oauth2',
    [oauth.customFetch]: trustingFetch(service) as oauth.CustomFetch,
  })
})
afterAll(() => service.close())

/**
 * Shared by the tests, so that the challenge in each address fits the verifier in the later
 * exchange.
 */
const verifier = oauth.randomPKCECodeVerifier()
const redirectUri = 'http://127.0.0.1:50123/oauth/callback'

async function authorizationUrl(parameters: Record<string, string> = {}) {
  // The given parameters come last and can replace any default, such as `prompt` or
  // `redirect_uri`.
  return oauth.buildAuthorizationUrl(config, {
    redirect_uri: redirectUri,
    code_challenge: await oauth.calculatePKCECodeChallenge(verifier),
    code_challenge_method: 'S256',
    state: 'the state',
    prompt: 'select_account',
    ...parameters,
  }).href
}

const submit = (url: string, form: Record<string, string>) => submitSignIn(service, url, form)

test('a client signs in, refreshes once with each refresh token, and revokes', async () => {
  const callback = await submit(await authorizationUrl({ identity_provider: 'google' }), { account: 'linh' })
  const tokens = await oauth.authorizationCodeGrant(config, callback as URL, {
    pkceCodeVerifier: verifier,
    expectedState: 'the state',
  })
  expect(service.tokens.userOf(`Bearer ${tokens.access_token}`)).toBe('linh')
  expect(tokens.expires_in).toBe(3600)

  const next = await oauth.refreshTokenGrant(config, tokens.refresh_token!)
  // The first refresh has used the token up, so the same one is refused the second time.
  await expect(oauth.refreshTokenGrant(config, tokens.refresh_token!)).rejects.toMatchObject({
    error: 'invalid_grant',
    status: 400,
  })
  await oauth.tokenRevocation(config, next.refresh_token!)
  // Only the refresh token was revoked, yet the access token issued with it must stop working too.
  expect(service.tokens.userOf(`Bearer ${next.access_token}`)).toBeUndefined()
})

test('a code is worth nothing without its verifier', async () => {
  const callback = await submit(await authorizationUrl({ identity_provider: 'google' }), { account: 'linh' })
  // The code and state are valid here; a fresh verifier that doesn't match the challenge is the
  // one thing wrong.
  const grant = oauth.authorizationCodeGrant(config, callback as URL, {
    pkceCodeVerifier: oauth.randomPKCECodeVerifier(),
    expectedState: 'the state',
  })
  await expect(grant).rejects.toMatchObject({ error: 'invalid_grant' })
})

test('refusing sends the browser back with access_denied and the state', async () => {
  const callback = (await submit(await authorizationUrl(), { deny: '1' })) as URL
  expect(Object.fromEntries(callback.searchParams)).toEqual({ error: 'access_denied', state: 'the state' })
})

test('credentials are asked for on the own form and when signing in again', async () => {
  const { password } = service.data
  const email = service.data.users[0]!.email
  // Two ways to the password: no identity provider at all, or one together with `prompt: 'login'`.
  // For both, naming an account isn't enough.
  const urls = [await authorizationUrl(), await authorizationUrl({ prompt: 'login', identity_provider: 'google' })]
  for (const url of urls) {
    expect(await submit(url, { account: 'linh' })).toContain('The email or password is incorrect.')
    expect(await submit(url, { email, password: 'guess' })).toContain('The email or password is incorrect.')
    expect(await submit(url, { email, password })).toBeInstanceOf(URL)
  }
  // An empty form is refused as well, in the language that `ui_locales` asks for.
  expect(await submit(await authorizationUrl({ ui_locales: 'vi' }), {})).toContain('Email hoặc mật khẩu không đúng.')
})

test('the browser is never sent to an address that is not loopback', async () => {
  const url = await authorizationUrl({ redirect_uri: 'https://elsewhere.example/callback' })
  // Even a denial, which otherwise goes back to the client, must end on a page here, since the
  // redirect would already lead elsewhere.
  expect(await submit(url, { deny: '1' })).toContain('isn’t registered')
})

test('the service remembers when the password was entered, also after a refresh', async () => {
  const signIn = async (url: string, form: Record<string, string>) => {
    const callback = (await submit(url, form)) as URL
    const checks = { pkceCodeVerifier: verifier, expectedState: 'the state' }
    const tokens = await oauth.authorizationCodeGrant(config, callback, checks)
    // Returns the tokens of the refresh, not of the first exchange, so each age below has had to
    // survive one.
    return oauth.refreshTokenGrant(config, tokens.refresh_token!)
  }
  const ageOf = ({ access_token }: { access_token: string }) => {
    const { password_at } = service.tokens.find(`Bearer ${access_token}`)!
    // Null means that no password was entered, which is different from one entered long ago.
    return password_at === null ? null : Date.now() - password_at
  }
  const { password, users } = service.data
  const google = { identity_provider: 'google' }
  // Choosing an account with the provider leaves no password time; the same provider with `prompt:
  // 'login'` sets one, at most ten seconds old here.
  expect(ageOf(await signIn(await authorizationUrl(google), { account: 'linh' }))).toBeNull()
  const again = await authorizationUrl({ ...google, prompt: 'login' })
  expect(ageOf(await signIn(again, { email: users[0]!.email, password }))).toBeLessThan(10_000)
})
