import { onlineManager } from '@tanstack/react-query'
import { isApiError } from '~/api/index.ts'
import { POLL_INTERVAL_MS } from '~/api/queries.ts'

/** Whether a read failed because the record is gone, or is no longer shared with the user. */
export const hasLostAccess = (error: unknown): boolean =>
  isApiError(error) && (error.code === 'not_found' || error.code === 'forbidden_action')

/** What the user may no longer see is gone from the screen at once, though the cache still has it. */
export const withoutLostData = <Result extends { data: unknown; error: unknown }>(result: Result): Result =>
  hasLostAccess(result.error) ? { ...result, data: undefined } : result

/** Each page of a list costs a request. */
const costOf = (data: unknown): number =>
  typeof data === 'object' && data !== null && 'pageParams' in data ? (data.pageParams as unknown[]).length : 1

/** The settings of a read that shows what others do, until what it reads is gone. Offline it waits for the network. */
export const FOLLOWED = {
  refetchInterval: ({ state }: { state: { data?: unknown; error: unknown } }) =>
    onlineManager.isOnline() && !hasLostAccess(state.error) && POLL_INTERVAL_MS * costOf(state.data),
}
