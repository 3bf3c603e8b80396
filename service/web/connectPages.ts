/*
 * Serves the page on which a user allows or declines the use of an account, and stores the
 * outcome. A GET shows the form for a stored session. The POST uses that session up, calls
 * `connectAccount` unless the user declined, reports `changed()` and sends the browser back to
 * `return_to`. The integration's category decides which table gets the account; for one that is
 * neither storage nor calendar, nothing is stored.
 */
import { Hono } from 'hono'
import { html } from 'hono/html'
import type { CalendarAccount } from '~/api/records.ts'
import type { ConnectSessionRow, ServiceData } from '../data.ts'
import { INTEGRATIONS } from '../integrationCatalog.ts'
import { page } from './page.ts'
import { byId } from '../views/viewer.ts'

/**
 * The same address counts as another account when the workspace, the user or the integration
 * differs.
 */
const isSame = (session: ConnectSessionRow, email: string) => (account: ConnectedAccount) =>
  account.workspace_id === session.workspace_id &&
  account.user_id === session.user_id &&
  account.integration_name === session.integration &&
  account.account_email === email

interface ConnectedAccount {
  workspace_id: string
  user_id: string
  integration_name: string
  account_email: string | null
}

/** Adds the account, or makes it work again. */
export function connectAccount(data: ServiceData, session: ConnectSessionRow, account_email: string): void {
  const { workspace_id, user_id, integration: integration_name } = session
  // Goes into new accounts only: a known one keeps its ids when it is repaired.
  const id = crypto.randomUUID()
  const owner = { workspace_id, user_id, integration_name, account_email }
  const category = INTEGRATIONS.find(({ name }) => name === integration_name)?.category

  if (category === 'storage') {
    const known = data.driveAccounts.find(isSame(session, account_email))
    if (known) Object.assign(known, { needs_reauthentication: false, ends_after_first_page: false })
    else data.driveAccounts.push({ ...owner, id, account_id: id.slice(0, 8), needs_reauthentication: false })
  }
  if (category === 'calendar') {
    const known = data.calendarAccounts.find(isSame(session, account_email))
    // `Object.assign` copies undefined values, too, so naming `error` here wipes an earlier one;
    // without it the account would be ready and still carry its old error.
    const working = { state: 'ready', error: undefined } satisfies Partial<CalendarAccount>
    const timezone = byId(data.users, user_id)?.timezone ?? 'UTC'
    // A new account starts with this one calendar, tied to it by the same `integration_id`.
    const calendar = { integration_id: id, external_calendar_id: 'main', name: account_email, timezone }
    if (known) Object.assign(known, working)
    else {
      data.calendarAccounts.push({
        ...owner,
        ...working,
        integration_id: id,
        calendars: [{ ...calendar, can_manage_events: true }],
      })
    }
  }
}

interface ConnectOptions {
  data: ServiceData
  changed(): void
}

/** What a provider shows in the browser to let its account be used. The link itself is the permission. */
export function connectRoutes({ data, changed }: ConnectOptions) {
  const expired = () =>
    page({ title: 'This link has expired' }, html`<p>Go back to the desktop app and connect the account again.</p>`)

  return new Hono()
    .get('/connect/:id', (c) => {
      const session = byId(data.connectSessions, c.req.param('id'))
      const provider = INTEGRATIONS.find(({ name }) => name === session?.integration)
      // A used link, an unknown id and an integration that the catalogue lacks get the same
      // answer.
      if (!session || !provider) return c.html(expired(), 404)
      const email = session.login_hint ?? byId(data.users, session.user_id)?.email
      return c.html(
        page(
          { title: `Connect ${provider.display_name}` },
          html`
            <p>Tavrin wants to read what this account may see.</p>
            <form method="post">
              <label>Account <input name="email" type="email" value="${email}" required autofocus /></label>
              <button class="primary">Allow</button>
              <button class="quiet" name="deny" value="1" formnovalidate>Cancel</button>
            </form>
          `,
        ),
      )
    })
    .post('/connect/:id', async (c) => {
      const session = byId(data.connectSessions, c.req.param('id'))
      if (!session) return c.html(expired(), 404)
      // Browsers send the name of the button that was pressed, so `deny` is there after Cancel and
      // missing after Allow.
      const { email, deny } = await c.req.parseBody()
      // Both answers use the link up, which is why the session goes before `deny` is looked at.
      data.connectSessions.splice(data.connectSessions.indexOf(session), 1)
      if (!deny) connectAccount(data, session, String(email))
      changed()
      // Going through `URL` keeps a query that the address already has: `?source=integration`
      // becomes `?source=integration&error=access_denied`.
      const back = new URL(session.return_to)
      if (deny) back.searchParams.set('error', 'access_denied')
      // With 303 the browser fetches the address by GET instead of repeating the POST.
      return c.redirect(back.href, 303)
    })
}
