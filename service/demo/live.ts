import type { LiveData } from '../data.ts'
import type { Clock } from './clock.ts'

export const createLive = (_at: Clock) => ({}) satisfies LiveData
