import type { Id, User } from '~/api/records.ts'

export interface AccountData {
  /** The demo accounts' password. */
  password: string
  users: User[]
  pushDevices: { user_id: Id; platform: string; token: string }[]
}
