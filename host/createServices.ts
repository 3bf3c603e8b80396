/*
 * Builds the host's long-lived objects and wires them to each other. The session comes first,
 * since the API client, the windows and the server events take their access tokens from it. Its
 * events then drive the rest: signing in opens the event connections, while signing out or
 * switching users drops what belonged to the last user.
 */
import path from 'node:path'
import { app, session, shell } from 'electron'
import { createApiClient } from '~/api/client.ts'
import { api } from '~/api/endpoints.ts'
import type { Id } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import { AuthSession } from './auth/AuthSession.ts'
import { OAuthClient } from './auth/OAuthClient.ts'
import { TokenStore } from './auth/TokenStore.ts'
import { DeepLinkHandler } from './links/DeepLinkHandler.ts'
import { networkFetch } from './networkFetch.ts'
import { PreferencesFileStore } from './preferences/PreferencesFileStore.ts'
import { PushClickRouter } from './push/PushClickRouter.ts'
import { PushRegistrar } from './push/PushRegistrar.ts'
import { API_URL, DEEP_LINK_SCHEME, OAUTH_CLIENT_ID, PERSONAL_APP_URL, WORKSPACE_APP_URL } from './settings.ts'
import { ServerEventHub } from './sockets/ServerEventHub.ts'
import { UploadQueue } from './uploads/UploadQueue.ts'
import { UploadTransport } from './uploads/UploadTransport.ts'
import { APP_BASE_URL } from './windows/appOrigin.ts'
import { LiveViewWindows } from './windows/LiveViewWindows.ts'
import { WindowManager } from './windows/WindowManager.ts'

/** Lies beside the host's own script. */
export const BRIDGE_SCRIPT = path.join(import.meta.dirname, 'bridge.cjs')

const logger = new Logger('app')

const inUserData = (name: string) => path.join(app.getPath('userData'), name)

/**
 * Shared by both API clients. With `omit`, requests carry no cookies, so a token in the header has
 * to say who is asking.
 */
const network = { credentials: 'omit', fetch: networkFetch } as const
const anonymous = createApiClient(API_URL, network)

/**
 * Takes the token as an argument and uses the client without a session, so it can ask about a
 * token that the session hasn't adopted. With `throwOnError` a failed request rejects, and `data`
 * is there to read afterwards.
 */
async function identify(accessToken: string): Promise<Id> {
  const headers = { Authorization: `Bearer ${accessToken}` }
  const { data } = await api.getCurrentSession({ client: anonymous, headers, throwOnError: true })
  return data.user.id
}

/** Everything that lives as long as the application. Nothing here waits for the runtime to be ready. */
export function createServices() {
  const auth = new AuthSession({
    oauth: new OAuthClient({ issuer: API_URL, clientId: OAUTH_CLIENT_ID, fetch: networkFetch }),
    store: new TokenStore(inUserData('session.bin')),
    identify,
    openBrowser: (url) => shell.openExternal(url),
    // `windows` is declared further down. The arrow function reads it only when called, so the
    // session must not call this before `createServices` has got that far.
    focusApp: () => windows.reveal(),
    personalAppUrl: PERSONAL_APP_URL,
  })
  const preferences = new PreferencesFileStore(inUserData('preferences.json'))
  const windows = new WindowManager({
    baseUrl: APP_BASE_URL,
    preload: BRIDGE_SCRIPT,
    apiUrl: API_URL,
    // Asked for at each call instead of passed as a string, because tokens expire and are
    // replaced.
    getAccessToken: () => auth.getAccessToken(),
  })
  const liveViews = new LiveViewWindows(windows)
  const client = createApiClient(API_URL, { ...network, auth })
  const transport = new UploadTransport()
  const uploads = new UploadQueue({ client, transport, source: 'desktop_upload' })
  const events = new ServerEventHub({ apiUrl: API_URL, auth, client })
  const push = new PushRegistrar(client)
  const pushClicks = new PushClickRouter({ windows, workspaceAppUrl: WORKSPACE_APP_URL })
  // Has to follow the creation of all four, and subscribes before the caller gets hold of the
  // session.
  followSignIn({ auth, uploads, events, push })
  const links = new DeepLinkHandler({ scheme: DEEP_LINK_SCHEME, windows })

  return { auth, preferences, windows, liveViews, client, transport, uploads, events, push, pushClicks, links }
}

interface Followers {
  auth: AuthSession
  uploads: UploadQueue
  events: ServerEventHub
  push: PushRegistrar
}

/** The browser keeps answers of the service on disk, where the next user could read them. */
const forgetAnswers = () =>
  session.defaultSession.clearCache().catch((error) => logger.error(error, 'The cache could not be cleared'))

/** What belongs to the user comes and goes with the sign-in. */
function followSignIn({ auth, uploads, events, push }: Followers): void {
  auth.registerBeforeSignOut((signal) => push.unregister(signal))
  // Any status other than `signedIn` takes the path that clears up, so a status added later would
  // do so too.
  auth.on('status', (status) => {
    if (status === 'signedIn') return void events.connectAll()
    push.stop()
    uploads.clear()
    events.closeAll()
    void forgetAnswers()
  })
  // One user follows another without a signed-out status between them, so the clearing has to
  // happen here as well. Push isn't stopped on this path.
  auth.on('switched', () => {
    uploads.clear()
    // The open sockets still bring what the last user may see.
    events.closeAll()
    // Must come after `closeAll`, which would otherwise take down the new user's connections too.
    void events.connectAll()
    void forgetAnswers()
  })
}

/**
 * Derived from the returned object, so a service added there appears here by itself.
 */
export type Services = ReturnType<typeof createServices>
