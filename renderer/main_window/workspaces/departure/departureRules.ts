/*
 * Holds the rules that read a departure preview: whether it is blocked, whether it needs a
 * successor, whether it may be confirmed and how it is described. They are pure functions, so the
 * dialogs and the hook reach the same verdict from the same preview.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { DepartureOutcome, UserSummary, WorkspaceDeparturePreview } from '~/api/index.ts'

/** The user leaves, or an admin removes others. */
export type DepartureKind = 'leave' | 'remove'

/** Who gets the shared items. */
export type Successor = Pick<UserSummary, 'id' | 'name' | 'avatar_url'>

/**
 * An outcome listed here can't be confirmed, whoever is chosen as successor.
 */
const BLOCKING_DEPARTURE_OUTCOMES: readonly DepartureOutcome[] = ['admin_transfer_required']

export const isDepartureBlocked = ({ outcome }: WorkspaceDeparturePreview): boolean =>
  BLOCKING_DEPARTURE_OUTCOMES.includes(outcome)

/**
 * Both conditions count: `leave_workspace` with 3 shared items needs a successor, with 0 it
 * doesn't, and `delete_workspace` never does.
 */
export const needsDepartureSuccessor = ({ outcome, resources }: WorkspaceDeparturePreview): boolean =>
  outcome === 'leave_workspace' && resources.shared_resource_count > 0

/**
 * With 2 shared items on `leave_workspace`, a null successor gives false and a chosen one true.
 */
export const canConfirmDeparture = (preview: WorkspaceDeparturePreview, successor: Successor | null): boolean =>
  !isDepartureBlocked(preview) && (!needsDepartureSuccessor(preview) || successor !== null)

/**
 * While the preview is undefined, the text falls back to the plain loss of access.
 */
export function departureDescription(
  departure: WorkspaceDeparturePreview | undefined,
  kind: DepartureKind,
): MessageDescriptor {
  if (departure?.outcome === 'delete_workspace')
    return msg`This workspace and all its data will be permanently deleted. This can't be undone.`
  const losesItems = departure?.outcome === 'leave_workspace' && departure.resources.private_resource_count > 0
  if (kind === 'leave')
    return losesItems
      ? msg`You'll lose access to this workspace, and your private items will be permanently deleted. This can't be undone.`
      : msg`You'll lose access to this workspace. This can't be undone.`
  return losesItems
    ? msg`They'll lose access to this workspace, and their private items will be permanently deleted. This can't be undone.`
    : msg`They'll lose access to this workspace. This can't be undone.`
}
