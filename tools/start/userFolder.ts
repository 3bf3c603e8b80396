import { homedir } from 'node:os'
import path from 'node:path'

/** Where this user's data lies between starts, by the custom of each system. */
export function userFolder(): string {
  const { APPDATA, XDG_DATA_HOME } = process.env
  const home = homedir()
  const data =
    process.platform === 'darwin'
      ? path.join(home, 'Library/Application Support')
      : process.platform === 'win32'
        ? (APPDATA ?? path.join(home, 'AppData/Roaming'))
        : XDG_DATA_HOME || path.join(home, '.local/share')
  return path.join(data, 'tavrin-desktop-development')
}
