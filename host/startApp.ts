import { app, dialog } from 'electron'
import { Logger } from '~/bridge/logger.ts'
import { reportLastFailure, startCrashReports } from './crashes/crashReports.ts'
import { createServices, type Services } from './createServices.ts'
import { registerLinkScheme } from './links/DeepLinkHandler.ts'
import { prepareApp } from './prepareApp.ts'
import { findLaunchLink } from './push/PushClickRouter.ts'
import { DEEP_LINK_SCHEME } from './settings.ts'
import { registerAppScheme } from './windows/serveAppProtocol.ts'

const logger = new Logger('app')

/** Runs once, in the only instance. */
export function startApp(): void {
  registerAppScheme()
  registerLinkScheme(DEEP_LINK_SCHEME)
  let launchInfo: unknown
  app.once('ready', (_, info) => (launchInfo = info))
  const services = createServices()
  const started = app
    .whenReady()
    .then(() => prepareApp(services))
    .then(() => openFirstWindow(services, launchInfo))
  started.catch(giveUp)

  answerSystem(services, started)
  app.on('browser-window-created', (_, window) => window.webContents.once('did-finish-load', startCrashReports))
}

function openFirstWindow({ links, push, pushClicks, windows }: Services, launchInfo: unknown): void {
  if (push.available) pushClicks.start()
  const link = links.findInArgv(process.argv)
  const pushLink = push.available ? findLaunchLink(launchInfo) : undefined
  if (link) links.open(link)
  else if (pushLink) return pushClicks.open(pushLink)
  // A refused link must not leave the application running out of sight.
  if (!windows.hasWindows) windows.open()
}

/** Requests of the system can come before the runtime is ready, and wait for the first window. */
function answerSystem({ links, windows }: Services, started: Promise<void>): void {
  const onceStarted = (action: () => void) => void started.then(action, () => {})

  app.on('open-url', (event, link) => {
    event.preventDefault()
    onceStarted(() => links.open(link))
  })
  app.on('second-instance', (_, argv) => {
    const link = links.findInArgv(argv)
    onceStarted(() => (link ? links.open(link) : windows.reveal()))
  })
  app.on('activate', () =>
    onceStarted(() => {
      if (!windows.hasWindows) windows.open()
    }),
  )

  // The overlay and the recording bar don't keep the application open, and on macOS it stays without windows.
  app.on('window-all-closed', () => {})
  windows.on('lastClosed', () => {
    if (process.platform !== 'darwin') app.quit()
  })
}

async function giveUp(error: unknown): Promise<void> {
  logger.error(error, 'App could not start')
  await Logger.flush()
  dialog.showErrorBox(app.getName(), error instanceof Error ? error.message : String(error))
  await reportLastFailure(error).catch(() => {})
  app.exit(1)
}
