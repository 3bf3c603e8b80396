/*
 * Defines a user in full, the short form that other records embed, and the partial body for
 * changes, which leaves out the e-mail address and time zone.
 */
import type { Id, Timestamp } from './base.ts'

export interface User {
  id: Id
  name: string
  email: string
  avatar_url: string | null
  timezone: string | null
  created_at: Timestamp
  job_title?: string | null
  bio?: string | null
}

export type UserSummary = Pick<User, 'id' | 'name' | 'email' | 'avatar_url'>

export type UserUpdate = Partial<Pick<User, 'name' | 'job_title' | 'bio' | 'avatar_url'>>
