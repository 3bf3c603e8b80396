import type { Id, User } from '~/api/records.ts'

export interface AccountData {
  /** The demo accounts' password. */
  password: string
  users: User[]
  /** Who can be picked there by a press; the others sign in by e-mail. */
  sign_in_page: Id[]
  pushDevices: { user_id: Id; platform: string; token: string }[]
}
