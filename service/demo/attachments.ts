import type { AttachmentsData } from '../data.ts'
import type { Clock } from './clock.ts'

export const createAttachments = (_at: Clock) => ({ uploads: [], attachments: [] }) satisfies AttachmentsData
