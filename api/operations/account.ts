/*
 * Declares the reads and changes of the session and the signed-in user, at fixed paths without
 * parameters.
 */
import { answer, json, mutation, query } from '../operation.ts'
import type { CurrentSession, Id, User, UserUpdate, WorkspaceDeparturePreview } from '../records.ts'

/**
 * `deleteCurrentUser` replaces the DELETE default of 'not_found': when it is sent twice,
 * 'unauthenticated' is the refusal that shows the first has arrived.
 */
export const accountOperations = {
  getCurrentSession: query('/api/session', answer<CurrentSession, { workspace_key?: string }>()),
  deleteCurrentUser: mutation('DELETE', '/api/user', answer<void>(), json<{ successors: Record<Id, Id> }>(), {
    doneBy: 'unauthenticated',
  }),
  updateCurrentUser: mutation('PATCH', '/api/user', answer<User>(), json<UserUpdate>()),
  listCurrentUserDeletionWorkspaces: query('/api/user/deletion/workspaces', answer<WorkspaceDeparturePreview[]>()),
  updateCurrentUserTimezone: mutation('PATCH', '/api/user/timezone', answer<User>(), json<{ timezone: string }>()),
} as const
