/*
 * Shapes items of the four kinds for a viewer. `viewEntityItem` picks the view by the stored type,
 * and the views for contacts, companies and files build on `shared` for the fields that they have
 * in common. These functions show whatever row they are given; whether the viewer may see it has
 * to be settled before, as `viewContext` does with `canSee`.
 */
import type { Company, Contact, Entity, EntityItem, FileRecord, Id, WorkItemContextEntry } from '~/api/records.ts'
import type { CompanyRow, ContactRow, EntityRow, FileRow } from '../data.ts'
import { accessLevelOf, canSee, capabilitiesOf, findEntity, moveCapabilitiesOf, type StoredEntity } from './access.ts'
import { viewRecording } from './recordings.ts'
import { byId, pick, pictureUrl, referToWorkspace, summarizeUser, type Viewer } from './viewer.ts'

/**
 * Recordings and files have a title, contacts and companies a name.
 */
const titleOf = ({ row }: StoredEntity) => ('title' in row ? row.title : row.name)

/**
 * The common form for an item of whichever kind, which contacts and companies carry beside their
 * own fields.
 */
export function viewEntity(viewer: Viewer, stored: StoredEntity): Entity {
  const { id, workspace_id, accessory, location, updated_at, summary_template_id, owner_id } = stored.row
  return {
    id,
    workspace_id,
    title: titleOf(stored),
    primary_type: stored.type,
    accessory,
    user: summarizeUser(viewer, owner_id),
    capabilities: capabilitiesOf(viewer, stored.row),
    location,
    updated_at,
    summary_template_id,
  }
}

/**
 * Works out rights and general access from the row on each call, so that the views can't differ in
 * how they do it.
 */
const shared = (viewer: Viewer, row: EntityRow) => ({
  id: row.id,
  workspace_id: row.workspace_id,
  workspace: referToWorkspace(viewer, row.workspace_id),
  capabilities: capabilitiesOf(viewer, row),
  general_access: accessLevelOf(row),
})

/** A contact belongs to the first company that it was linked with. */
function companyOf({ data }: Viewer, { id }: ContactRow): CompanyRow | undefined {
  for (const { ids } of data.entityLinks) {
    if (!ids.includes(id)) continue
    // A link holds its two ids in either order, so the other end is whichever isn't the contact.
    // For the ids ['c1', 'k1'] and the contact 'k1', 'c1' is looked up.
    const company = byId(data.companies, ids[0] === id ? ids[1] : ids[0])
    // The other end may be something else than a company, or be gone; the search then goes on with
    // the next link.
    if (company) return company
  }
  return undefined
}

export function viewContact(viewer: Viewer, row: ContactRow): Contact {
  // Just three fields of the company go into the contact, enough to name and picture it.
  const company = companyOf(viewer, row)
  return {
    ...shared(viewer, row),
    name: row.name,
    job_title: row.job_title,
    email: row.email,
    phone: row.phone,
    description: row.description,
    image_url: pictureUrl(viewer, row.image_url),
    company: company ? pick(viewCompany(viewer, company), 'id', 'name', 'image_url') : null,
    entity: viewEntity(viewer, { type: 'contact', row }),
  }
}

export const viewCompany = (viewer: Viewer, row: CompanyRow): Company => ({
  ...shared(viewer, row),
  name: row.name,
  domain: row.domain,
  description: row.description,
  industry: row.industry,
  employee_range: row.employee_range,
  image_url: pictureUrl(viewer, row.image_url),
  entity: viewEntity(viewer, { type: 'company', row }),
})

export function viewFile(viewer: Viewer, row: FileRow): FileRecord {
  // The capabilities from `shared` are spread again below, since setting the key anew would
  // otherwise lose them in favour of the move rights alone.
  const fields = shared(viewer, row)
  return {
    ...fields,
    capabilities: { ...fields.capabilities, ...moveCapabilitiesOf(viewer, row) },
    title: row.title,
    kind: 'doc',
    accessory: row.accessory,
    revision: row.revision,
    updated_at: row.updated_at,
  }
}

export function viewEntityItem(viewer: Viewer, { type, row }: StoredEntity): EntityItem {
  switch (type) {
    case 'recording':
      return { type, data: viewRecording(viewer, row) }
    case 'file':
      return { type, data: viewFile(viewer, row) }
    case 'contact':
      return { type, data: viewContact(viewer, row) }
    case 'company':
      return { type, data: viewCompany(viewer, row) }
    default:
      // A fifth kind of item fails type checking here until it has a view.
      return type satisfies never
  }
}

/** The related items of a task or project, of which the viewer may not see all. */
export const viewContext = (viewer: Viewer, ids: Id[]): WorkItemContextEntry[] =>
  ids.map((id) => {
    // An id whose item is gone gives the same 'inaccessible' entry as a hidden one. The entry
    // keeps its place and its target id, so the result is as long as `ids`.
    const stored = findEntity(viewer.data, id)
    const visible = stored && canSee(viewer, stored.row)
    return {
      item: visible ? { type: 'entity', data: viewEntityItem(viewer, stored) } : { type: 'inaccessible' },
      target: { type: 'entity', entity_id: id },
    }
  })
