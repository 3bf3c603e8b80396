/*
 * Gives the hostnames in `NAMES` a small page, and returns undefined for other hosts, so that the
 * caller can tell them apart. `/open-app` says how signing in or connecting went, while other
 * paths just show themselves.
 */
import { html } from 'hono/html'
import { page } from './page.ts'

const NAMES: Record<string, string> = {
  'app.localhost': 'Tavrin workspace',
  'me.localhost': 'Tavrin account',
  'cal.localhost': 'Tavrin bookings',
}

/** The service's other web apps, of which the desktop client only opens addresses. */
export function webAppPage(url: URL) {
  const title = NAMES[url.hostname]
  if (!title) return undefined
  if (url.pathname !== '/open-app') return page({ title }, html`<p>${url.pathname}</p>`)
  const error = url.searchParams.get('error')
  // Without this mark the outcome is worded as that of a sign-in.
  const connects = url.searchParams.get('source') === 'integration'
  const [done, failed] = connects
    ? ['The account is connected.', 'The account wasn’t connected']
    : ['You’re signed in.', 'Signing in didn’t work']
  return page(
    { title },
    error
      ? html`<p>${failed} (${error}). Go back to the desktop app to try again.</p>`
      : html`<p>${done} You can close this tab and go back to the desktop app.</p>`,
  )
}
