/*
 * Runs a departure from preview to confirmation. The kind selects one of two preview queries and
 * one of two mutations, and `useSensitiveAction` drives the sending, a possible new sign-in and
 * the callbacks. The successor is kept here because both the request body and the permission to
 * confirm depend on it. Whenever something may have changed, the preview is fetched again, and
 * confirming waits for it.
 */
import { useState } from 'react'
import type { Id, WorkspaceDeparturePreview } from '~/api/index.ts'
import { isApiError } from '~/api/errors.ts'
import type { ReauthenticationOptions } from '../../core/auth/reauthentication.ts'
import { useSensitiveAction } from '../../core/auth/useSensitiveAction.ts'
import { useLeaveWorkspaceMutation, useRemoveWorkspaceMembersMutation } from '../workspaceMutations.ts'
import { useMemberRemovalPreview, useWorkspaceDeparturePreview } from '../workspaceQueries.ts'
import { canConfirmDeparture, needsDepartureSuccessor, type DepartureKind, type Successor } from './departureRules.ts'

export interface WorkspaceDepartureOptions {
  kind: DepartureKind
  workspaceId: Id
  departingUserIds: Id[]
  enabled?: boolean
  /** Given the preview that the user confirmed. */
  onSuccess: (preview: WorkspaceDeparturePreview) => void
  onError: (error: unknown) => void
  /** For leaving alone; removing others never asks for a new sign-in. */
  onReauthenticate?: ReauthenticationOptions['onReauthenticate']
}

/**
 * Refusals that concern the chosen successor and not the departure as a whole.
 */
const SUCCESSOR_REFUSALS: readonly unknown[] = ['workspace_successor_required', 'workspace_successor_invalid']

export const isSuccessorRefused = (error: unknown): boolean =>
  isApiError(error) && error.code === 'business' && SUCCESSOR_REFUSALS.includes(error.business_code)

/** Asks the service what a departure would do, and confirms just that. One opening of a dialog has one. */
export function useWorkspaceDeparture(options: WorkspaceDepartureOptions) {
  const { kind, workspaceId, departingUserIds, enabled = true, onSuccess, onError, onReauthenticate } = options
  const leaving = kind === 'leave'
  // Hooks must run in the same order on each render, so both queries are set up and `enabled` lets
  // only the one for this kind fetch.
  const leavePreview = useWorkspaceDeparturePreview(workspaceId, enabled && leaving)
  const removalPreview = useMemberRemovalPreview(workspaceId, departingUserIds, enabled && !leaving)
  const preview = leaving ? leavePreview : removalPreview
  const leave = useLeaveWorkspaceMutation()
  const remove = useRemoveWorkspaceMembersMutation()
  const [successor, setSuccessor] = useState<Successor | null>(null)

  const action = useSensitiveAction({
    async send() {
      // The assertion relies on `canConfirm`, which demands loaded data before the `confirm`
      // returned below goes ahead.
      const departure = preview.data!
      // A successor chosen earlier is left out when the latest preview no longer needs one.
      const body = needsDepartureSuccessor(departure) && successor ? { successor_user_id: successor.id } : {}
      const path = { workspace_id: workspaceId }
      if (leaving) await leave.mutateAsync({ path, body })
      else await remove.mutateAsync({ path, body: { ...body, user_ids: departingUserIds } })
      // Returned so that `onSuccess` learns what was confirmed, even if the preview changes
      // afterwards.
      return departure
    },
    onReauthenticate: leaving ? onReauthenticate : undefined,
    // Signing in again takes time, so the consequences are read anew; until they arrive
    // `canConfirm` is false.
    onVerified: () => void preview.refetch(),
    onSuccess,
    onError(error) {
      // Clearing the choice makes the user pick somebody else before confirming again. After other
      // errors the choice stays.
      if (isSuccessorRefused(error)) setSuccessor(null)
      void preview.refetch()
      onError(error)
    },
  })

  const canConfirm =
    enabled &&
    !action.verifying &&
    preview.data !== undefined &&
    !preview.isFetching &&
    !preview.isError &&
    canConfirmDeparture(preview.data, successor)
  return {
    ...action,
    preview,
    successor,
    setSuccessor,
    canConfirm,
    // Stands after the spread of `action` so that it replaces the unguarded `confirm`; moved above
    // it, the checks in `canConfirm` would be bypassed.
    confirm: async () => void (canConfirm && (await action.confirm())),
  }
}
