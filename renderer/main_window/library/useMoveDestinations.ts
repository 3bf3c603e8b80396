/*
 * Holds the state of a picker that walks the library tree and offers a place to move one item to.
 * The item's path, once known, gives the level to begin at, and `chosen` takes over when the user
 * goes elsewhere. The loaded page then yields the section, the breadcrumbs and the current
 * destination, from which the move's target and its permission are worked out anew at each render.
 * The move itself goes through `useRequestMove`, which asks first.
 */
import { useState } from 'react'
import type { Id, ItemLocation, LibraryItem } from '~/api/index.ts'
import { joinPages } from '~/api/pagedList.ts'
import type { LibrarySection } from '../core/vocabulary/labels.ts'
import { useEntityTreeChildren, useEntityTreePath, type EntityTreeLevel } from '../entities/entityTree.ts'
import { canMoveItem } from './moveRules.ts'
import { useRequestMove } from './useRequestMove.ts'

/**
 * A destination wins over the section it lies in; the section counts just at its top level.
 */
function targetOf(section: LibrarySection | undefined, destination: LibraryItem | undefined): ItemLocation | undefined {
  if (destination) return { type: 'parent', parent_id: destination.id }
  // Nothing lies at the top of what others have shared.
  return section && section !== 'shared' ? { type: section } : undefined
}

/** Browses the library for a new place, beginning where the item is now. */
export function useMoveDestinations(workspaceId: Id, itemId: Id, title: string) {
  const path = useEntityTreePath(workspaceId, itemId)
  const parent = path?.ancestors.at(-1)
  // With a known parent its children are shown, and with a path but no ancestors the top of the
  // section. Until there is a path, the level is asked for by the item itself, as its siblings.
  const startLevel: EntityTreeLevel = parent
    ? { parent_id: parent.id }
    : path
      ? { section: path.section }
      : { siblings_of: itemId }
  const start = useEntityTreeChildren(workspaceId, startLevel)
  const [chosen, setChosen] = useState<EntityTreeLevel>()
  const chosenQuery = useEntityTreeChildren(workspaceId, chosen)
  // A choice made while the first level still loads is kept, but shows once that has finished
  // loading.
  const query = chosen && !start.isPending ? chosenQuery : start
  const { requestMove, movingId } = useRequestMove(workspaceId)

  const startPage = start.data?.pages[0]
  const page = query.data?.pages[0]
  // The starting page can name the item too, which serves as long as the path hasn't come.
  const item = path?.item ?? startPage?.sibling
  // While a chosen page loads it has no section yet, so the choice itself names it if it is one.
  const section = page?.section ?? (chosen && 'section' in chosen ? chosen.section : startPage?.section)
  const breadcrumbs = page?.breadcrumbs ?? []
  const destination = breadcrumbs.at(-1)
  const target = targetOf(section, destination)
  // At the top of a section there is no destination, so the comparison with `false` lets
  // `undefined` pass, and whether workspace moves are taken follows from the section instead.
  const canMove =
    page !== undefined &&
    item !== undefined &&
    target !== undefined &&
    destination?.capabilities.can_update !== false &&
    canMoveItem(item, target, destination?.capabilities.can_receive_workspace_moves ?? section === 'workspace')

  const move = (location: ItemLocation, onMoved: () => void) => requestMove({ itemId, title, location, onMoved })
  return {
    query,
    isPending: movingId === itemId,
    section,
    destination,
    canMove,
    workspaceOnly: item?.capabilities.move_scope === 'workspace',
    /** A reader can do nothing with an item that holds nothing. */
    destinations:
      query.data &&
      joinPages<LibraryItem>(query.data).filter(
        ({ id, capabilities, has_children }) => id !== itemId && (capabilities.can_update || has_children),
      ),
    selectSection: (next: LibrarySection) => setChosen({ section: next }),
    openDestination: ({ id }: LibraryItem) => setChosen({ parent_id: id }),
    // With breadcrumbs A and B this opens A; with A alone it goes to the top of the section.
    back() {
      const above = breadcrumbs.at(-2)
      if (section) setChosen(above ? { parent_id: above.id } : { section })
    },
    moveToParent: (parent_id: Id, onMoved: () => void) => move({ type: 'parent', parent_id }, onMoved),
    // Gives `false` and asks nothing when the present place can't take the item.
    submit: (onMoved: () => void) => canMove && move(target, onMoved),
  }
}
