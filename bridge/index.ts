import { app } from './app.ts'
import { auth } from './auth.ts'
import type { Group } from './channel.ts'
import { logs } from './logs.ts'
import { meetingPrompts } from './meetingPrompts.ts'
import { notifications } from './notifications.ts'
import { preferences } from './preferences.ts'
import { push } from './push.ts'
import { recorder } from './recorder.ts'
import { updates } from './updates.ts'
import { uploads } from './uploads.ts'

/** Every channel between the host and its pages. The values are asked for in this order. */
export const channels = {
  app,
  updates,
  auth,
  preferences,
  uploads,
  notifications,
  push,
  recorder,
  meetingPrompts,
  logs,
}

type Groups = { readonly [Name in keyof typeof channels]: Group<(typeof channels)[Name]> }

/** What a page has of the host, under the global name `desktop`. */
export interface Desktop extends Omit<Groups, 'app'> {
  readonly app: Groups['app'] & { readonly platform: string }
}

export type * from './app.ts'
export type * from './auth.ts'
export type * from './errors.ts'
export type * from './logs.ts'
export type * from './meetingPrompts.ts'
export type * from './notifications.ts'
export type * from './preferences.ts'
export type * from './recorder.ts'
export type * from './updates.ts'
export type * from './uploads.ts'
