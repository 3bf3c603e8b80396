import { session } from 'electron'
import { isAppUrl } from './appOrigin.ts'

const ALLOWED = new Set<string>(['clipboard-sanitized-write', 'fullscreen'])

/** Pages may write to the clipboard and fill the screen. The camera, the microphone and all else stay closed. */
export function guardPermissions(): void {
  const isAllowed = (permission: string, url: string) => ALLOWED.has(permission) && isAppUrl(url)

  session.defaultSession.setPermissionRequestHandler((_, permission, respond, { requestingUrl }) =>
    respond(isAllowed(permission, requestingUrl)),
  )
  session.defaultSession.setPermissionCheckHandler((_, permission, requestingOrigin) =>
    isAllowed(permission, requestingOrigin),
  )
}
