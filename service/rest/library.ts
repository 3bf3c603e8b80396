/*
 * Lists the library's tree one level at a time, and creates, renames and deletes its files. A
 * level is a set of items with its section and the breadcrumbs leading to it; it is found from a
 * parent, from a sibling or from the top of a section. Items named in a request go through
 * findItem or findFile before they are used. Changes are made on the stored rows, and the answer
 * is a view of them for the caller.
 */
import type { EntityTreePage, LibraryItem, LibrarySection } from '~/api/records.ts'
import { recordActivity } from '../activities.ts'
import { createFileRow } from '../rows.ts'
import { canSee, findEntity } from '../views/access.ts'
import { viewFile } from '../views/entities.ts'
import { ancestorsOf, levelOf, sectionOf, viewLibraryItem, type LibraryRow } from '../views/library.ts'
import { pick, type Viewer } from '../views/viewer.ts'
import { fileChannel, findFile } from './docs.ts'
import type { Handlers } from './handler.ts'
import { unlinkAll } from './links.ts'
import { findParentToFill } from './moves.ts'
import { cutPage } from './paging.ts'
import { business, checkText, notFound } from './refusal.ts'

type Level = Omit<EntityTreePage, 'page' | 'page_size' | 'total' | 'has_next'>

/**
 * An item that the viewer may not see gives the same answer as a missing one.
 */
function findItem(viewer: Viewer, id: string): LibraryRow {
  const found = findEntity(viewer.data, id)
  if (!found || !canSee(viewer, found.row)) throw notFound('entity')
  return found.row as LibraryRow
}

/**
 * The breadcrumbs end with the parent itself, so the last one is always the level's own container.
 */
function levelBelow(viewer: Viewer, workspaceId: string, parent: LibraryRow): Level {
  return {
    items: levelOf(viewer, workspaceId, { parent: parent.id }),
    section: sectionOf(viewer, parent),
    breadcrumbs: [...ancestorsOf(viewer, parent), viewLibraryItem(viewer, parent)],
  }
}

const levelAtTop = (viewer: Viewer, workspaceId: string, section: LibrarySection): Level => ({
  items: levelOf(viewer, workspaceId, { section }),
  section,
  breadcrumbs: [],
})

function levelAround(viewer: Viewer, workspaceId: string, item: LibraryRow): Level {
  // Ancestors run from the top down, so the last is the direct parent. An item without one lies at
  // the top of its section.
  const parent: LibraryItem | undefined = ancestorsOf(viewer, item).at(-1)
  const level = parent
    ? levelBelow(viewer, workspaceId, findItem(viewer, parent.id))
    : levelAtTop(viewer, workspaceId, sectionOf(viewer, item))
  return { ...level, sibling: viewLibraryItem(viewer, item) }
}

/** The first page of each breadcrumb's children. */
const ancestorPages = (viewer: Viewer, workspaceId: string, { breadcrumbs }: Level) =>
  Object.fromEntries(
    breadcrumbs.map(({ id }) => [
      id,
      cutPage('paged', levelBelow(viewer, workspaceId, findItem(viewer, id)), new URLSearchParams()) as EntityTreePage,
    ]),
  )

export const libraryHandlers = {
  listEntityTree(call) {
    const { query, workspace } = call
    const [parent, sibling] = [query.get('parent_id'), query.get('siblings_of')]
    // A parent outweighs a sibling, and a section counts only when neither is given.
    const level = parent
      ? levelBelow(call, workspace.id, findItem(call, parent))
      : sibling
        ? levelAround(call, workspace.id, findItem(call, sibling))
        : levelAtTop(call, workspace.id, (query.get('section') ?? 'workspace') as LibrarySection)
    const withAncestors = query.get('include_ancestors') === 'true'
    // Lets a page draw the whole opened branch from one request.
    return { ...level, ...(withAncestors && { ancestor_pages: ancestorPages(call, workspace.id, level) }) }
  },

  createDoc(call) {
    const { data, user, workspace, body } = call
    // The parent is checked before anything is stored, so a refusal leaves no file behind.
    if (body.location.type === 'parent') findParentToFill(call, workspace.id, body.location.parent_id)
    // Only a file placed directly in the workspace starts with the workspace's default
    // permissions; elsewhere its own list starts empty.
    const file = createFileRow({
      workspace_id: workspace.id,
      owner_id: user.id,
      location: body.location,
      permissions: body.location.type === 'workspace' ? workspace.default_file_permissions : [],
    })
    data.files.push(file)
    recordActivity(call, file, { type: 'created' })
    return viewFile(call, file)
  },

  renameFile(call) {
    const file = findFile(call, 'update')
    checkText('title', call.body.title, 0, 200)
    // Assigns to the stored row itself, so the view shows what was saved.
    return viewFile(call, Object.assign(file, { title: call.body.title, updated_at: new Date().toISOString() }))
  },

  deleteFile(call) {
    const { data, user, events } = call
    const file = findFile(call, 'delete')
    // Children would otherwise be left pointing to a parent that is gone.
    if (viewLibraryItem(call, file).has_children) throw business('entity_not_empty')
    data.files = data.files.filter((other) => other !== file)
    unlinkAll(call, file)
    // The news goes out before the channel ends, since afterwards no listener would be left to
    // hear it.
    events.publish(fileChannel(file.id), { data: { type: 'deleted', user: pick(user, 'id', 'name') } })
    events.end(fileChannel(file.id))
  },
} satisfies Handlers
