import { session } from 'electron'

interface ImageAuthorization {
  apiUrl: string
  getAccessToken(): Promise<string | null>
}

/**
 * Gives the pages' image requests to the service the user's token, since an image element can't carry one. A request
 * that is redirected elsewhere loses its token: the browser would send that of an image or a download along.
 */
export function authorizeImages({ apiUrl, getAccessToken }: ImageAuthorization): void {
  // Not by type, since downloads have none that a filter could name.
  const filter = { urls: ['http://*/*', 'https://*/*'] }

  session.defaultSession.webRequest.onBeforeSendHeaders(filter, async (request, respond) => {
    const { url, resourceType, requestHeaders } = request
    if (!url.startsWith(`${apiUrl}/`)) {
      const { Authorization: _, ...headers } = requestHeaders
      return respond({ requestHeaders: headers })
    }
    const token = resourceType === 'image' ? await getAccessToken().catch(() => null) : null
    respond(token ? { requestHeaders: { ...requestHeaders, Authorization: `Bearer ${token}` } } : {})
  })
}
