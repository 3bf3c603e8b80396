/*
 * Declares the same five requests for companies and for contacts: a paged list, create, delete,
 * fetch and update. The creates keep the POST default and aren't sent again after a lost answer.
 */
import { answer, json, mutation, paged, query } from '../operation.ts'
import type {
  Company,
  CompanyCreateBody,
  CompanyFilter,
  CompanyUpdate,
  Contact,
  ContactCreateBody,
  ContactListQuery,
  ContactUpdate,
  DirectoryListQuery,
} from '../records.ts'
import { workspace } from './workspace.ts'

/**
 * The `texts` of both updates stand in place of the PATCH default. After a lost answer these
 * fields are looked for in the record at the same address, so the update and the fetch must share
 * one path, as `updateCompany` and `fetchCompany` do.
 */
export const directoryOperations = {
  listCompanies: paged(`${workspace}/companies`, answer<Company, DirectoryListQuery & CompanyFilter>()),
  createCompany: mutation('POST', `${workspace}/companies`, answer<Company>(), json<CompanyCreateBody>()),
  deleteCompany: mutation('DELETE', `${workspace}/companies/{company_id}`, answer<void>()),
  fetchCompany: query(`${workspace}/companies/{company_id}`, answer<Company>()),
  updateCompany: mutation('PATCH', `${workspace}/companies/{company_id}`, answer<Company>(), json<CompanyUpdate>(), {
    texts: ['name', 'description'],
  }),
  listContacts: paged(`${workspace}/contacts`, answer<Contact, ContactListQuery>()),
  createContact: mutation('POST', `${workspace}/contacts`, answer<Contact>(), json<ContactCreateBody>()),
  deleteContact: mutation('DELETE', `${workspace}/contacts/{contact_id}`, answer<void>()),
  fetchContact: query(`${workspace}/contacts/{contact_id}`, answer<Contact>()),
  updateContact: mutation('PATCH', `${workspace}/contacts/{contact_id}`, answer<Contact>(), json<ContactUpdate>(), {
    texts: ['name', 'description'],
  }),
} as const
