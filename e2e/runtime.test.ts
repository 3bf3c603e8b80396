/*
 * Checks what the host allows pages on a Windows client: where links lead, which headers go out,
 * files, login start, order of calls and the microphone. The tests share one client in which
 * nobody signs in, and local HTTPS servers record what reaches them. Windows opened by one test
 * can be seen by the next, and the last test kills the client, so it has to stay last.
 */
import type { IncomingHttpHeaders } from 'node:http'
import { createServer } from 'node:https'
import type { AddressInfo } from 'node:net'
import { writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { beforeAll, expect, onTestFinished, test } from 'vitest'
import { built } from './harness/built.ts'
import { startClient, type Client } from './harness/index.ts'

let client: Client
beforeAll(async () => {
  // Chromium gets a fake microphone, so that the refusal tested below is a matter of permission
  // and not of a missing device.
  client = await startClient({ platform: 'win32', browserArguments: ['--use-fake-device-for-media-stream'] })
})

/** A server that remembers the headers of each request. */
async function startServer(location?: string) {
  const requests: IncomingHttpHeaders[] = []
  const server = createServer(built.certificate, ({ headers }, response) => {
    requests.push(headers)
    // With a location every request is sent on to it. Without one the answer is a tiny image.
    if (location) response.writeHead(302, { location }).end()
    else response.writeHead(200, { 'content-type': 'image/svg+xml' }).end('<svg xmlns="http://www.w3.org/2000/svg"/>')
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  // Ties the server to the test that started it, so this function can only be called while a test
  // runs.
  onTestFinished(() => void server.close())
  return { url: `https://localhost:${(server.address() as AddressInfo).port}/`, requests }
}

test('a page stays on its origin; what it points at opens elsewhere', async () => {
  const page = await client.page()
  const outside = await startServer()
  // The link is never added to the document, as a click works without that. Both values go in one
  // array because evaluate takes a single argument.
  const click = (href: string, target: string) =>
    page.evaluate(
      ([link, frame]) => Object.assign(document.createElement('a'), { href: link, target: frame }).click(),
      [href, target] as const,
    )

  await click(`${outside.url}same`, '')
  await click(`${outside.url}new`, '_blank')
  await click('mailto:linh@senna.example', '')
  await click('tel:+842412345', '_blank')
  // This address and the next are missing from the list expected below, which is compared as a
  // whole: neither may be opened.
  await click('data:text/html,nowhere', '')
  await click('other-app:open', '')
  // The page gets null instead of a window, though the address is opened outside.
  expect(await page.evaluate((url) => window.open(url), `${outside.url}script`)).toBeNull()
  await expect
    .poll(() => client.openedUrls.toSorted())
    .toEqual([
      `${outside.url}new`,
      `${outside.url}same`,
      `${outside.url}script`,
      'mailto:linh@senna.example',
      'tel:+842412345',
    ])
  expect(page.url()).toBe('https://tavrin/')
  // The outside page runs in the browser, without the bridge to the host.
  expect(await (await client.browserPage(`${outside.url}new`)).evaluate(() => 'desktop' in window)).toBe(false)

  // An address on the client's own origin opens a second window instead, and that one does have
  // the bridge.
  await click('/senna/tasks', '_blank')
  const second = await client.page('/senna/tasks')
  expect(await second.evaluate(() => desktop.app.platform)).toBe('win32')
  await second.close()
  await expect.poll(() => client.run(({ BrowserWindow }) => BrowserWindow.getAllWindows().length)).toBe(1)
})

test('a header that the host adds to image requests stays with the origin it is meant for', async () => {
  const other = await startServer()
  // Answers with a redirect to the other server, so one image request touches both origins.
  const meant = await startServer(other.url)
  await client.run(({ BrowserWindow, session }, url) => {
    // Matches the first server's address alone, so the second may get the header only if it were
    // carried along through the redirect.
    session.defaultSession.webRequest.onBeforeSendHeaders({ urls: [`${url}*`], types: ['image'] }, (details, respond) =>
      respond({ requestHeaders: { ...details.requestHeaders, Authorization: 'Bearer secret' } }),
    )
    void new BrowserWindow().loadURL('app://tavrin/images')
  }, meant.url)
  const page = await client.page('/images')
  await page.evaluate((src) => Object.assign(new Image(), { src }), meant.url)
  // Shows that the redirect was followed. Without it the missing header would prove nothing.
  await expect.poll(() => other.requests.length).toBe(1)
  expect(meant.requests[0]?.authorization).toBe('Bearer secret')
  expect(other.requests[0]?.authorization).toBeUndefined()
})

test('the host learns the path of a file that the user has chosen', async () => {
  // The process id keeps parallel runs apart, and the capital extension checks that the type is
  // found regardless of case.
  const file = path.join(tmpdir(), `Interview ${process.pid}.MP3`)
  writeFileSync(file, 'sound')
  const page = await client.page()
  const input = await page.evaluateHandle(() => Object.assign(document.createElement('input'), { type: 'file' }))
  await input.asElement()!.setInputFiles(file)
  const source = await input.evaluate((element) => desktop.uploads.resolveFile(element.files![0]!))
  expect(source).toMatchObject({ name: path.basename(file), size: 5, mimeType: 'audio/mpeg' })
  // A file made up by the page has no path on disk. The error is reduced to its code inside the
  // page.
  const refusal = page.evaluate(() =>
    desktop.uploads.resolveFile(new File(['x'], 'made-up.mp3')).catch((error: { code: string }) => error.code),
  )
  expect(await refusal).toBe('ENOENT')
})

test('the client can be started at login', async () => {
  const page = await client.page()
  const opensAtLogin = (on: boolean) =>
    page.evaluate(async (wanted) => {
      // Subscribes before the change, and returns the value that was announced rather than the one
      // asked for.
      const changed = new Promise((resolve) => desktop.preferences.onChange((now) => resolve(now.openAtLogin)))
      await desktop.preferences.setOpenAtLogin(wanted)
      return changed
    }, on)
  expect(await opensAtLogin(true)).toBe(true)
  expect(await opensAtLogin(false)).toBe(false)
})

test('what a page asks for together is done in that order', async () => {
  const page = await client.page()
  // Both calls leave the page in the same turn. Were the end handled first, it would find nothing
  // to stop, and the start would go through.
  const [started] = await page.evaluate(() =>
    Promise.all([
      desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Talk', calendarEvent: null }),
      desktop.recorder.end(),
    ]),
  )
  expect(started).toEqual({ type: 'canceled' })
})

test('pages get no microphone', async () => {
  const page = await client.page()
  // A granted stream would come back as a string, and fail the comparison.
  const refusal = page.evaluate(() =>
    navigator.mediaDevices.getUserMedia({ audio: true }).then(String, (error: Error) => error.name),
  )
  expect(await refusal).toBe('NotAllowedError')
})

test('a second start hands its command line over, and a killed client starts again on its data', async () => {
  // The second process exits with 0 after handing over its link, and the running client opens it
  // with the query intact.
  expect(await client.startAgain('com.tavrinhq.desktop://senna/projects?view=timeline')).toBe(0)
  expect((await client.page('/senna/projects')).url()).toBe('https://tavrin/senna/projects?view=timeline')

  await client.kill()
  const later = await client.restart()
  expect((await later.page()).url()).toBe('https://tavrin/')
})
