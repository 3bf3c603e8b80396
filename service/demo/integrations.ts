import type { IntegrationsData } from '../data.ts'
import type { Clock } from './clock.ts'

export const createIntegrations = (_at: Clock) => ({}) satisfies IntegrationsData
