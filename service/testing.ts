import { Agent, fetch as undiciFetch } from 'undici'
import { createApiClient, type ApiClient } from '~/api/client.ts'
import type { Service } from './index.ts'

/** For tests in Node, which has no way to tell its own `fetch` whom to trust. */
export function trustingFetch({ certificate }: Service): typeof fetch {
  const dispatcher = new Agent({ connect: { ca: certificate.cert } })
  return ((input: string, init: object) => undiciFetch(input, { ...init, dispatcher })) as unknown as typeof fetch
}

/** An API client with a sign-in of its own that needed no browser. */
export function clientOf(service: Service, userId: string): ApiClient {
  const { access_token: token } = service.tokens.issue(userId)
  return createApiClient(service.url, {
    fetch: trustingFetch(service),
    auth: {
      getAccessToken: async () => token,
      recoverAccessToken: async () => token,
      handleUnauthenticated: async () => {},
    },
  })
}
