/*
 * Serves the contacts and companies of a workspace: filtered and sorted lists, and fetching,
 * creating, changing and deleting single ones. Both kinds follow the same path with their own
 * lists, row builders and suggestions. Creating has a fixed order: the name is checked, a
 * suggestion is prepared, the row is stored, and only then do the steps follow that need its id.
 * Ids for projects, links and suggestions are split off the body first, so they don't end up as
 * fields of the row.
 */
import type { DirectoryListQuery, Id } from '~/api/records.ts'
import { changeEntity, recordActivity } from '../activities.ts'
import type { CompanyRow, ContactRow, EntityRow, ServiceData } from '../data.ts'
import { createCompanyRow, createContactRow } from '../rows.ts'
import { canSee } from '../views/access.ts'
import { viewCompany, viewContact } from '../views/entities.ts'
import type { Viewer } from '../views/viewer.ts'
import type { Handlers } from './handler.ts'
import { linkEntities, unlinkAll } from './links.ts'
import { inWorkspace, sorted } from './lists.ts'
import { findShared } from './records.ts'
import { checkText, find } from './refusal.ts'
import { acceptSuggestion } from './suggestions.ts'

type Row = ContactRow | CompanyRow

/**
 * Contacts and companies both have these three fields, so one table serves both lists.
 */
const SORT_KEYS = {
  name: ({ name }: Row) => name,
  created_at: ({ created_at }: Row) => created_at,
  updated_at: ({ updated_at }: Row) => updated_at,
}

/**
 * null means that the query doesn't filter by this, and lets every row pass. A link is a set of
 * ids without direction, so it is found from either end.
 */
const isLinked = ({ entityLinks }: ServiceData, { id }: EntityRow, other: string | null) =>
  other === null || entityLinks.some(({ ids }) => ids.includes(id) && ids.includes(other))

/** A picture that was uploaded stands under its stored object's id. */
const readChange = <Body extends { image_storage_object_id?: string | null }>({
  image_storage_object_id: image,
  ...fields
}: Body) => ({
  ...fields,
  ...(image !== undefined && { image_url: image && `/media/uploads/${image}` }),
})

/** What is created within a project is among its related items. */
function addToProject({ data }: Viewer, projectId: Id | null | undefined, { id, workspace_id }: EntityRow): void {
  if (!projectId) return
  // Looked up only among the projects of the row's own workspace, so one from another workspace
  // isn't matched. Both callers pass a row they have just created, so nothing checks whether the
  // id is already in context_ids.
  find(inWorkspace(data.projects, { id: workspace_id }), 'id', projectId, 'project').context_ids.push(id)
}

export const directoryHandlers = {
  listContacts(call) {
    const { data, workspace, query } = call
    // A company is matched through links like any other entity, not through a field of the
    // contact. If the query has both company_id and linked_entity_id, a contact must be linked to
    // both.
    const rows = inWorkspace(data.contacts, workspace).filter(
      (row) =>
        canSee(call, row) &&
        isLinked(data, row, query.get('company_id')) &&
        isLinked(data, row, query.get('linked_entity_id')),
    )
    // Gives functions in place of views, so a view is built only for a row whose function is
    // called.
    return sorted<DirectoryListQuery, ContactRow>(rows, query, SORT_KEYS).map((row) => () => viewContact(call, row))
  },

  listCompanies(call) {
    const { data, workspace, query } = call
    // A missing or empty value means no filter, as both are falsy in the tests below.
    const [industry, range] = [query.get('industry'), query.get('employee_range')]
    const rows = inWorkspace(data.companies, workspace).filter(
      (row) =>
        canSee(call, row) &&
        (!industry || row.industry === industry) &&
        (!range || row.employee_range === range) &&
        isLinked(data, row, query.get('linked_entity_id')),
    )
    return sorted<DirectoryListQuery, CompanyRow>(rows, query, SORT_KEYS).map((row) => () => viewCompany(call, row))
  },

  fetchContact: (call) => viewContact(call, findShared(call, 'contact_id', call.data.contacts, 'contact')),
  fetchCompany: (call) => viewCompany(call, findShared(call, 'company_id', call.data.companies, 'company')),

  createContact(call) {
    const { data, user, workspace, body } = call
    checkText('name', body.name, 1, 255)
    // The empty default lets linkEntities be called without asking whether the body named any
    // links.
    const { project_id, linked_entity_ids = [], ref_contact_suggestion_id, ...fields } = body
    // Works in two steps: prepared here, and finished by accept once the row has an id. If the
    // first step throws, no contact has been stored yet.
    const accept = acceptSuggestion(call, 'contact', ref_contact_suggestion_id)
    // The order of the spreads matters. Permissions in the body replace the workspace's default,
    // while workspace_id and owner_id come last so that the body can't set them.
    const row = createContactRow({
      permissions: workspace.default_directory_permissions,
      ...readChange(fields),
      workspace_id: workspace.id,
      owner_id: user.id,
    })
    data.contacts.push(row)
    recordActivity(call, row, { type: 'created' })
    linkEntities(call, row, linked_entity_ids)
    addToProject(call, project_id, row)
    accept(row.id)
    return viewContact(call, row)
  },

  createCompany(call) {
    const { data, user, workspace, body } = call
    checkText('name', body.name, 1, 255)
    const { project_id, ref_company_suggestion_id, ...fields } = body
    const accept = acceptSuggestion(call, 'company', ref_company_suggestion_id)
    // The body can replace the default permissions here too, but not the workspace or the owner,
    // which are set after it.
    const row = createCompanyRow({
      permissions: workspace.default_directory_permissions,
      ...readChange(fields),
      workspace_id: workspace.id,
      owner_id: user.id,
    })
    data.companies.push(row)
    recordActivity(call, row, { type: 'created' })
    addToProject(call, project_id, row)
    accept(row.id)
    return viewCompany(call, row)
  },

  updateContact(call) {
    const row = findShared(call, 'contact_id', call.data.contacts, 'contact', 'update')
    checkText('name', call.body.name, 1, 255)
    const { ref_contact_suggestion_id, ...fields } = call.body
    // The row exists already, so both steps run at once.
    acceptSuggestion(call, 'contact', ref_contact_suggestion_id)(row.id)
    // With image_storage_object_id 'a1', readChange gives image_url '/media/uploads/a1'. null is
    // passed on as null, and a body without the key says nothing about the picture, so it isn't
    // part of the change.
    return viewContact(call, changeEntity(call, { type: 'contact', row }, readChange(fields)))
  },

  updateCompany(call) {
    const row = findShared(call, 'company_id', call.data.companies, 'company', 'update')
    checkText('name', call.body.name, 1, 255)
    const { ref_company_suggestion_id, ...fields } = call.body
    acceptSuggestion(call, 'company', ref_company_suggestion_id)(row.id)
    return viewCompany(call, changeEntity(call, { type: 'company', row }, readChange(fields)))
  },

  deleteContact(call) {
    const row = findShared(call, 'contact_id', call.data.contacts, 'contact', 'delete')
    unlinkAll(call, row)
    // Compares objects and not ids, which relies on findShared giving back the stored row itself.
    call.data.contacts = call.data.contacts.filter((other) => other !== row)
  },
  deleteCompany(call) {
    const row = findShared(call, 'company_id', call.data.companies, 'company', 'delete')
    unlinkAll(call, row)
    call.data.companies = call.data.companies.filter((other) => other !== row)
  },
} satisfies Handlers
