/*
 * Brings the cached queries for companies and contacts up to date after a change. The invalidate
 * functions mark the record, the lists and searches of its workspace and its activities as out of
 * date, while the set and remove functions write or drop the cached record alone. Companies and
 * contacts have matching sets of functions.
 */
import type { Company, Contact, Id } from '~/api/index.ts'
import type { OperationCaches } from '~/api/caches.ts'
import { invalidateEntityActivities } from '../entities/entityCaches.ts'

/** Keeps every screen that shows contacts or companies in step with a change. */

export const invalidateCompanyLists = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listCompanies', 'searchCompanies', 'searchWorkspace', 'fetchEntitySuggestions'], {
    path: { workspace_id },
  })

/**
 * For a change to one company whose new state isn't at hand. The lists go too, because a new name
 * or industry can change which rows they show and in what order.
 */
export function invalidateCompany(caches: OperationCaches, workspace_id: Id, company_id: Id): void {
  caches.invalidate(['fetchCompany'], { path: { workspace_id, company_id } })
  invalidateCompanyLists(caches, workspace_id)
  // Activities are looked up by entity, and the company's id serves as the entity's id.
  invalidateEntityActivities(caches, workspace_id, company_id)
}

/**
 * Stores a company under the path made from its own ids, the same path that invalidateCompany
 * names. Lists aren't touched, so a caller that changed something they show has to invalidate them
 * as well.
 */
export const setCompanyQueryData = (caches: OperationCaches, company: Company): void =>
  caches.set('fetchCompany', { path: { workspace_id: company.workspace_id, company_id: company.id } }, company)

/**
 * Asks for no more than the two ids, so a caller needn't have the whole company.
 */
export const removeCompanyQuery = (caches: OperationCaches, company: Pick<Company, 'id' | 'workspace_id'>): void =>
  caches.remove('fetchCompany', { path: { workspace_id: company.workspace_id, company_id: company.id } })

export const invalidateContactLists = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listContacts', 'searchContacts', 'searchWorkspace', 'fetchEntitySuggestions'], {
    path: { workspace_id },
  })

/**
 * A contact's lists differ from a company's, but the workspace search and the entity suggestions
 * are in both, as they are invalidated for either kind.
 */
export function invalidateContact(caches: OperationCaches, workspace_id: Id, contact_id: Id): void {
  caches.invalidate(['fetchContact'], { path: { workspace_id, contact_id } })
  invalidateContactLists(caches, workspace_id)
  invalidateEntityActivities(caches, workspace_id, contact_id)
}

export const setContactQueryData = (caches: OperationCaches, contact: Contact): void =>
  caches.set('fetchContact', { path: { workspace_id: contact.workspace_id, contact_id: contact.id } }, contact)

export const removeContactQuery = (caches: OperationCaches, contact: Pick<Contact, 'id' | 'workspace_id'>): void =>
  caches.remove('fetchContact', { path: { workspace_id: contact.workspace_id, contact_id: contact.id } })
