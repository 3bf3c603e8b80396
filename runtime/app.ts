/*
 * Builds the `app` object that the application gets in place of Electron's. Readiness is kept
 * twice, as a flag to read at once and a promise to wait for, and announceReady settles both.
 */
import path from 'node:path'
import type Electron from 'electron'
import { announce, appEvents } from './events.ts'
import { takeLock } from './instanceLock.ts'
import { exit, quit } from './lifecycle.ts'
import { getLoginItemSettings, setLoginItemSettings } from './loginItems.ts'
import { options } from './options.ts'
import { getPath } from './paths.ts'
import { fixPrivileges } from './session.ts'

let ready = false
/**
 * Set while the promise is being constructed, so it exists before anyone can call announceReady.
 */
let becomeReady: () => void
const readiness = new Promise<void>((resolve) => (becomeReady = resolve))

/** The application's own script has run. */
export function announceReady(): void {
  // Comes first, so that a listener of `ready` that asks isReady gets true.
  ready = true
  fixPrivileges()
  announce(appEvents, 'ready', {}, options.launchInfo)
  becomeReady()
}

const methods = {
  isPackaged: options.packaged,
  isReady: () => ready,
  whenReady: () => readiness,
  quit,
  exit: (code?: number) => void exit(code),
  focus: () => {},

  getName: () => options.name,
  getVersion: () => options.version,
  getAppPath: () => path.dirname(process.argv[1] ?? ''),
  getPath,
  getPreferredSystemLanguages: () => options.languages,
  getAppMetrics: () => [],

  requestSingleInstanceLock(): boolean {
    const start = { args: process.argv, folder: process.cwd() }
    return takeLock(start, ({ args, folder }) => announce(appEvents, 'second-instance', {}, args, folder, {}))
  },
  setAsDefaultProtocolClient: () => true,
  getLoginItemSettings,
  setLoginItemSettings,
} satisfies Partial<Electron.App>

/**
 * This extends appEvents itself, so whatever other modules emit there reaches listeners on `app`.
 */
export const app = Object.assign(appEvents, methods)
