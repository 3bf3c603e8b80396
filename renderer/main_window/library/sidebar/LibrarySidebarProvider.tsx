/*
 * Keeps the sidebar tree's state and actions above the sidebar and hands them down through two
 * contexts. The address gives the id of the open item, the id gives its path, and the path drives
 * both the read of its ancestors and what is unfolded. `LibraryPlaceContext` carries these values,
 * which change with navigation. `LibrarySidebarContext` carries the actions and comes from a
 * memoized component that receives only `setExpanded` and `children`, so a navigation doesn't
 * redraw its readers through it.
 */
import { memo, useCallback, useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { useLocation, useNavigate } from '@tanstack/react-router'
import type { EntityTreePath, Id, LibraryItem } from '~/api/index.ts'
import { filePathOf } from '../../core/links.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { fileTitleOrUntitled, LIBRARY_SECTIONS } from '../../core/vocabulary/labels.ts'
import { useEntityTreeAncestorPrefetch, useEntityTreePath } from '../../entities/entityTree.ts'
import { MoveItemDialog } from '../MoveItemDialog.tsx'
import { useCreateDoc } from '../useCreateDoc.ts'
import { useRequestMove } from '../useRequestMove.ts'
import { LibraryPlaceContext, LibrarySidebarContext, type LibrarySidebar } from './LibrarySidebarContext.ts'

const isSection = (key: string) => (LIBRARY_SECTIONS as readonly string[]).includes(key)

/**
 * The leading slash makes the first part empty, so it is skipped: `/team/files/42` gives `42` when
 * the workspace key is `team`. Another workspace, another kind of page or a missing id gives an
 * empty string.
 */
function activeIdOf(pathname: string, workspaceKey: string): Id {
  const [, key, kind, id = ''] = pathname.split('/')
  return key === workspaceKey && (kind === 'files' || kind === 'recordings') ? id : ''
}

/** What was opened and closed by hand. Whatever leads to the item in view opens again when another one is shown. */
function useExpansion(path: EntityTreePath | undefined) {
  // Holds only what was set by hand, under item ids and section names alike. A key without an
  // entry follows the default in `isExpanded`.
  const [overrides, setOverrides] = useState<ReadonlyMap<string, boolean>>(new Map())
  // The open item itself is left out, so showing it unfolds what is above it but not its own
  // children.
  const above = path ? [path.section, ...path.ancestors.map(({ id }) => id)] : []
  // A string, so that a new path object with the same content doesn't count as a change. The
  // item's own id is part of it, so going to a sibling does count.
  const pathKey = path ? [...above, path.item.id].join('/') : ''
  const [shown, setShown] = useState(pathKey)
  // State is set during the draw, and React then draws again at once. `setShown` makes the
  // condition false for that second pass; without it the loop wouldn't end. If A was closed by
  // hand and an item below A is shown, A's entry is dropped and A opens again, while entries
  // elsewhere stay. With no path, all entries stay.
  if (pathKey !== shown) {
    setShown(pathKey)
    if (path) setOverrides(new Map([...overrides].filter(([key]) => !above.includes(key))))
  }
  return {
    // A `false` set by hand wins over the default, because `??` passes on only for a missing
    // entry. Otherwise sections and the ancestors of the open item are open, and the rest is
    // closed.
    isExpanded: (key: string) => overrides.get(key) ?? (isSection(key) || above.includes(key)),
    setExpanded: useCallback(
      (key: string, open: boolean) => setOverrides((known) => new Map(known).set(key, open)),
      [],
    ),
  }
}

/**
 * Holds what the library's tree in the sidebar remembers and opens. It can't stand in there: the sidebar's content is
 * drawn anew when the window gets narrow or wide.
 */
export function LibrarySidebarProvider({ children }: { children: ReactNode }) {
  const { id: workspaceId, url_key } = useWorkspace()
  const activeId = useLocation({ select: ({ pathname }) => activeIdOf(pathname, url_key) })
  const activePath = useEntityTreePath(workspaceId, activeId)
  const loadingPath = useEntityTreeAncestorPrefetch(workspaceId, activePath)
  const { isExpanded, setExpanded } = useExpansion(activePath)
  return (
    <LibraryPlaceContext value={{ activePath, loadingPath, isExpanded }}>
      <LibrarySidebarActions setExpanded={setExpanded}>{children}</LibrarySidebarActions>
    </LibraryPlaceContext>
  )
}

interface LibrarySidebarActionsProps extends Pick<LibrarySidebar, 'setExpanded'> {
  children: ReactNode
}

/**
 * `memo` works here only because `setExpanded` keeps its identity and `children` come unchanged
 * from above when the provider redraws itself.
 */
const LibrarySidebarActions = memo(function LibrarySidebarActions({
  setExpanded,
  children,
}: LibrarySidebarActionsProps) {
  const { t } = useLingui()
  const navigate = useNavigate()
  const { id: workspaceId } = useWorkspace()
  const docs = useCreateDoc(workspaceId, (doc) => navigate({ href: filePathOf(doc) }))
  const moves = useRequestMove(workspaceId)
  // Closing sets `open` to false but keeps the item, so the dialog stays mounted and keeps its
  // title while it closes. It is undefined until a move is first asked for.
  const [moved, setMoved] = useState<{ item: LibraryItem; open: boolean }>()
  return (
    <LibrarySidebarContext
      value={{
        workspaceId,
        creating: docs.isPending,
        createDoc: (location) => void docs.create(location),
        openMove: (item) => setMoved({ item, open: true }),
        setExpanded,
        ...moves,
      }}
    >
      {children}
      {moved && (
        <MoveItemDialog
          workspaceId={workspaceId}
          itemId={moved.item.id}
          title={fileTitleOrUntitled(moved.item, t)}
          open={moved.open}
          onOpenChange={(open) => setMoved({ ...moved, open })}
        />
      )}
    </LibrarySidebarContext>
  )
})
