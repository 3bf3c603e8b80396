import { session } from 'electron'

interface ImageAuthorization {
  apiUrl: string
  getAccessToken(): Promise<string | null>
}

/** Gives the pages' image requests to the service the user's token, since an image element can't carry one. */
export function authorizeImages({ apiUrl, getAccessToken }: ImageAuthorization): void {
  const filter = { urls: ['http://*/*', 'https://*/*'], types: ['image' as const] }

  session.defaultSession.webRequest.onBeforeSendHeaders(filter, async ({ url, requestHeaders }, respond) => {
    // Asked again for each redirect, whose headers may still hold the token meant for the service.
    const { Authorization: _, ...headers } = requestHeaders
    const token = url.startsWith(`${apiUrl}/`) ? await getAccessToken().catch(() => null) : null
    respond({ requestHeaders: token ? { ...headers, Authorization: `Bearer ${token}` } : headers })
  })
}
