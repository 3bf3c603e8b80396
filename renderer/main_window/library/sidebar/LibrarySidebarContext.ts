import { createContext } from 'react'
import type { EntityTreePath, Id, ItemLocation, LibraryItem } from '~/api/index.ts'
import type { LibrarySection } from '../../core/vocabulary/labels.ts'
import { useRequiredContext } from '../../core/useRequiredContext.ts'
import type { useEntityTreeAncestorPrefetch } from '../../entities/entityTree.ts'
import type { MoveRequest } from '../useRequestMove.ts'

/** By an item's id or a section's name. */
type FoldKey = Id | LibrarySection

/** What every navigation changes. Rows take from it what is theirs as properties, so that the others stay as they are. */
export interface LibraryPlace {
  /** Where the open doc or recording stands, as soon as its page knows. */
  activePath: EntityTreePath | undefined
  /** The read of all levels above it, while it runs. */
  loadingPath: ReturnType<typeof useEntityTreeAncestorPrefetch>
  isExpanded: (key: FoldKey) => boolean
}

export interface LibrarySidebar {
  workspaceId: Id
  creating: boolean
  createDoc: (location: ItemLocation) => void
  openMove: (item: LibraryItem) => void
  setExpanded: (key: FoldKey, open: boolean) => void
  requestMove: (move: MoveRequest) => void
  movingId: Id | null
}

export const LibrarySidebarContext = createContext<LibrarySidebar | null>(null)

export const useLibrarySidebar = () =>
  useRequiredContext(LibrarySidebarContext, 'useLibrarySidebar', 'a LibrarySidebarProvider')

export const LibraryPlaceContext = createContext<LibraryPlace | null>(null)

export const useLibraryPlace = () =>
  useRequiredContext(LibraryPlaceContext, 'useLibraryPlace', 'a LibrarySidebarProvider')
