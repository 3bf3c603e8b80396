/*
 * Answers the pages' calls about signing in from the one session of the host, and broadcasts that
 * session's events back to them. Handlers pass the session's results on unchanged.
 */
import { channels } from '~/bridge/index.ts'
import type { IpcRouter } from '../ipc/IpcRouter.ts'
import type { WindowManager } from '../windows/WindowManager.ts'
import type { AuthSession } from './AuthSession.ts'

export function registerAuthChannels(
  router: IpcRouter,
  auth: AuthSession,
  windows: WindowManager,
  savePages: () => Promise<void>,
): void {
  router.handle(channels.auth.getStatus, () => auth.status)
  router.handle(channels.auth.getAccessToken, () => auth.getAccessToken())
  router.handle(channels.auth.recoverAccessToken, (_, rejected) => auth.recoverAccessToken(rejected))
  router.handle(channels.auth.signIn, (_, params) => auth.signIn(params))
  router.handle(channels.auth.cancelSignIn, () => auth.cancelSignIn())
  router.handle(channels.auth.signOut, () => auth.signOut())
  router.handle(channels.auth.reportUnauthorized, (_, rejected) => auth.handleUnauthenticated(rejected))
  // The broadcast comes first, so it is sent before any saving starts. Returning the promise of
  // `savePages` lets the session wait for the pages and learn of a failure.
  auth.registerBeforeSignOut(() => {
    windows.broadcast(channels.auth.onSigningOut)
    return savePages()
  })
  // Pages that hear the same status once more look who is signed in.
  auth.on('switched', () => windows.broadcast(channels.auth.onStatusChange, 'signedIn'))
  auth.on('status', (status) => windows.broadcast(channels.auth.onStatusChange, status))
}
