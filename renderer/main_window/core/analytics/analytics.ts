import type { User } from '~/api/index.ts'
import type { Language } from '~/bridge/index.ts'

/** What is used of the outside service's client. */
export interface AnalyticsClient {
  capture(event: string, properties?: object): void
  identify(id: string, traits: object): void
  group(type: string, key: string): void
  reset(): void
}

export interface AnalyticsConfig {
  token: string
  host: string | undefined
}

/** People with an address here work on the product itself. */
const STAFF_EMAIL_DOMAIN = 'tavrin.com'

export function createAnalyticsConfig(settings: {
  token: string | undefined
  host: string | undefined
  environment: string
}): AnalyticsConfig | undefined {
  const { token, host, environment } = settings
  if (token) return { token, host }
  if (environment !== 'production') {
    // oxlint-disable-next-line no-console
    console.error('ANALYTICS_TOKEN is missing: events are silently missed until it is configured.')
  }
  return undefined
}

export const buildIdentifyTraits = (user: User, language: Language) => ({
  email: user.email,
  name: user.name,
  is_internal: user.email.endsWith(`@${STAFF_EMAIL_DOMAIN}`),
  signup_date: user.created_at,
  timezone: user.timezone,
  language,
})

export type Analytics = ReturnType<typeof createAnalytics>

export const createAnalytics = (client: AnalyticsClient) => ({
  capture: (event: string, properties?: object) => client.capture(event, properties),
  identify: (user: User, language: Language) => client.identify(user.id, buildIdentifyTraits(user, language)),
  setWorkspace: (workspaceId: string) => client.group('workspace', workspaceId),
  /** Before the sign-out itself, so that the event still belongs to the user. */
  signOut() {
    client.capture('account:session_end')
    client.reset()
  },
})
