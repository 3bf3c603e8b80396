import type { ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { rm } from 'node:fs/promises'
import path from 'node:path'
import { chromium, type Browser, type Page } from 'playwright-core'
import { afterAll, afterEach, vi } from 'vitest'
import type { RuntimeOptions } from '~/runtime/options.ts'
import { startService, type Service } from '~/service/index.ts'
import { copyBuild } from '~/tools/copyBuild.ts'
import { openClient } from '~/tools/start/openClient.ts'
import { built } from './built.ts'
import { ClientProcess } from './ClientProcess.ts'

type SystemOptions = Pick<
  RuntimeOptions,
  'platform' | 'packaged' | 'languages' | 'dark' | 'launchInfo' | 'keyring' | 'proxy' | 'browserArguments'
>

export interface StartOptions extends Partial<SystemOptions> {
  args?: string[]
  env?: Record<string, string>
  /** One that another client uses too. */
  service?: Service
  /** A folder with data that the client is to find; an empty one when absent. */
  userData?: string
}

interface Place {
  /** A copy of the build that names the service's port. */
  build: string
  userData: string
  service: Service
}

interface Push {
  delivery_id: string
  url: string
}

export interface MenuItem {
  label: string
  enabled: boolean
  accelerator: string | null
  items?: MenuItem[]
}

const PAGE_ORIGIN = 'https://tavrin'
const BROWSER_PROFILE = 'Runtime/Browser'
const WAIT = { timeout: 30_000 }

const endings: (() => unknown)[] = []
afterAll(async () => {
  for (const end of endings.toReversed()) await end()
})

const clients = new Set<Client>()
const pictures = path.join(tmpdir(), 'tavrin-failures')

afterEach(async ({ task }) => {
  if (task.result?.state !== 'fail') return
  mkdirSync(pictures, { recursive: true })
  const name = task.name.replaceAll(/\W+/g, '-').slice(0, 80)
  const windows = [...clients].flatMap((client) => client.windows)
  for (const [index, page] of windows.entries()) {
    const file = path.join(pictures, `${name}-${index + 1}.png`)
    // A page that hangs or has gone must not hide the failure itself.
    const isTaken = await page.screenshot({ path: file, timeout: 5000 }).catch(() => null)
    if (isTaken) console.log(`A picture of the window: ${file}`)
  }
})

export async function startClient(options: StartOptions = {}): Promise<Client> {
  const folder = mkdtempSync(path.join(tmpdir(), 'tavrin-e2e-'))
  const userData = options.userData ?? path.join(folder, 'data')
  endings.push(() => rm(folder, { recursive: true, force: true, maxRetries: 20 }))
  const service = options.service ?? (await startOwnService())
  const build = path.join(folder, 'build')
  copyBuild(built.files, built.folder, build, service.port)
  return open({ build, userData, service }, options)
}

async function startOwnService(): Promise<Service> {
  const service = await startService({ certificate: built.certificate })
  endings.push(() => service.close())
  return service
}

function startProcess({ build, userData }: Place, options: StartOptions): ChildProcess {
  const { args = [], env, service: _, userData: __, ...system } = options
  const runtime = { languages: ['en-US'], ...system, userData, headless: !process.env.HEADED, test: true }
  const client = openClient({ build, certificate: built.certificateFiles, runtime, args, env, output: 'pipe' })
  // Through the console, so that the runner shows it with a failed test alone.
  for (const stream of [client.stdout, client.stderr]) stream?.on('data', (chunk) => console.log(String(chunk)))
  return client
}

async function open(place: Place, options: StartOptions): Promise<Client> {
  const addressFile = path.join(place.userData, BROWSER_PROFILE, 'DevToolsActivePort')
  rmSync(addressFile, { force: true })
  const client = new Client(place, options)
  clients.add(client)
  void client.exited.then(() => clients.delete(client))
  endings.push(() => client.end())
  const address = await vi.waitFor(() => /^(\d+)\n(.+)$/.exec(readFileSync(addressFile, 'utf8'))!.slice(1), WAIT)
  await client.connect(`ws://127.0.0.1:${address.join('')}`)
  return client
}

export class Client extends ClientProcess {
  readonly service: Service
  readonly #place: Place
  readonly #options: StartOptions
  #browser?: Browser

  constructor(place: Place, options: StartOptions) {
    super(startProcess(place, options))
    this.service = place.service
    this.#place = place
    this.#options = options
  }

  async connect(address: string): Promise<void> {
    this.#browser = await chromium.connectOverCDP(address, { noDefaults: true, isLocal: true })
  }

  /** All open pages: the client's, and those of the system's browser. */
  get pages(): Page[] {
    return this.#browser?.contexts()[0]?.pages() ?? []
  }

  /** The pages of the client's own windows, in the order of their opening. */
  get windows(): Page[] {
    return this.pages.filter((page) => page.url().startsWith(PAGE_ORIGIN))
  }

  /** The client's window whose path begins so; the one opened first when several do. */
  async page(start = '/'): Promise<Page> {
    const found = await this.#find((page) => page.url().startsWith(PAGE_ORIGIN + start))
    await found.waitForLoadState()
    return found
  }

  /** The system's browser, at an address that begins so. */
  browserPage(start = 'http'): Promise<Page> {
    return this.#find((page) => page.url().startsWith(start) && !page.url().startsWith(PAGE_ORIGIN))
  }

  /** Signs in as one of the service's users, through the browser as a user does. */
  async signIn(userId = 'linh'): Promise<Page> {
    const page = await this.page()
    await page.getByRole('button', { name: 'Google' }).click()
    const browser = await this.browserPage(this.service.url)
    await browser.locator(`button[value="${userId}"]`).click()
    await browser.waitForURL('**/open-app?*')
    await browser.close()
    await vi.waitUntil(
      () => page.evaluate(() => desktop.auth.getStatus().then((status) => status === 'signedIn')),
      WAIT,
    )
    return page
  }

  menu(): Promise<MenuItem[]> {
    return this.run(({ Menu }) => {
      const read = (menu: Electron.Menu): MenuItem[] =>
        menu.items
          .filter(({ visible, type }) => visible && type !== 'separator')
          .map(({ label, enabled, accelerator, submenu }) => ({
            label,
            enabled,
            accelerator,
            ...(submenu && { items: read(submenu) }),
          }))
      return read(Menu.getApplicationMenu()!)
    })
  }

  /** Clicks an item of the application menu, found by its label. */
  choose(label: string): Promise<void> {
    return this.run(({ BrowserWindow, Menu }, wanted) => {
      const find = (menu: Electron.Menu): Electron.MenuItem | undefined =>
        menu.items.find((item) => item.label === wanted) ??
        menu.items.map(({ submenu }) => submenu && find(submenu)).find(Boolean)
      const item = find(Menu.getApplicationMenu()!)
      if (!item) throw new Error(`The menu has no “${wanted}”`)
      item.click({}, BrowserWindow.getFocusedWindow() ?? undefined)
    }, label)
  }

  openLink(link: string): Promise<void> {
    return this.run(({ app }, url) => void app.emit('open-url', { preventDefault: () => {} }, url), link)
  }

  /** Starts the client once more on the same data, and answers with the exit code of that start. */
  async startAgain(...args: string[]): Promise<number | null> {
    const [code] = await once(startProcess(this.#place, { ...this.#options, args }), 'exit')
    return code as number | null
  }

  /** A push notification arrives from the service, and is clicked when asked for. */
  push(body: Push, { click = false } = {}): Promise<void> {
    return this.run(
      async ({ Notification, pushNotifications }, push) => {
        new Notification({ id: push.body.delivery_id }).show()
        pushNotifications.emit('received-apns-notification', {}, push)
        if (!push.click) return
        // The client looks for the notifications shown before it can hear of the click.
        await new Promise((resolve) => setImmediate(resolve))
        const shown = await Notification.getHistory()
        shown.find(({ id }) => id === push.body.delivery_id)?.emit('click', {})
      },
      { body, click },
    )
  }

  async log(): Promise<Record<string, unknown>[]> {
    const file = path.join(this.#place.userData, 'logs/main.log')
    // There is none before the first record.
    const lines = existsSync(file) ? readFileSync(file, 'utf8').trimEnd().split('\n') : []
    return lines.map((line) => JSON.parse(line) as Record<string, unknown>)
  }

  /** Asks it to quit, which a dialog may hold up, and waits until it has. */
  async quit(): Promise<number | null> {
    // The answer may not come any more.
    void this.run(({ app }) => app.quit())
    return this.exited
  }

  /** Starts it again on the same data, once it has ended. */
  async restart(options: StartOptions = {}): Promise<Client> {
    await this.exited
    return open(this.#place, { ...this.#options, ...options })
  }

  #find(matches: (page: Page) => boolean): Promise<Page> {
    return vi.waitFor(() => {
      const page = this.pages.find(matches)
      if (!page) throw new Error(`No such page among ${this.pages.map((open) => open.url()).join(', ')}`)
      return page
    }, WAIT)
  }
}
