export const LOCAL_SERVICE_PORT = 47443

const local = `https://localhost:${LOCAL_SERVICE_PORT}`

/**
 * The settings that are fixed when the client is built. A release build takes them from the environment of the
 * build; every other build points at the local service that `npm start` and the tests open.
 */
export const settings = {
  API_URL: process.env.TAVRIN_API_URL ?? local,
  WORKSPACE_APP_URL: process.env.TAVRIN_WORKSPACE_APP_URL ?? `https://app.localhost:${LOCAL_SERVICE_PORT}`,
  PERSONAL_APP_URL: process.env.TAVRIN_PERSONAL_APP_URL ?? `https://me.localhost:${LOCAL_SERVICE_PORT}`,
  CALENDAR_APP_URL: process.env.TAVRIN_CALENDAR_APP_URL ?? `https://cal.localhost:${LOCAL_SERVICE_PORT}`,
  UPDATE_URL: process.env.TAVRIN_UPDATE_URL ?? local,
  CRASH_REPORT_DSN: process.env.TAVRIN_CRASH_REPORT_DSN ?? `https://public@localhost:${LOCAL_SERVICE_PORT}/1`,
  ANALYTICS_TOKEN: process.env.TAVRIN_ANALYTICS_TOKEN ?? '',
  ANALYTICS_HOST: process.env.TAVRIN_ANALYTICS_HOST ?? '',
}

/** The last words of a build: whom the client trusts with its user's tokens, and what a release has to name yet. */
export function describeSettings(): string {
  const missing = Object.keys(settings)
    .map((name) => `TAVRIN_${name}`)
    .filter((name) => !process.env[name] && !name.startsWith('TAVRIN_ANALYTICS'))
  const trusted = `This client trusts the service at ${settings.API_URL}, and updates from ${settings.UPDATE_URL}.`
  return missing.length > 0 ? `${trusted} A release also names ${missing.join(', ')}: see docs/release.md.` : trusted
}

/** `import.meta.env.API_URL` and its siblings, as constants of the build. */
export const settingDefines = Object.fromEntries(
  Object.entries(settings).map(([name, value]) => [`import.meta.env.${name}`, JSON.stringify(value)]),
)

/** The same, for pages whose local service listens on another port. */
export const settingDefinesFor = (port: number) =>
  Object.fromEntries(
    Object.entries(settingDefines).map(([name, value]) => [
      name,
      value.replace(String(LOCAL_SERVICE_PORT), String(port)),
    ]),
  )
