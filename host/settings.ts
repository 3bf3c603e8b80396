/*
 * Checks the built-in settings while the module loads and exports them only afterwards, so that
 * importing it throws with the name of the first setting that fails.
 */
import { mayCarryTokens } from './mayCarryTokens.ts'

/** The settings that are fixed when the application is built. Nothing starts without them. */
const required = {
  API_URL: import.meta.env.API_URL,
  WORKSPACE_APP_URL: import.meta.env.WORKSPACE_APP_URL,
  PERSONAL_APP_URL: import.meta.env.PERSONAL_APP_URL,
  CRASH_REPORT_DSN: import.meta.env.CRASH_REPORT_DSN,
  UPDATE_URL: import.meta.env.UPDATE_URL,
}

// An empty string counts as missing too. This runs first, so the check below gets values that are
// there.
for (const [name, value] of Object.entries(required)) {
  if (!value) throw new Error(`Missing required environment variable: ${name}`)
}
for (const name of ['API_URL', 'UPDATE_URL'] as const) {
  if (!mayCarryTokens(required[name])) throw new Error(`${name} must use https, or http on this machine.`)
}

export const { API_URL, WORKSPACE_APP_URL, PERSONAL_APP_URL, CRASH_REPORT_DSN, UPDATE_URL } = required

export const OAUTH_CLIENT_ID = 'tavrin-desktop'
export const DEEP_LINK_SCHEME = 'com.tavrinhq.desktop'
