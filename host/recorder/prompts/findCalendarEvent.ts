/*
 * Asks the service for the events around a moment, drops those that can't be the meeting and sorts
 * the rest by likelihood. An answer without data gives null, just as an empty list does, so the
 * caller can go on without an event.
 */
import type { ApiClient } from '~/api/client.ts'
import { api } from '~/api/endpoints.ts'
import type { ExternalCalendarEvent, Id } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import { limitRequest } from '../../limitRequest.ts'

const PAST_MS = 43_200_000
/**
 * Ten minutes. It bounds the request and, below, the latest start that still counts.
 */
const SOON_MS = 600_000
const LIMIT_MS = 3000

const log = new Logger('meeting-prompts')

/** The calendar event that a meeting detected at this moment most likely is. */
export async function findCalendarEvent(
  client: ApiClient,
  workspaceId: Id,
  now = Date.now(),
): Promise<ExternalCalendarEvent | null> {
  const { data, error } = await api.listExternalCalendarEvents({
    client,
    path: { workspace_id: workspaceId },
    query: {
      from: new Date(now - PAST_MS).toISOString(),
      to: new Date(now + SOON_MS).toISOString(),
      page_size: 50,
    },
    // The offer to record waits for it.
    signal: limitRequest(undefined, LIMIT_MS),
  })
  if (!data) {
    log.info('Calendar events unavailable for meeting title', {
      error: (error as { code?: unknown } | undefined)?.code,
    })
    return null
  }
  const distance = ({ start_at }: ExternalCalendarEvent) => Math.abs(Date.parse(start_at) - now)
  // An event that ends at this very moment is out, one that starts in exactly ten minutes is in.
  // Having a conference sorts as 0 and having none as 1, so distance decides just between equals.
  const [first] = data.items
    .filter(({ status, all_day }) => status !== 'CANCELLED' && !all_day)
    .filter(({ start_at, end_at }) => Date.parse(start_at) <= now + SOON_MS && Date.parse(end_at) > now)
    .toSorted((a, b) => Number(!a.conference) - Number(!b.conference) || distance(a) - distance(b))
  return first ?? null
}
