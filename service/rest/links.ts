/*
 * Keeps the links between entities, which are pairs of ids without a direction. Linking and
 * unlinking on request are recorded as activity, while the clearing before or after a deletion is
 * silent. Links are matched by either end.
 */
import type { Id } from '~/api/records.ts'
import { recordLink } from '../activities.ts'
import type { EntityRow } from '../data.ts'
import { canSee, findEntity } from '../views/access.ts'
import type { Viewer } from '../views/viewer.ts'
import { business, notFound } from './refusal.ts'

/** Links an entity with others that the caller may see. What is linked already stays as it is. */
export function linkEntities(viewer: Viewer, row: EntityRow, ids: Id[]): void {
  const { entityLinks } = viewer.data
  // Every id is checked before the first link is stored, so one bad id leaves nothing half done.
  const others = ids.map((id) => {
    if (id === row.id) throw business('entity_link_self_reference')
    const other = findEntity(viewer.data, id)?.row
    if (!other || !canSee(viewer, other)) throw notFound('entity')
    return other
  })
  for (const other of others) {
    // A link from b to a counts for a and b too. An id given twice is caught here as well, as its
    // first link is already in the list.
    if (entityLinks.some((link) => link.ids.includes(row.id) && link.ids.includes(other.id))) continue
    entityLinks.push({ workspace_id: row.workspace_id, ids: [row.id, other.id] })
    recordLink(viewer, 'link_added', row, other)
  }
}

export function unlinkEntities(viewer: Viewer, row: EntityRow, ids: Id[]): void {
  const { data } = viewer
  const isCut = (link: { ids: [Id, Id] }) => link.ids.includes(row.id) && link.ids.some((id) => ids.includes(id))
  for (const {
    ids: [one, two],
  } of data.entityLinks.filter(isCut)) {
    // The other end is whichever id isn't the row's. If its entity is gone, the link is still
    // removed, but not recorded.
    const other = findEntity(data, one === row.id ? two : one)?.row
    if (other) recordLink(viewer, 'link_removed', row, other)
  }
  data.entityLinks = data.entityLinks.filter((link) => !isCut(link))
}

/** Nothing refers to what is about to be deleted. */
export function unlinkAll({ data }: Viewer, { id }: EntityRow): void {
  data.entityLinks = data.entityLinks.filter(({ ids }) => !ids.includes(id))
  for (const item of [...data.tasks, ...data.projects]) {
    if (item.context_ids.includes(id)) item.context_ids = item.context_ids.filter((other) => other !== id)
  }
}
