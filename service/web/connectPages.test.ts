/*
 * Connects drive accounts against a running service: the API opens a session, and its link is then
 * answered as the browser's form would. The tests share one service, so accounts connected here
 * stay until it closes.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { api } from '~/api/endpoints.ts'
import { startService, type Service } from '../index.ts'
import { clientOf, submitSignIn, trustingFetch } from '../testing.ts'

let service: Service
beforeAll(async () => {
  service = await startService()
})
afterAll(() => service.close())

const path = { workspace_id: 'senna' }
const RETURN_TO = 'https://me.localhost/open-app?source=integration'

async function openSession(integration: string): Promise<string> {
  const body = { integration, return_to: RETURN_TO }
  return (await api.createIntegrationConnectSession({ client: clientOf(service, 'linh'), path, body })).data!
    .connect_link
}
const listAccounts = async () =>
  (await api.listDriveAccounts({ client: clientOf(service, 'linh'), path })).data!.accounts.map(
    ({ account_email, needs_reauthentication }) => [account_email, needs_reauthentication],
  )

test('an account is added or repaired in the browser, unless the user declines', async () => {
  const before = await listAccounts()
  const email = 'linh.tran.hcmc@mail.example'
  // The service has to start with this account in need of a new sign-in, or the repair below would
  // prove nothing.
  expect(before).toContainEqual([email, true])

  const declined = await submitSignIn(service, await openSession('google_drive'), { deny: '1' })
  expect(String(declined)).toBe(`${RETURN_TO}&error=access_denied`)
  expect(await listAccounts()).toEqual(before)

  const link = await openSession('google_drive')
  expect(String(await submitSignIn(service, link, { email }))).toBe(RETURN_TO)
  await submitSignIn(service, await openSession('one_drive'), { email: 'new@senna.example' })
  // The known account keeps its place and changes its flag alone, while the new address comes
  // last. A second row for the known one would fail the comparison.
  const repaired = before.map(([name, broken]) => [name, name === email ? false : broken])
  expect(await listAccounts()).toEqual([...repaired, ['new@senna.example', false]])
  // A link leads there once.
  expect((await trustingFetch(service)(link)).status).toBe(404)
})
