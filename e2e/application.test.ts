/*
 * Drives the whole client from outside, through links, second starts, menus, dialogs and windows.
 * The first three tests share the client that beforeAll starts and run in order; the third makes
 * it quit, so a test that needs it must come before. The later ones start their own, because they
 * need another platform or language or end the client themselves.
 */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { startClient, type Client } from './harness/index.ts'

const LINK = 'com.tavrinhq.desktop://senna/tasks?view=board'

let client: Client
beforeAll(async () => void (client = await startClient({ args: [LINK] })))

/**
 * Flattens one level: a menu `File` with the item `New Window` gives both labels in a row. A menu
 * without items gives its own label only.
 */
const labels = async (client: Client) =>
  (await client.menu()).flatMap(({ label, items = [] }) => [label, ...items.map((item) => item.label)])

test('a link starts the client at its path, and a second start hands over its own', async () => {
  const page = await client.page('/senna/tasks?view=board')
  expect(client.windows).toHaveLength(1)

  // The second process ends with 0 once it has handed over its link; the page of the first one
  // shows that it arrived.
  expect(await client.startAgain('com.tavrinhq.desktop://senna/projects')).toBe(0)
  await expect.poll(() => page.url()).toContain('/senna/projects')

  await client.openLink('com.tavrinhq.desktop://senna/contacts')
  await expect.poll(() => page.url()).toContain('/senna/contacts')

  // A start without a link has to bring a minimized window back and leave its page where it is.
  await client.run(({ BrowserWindow }) => BrowserWindow.getAllWindows()[0]!.minimize())
  expect(await client.startAgain()).toBe(0)
  await expect
    .poll(() => client.run(({ BrowserWindow }) => BrowserWindow.getAllWindows().map((open) => open.isMinimized())))
    .toEqual([false])
  expect(page.url()).toContain('/senna/contacts')
})

test('saves the log where the user says', async () => {
  const page = await client.page()
  await page.evaluate(() =>
    desktop.logs.write('INFO', 'api', 'from linh@senna.example', { name: 'Linh', task: { title: 'Plan', id: 't1' } }),
  )
  // Not awaited yet: it settles only after the dialog has its answer below, so waiting here would
  // never end.
  const saving = page.evaluate(() => desktop.app.saveLogs())
  const question = await client.question()
  expect(question.text).toBe('tavrin-logs.jsonl')
  question.answer('Cancel')
  expect(await saving).toBe(false)
  // `task` has to match whole, so a `title` left inside it would fail the test.
  expect(await client.log()).toContainEqual(
    expect.objectContaining({ process: 'renderer', message: 'from [email]', task: { id: 't1' } }),
  )
})

test('closing the last window quits', async () => {
  const page = await client.page()
  await client.choose('New Window')
  // Without this wait the first window could close while it is still the only one, and the client
  // would quit too early.
  await expect.poll(() => client.windows.length).toBe(2)
  await page.close()
  await client.windows[0]!.close()
  expect(await client.exited).toBe(0)
})

/**
 * Returns before the client has ended, which lets a test look at what still holds it open.
 */
const quit = (client: Client) => client.run(({ app }) => app.quit())
const closeWindow = (client: Client) => client.run(({ BrowserWindow }) => BrowserWindow.getAllWindows()[0]!.close())

test.each<[string, (client: Client, page: Page) => Promise<void>]>([
  ['quitting', quit],
  ['closing the last window', closeWindow],
  [
    'quitting right after its page was left',
    async (client, page) => {
      // The title's page is gone before the client quits, so the save can't rely on it.
      await client.openLink('com.tavrinhq.desktop://senna/contacts')
      await page.waitForURL('**/contacts')
      await quit(client)
    },
  ],
])('%s waits until a title that was just typed is saved', async (_, leave) => {
  const client = await startClient()
  const page = await client.signIn()
  // This is the service's own object, so the last line of the test reads what was really stored.
  const task = client.service.data.tasks[0]!
  await client.openLink(`com.tavrinhq.desktop://senna/tasks/${task.id}`)
  await page.getByRole('textbox', { name: 'Task title' }).fill('Typed at the last moment')
  // It is read before it is sent.
  client.service.faults.add('fetchTask', { delay: 500 })
  // Held before leaving, so that the save is surely unfinished when the windows are counted. Only
  // the release lets the client exit.
  const saving = client.service.faults.hold('updateTask')
  await leave(client, page)
  await saving.arrived
  expect(client.windows).toHaveLength(1)
  saving.release()
  expect(await client.exited).toBe(0)
  expect(task.title).toBe('Typed at the last moment')
})

test('the menu speaks the language of the preferences, at once and after a restart', async () => {
  // French is not among the LANGUAGES, so the choice falls to Vietnamese, the next in the list.
  const client = await startClient({ languages: ['fr-FR', 'vi-VN'] })
  expect(await labels(client)).toEqual(expect.arrayContaining(['Tệp', 'Cửa sổ mới', 'Cài đặt…', 'Di chuyển']))

  const page = await client.page()
  await page.evaluate(() => desktop.preferences.setLanguage('en'))
  expect(await labels(client)).toEqual(expect.arrayContaining(['File', 'New Window', 'Settings…', 'Go', 'Reload']))

  expect(await client.quit()).toBe(0)
  const later = await client.restart({ packaged: true })
  const packaged = await labels(later)
  // `File` shows that the language outlived the restart; `Reload` is there only when the client
  // isn't packaged.
  expect(packaged).toContain('File')
  expect(packaged).not.toContain('Reload')
})

test('on macOS the client stays without windows and opens one when it is asked for', async () => {
  const client = await startClient({ platform: 'darwin' })
  await (await client.page()).close()
  await expect.poll(() => client.run(({ BrowserWindow }) => BrowserWindow.getAllWindows().length)).toBe(0)
  // Stands in for a click on the Dock icon, for which macOS sends this event.
  await client.run(({ app }) => void app.emit('activate'))
  await client.page()
  expect((await client.menu())[0]!.items!.map(({ label }) => label)).toContain('Settings…')
})
