/*
 * Crashes each of the client's two windows in turn and checks that both show their content again,
 * and that zooming one leaves the other alone. The tests share one client with a recording under
 * way, which is what opens the bar.
 */
import { beforeAll, expect, test } from 'vitest'
import { startClient, type Client } from './harness/index.ts'

const WAIT = { timeout: 40_000 }

let client: Client
beforeAll(async () => {
  client = await startClient({ platform: 'darwin', env: { TAVRIN_CAPTURE: 'counter' } })
  const page = await client.signIn()
  await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Talk', calendarEvent: null }),
  )
  await client.page('/senna/recording-bar/')
})

/** What each window shows, asked for through the host: a test's own line to a page ends with its process. */
const screens = () =>
  client.run(({ BrowserWindow }) =>
    Promise.all(
      BrowserWindow.getAllWindows().map(async ({ webContents }) => ({
        isBar: webContents.getURL().includes('/recording-bar/'),
        zoom: webContents.getZoomFactor(),
        shows: await Promise.race([
          webContents.executeJavaScript('document.querySelector("#root button") !== null').catch(() => false),
          new Promise((resolve) => setTimeout(resolve, 3000, false)),
        ]),
      })),
    ),
  )
/**
 * `screens` is compared as a list, so the main window has to come first and the bar second, also
 * after a crash.
 */
const main = { isBar: false, zoom: 1, shows: true }
const bar = { isBar: true, zoom: 1, shows: true }

test('the recording bar keeps its size when the main window is zoomed', async () => {
  await client.run(({ BrowserWindow }) => BrowserWindow.getAllWindows()[0]!.focus())
  await client.choose('Zoom In')
  await expect.poll(screens, WAIT).toEqual([{ ...main, zoom: 1.2 }, bar])
  // The tests below expect a zoom of 1 again.
  await client.choose('Actual Size')
})

test.each([0, 1])('window %i comes back when its page has crashed', async (index) => {
  await client.run(
    ({ BrowserWindow }, crashed) => BrowserWindow.getAllWindows()[crashed!]!.webContents.forcefullyCrashRenderer(),
    index,
  )
  // The loss has to be seen first: right after the crash, the next check could still pass on the
  // old state.
  await expect.poll(async () => (await screens()).filter(({ shows }) => shows).length).toBeLessThan(2)
  await expect.poll(screens, WAIT).toEqual([main, bar])
})
