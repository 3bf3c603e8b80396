import { EventEmitter } from 'node:events'
import { app, autoUpdater, powerMonitor, type FeedURLOptions } from 'electron'
import { channels, type UpdateStatus } from '~/bridge/index.ts'
import { Logger } from '~/bridge/logger.ts'
import type { IpcRouter } from '../ipc/IpcRouter.ts'
import { UPDATE_URL } from '../settings.ts'
import type { WindowManager } from '../windows/WindowManager.ts'
import { verifyWindowsUpdate } from './verifyWindowsUpdate.ts'

const logger = new Logger('updates')

const CHECK_INTERVAL_MS = 300_000
/** On its first start the Windows installer is still busy with the version that it has just installed. */
const FIRST_START_DELAY_MS = 10_000
const FIRST_START = '--squirrel-firstrun'

const feed = (): FeedURLOptions =>
  process.platform === 'darwin'
    ? { url: new URL('/desktop/darwin/universal/RELEASES.json', UPDATE_URL).href, serverType: 'json' }
    : { url: new URL(`/desktop/win32/${process.arch}`, UPDATE_URL).href }

function install(): void {
  // Everything has shut down by then: what can't be installed leaves the present version to be started anew.
  autoUpdater.once('error', () => {
    app.relaunch()
    app.quit()
  })
  autoUpdater.quitAndInstall()
}

/** Keeps the packaged application up to date through the runtime's update service. */
export class AppUpdater extends EventEmitter<{ change: [UpdateStatus] }> {
  readonly #windows: WindowManager
  readonly #quit: (action: () => void) => void
  #state: UpdateStatus = 'idle'

  constructor(router: IpcRouter, windows: WindowManager, quit: (action: () => void) => void) {
    super()
    this.#windows = windows
    this.#quit = quit
    router.handle(channels.updates.getState, () => this.state)
    router.handle(channels.updates.check, () => this.check())
    router.handle(channels.updates.restart, () => this.restart())
  }

  get state(): UpdateStatus {
    return this.#state
  }

  get enabled(): boolean {
    return app.isPackaged && (process.platform === 'darwin' || process.platform === 'win32')
  }

  start(): void {
    if (!this.enabled) return
    this.#followUpdates()
    autoUpdater.setFeedURL(feed())

    const check = () => this.check()
    powerMonitor.on('resume', check)
    const timer = setInterval(check, CHECK_INTERVAL_MS)
    app.once('will-quit', () => clearInterval(timer))
    if (process.argv.includes(FIRST_START)) setTimeout(check, FIRST_START_DELAY_MS)
    else check()
  }

  check(): void {
    if (!this.enabled || (this.#state !== 'idle' && this.#state !== 'error')) return
    this.#setState('checking')
    autoUpdater.checkForUpdates()
  }

  /** Quitting may first ask the user, who may stay. */
  restart(): void {
    if (this.#state === 'ready') this.#quit(install)
  }

  #followUpdates(): void {
    const fail = (error: unknown) => {
      logger.error(error, 'App update failed')
      this.#setState('error')
    }
    autoUpdater.on('checking-for-update', () => this.#setState('checking'))
    autoUpdater.on('update-available', () => this.#setState('downloading'))
    autoUpdater.on('update-not-available', () => this.#setState('idle'))
    autoUpdater.on('update-downloaded', (_, __, version) => {
      // macOS has verified the package before it reports it.
      if (process.platform === 'darwin') this.#setState('ready')
      else verifyWindowsUpdate(version).then(() => this.#setState('ready'), fail)
    })
    autoUpdater.on('error', fail)
  }

  #setState(state: UpdateStatus): void {
    this.#state = state
    logger.info('App update state changed', { status: state })
    this.#windows.broadcast(channels.updates.onChange, state)
    this.emit('change', state)
  }
}
