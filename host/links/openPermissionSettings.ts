import type { PermissionKind } from '~/bridge/recorder.ts'
import { openInBrowser } from './openInBrowser.ts'

const MAC_SETTINGS = 'x-apple.systempreferences:com.apple.preference.security'
const WINDOWS_MICROPHONE = 'ms-settings:privacy-microphone'

/** Opens the system's own settings page, where the user can allow what a recording needs. */
export function openPermissionSettings(permission: PermissionKind): void {
  const macPage = permission === 'microphone' ? 'Privacy_Microphone' : 'Privacy_ScreenCapture'
  // Windows has no setting for system audio.
  openInBrowser(process.platform === 'win32' ? WINDOWS_MICROPHONE : `${MAC_SETTINGS}?${macPage}`)
}
