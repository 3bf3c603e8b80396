/*
 * Shapes for contacts and companies: the records that are read, the queries that list them and the
 * bodies that create or change them. Both records extend one private base that embeds an entity,
 * and a contact points to its company through a short summary instead of the full record. The
 * write bodies pick their fields from the read types, so renaming or retyping a field there
 * changes what is sent as well.
 */
import type { GeneralAccess, PermissionRequest } from './access.ts'
import type { Id, Sorted, WorkspaceReference } from './base.ts'
import type { Entity } from './entity.ts'

export type CompanyIndustry =
  | 'aerospace_and_defense'
  | 'agriculture'
  | 'automotive'
  | 'chemicals'
  | 'construction'
  | 'consumer_goods'
  | 'consumer_services'
  | 'education'
  | 'energy'
  | 'environmental_services'
  | 'financial_services'
  | 'food_and_beverage'
  | 'government'
  | 'healthcare'
  | 'hospitality_and_travel'
  | 'insurance'
  | 'life_sciences'
  | 'manufacturing'
  | 'media_and_entertainment'
  | 'mining_and_metals'
  | 'nonprofit'
  | 'professional_services'
  | 'real_estate'
  | 'retail'
  | 'sports_and_recreation'
  | 'technology'
  | 'telecommunications'
  | 'transportation_and_logistics'
  | 'utilities'
  | 'wholesale_and_distribution'
  | 'other'

export type EmployeeRange =
  | 'one_to_ten'
  | 'eleven_to_fifty'
  | 'fifty_one_to_two_hundred'
  | 'two_hundred_one_to_five_hundred'
  | 'five_hundred_one_to_one_thousand'
  | 'one_thousand_one_to_five_thousand'
  | 'five_thousand_one_to_ten_thousand'
  | 'ten_thousand_plus'

/** What contacts and companies share. */
interface DirectoryRecord {
  /** Also its entity's. */
  id: Id
  workspace_id: Id
  workspace: WorkspaceReference
  name: string
  description: string | null
  image_url: string | null
  entity: Entity
  capabilities: { can_update: boolean; can_delete: boolean; can_manage_access: boolean }
  general_access: GeneralAccess
}

/**
 * Enough to show a company within a contact, without nesting the entity and access data of the
 * whole record.
 */
export interface CompanySummary {
  id: Id
  name: string
  image_url: string | null
}

export interface Contact extends DirectoryRecord {
  job_title: string | null
  email: string | null
  phone: string | null
  company: CompanySummary | null
}

export interface Company extends DirectoryRecord {
  domain: string | null
  industry: CompanyIndustry | null
  employee_range: EmployeeRange | null
}

export interface DirectoryListQuery extends Sorted<'name' | 'created_at' | 'updated_at'> {
  linked_entity_id?: Id
}
export interface ContactListQuery extends DirectoryListQuery {
  company_id?: Id
}
export interface CompanyFilter {
  industry?: CompanyIndustry
  employee_range?: EmployeeRange
}

/**
 * Partial keeps the nullability of the picked fields, so leaving `email` out and sending it as
 * null are two different bodies. `name` may be left out too, but it can't be null.
 */
export interface ContactUpdate extends Partial<
  Pick<Contact, 'name' | 'job_title' | 'email' | 'phone' | 'description'>
> {
  /** An uploaded picture; null removes the present one. */
  image_storage_object_id?: Id | null
  ref_contact_suggestion_id?: Id
}
/**
 * The name is required and the rest optional, so `{ name: 'Ada' }` is a complete body. Without the
 * Omit, the two parents would declare `name` once as required and once as optional, and an
 * interface can't extend both.
 */
export interface ContactCreateBody extends Pick<Contact, 'name'>, Partial<Omit<ContactUpdate, 'name'>> {
  project_id?: Id | null
  permissions?: PermissionRequest[]
  linked_entity_ids?: Id[]
}

export interface CompanyUpdate extends Partial<
  Pick<Company, 'name' | 'domain' | 'description' | 'industry' | 'employee_range'>
> {
  image_storage_object_id?: Id | null
  ref_company_suggestion_id?: Id
}
/**
 * Built like the contact's body, but it has no list of entities to link.
 */
export interface CompanyCreateBody extends Pick<Company, 'name'>, Partial<Omit<CompanyUpdate, 'name'>> {
  project_id?: Id | null
  permissions?: PermissionRequest[]
}
