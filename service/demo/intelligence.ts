import type { IntelligenceData } from '../data.ts'
import type { Clock } from './clock.ts'

export const createIntelligence = (_at: Clock) => ({}) satisfies IntelligenceData
