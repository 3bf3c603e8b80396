import type { ApiClient } from '~/api/client.ts'
import { api } from '~/api/endpoints.ts'
import { isApiError } from '~/api/errors.ts'
import type { Id } from '~/api/records.ts'
import type { AuthSession } from '../auth/AuthSession.ts'
import { limitRequest } from '../limitRequest.ts'
import type { Recorder } from './Recorder.ts'

const CHECK_MS = 30_000

interface Options {
  auth: Pick<AuthSession, 'on' | 'signOut'>
  client: ApiClient
  recorder: Pick<Recorder, 'discardAccountRecordings'>
}

/**
 * Returns what to call when the user's account is about to be deleted, and with null when that was refused. The sign-in
 * goes with the account, and its page with the sign-in, often before the answer: then this removes the account's audio.
 * No other end of a sign-in may remove any.
 */
export function watchAccountDeletion({ auth, client, recorder }: Options): (userId: Id | null) => void {
  let awaited: Id | null = null
  let timer: NodeJS.Timeout | undefined

  function expect(userId: Id | null): void {
    clearTimeout(timer)
    awaited = userId
    if (userId) timer = setTimeout(() => void check(userId), CHECK_MS)
  }

  async function discard(): Promise<void> {
    const userId = awaited
    expect(null)
    if (userId) await recorder.discardAccountRecordings(userId)
  }

  /** Without an access token that has run out, only a request tells. */
  async function check(userId: Id): Promise<void> {
    const { data, error } = await api.getCurrentSession({ client, signal: limitRequest() })
    if (awaited !== userId) return
    if (data) return expect(null)
    if (!isApiError(error) || error.code !== 'not_found' || error.resource !== 'user') return expect(userId)
    await discard()
    await auth.signOut()
  }

  auth.on('refused', () => void discard())
  auth.on('status', () => expect(null))
  auth.on('switched', () => expect(null))
  return expect
}
