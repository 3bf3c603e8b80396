/// <reference types="vite/client" />

interface ImportMetaEnv {
  readonly API_URL: string
  readonly WORKSPACE_APP_URL: string
  readonly PERSONAL_APP_URL: string
  readonly CALENDAR_APP_URL: string
  readonly UPDATE_URL: string
  readonly CRASH_REPORT_DSN: string
  readonly ANALYTICS_TOKEN: string
  readonly ANALYTICS_HOST: string
  /** Whether the host takes the pages from a development server, as only `npm start` and `npm run look` have it. */
  readonly SERVED_PAGES: boolean
}
