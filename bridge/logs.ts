/*
 * Carries a page's log records to the host as one-way messages.
 */
import { message } from './channel.ts'

export type LogLevel = 'INFO' | 'ERROR'
export type LogFields = Record<string, unknown>

export const logs = {
  write: message<[level: LogLevel, tag: string, message: string, fields: LogFields]>('logs:write'),
}
