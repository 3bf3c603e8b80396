import { Agent, fetch as undiciFetch } from 'undici'
import { createApiClient, type ApiClient } from '~/api/client.ts'
import type { Service } from './index.ts'

/** For tests in Node, which has no way to tell its own `fetch` whom to trust. */
export function trustingFetch({ certificate }: Service): typeof fetch {
  const dispatcher = new Agent({ connect: { ca: certificate.cert } })
  return ((input: string, init: object) => undiciFetch(input, { ...init, dispatcher })) as unknown as typeof fetch
}

/** An API client with a sign-in of its own that needed no browser; `password_at` says when the password was entered. */
export function clientOf(service: Service, userId: string, signIn?: { password_at: number | null }): ApiClient {
  const { access_token: token } = service.tokens.issue(userId, signIn)
  return createApiClient(service.url, {
    fetch: trustingFetch(service),
    auth: {
      getAccessToken: async () => token,
      recoverAccessToken: async () => token,
      handleUnauthenticated: async () => {},
    },
  })
}

/**
 * Fills in the sign-in page at the client's address: `{account}`, `{email, password}` or `{deny: '1'}`. Gives the
 * address to which the browser would go on, or the page when it stays.
 */
export async function submitSignIn(service: Service, url: string, form: Record<string, string>): Promise<URL | string> {
  const answer = await trustingFetch(service)(url, {
    method: 'POST',
    body: new URLSearchParams(form),
    redirect: 'manual',
  })
  const location = answer.headers.get('location')
  return location ? new URL(location) : answer.text()
}
