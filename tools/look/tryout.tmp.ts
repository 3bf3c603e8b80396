/*
 * Tries out attachments by hand in a running client, against a service and page server of its own.
 * It mounts a component in the main page, uploads files, connects a storage account, follows a
 * download link and opens the integrations, in that order within one page, so each part starts
 * from what the last one left. Nothing is asserted: the page's text, the service's records and the
 * open addresses are printed, and a few screenshots saved, for someone to compare.
 */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { startService } from '~/service/index.ts'
import { readCertificate } from '../certificate.ts'
import { settingDefinesFor } from '../settings.ts'
import { servePages } from '../start/servePages.ts'
import { buildHost } from './buildHost.ts'
import { bundlePackages } from './bundlePackages.ts'
import { lookPages } from './lookPages.ts'
import { openTestClient, signInBeforehand } from './openTestClient.ts'

const folder = await mkdtemp(path.join(tmpdir(), 'tavrin-try-'))
const { certificate, files } = await readCertificate(path.join(folder, 'certificate'))
const service = await startService({ certificate })
const userData = path.join(folder, 'client')
/**
 * Reuses bundles that an earlier run has kept, if there are any. `keep` isn't called here, so
 * whatever this run bundles goes with its folder.
 */
const packages = bundlePackages(path.join(folder, 'packages'))
const build = path.join(folder, 'build')
/**
 * The service has to run before these three, which need its port or the service itself. They don't
 * depend on each other, but the client needs all of them.
 */
const [pages] = await Promise.all([
  servePages({ ...packages.config, define: settingDefinesFor(service.port), plugins: [lookPages], server: { watch: null } }),
  buildHost(build, service.port),
  signInBeforehand(service, userData, 'linh'),
])
const client = await openTestClient({ build, userData, certificate: files, pages: pages.url })
try {
  const context = client.browser.contexts()[0]!
  // Looks anew at each call, because the page may not exist yet or may still have another address.
  const main = () => context.pages().find((p) => p.url().startsWith('https://tavrin'))
  while (!main()) await wait(50)
  const page = main()!
  page.on('console', (m) => m.type() === 'error' && console.log('console', m.text().slice(0, 300)))
  await page.waitForLoadState('load')
  await wait(3000)
  // Only an attachment with a stored object will do, as its link is followed further down.
  const row = service.data.attachments.find((a) => a.storage_object_id)!
  console.log('attachment', row)
  await page.evaluate(() => Object.assign(window, { __vite_plugin_react_preamble_installed__: true, $RefreshReg$: () => {}, $RefreshSig$: () => (t: unknown) => t }))
  // The import runs inside the page, so the path is resolved against the page's address. Address
  // and attachment are passed as arguments because the function can't see variables of this
  // script.
  await page.evaluate(async ([url, a]) => (await import(/* @vite-ignore */ url as string)).mount(a), ['/tryout.tsx', { id: row.id, name: row.name, mime_type: row.mime_type, source: { type: 'upload', size: row.size } }] as const)
  await page.setInputFiles('input[type=file]', [{ name: 'Plan.txt', mimeType: 'text/plain', buffer: Buffer.alloc(3_000_000, 'a') }])
  // Running out of time is only printed, so the later parts still get their turn.
  await page.waitForFunction(() => document.querySelector('#changes')!.textContent!.includes('storage_object_id'), null, { timeout: 15000 }).catch((e) => console.log('UPLOAD', e.message))
  // Prints what the page reports beside the service's latest upload, so that the two can be
  // compared.
  console.log(await page.locator('#changes').innerText(), service.data.uploads.at(-1))
  await page.screenshot({ path: '/work/main/dist/shots/real.png' })
  // A file without a type
  await page.evaluate(() => { const i = document.querySelector<HTMLInputElement>('input[type=file]')!; const d = new DataTransfer(); d.items.add(new File(['abc'], 'Notes')); i.files = d.files; i.dispatchEvent(new Event('change', { bubbles: true })) })
  await wait(1500)
  console.log(await page.locator('#changes').innerText(), service.data.uploads.at(-1))
  // Connect
  await page.getByRole('button', { name: 'Connect storage' }).click()
  await page.getByRole('menuitem', { name: 'OneDrive' }).click()
  await wait(2500)
  console.log(context.pages().map((p) => p.url()))
  // Connecting may open a page of its own. If none has come by now, the consent is skipped and the
  // download is tried anyway.
  const browser = context.pages().find((p) => p.url().includes('/connect/'))
  console.log('busy', await page.getByRole('button', { name: 'Connect storage' }).getAttribute('data-loading'))
  if (browser) {
    await browser.screenshot({ path: '/work/main/dist/shots/connect.png' })
    await browser.getByRole('button', { name: 'Allow' }).click()
    await browser.waitForURL('**/open-app?*')
    console.log(await browser.locator('main').innerText())
    await browser.close()
    // The main page has to be in front again before its focus and the button's loading state are
    // read.
    await page.bringToFront()
    await wait(1500)
    console.log('after', await page.getByRole('button', { name: 'Connect storage' }).getAttribute('data-loading'), await page.evaluate(() => document.hasFocus()))
    console.log(service.data.driveAccounts.length)
  }
  // Download
  await page.getByRole('link', { name: row.name }).click()
  await wait(2500)
  console.log(context.pages().map((p) => p.url()))
  await page.screenshot({ path: '/work/main/dist/shots/real2.png' })
  await page.getByRole('button', { name: 'Add attachment' }).click()
  await page.getByRole('menuitem', { name: 'Manage integrations' }).click()
  await wait(1500)
  console.log(context.pages().map((p) => p.url()))
} catch (e) { console.log(e) }
// The client gets a moment to end by itself before it is killed. It has to be gone before the
// folder is removed, since its user data lies in there.
client.process.kill('SIGTERM')
await wait(1500)
client.process.kill('SIGKILL')
await pages.vite.close(); await service.close(); await rm(folder, { recursive: true, force: true })
process.exit()
