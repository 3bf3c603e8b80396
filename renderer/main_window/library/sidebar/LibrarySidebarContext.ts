import { createContext } from 'react'
import type { EntityTreePath, Id, ItemLocation, LibraryItem } from '~/api/index.ts'
import type { LibrarySection } from '../../core/vocabulary/labels.ts'
import { useRequiredContext } from '../../core/useRequiredContext.ts'
import type { useEntityTreeAncestorPrefetch } from '../../entities/entityTree.ts'
import type { MoveRequest } from '../useRequestMove.ts'

export interface LibrarySidebar {
  workspaceId: Id
  /** Of the doc or recording that is open, as soon as its page knows. */
  activePath: EntityTreePath | undefined
  /** The read of all levels above it, while it runs. */
  loadingPath: ReturnType<typeof useEntityTreeAncestorPrefetch>
  creating: boolean
  createDoc: (location: ItemLocation) => void
  openMove: (item: LibraryItem) => void
  /** By an item's id or a section's name. */
  isExpanded: (key: Id | LibrarySection) => boolean
  setExpanded: (key: Id | LibrarySection, open: boolean) => void
  requestMove: (move: MoveRequest) => void
  movingId: Id | null
}

export const LibrarySidebarContext = createContext<LibrarySidebar | null>(null)

export const useLibrarySidebar = () =>
  useRequiredContext(LibrarySidebarContext, 'useLibrarySidebar', 'a LibrarySidebarProvider')
