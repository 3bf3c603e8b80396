/*
 * Checks where pages, links and downloads may lead, and whom the host answers. The tests share one
 * signed-in page and click links made on the spot, then look at the windows, the addresses handed
 * to the browser and the downloads folder. Some run code in the host process to reach what a page
 * can't. Tests that open a second window close it again, because others count the windows.
 */
import { readdir } from 'node:fs/promises'
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { startClient, type Client } from './harness/index.ts'

let client: Client
let page: Page
beforeAll(async () => {
  client = await startClient()
  page = await client.signIn()
})

/** Clicks a link that the page might hold. */
const follow = (href: string, target = '') =>
  page.evaluate(
    (link) => {
      // A link has to be in the document to act like one of the page's own. It is taken out again
      // at once, so that nothing is left for later tests.
      const anchor = Object.assign(document.createElement('a'), link)
      document.body.append(anchor)
      anchor.click()
      anchor.remove()
    },
    { href, target },
  )

test('the page origin serves the pages under their policy, and nothing outside their folder', async () => {
  const ask = (path: string) =>
    page.evaluate(async (address) => {
      const answer = await fetch(address)
      return { status: answer.status, policy: answer.headers.get('content-security-policy'), text: await answer.text() }
    }, path)

  // No file has this path. It gets the HTML with the root element, from which the page finds its
  // own route.
  const route = await ask('/senna/tasks?view=board')
  expect(route).toMatchObject({ status: 200, text: expect.stringContaining('<div id="root">') })
  expect(route.policy).toContain("default-src 'self'; script-src 'self'; style-src 'self' 'unsafe-inline'; img-src")
  // The encoded slashes make the first path a single segment, so the URL parser doesn't resolve
  // the dots as it would for a plain "../". The host thus receives it whole and has to refuse it
  // itself.
  for (const outside of ['/%2e%2e%2f%2e%2e%2fhost%2fmain.js', '/assets/missing.js']) {
    expect(await ask(outside)).toEqual({ status: 404, text: '', policy: route.policy })
  }
})

test('the host answers its own pages and nobody else', async () => {
  const answers = await client.run(({ ipcMain }) => {
    // A top-level frame at the app's own origin. The other senders each break one condition: the
    // second has a parent, the third has a foreign address, and the fourth is no frame at all.
    const page = { url: 'app://tavrin/senna', parent: null }
    // No page can hold a frame of ours, by their policy, nor does another page get the bridge: the host is asked itself.
    return [page, { ...page, parent: page }, { ...page, url: 'https://elsewhere.example/' }, null].map(
      (senderFrame) => {
        // Starts as "none", so that a question nobody answered can't pass for a refusal, which
        // reads "error".
        const question = { senderFrame, returnValue: { type: 'none' } }
        // Emitting calls the listeners synchronously, so the answer can be read on the next line.
        ipcMain.emit('preferences:get', question)
        return question.returnValue.type
      },
    )
  })
  expect(answers).toEqual(['ok', 'error', 'error', 'error'])
})

test('links to elsewhere open in the browser, and the window stays', async () => {
  const before = page.url()
  for (const target of ['', '_blank']) {
    // The target is part of the address, so the second round can't be satisfied by what the first
    // one opened.
    const address = `https://app.localhost:${client.service.port}/help?from=${target}`
    await follow(address, target)
    await expect.poll(() => client.openedUrls).toContain(address)
  }
  await follow('file:///etc/passwd')
  expect(client.openedUrls.join()).not.toContain('passwd')
  expect(page.url()).toBe(before)
  expect(client.windows).toHaveLength(1)
})

test('a link to a file where no page is leads where one to any unknown page does', async () => {
  const missing = (shown: Page) => shown.getByText('Page not found').waitFor()
  // The percent sign begins no valid escape, so decoding this path would throw. It still has to
  // end at the page for unknown paths.
  await follow('/senna/50%.pdf')
  await missing(page)
  await follow('/overlay.html')
  await expect.poll(() => page.title()).toBe('Home | Tavrin')
  await follow('/senna/agenda.pdf', '_blank')
  // The dot has become a hyphen in the path at which the window opens.
  const second = await client.page('/senna/agenda-pdf')
  await missing(second)
  // Closed because later tests count the windows.
  await second.close()
})

test('files of the service are downloaded as the user, also by links that ask for a new window', async () => {
  const { url, data } = client.service
  // The name holds U+202E, which reverses the direction of the text after it and can disguise a
  // file extension. The saved name below is without it.
  const file = { id: 'plan', workspace_id: 'senna', name: 'Pl\u202Ean.txt', mime_type: 'text/plain', size: 4 }
  data.uploads.push({ ...file, purpose: 'attachment', sha256: '', text: 'Plan' })
  data.attachments.push({ ...file, storage_object_id: file.id, web_url: null })
  await follow(`${url}/api/workspaces?as=export`)
  await follow(`${url}/api/attachments/${file.id}/download`, '_blank')
  const downloads = await client.run(({ app }) => app.getPath('downloads'))
  // The folder may not exist before the first download, so a failed read counts as empty and the
  // poll goes on.
  await expect.poll(() => readdir(downloads).catch(() => [])).toEqual(['Plan.txt', 'workspaces'])
  expect(client.openedUrls.join()).not.toContain('attachments')

  // The service doesn't know this attachment yet, so the first download fails. Its records are
  // added before the second try.
  const another = { ...file, id: 'late', name: 'Late.txt' }
  await follow(`${url}/api/attachments/${another.id}/download`, '_blank')
  await page.getByText("Couldn't download file").first().waitFor()
  data.uploads.push({ ...another, purpose: 'attachment', sha256: '', text: 'Late' })
  data.attachments.push({ ...another, storage_object_id: another.id, web_url: null })
  await page.getByText('Try again').click()
  await expect.poll(() => readdir(downloads)).toContain('Late.txt')

  // Its drive has a page for it.
  await follow(`${url}/api/attachments/file-budget/download`, '_blank')
  await expect.poll(() => client.openedUrls).toContain(`${url}/drive/Budget%20for%20the%20pilot`)
  // Still the three files from above: the export, Plan.txt and Late.txt.
  expect(await readdir(downloads)).toHaveLength(3)
})

test('a link into the app with a target opens a second window', async () => {
  await follow('/senna/tasks', '_blank')
  const second = await client.page('/senna/tasks')
  expect(client.windows).toHaveLength(2)

  // The only other window comes forward, and to the path.
  await second.evaluate(() => desktop.app.reveal('/senna/projects'))
  await expect.poll(() => page.url()).toContain('/senna/projects')
  await second.close()
})
