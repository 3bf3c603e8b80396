export const APP_SCHEME = 'app'
const APP_HOST = 'tavrin'
export const APP_BASE_URL = `${APP_SCHEME}://${APP_HOST}/`

/** Whether an address is one of the application's own pages. */
export function isAppUrl(address: string): boolean {
  if (!URL.canParse(address)) return false
  const { protocol, host, username, password } = new URL(address)
  return protocol === `${APP_SCHEME}:` && host === APP_HOST && !username && !password
}
