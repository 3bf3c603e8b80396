import path from 'node:path'
import { app } from 'electron'

/**
 * On Windows the installer's launcher starts the application, so that a login start runs the installed version and
 * not the one that was current when the login item was made. Reading the state needs the same settings.
 */
function loginItem() {
  if (process.platform !== 'win32') return {}
  const { dir, base } = path.parse(app.getPath('exe'))
  return { path: path.resolve(dir, '..', 'Update.exe'), args: ['--processStart', base] }
}

export function opensAtLogin(): boolean {
  const { openAtLogin, executableWillLaunchAtLogin } = app.getLoginItemSettings(loginItem())
  // Whoever switches it off in the Task Manager leaves the login item where it is.
  return process.platform === 'win32' ? executableWillLaunchAtLogin : openAtLogin
}

export function setOpensAtLogin(openAtLogin: boolean): void {
  app.setLoginItemSettings({ ...loginItem(), openAtLogin })
}
