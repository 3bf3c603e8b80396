/*
 * Checks what windows share and what outlives a sign-out or a restart: language and theme, drafts,
 * the workspace in use and the browser's cache. The tests share one client and page and build on
 * each other. The first ends in English, which later ones need for their labels, and the third
 * takes linh out of senna for the rest of the run. After that marcus signs in, and the last test
 * restarts the client with that account.
 */
import { readdir, readFile } from 'node:fs/promises'
import path from 'node:path'
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { startClient, type Client } from './harness/index.ts'

let client: Client
let page: Page
beforeAll(async () => {
  client = await startClient()
  page = await client.page()
})

/**
 * Asks for the pages anew at each call, and leaves out those of any other origin.
 */
const windows = () => client.pages.filter((open) => open.url().startsWith('https://tavrin/'))

test('a language and a theme chosen in one window show in all', async () => {
  await page.getByRole('button', { name: 'Continue with Google' }).waitFor()
  await client.choose('New Window')
  await expect.poll(windows).toHaveLength(2)
  const other = windows().find((window) => window !== page)!
  await other.getByRole('button', { name: 'Continue with Google' }).waitFor()

  // Asks each window's own media query, which is what its styles go by.
  const dark = () =>
    Promise.all(windows().map((window) => window.evaluate('matchMedia("(prefers-color-scheme: dark)").matches')))
  await page.evaluate(async () => {
    await desktop.preferences.setLanguage('vi')
    await desktop.preferences.setTheme('dark')
  })
  for (const window of windows()) await window.getByRole('button', { name: 'Tiếp tục với Google' }).waitFor()
  await expect.poll(dark).toEqual([true, true])

  // Now the other window makes the change, so both directions are covered.
  await other.evaluate(async () => {
    await desktop.preferences.setLanguage('en')
    await desktop.preferences.setTheme('light')
  })
  await page.getByRole('button', { name: 'Continue with Google' }).waitFor()
  await expect.poll(dark).toEqual([false, false])
  await other.close()
})

test('signing out in one window saves what is being written in another', async () => {
  await client.signIn('linh')
  await page.waitForURL('**/senna')
  await client.choose('New Window')
  await expect.poll(windows).toHaveLength(2)
  const other = windows().find((window) => window !== page)!
  await other.goto('https://tavrin/senna/tasks/eng-1')
  const description = other.getByRole('textbox', { name: 'Description' })
  await description.click()
  await other.keyboard.type('In the middle of a')
  await expect.poll(() => description.textContent()).toContain('In the middle of a')
  // Once this resolves the text must already be stored, so it is read below without polling.
  await page.evaluate(() => desktop.auth.signOut())
  const stored = client.service.data.tasks.find(({ id }) => id === 'eng-1')!
  expect(stored.description).toContain('In the middle of a')
  await other.close()
})

test('a workspace that the user has left gives way to another', async () => {
  await client.signIn('linh')
  await page.waitForURL('**/senna')
  const { data } = client.service
  // Drops the single row where both match: linh in another workspace stays, and so does anyone
  // else in senna.
  data.members = data.members.filter(({ user_id, workspace_id }) => user_id !== 'linh' || workspace_id !== 'senna')
  const sessions: string[] = []
  page.on('request', (request) => {
    if (request.url().includes('/api/session')) sessions.push(request.url())
  })
  // The user comes back to the window, which looks at its data again.
  await page.evaluate('window.dispatchEvent(new Event("visibilitychange"))')
  await page.waitForURL('**/vuon_chung')
  // Leaves time for a page that keeps jumping between workspaces to show itself, in its address or
  // in the number of session requests.
  await page.waitForTimeout(500)
  expect(page.url()).toMatch(/vuon_chung$/)
  expect(sessions.length).toBeLessThan(5)
})

/** The answers of the service that the browser has on disk, by their addresses. */
async function storedAnswers(): Promise<string[]> {
  const folder = await client.run(({ app }) => app.getPath('userData'))
  const cache = path.join(folder, 'Runtime/Browser/Default/Cache/Cache_Data')
  // The browser may remove a file between the listing and the reading. The error then becomes a
  // text in which no address is found.
  const files = await Promise.all((await readdir(cache)).map((name) => readFile(path.join(cache, name)).catch(String)))
  // Latin-1 turns every byte into one character, so binary files can be searched. One address is
  // taken per file, without its query, and files without any add nothing.
  return files.flatMap((file) => /https:\/\/localhost:\d+\/api\/[\w/]+/.exec(file.toString('latin1'))?.[0] ?? [])
}

test('signing out leaves nothing for the next user', async () => {
  // Proves that the search finds something. Otherwise the empty list after the sign-out would mean
  // little.
  expect(await storedAnswers()).not.toEqual([])
  await page.evaluate(() => desktop.auth.signOut())
  await expect.poll(storedAnswers).toEqual([])
  // Holds the answer about the session, so that the page stays in its loading state long enough to
  // be looked at.
  const session = client.service.faults.hold('getCurrentSession')
  await client.signIn('marcus')
  await session.arrived
  await page.getByText('Loading workspace').waitFor()
  // Compares the whole text, so anything left from the previous user would show.
  expect(await page.locator('main').innerText()).toBe('Loading workspace')
  session.release()
  await page.waitForURL('**/senna')
})

test('the next start opens the workspace used last, and has what was being written', async () => {
  const task = 'com.tavrinhq.desktop://senna/tasks/pd-5'
  await client.openLink(task)
  await page.getByRole('textbox', { name: 'Leave a comment…' }).click()
  // The comment is not sent, and the client quits right after the last key.
  await page.keyboard.type('Half a thought')
  await client.quit()
  const next = await client.restart()
  const nextPage = await next.page()
  // The start leads to the workspace, not to the task that was open. The draft is found once the
  // link is opened again.
  await expect.poll(() => nextPage.url()).toMatch(/\/senna$/)
  await next.openLink(task)
  await nextPage.getByRole('textbox', { name: 'Leave a comment…' }).getByText('Half a thought').waitFor()
})
