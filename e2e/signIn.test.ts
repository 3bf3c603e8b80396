/*
 * Drives sign-in, token refresh and sign-out through the windows of one client and the service it
 * talks to. The tests share that client and build on each other in order: the first ends signed
 * out, the second signs in and leaves a second window open, and the third signs out the user of
 * the second. Sign-ins pass between an app page and a browser page, while the token tests call the
 * bridge from inside the pages.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { startClient, type Client } from './harness/index.ts'

let client: Client
beforeAll(async () => void (client = await startClient({ languages: ['en-GB'] })))

test('a sign-in that is refused or canceled leaves the sign-in screen', async () => {
  const page = await client.page()
  const google = page.getByRole('button', { name: 'Google' })
  await google.click()
  const browser = await client.browserPage(client.service.url)
  await browser.getByRole('button', { name: 'Cancel' }).click()
  await browser.waitForURL('**/open-app?source=login&error=access_denied')
  await browser.close()
  await google.waitFor()

  await google.click()
  const waiting = await client.browserPage(client.service.url)
  await page.getByRole('button', { name: 'Cancel sign-in' }).click()
  await google.waitFor()
  // The listener for the redirect is closed, so that an answer from there comes too late.
  await waiting.locator('button[value="linh"]').click()
  await expect.poll(() => waiting.url()).toContain('chrome-error:')
  await waiting.close()
  expect(await page.evaluate(() => desktop.auth.getStatus())).toBe('signedOut')
})

test('callers of all windows share one refresh', async () => {
  const { tokens } = client.service
  // Too short for any request to go out without a refresh.
  tokens.lifetime = 30
  const first = await client.signIn()
  await client.choose('New Window')
  await expect.poll(() => client.windows.length).toBe(2)
  const [, second] = client.windows

  const refresh = vi.spyOn(tokens, 'refresh')
  // Raised before anybody asks, so that the one refresh brings a token beyond the session's
  // 60-second margin. With 30 seconds left, a caller arriving after that refresh would start
  // another.
  tokens.lifetime = 3600
  const ask = () => Promise.all(Array.from({ length: 5 }, () => desktop.auth.getAccessToken()))
  const answers = (await Promise.all([first.evaluate(ask), second!.evaluate(ask)])).flat()
  expect(new Set(answers).size).toBe(1)
  expect(tokens.userOf(`Bearer ${answers[0]}`)).toBe('linh')
  expect(refresh).toHaveBeenCalledOnce()
})

test('signing out ends the sign-in at the service too', async () => {
  const page = await client.page()
  const token = await page.evaluate(() => desktop.auth.getAccessToken())
  await page.evaluate(() => desktop.auth.signOut())
  await page.getByRole('button', { name: 'Google' }).waitFor()
  // Polled, because the session sends the revocation without waiting for its answer.
  await expect.poll(() => client.service.tokens.userOf(`Bearer ${token}`)).toBeUndefined()
})

test('a refused refresh signs out every window', async () => {
  const page = await client.signIn('marcus')
  client.service.tokens.revokeAll()
  // The session still holds its token, so the revocation shows when the recovery tries to refresh
  // and is refused.
  const recovered = await page.evaluate(async () =>
    desktop.auth.recoverAccessToken((await desktop.auth.getAccessToken())!),
  )
  expect(recovered).toBeNull()
  for (const open of client.windows) await open.getByRole('button', { name: 'Google' }).waitFor()
})
