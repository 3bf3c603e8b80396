import type { ItemLocation, LibraryItem } from '~/api/index.ts'
import { LIBRARY_SECTIONS, type LibrarySection } from '../../core/vocabulary/labels.ts'
import { canMoveItem } from '../moveRules.ts'

/** A place in the sidebar that takes items: a section's name, or a section, an item and whose moves it takes. */
export type LibraryDropGroupId = string

export const itemDropGroupId = (section: LibrarySection, { id, capabilities }: LibraryItem): LibraryDropGroupId =>
  [section, id, capabilities.can_receive_workspace_moves ? 'workspace' : 'personal'].join('/')

/**
 * The group of a row that takes nothing. It still stands in the way, or what is dropped there would go to the list around it, and
 * so out of its parent.
 */
export const closedDropGroupId = ({ id }: LibraryItem): LibraryDropGroupId => `closed/${id}`

interface DropTarget {
  section: LibrarySection
  location: ItemLocation
  workspaceDestination: boolean
}

export function parseLibraryDropGroupId(groupId: LibraryDropGroupId): DropTarget | undefined {
  const [name, parent_id, scope] = groupId.split('/')
  const section = LIBRARY_SECTIONS.find((each) => each === name)
  if (!section) return undefined
  if (parent_id)
    return { section, location: { type: 'parent', parent_id }, workspaceDestination: scope === 'workspace' }
  if (section === 'shared') return undefined
  return { section, location: { type: section }, workspaceDestination: section === 'workspace' }
}

export function acceptsDrop(item: LibraryItem, groupId: LibraryDropGroupId): boolean {
  const target = parseLibraryDropGroupId(groupId)
  return target !== undefined && canMoveItem(item, target.location, target.workspaceDestination)
}
