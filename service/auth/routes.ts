/*
 * Turns an authorization request into tokens in two steps. The authorize route shows a page on GET
 * and, once the page's form is posted, stores a grant under a fresh code and sends the browser
 * back to the client with that code. The token route takes the grant out again and trades it for
 * tokens. Grants live in a map inside `authRoutes`, so they are lost with the process, while the
 * tokens are kept by the `Tokens` object passed in.
 */
import { Hono } from 'hono'
import { setCookie } from 'hono/cookie'
import type { Id, User } from '~/api/records.ts'
import { parseAuthorizationRequest, redirectTo, type AuthorizationRequest } from './authorizationRequest.ts'
import { signInPage } from './signInPage.ts'
import { hashSecret, randomSecret, type Tokens } from './tokens.ts'

/**
 * In milliseconds, as it is added to `Date.now()`: a code given out at 12:00:00 is refused from
 * 12:01:00 on.
 */
const CODE_LIFETIME = 60_000

/** Says who is signed in to the browser itself, for links that open there. */
export const BROWSER_COOKIE = 'tavrin_session'

interface Accounts {
  users: User[]
  sign_in_page: Id[]
  /** Every demo account has the same one. */
  password: string
}

interface Grant {
  userId: Id
  /**
   * Null when the user picked an account instead of typing a password. It becomes the tokens'
   * `password_at` and survives each refresh.
   */
  passwordAt: number | null
  /**
   * Kept whole, because the exchange compares its redirect address and code challenge with what
   * the client sends then.
   */
  request: AuthorizationRequest
  expiresAt: number
}

/** OAuth 2.0 for the desktop client: authorization code with PKCE, refresh and revocation. */
export function authRoutes(issuer: () => string, accounts: Accounts, tokens: Tokens): Hono {
  const grants = new Map<string, Grant>()
  const offered = () => accounts.users.filter(({ id }) => accounts.sign_in_page.includes(id))
  const app = new Hono()

  app.get('/.well-known/oauth-authorization-server', (c) =>
    c.json({
      issuer: issuer(),
      authorization_endpoint: `${issuer()}/oauth/authorize`,
      token_endpoint: `${issuer()}/oauth/token`,
      revocation_endpoint: `${issuer()}/oauth/revoke`,
      response_types_supported: ['code'],
      grant_types_supported: ['authorization_code', 'refresh_token'],
      code_challenge_methods_supported: ['S256'],
      token_endpoint_auth_methods_supported: ['none'],
      revocation_endpoint_auth_methods_supported: ['none'],
      ui_locales_supported: ['en', 'vi'],
    }),
  )

  app.on(['GET', 'POST'], '/oauth/authorize', async (c) => {
    const parsed = parseAuthorizationRequest(c.req.query())
    if (parsed.type === 'unknown_client') return c.text('This app isn’t registered to sign in with Tavrin.', 400)
    if (parsed.type === 'refused') return c.redirect(parsed.location)
    const { request } = parsed
    // Nothing is remembered between showing the page and its submission: the form posts back to
    // the same address, query included, so the request is parsed and checked again.
    const show = (wrong = false) => c.html(signInPage(request, offered(), accounts.password, wrong))
    if (c.req.method === 'GET') return show()

    const form = await c.req.parseBody()
    // Comes before the lookup of the user, so cancelling needs no filled fields. Status 303 makes
    // the browser follow with a GET instead of posting the form again.
    if (form.deny) return c.redirect(redirectTo(request, { error: 'access_denied' }), 303)
    // A deleted account has no address any more.
    const user = accounts.users
      .filter(({ email }) => email !== '')
      .find((candidate) =>
        request.choosesAccount
          ? candidate.id === form.account
          : candidate.email === form.email && form.password === accounts.password,
      )
    if (!user) return show(true)
    // The cookie's token belongs to a sign-in of its own, so revoking the client's tokens leaves
    // the browser signed in.
    setCookie(c, BROWSER_COOKIE, tokens.issueForBrowser(user.id), { httpOnly: true, secure: true, sameSite: 'Lax' })
    const code = randomSecret()
    const now = Date.now()
    const passwordAt = request.choosesAccount ? null : now
    grants.set(code, { userId: user.id, passwordAt, request, expiresAt: now + CODE_LIFETIME })
    return c.redirect(redirectTo(request, { code }), 303)
  })

  function exchange(form: Record<string, unknown>) {
    const grant = grants.get(String(form.code))
    // Removed before the checks, so a code is good for one attempt, even a failed one.
    grants.delete(String(form.code))
    const matches =
      grant &&
      grant.expiresAt > Date.now() &&
      grant.request.redirectUri === form.redirect_uri &&
      grant.request.codeChallenge === hashSecret(String(form.code_verifier))
    return matches ? tokens.issue(grant.userId, { password_at: grant.passwordAt }) : undefined
  }

  app.post('/oauth/token', async (c) => {
    const form = await c.req.parseBody()
    c.header('Cache-Control', 'no-store')
    if (!['authorization_code', 'refresh_token'].includes(String(form.grant_type))) {
      return c.json({ error: 'unsupported_grant_type' }, 400)
    }
    const answer =
      form.grant_type === 'authorization_code' ? exchange(form) : tokens.refresh(String(form.refresh_token))
    return answer ? c.json(answer) : c.json({ error: 'invalid_grant' }, 400)
  })

  app.post('/oauth/revoke', async (c) => {
    const form = await c.req.parseBody()
    // An unknown token matches nothing and still gets a 200.
    tokens.revoke(String(form.token))
    return c.body(null, 200)
  })

  return app
}
