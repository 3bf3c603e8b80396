/*
 * Decides whether an item may go to a given place, and words the reason when it can't be moved at
 * all. `move_scope` is checked first, then whether the target differs from where the item is.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { ItemLocation, LibraryItem } from '~/api/index.ts'

type Movable = Pick<LibraryItem, 'id' | 'location'> & { capabilities: Pick<LibraryItem['capabilities'], 'move_scope'> }

/** `workspaceDestination`: what lies there belongs to the workspace, and not to one member. */
export function canMoveItem(item: Movable, target: ItemLocation, workspaceDestination: boolean): boolean {
  const { move_scope } = item.capabilities
  if (move_scope === 'none') return false
  if (move_scope === 'workspace' && !workspaceDestination) return false
  // A section takes what isn't directly in it: from 'personal' to 'workspace' is a move, from
  // 'workspace' to 'workspace' is none.
  if (target.type !== 'parent') return item.location.type !== target.type
  const { location } = item
  // Neither the item itself nor its present parent will do.
  return target.parent_id !== item.id && !(location.type === 'parent' && location.parent_id === target.parent_id)
}

export function moveBlockedReason({
  capabilities: { move_scope, can_update },
}: Pick<LibraryItem, 'capabilities'>): MessageDescriptor | undefined {
  if (move_scope !== 'none') return undefined
  return can_update ? msg`Only the owner can move this` : msg`You need edit access to move this`
}
