/*
 * Wires the given services to one IPC router, the quit handling, the updater and the application
 * menu. The router is built early because nearly all registrations take it. Sign-in state and
 * preferences are loaded before the language is activated and the recorder stack is created.
 * Listeners on the preferences then keep the menu's language and the workspace's socket in step
 * with later changes.
 */
import path from 'node:path'
import { app } from 'electron'
import { registerAuthChannels } from './auth/registerAuthChannels.ts'
import { BRIDGE_SCRIPT, type Services } from './createServices.ts'
import { IpcRouter } from './ipc/IpcRouter.ts'
import { logFile } from './log/logFile.ts'
import { registerLogChannels } from './log/registerLogChannels.ts'
import { registerMenuChannels } from './menu/registerMenuChannels.ts'
import { setApplicationMenu } from './menu/setApplicationMenu.ts'
import { activateLanguage } from './messages.ts'
import { registerPreferenceChannels } from './preferences/registerPreferenceChannels.ts'
import { registerPushChannels } from './push/registerPushChannels.ts'
import { installQuitConfirmation } from './quit/installQuitConfirmation.ts'
import { pagesParticipant, recorderParticipant, uploadsParticipant } from './quit/participants.ts'
import { registerRecorderChannels } from './recorder/registerRecorderChannels.ts'
import { createRecorderStack } from './recorder/stack.ts'
import { API_URL } from './settings.ts'
import { registerNotificationChannels } from './sockets/registerNotificationChannels.ts'
import { AppUpdater } from './updates/AppUpdater.ts'
import { registerUploadChannels } from './uploads/registerUploadChannels.ts'
import { showUploadProgress } from './uploads/showUploadProgress.ts'
import { APP_BASE_URL } from './windows/appOrigin.ts'
import { authorizeImages } from './windows/authorizeImages.ts'
import { guardPermissions } from './windows/guardPermissions.ts'
import { followDownloads } from './windows/followDownloads.ts'
import { createPageSaver } from './windows/savePages.ts'
import { registerWindowChannels } from './windows/registerWindowChannels.ts'
import { serveAppProtocol } from './windows/serveAppProtocol.ts'

const PAGES = path.join(import.meta.dirname, '../renderer/main_window')

/** Everything between the runtime's being ready and the first window. Each step builds on those before it. */
export async function prepareApp(services: Services): Promise<void> {
  const { auth, preferences, windows, liveViews, client, uploads, events } = services
  serveAppProtocol(PAGES)
  guardPermissions()
  followDownloads()
  const router = new IpcRouter(windows)
  const savePages = createPageSaver(router, windows)
  registerAuthChannels(router, auth, windows, savePages)
  // The token is passed as a function, so it is read when it is needed and not here, where `auth`
  // has not been initialized yet.
  authorizeImages({ apiUrl: API_URL, getAccessToken: () => auth.getAccessToken() })
  // Both load side by side. If either rejects, so does `prepareApp`, and none of the steps below
  // is run.
  await Promise.all([auth.initialize(), preferences.load()])
  activateLanguage(preferences.get().language)

  registerPreferenceChannels(router, preferences, windows)
  registerUploadChannels(router, services, windows)
  registerNotificationChannels(router, events, windows)
  registerPushChannels(router, services.push)
  registerWindowChannels(router, windows, liveViews)
  registerLogChannels(router, logFile)
  registerMenuChannels(router)

  const stack = await createRecorderStack({
    apiUrl: API_URL,
    baseUrl: APP_BASE_URL,
    preload: BRIDGE_SCRIPT,
    auth,
    client,
    liveViews,
    preferences,
  })
  // The stack may be absent. The channels are registered even then, while the quit participants
  // below leave the recorder out.
  registerRecorderChannels(router, windows, stack)

  showUploadProgress(uploads)
  // The order matters: the quit box takes its message and buttons from the first participant with
  // a question. With a recording and an upload both running, it asks about the recording and lists
  // the details of both.
  const participants = [
    ...(stack ? [recorderParticipant(stack.recorder)] : []),
    uploadsParticipant(uploads),
    pagesParticipant(savePages),
  ]
  // The returned function runs an action of the caller's own after the same questions and shutdown
  // as a quit.
  const quit = installQuitConfirmation(participants, windows, savePages)
  const updater = new AppUpdater(router, windows, quit)

  const showMenu = () => setApplicationMenu(windows, updater)
  showMenu()
  // Listening begins before `start`, so a change announced while the updater starts also rebuilds
  // the menu.
  updater.on('change', showMenu)
  updater.start()

  preferences.on('change', ({ language }) => {
    // The language has to be active before the menu is built anew. This runs on each preference
    // change, even when the language stayed the same.
    activateLanguage(language)
    showMenu()
  })
  connectOpenedWorkspace(services)
}

/** A workspace that was joined since the last sign-in, or left and joined again, has no socket yet. */
function connectOpenedWorkspace({ auth, preferences, events }: Services): void {
  // Does nothing without a last workspace or a signed-in user. It runs on each window focus, so
  // `events.connect` is called repeatedly with the same workspace.
  const connect = () => {
    const { lastWorkspaceId } = preferences.get()
    if (lastWorkspaceId && auth.status === 'signedIn') events.connect(lastWorkspaceId)
  }
  preferences.on('change', connect)
  app.on('browser-window-focus', connect)
}
