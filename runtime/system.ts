import { EventEmitter } from 'node:events'
import type Electron from 'electron'
import { runningBrowser } from './browser.ts'
import { quit } from './lifecycle.ts'

/** What comes from the operating system and its services. Nothing happens here of itself: tests emit the events. */

/** Crashes of the browser's own processes are left to it. */
export const crashReporter = { start: () => {} } satisfies Partial<Electron.CrashReporter>

export const powerMonitor = new EventEmitter()

export const systemPreferences = {
  getMediaAccessStatus: () => 'granted',
  askForMediaAccess: async () => true,
} satisfies Partial<Electron.SystemPreferences>

/** The system's windows are those of the browser. */
export const desktopCapturer = {
  async getSources(): Promise<Pick<Electron.DesktopCapturerSource, 'id' | 'name'>[]> {
    const { devTools } = await runningBrowser()
    const { targetInfos } = await devTools.browser.send('Target.getTargets')
    const windows = targetInfos.filter(({ type }) => type === 'page')
    return windows.map(({ targetId, title }) => ({ id: `window:${targetId}:0`, name: title }))
  },
}

const updates = {
  setFeedURL: () => {},
  checkForUpdates: () => {},
  quitAndInstall: quit,
} satisfies Partial<Electron.AutoUpdater>
export const autoUpdater = Object.assign(new EventEmitter(), updates)

const pushes = {
  registerForAPNSNotifications: async () => 'device-token',
  unregisterForAPNSNotifications: () => {},
} satisfies Partial<Electron.PushNotifications>
export const pushNotifications = Object.assign(new EventEmitter(), pushes)

/** The notifications that the user still sees. */
const delivered = new Set<Notification>()

export class Notification extends EventEmitter {
  static getHistory = async () => [...delivered]

  readonly id: string

  constructor({ id = '' }: Electron.NotificationConstructorOptions = {}) {
    super()
    this.id = id
  }

  show = () => void delivered.add(this)
}
