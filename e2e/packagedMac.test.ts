/*
 * Drives a packaged macOS client through push messages and updates, with events of the updater
 * emitted by hand. The tests share the client and its page, and the order counts: the second test
 * ends the process and puts a restarted client in both variables, and the third ends that one for
 * good.
 */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { startClient, type Client } from './harness/index.ts'
import { uploadFile } from './uploadFile.ts'

let client: Client
let page: Page
beforeAll(async () => {
  client = await startClient({ platform: 'darwin', packaged: true })
  page = await client.signIn()
  await page.waitForURL('**/senna')
})

const devices = () => client.service.data.pushDevices
const push = (url: string) => client.push({ delivery_id: url, url }, { click: true })

test('the device is registered by itself, and a clicked push leads to its page', async () => {
  await expect.poll(devices).toHaveLength(1)
  // Three kinds of address are tried: a path leads the client's own page, a web address is opened
  // outside, and a file address must not turn up among the opened ones.
  await push('/senna/tasks')
  await page.waitForURL('**/senna/tasks')
  await push('https://example.com/')
  await expect.poll(() => client.openedUrls).toContain('https://example.com/')
  await push('file:///etc/passwd')
  expect(client.openedUrls.join()).not.toContain('passwd')
})

/**
 * Finds the item by its place, the second in the first menu, since its label is what changes.
 */
const updateItem = async () => (await client.menu())[0]!.items![1]!.label
/**
 * Listeners of an emitter run synchronously, so they have been called by the time this resolves.
 */
const emit = (event: string) => client.run(({ autoUpdater }, name) => void autoUpdater.emit(name!, {}), event)

test('after an update that can’t be installed the client starts anew', async () => {
  await emit('update-downloaded')
  // The installation is made to fail, and relaunching to exit with 7. That code at the end proves
  // that the client chose to relaunch after the error.
  await client.run(({ app, autoUpdater }) => {
    autoUpdater.quitAndInstall = () => void autoUpdater.emit('error', new Error('The application can’t be replaced'))
    app.relaunch = () => app.exit(7)
  })
  await client.choose('Restart to update')
  expect(await client.exited).toBe(7)
  client = await client.restart()
  page = await client.page('/senna')
})

test('an update is announced at every step, and installed once the user lets it interrupt an upload', async () => {
  // The state as pages get it, while updateItem reads the menu. Both have to follow the same
  // events.
  const status = () => page.evaluate(() => desktop.updates.getState())
  expect(await status()).toBe('checking')
  await emit('update-not-available')
  expect(await updateItem()).toBe('Check for updates')
  await client.run(({ autoUpdater }) => void autoUpdater.emit('error', new Error('offline')))
  expect(await updateItem()).toBe('Retry update')
  await client.choose('Retry update')
  expect(await status()).toBe('checking')
  await emit('update-available')
  expect(await updateItem()).toBe('Downloading update…')
  await emit('update-downloaded')
  expect(await updateItem()).toBe('Restart to update')

  await client.openLink('com.tavrinhq.desktop://senna/recordings')
  // Has to be in place before the upload starts. It keeps the transfer unfinished, so that a
  // restart has something to interrupt.
  const transfer = client.service.faults.hold('/storage')
  await uploadFile(page, 'Talk')
  await transfer.arrived
  await client.choose('Restart to update')
  const question = await client.question()
  expect(question).toMatchObject({ message: 'Quit Tavrin?' })
  question.answer('Keep uploading')
  expect(await status()).toBe('ready')

  // The void lets the evaluation return at once. Waiting for the restart would block the test
  // before it can answer the question.
  await page.evaluate(() => void desktop.updates.restart())
  const again = await client.question()
  again.answer('Quit')
  expect(await client.exited).toBe(0)
})
