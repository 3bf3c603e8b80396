/*
 * Ties the workspace's calendar operations to query and mutation hooks. Reads are cached by
 * operation and path; each write puts the server's answer back into those caches when it succeeds,
 * so open screens follow without reading again.
 */
import type { Id, Timestamp } from '~/api/index.ts'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'
import { useApiMutation, useApiPages, useApiQuery, useOperationCaches } from '../core/query/useOperation.ts'
import { updateRecordingInCache } from '../recordings/recordingCaches.ts'

/** The calendar accounts that the user has connected. */
export const useCalendarAccounts = (workspaceId: Id) =>
  useApiQuery('listCalendarAccounts', { path: { workspace_id: workspaceId } })

export const useCalendarSettings = (workspaceId: Id, settings?: QuerySettings<'getCalendarSettings'>) =>
  useApiQuery('getCalendarSettings', { path: { workspace_id: workspaceId } }, settings)

export function useUpdateCalendarSettings(workspaceId: Id) {
  const caches = useOperationCaches()
  return useApiMutation('updateCalendarSettings', {
    // The path must stay the same as in `useCalendarSettings`. With another one the answer would
    // land in a different entry and readers would keep the old settings.
    onSuccess: (settings) => caches.set('getCalendarSettings', { path: { workspace_id: workspaceId } }, settings),
  })
}

/** Events of the selected calendars. */
export const useExternalCalendarEvents = (
  workspaceId: Id,
  query?: { from?: Timestamp; to?: Timestamp; query?: string; page_size?: number },
  settings?: PagedQuerySettings<'listExternalCalendarEvents'>,
) => useApiPages('listExternalCalendarEvents', { path: { workspace_id: workspaceId }, query }, settings)

/**
 * Runs on success only, so a failed assignment leaves the cached recording as it was.
 * `useClearRecordingCalendarEvent` works the same way.
 */
export function useAssignRecordingCalendarEvent() {
  const caches = useOperationCaches()
  return useApiMutation('assignRecordingCalendarEvent', {
    onSuccess: (recording) => updateRecordingInCache(caches, recording),
  })
}

export function useClearRecordingCalendarEvent() {
  const caches = useOperationCaches()
  return useApiMutation('clearRecordingCalendarEvent', {
    onSuccess: (recording) => updateRecordingInCache(caches, recording),
  })
}
