/*
 * Arranges files and recordings as the tree that one viewer sees, with sections at the top and
 * nested items below. `libraryRows` does the filtering by access and the sorting, so the levels
 * and the sign for children agree on what is visible. Where an item stands is worked out from its
 * location and parents on each call; only `location` is stored.
 */
import type { EntityTreePath, Id, LibraryItem, LibrarySection } from '~/api/records.ts'
import type { EntityRow, FileRow, RecordingRow } from '../data.ts'
import { canSee, capabilitiesOf, moveCapabilitiesOf, parentOf } from './access.ts'
import { referToWorkspace, type Viewer } from './viewer.ts'

export type LibraryRow = FileRow | RecordingRow

/**
 * Only recordings have this field, whatever its value.
 */
const isRecording = (row: LibraryRow): row is RecordingRow => 'is_live' in row

/** The documents and recordings that pass the test and that the viewer may see, oldest first. */
function libraryRows(viewer: Viewer, test: (row: LibraryRow) => boolean): LibraryRow[] {
  // The spread makes a new list, so the stored ones keep their order. Items created at the same
  // time are ordered by id, which keeps the result stable.
  const rows: LibraryRow[] = [...viewer.data.files, ...viewer.data.recordings]
  return rows
    .filter((row) => test(row) && canSee(viewer, row))
    .toSorted((a, b) => a.created_at.localeCompare(b.created_at) || a.id.localeCompare(b.id))
}

const childrenOf = (viewer: Viewer, id: Id) =>
  libraryRows(viewer, ({ location }) => location.type === 'parent' && location.parent_id === id)

const visibleParentOf = (viewer: Viewer, row: EntityRow): LibraryRow | undefined => {
  // The cast takes it that only files and recordings hold other items; nothing checks it at run
  // time.
  const parent = parentOf(viewer.data, row) as LibraryRow | undefined
  return parent && canSee(viewer, parent) ? parent : undefined
}

/**
 * A nested item belongs to the section of its topmost ancestor, whoever owns it and whether or not
 * the viewer can see that ancestor. At the top, the workspace location is tested before the owner,
 * so the viewer's own item there is 'workspace' and not 'personal'.
 */
export function sectionOf(viewer: Viewer, row: EntityRow): LibrarySection {
  const parent = parentOf(viewer.data, row)
  if (parent) return sectionOf(viewer, parent)
  if (row.location.type === 'workspace') return 'workspace'
  return row.owner_id === viewer.user.id ? 'personal' : 'shared'
}

/**
 * `has_children` counts only children that the viewer may see, so an item with nothing but hidden
 * ones looks empty.
 */
export const viewLibraryItem = (viewer: Viewer, row: LibraryRow): LibraryItem => ({
  id: row.id,
  kind: isRecording(row) ? 'recording' : 'doc',
  title: row.title,
  accessory: row.accessory,
  has_children: childrenOf(viewer, row.id).length > 0,
  updated_at: row.updated_at,
  location: row.location,
  workspace: referToWorkspace(viewer, row.workspace_id),
  capabilities: { ...capabilitiesOf(viewer, row), ...moveCapabilitiesOf(viewer, row) },
})

/** The items above it that the viewer may see, from the top down. */
export function ancestorsOf(viewer: Viewer, row: EntityRow): LibraryItem[] {
  // The climb ends at the first hidden parent, and visible items above that one aren't given
  // either.
  const parent = visibleParentOf(viewer, row)
  return parent ? [...ancestorsOf(viewer, parent), viewLibraryItem(viewer, parent)] : []
}

export const viewTreePath = (viewer: Viewer, row: LibraryRow): EntityTreePath => ({
  section: sectionOf(viewer, row),
  ancestors: ancestorsOf(viewer, row),
  item: viewLibraryItem(viewer, row),
})

/** The items of one level: below a parent, or at the top of a section. */
export function levelOf(viewer: Viewer, workspaceId: Id, level: { parent: Id } | { section: LibrarySection }) {
  // An item whose parent is hidden moves to the top of its section, where it can still be reached.
  // If A holds B and the viewer may see only B, B is listed at the top instead of below A.
  const rows =
    'parent' in level
      ? childrenOf(viewer, level.parent)
      : libraryRows(viewer, ({ workspace_id }) => workspace_id === workspaceId).filter(
          (row) => !visibleParentOf(viewer, row) && sectionOf(viewer, row) === level.section,
        )
  return rows.map((row) => viewLibraryItem(viewer, row))
}
