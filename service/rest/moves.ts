/*
 * Moves an item to another location and finds the places it could be moved to. Both handlers rely
 * on `checkMove`, which throws a refusal and changes nothing itself, so the search offers just
 * what a move at that moment would accept. A parent must be a visible, changeable file or
 * recording in the same workspace, and must not lie inside the moved item.
 */
import type { Id, ItemLocation } from '~/api/records.ts'
import type { EntityRow } from '../data.ts'
import { canSee, capabilitiesOf, findEntity, moveCapabilitiesOf, parentOf, type StoredEntity } from '../views/access.ts'
import { viewEntity } from '../views/entities.ts'
import { viewLibraryItem, type LibraryRow } from '../views/library.ts'
import type { Viewer } from '../views/viewer.ts'
import { findStored } from './entities.ts'
import type { Handlers } from './handler.ts'
import { inWorkspace, matches } from './lists.ts'
import { business, forbidden, notFound } from './refusal.ts'

/**
 * Climbs from the row through its parents until it meets the id or runs out; the row itself
 * counts. If A holds B and B holds C, moving A into C climbs C, B, A and is refused as a cycle.
 * The climb ends only because stored locations form no loop, which this check protects.
 */
const isWithin = (viewer: Viewer, row: EntityRow | undefined, id: Id): boolean =>
  row !== undefined && (row.id === id || isWithin(viewer, parentOf(viewer.data, row), id))

/** Where something may be put by the viewer. */
export function findParentToFill(viewer: Viewer, workspaceId: Id, id: Id): LibraryRow {
  const parent = findEntity(viewer.data, id)
  // An entity that is absent, in another workspace or hidden from the viewer gives the same
  // answer, so the caller cannot tell these apart.
  if (!parent || parent.row.workspace_id !== workspaceId || !canSee(viewer, parent.row)) throw notFound('entity')
  if (parent.type !== 'file' && parent.type !== 'recording') throw business('entity_location_unsupported')
  if (!capabilitiesOf(viewer, parent.row).can_update) throw forbidden('update', 'entity')
  return parent.row
}

function checkMove(viewer: Viewer, { type, row }: StoredEntity, location: ItemLocation): void {
  if (type === 'contact' || type === 'company') throw business('entity_location_unsupported')
  const { move_scope } = moveCapabilitiesOf(viewer, row)
  let staysInWorkspace = location.type === 'workspace'
  if (location.type === 'parent') {
    const parent = findParentToFill(viewer, row.workspace_id, location.parent_id)
    if (isWithin(viewer, parent, row.id)) throw business('entity_parent_cycle')
    // For a parent, the parent decides whether the item still counts as staying in the workspace.
    staysInWorkspace = moveCapabilitiesOf(viewer, parent).can_receive_workspace_moves
  }
  // A scope of `workspace` allows the workspace itself and parents that receive workspace moves,
  // but no other location. A scope of `none` refuses every move, though a problem with the parent
  // is reported first.
  if (move_scope === 'none' || (move_scope === 'workspace' && !staysInWorkspace)) throw forbidden('update', 'entity')
}

export const moveHandlers = {
  moveEntity(call) {
    const stored = findStored(call)
    checkMove(call, stored, call.body)
    stored.row.location = call.body
    stored.row.updated_at = new Date().toISOString()
    return viewEntity(call, stored)
  },

  /** What the item may be nested in. */
  searchMoveDestinations(call) {
    const { data, workspace, query } = call
    const stored = findStored(call)
    const rows: LibraryRow[] = [...data.files, ...data.recordings]
    // Uses the real check as a question: whatever it throws counts as no.
    const canHold = (row: LibraryRow) => {
      try {
        checkMove(call, stored, { type: 'parent', parent_id: row.id })
        return true
      } catch {
        return false
      }
    }
    // The cut to 20 comes after the filter and the sort, so unusable rows take up no places.
    return inWorkspace(rows, workspace)
      .filter((row) => matches(query.get('q'), row.title) && canHold(row))
      .toSorted((a, b) => b.updated_at.localeCompare(a.updated_at))
      .slice(0, 20)
      .map((row) => viewLibraryItem(call, row))
  },
} satisfies Handlers
