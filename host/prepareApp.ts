import path from 'node:path'
import { channels } from '~/bridge/index.ts'
import { registerAuthChannels } from './auth/registerAuthChannels.ts'
import { BRIDGE_SCRIPT, type Services } from './createServices.ts'
import { IpcRouter } from './ipc/IpcRouter.ts'
import { logFile } from './log/logFile.ts'
import { registerLogChannels } from './log/registerLogChannels.ts'
import { registerMenuChannels } from './menu/registerMenuChannels.ts'
import { setApplicationMenu } from './menu/setApplicationMenu.ts'
import { activateLanguage } from './messages.ts'
import { registerPreferenceChannels } from './preferences/registerPreferenceChannels.ts'
import { installQuitConfirmation } from './quit/installQuitConfirmation.ts'
import { recorderParticipant } from './quit/participants.ts'
import { registerRecorderChannels } from './recorder/registerRecorderChannels.ts'
import { createRecorderStack } from './recorder/stack.ts'
import { API_URL } from './settings.ts'
import { APP_BASE_URL } from './windows/appOrigin.ts'
import { authorizeImages } from './windows/authorizeImages.ts'
import { guardPermissions } from './windows/guardPermissions.ts'
import { registerWindowChannels } from './windows/registerWindowChannels.ts'
import { serveAppProtocol } from './windows/serveAppProtocol.ts'

const PAGES = path.join(import.meta.dirname, '../renderer/main_window')

/** Everything between the runtime's being ready and the first window. Each step builds on those before it. */
export async function prepareApp({ auth, preferences, windows, liveViews, client }: Services): Promise<void> {
  serveAppProtocol(PAGES)
  guardPermissions()
  const router = new IpcRouter(windows)
  registerAuthChannels(router, auth, windows)
  authorizeImages({ apiUrl: API_URL, getAccessToken: () => auth.getAccessToken() })
  await Promise.all([auth.initialize(), preferences.load()])

  registerPreferenceChannels(router, preferences, windows)
  router.handle(channels.uploads.getJobs, () => [])
  router.handleSync(channels.push.available, () => false)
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
  registerRecorderChannels(router, windows, stack)

  installQuitConfirmation(stack ? [recorderParticipant(stack.recorder)] : [], windows)
  router.handle(channels.updates.getState, () => 'idle')
  const updater = { enabled: false, state: 'idle' as const, check() {}, restart() {} }

  const showInLanguage = () => {
    activateLanguage(preferences.get().language)
    setApplicationMenu(windows, updater)
  }
  showInLanguage()
  preferences.on('change', showInLanguage)
}
