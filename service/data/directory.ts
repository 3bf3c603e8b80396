/*
 * Shapes contacts and companies as they are stored: the fields common to entities, plus those
 * picked from the API's records, whose types they follow.
 */
import type { Company, Contact } from '~/api/records.ts'
import type { EntityRow } from './entities.ts'

export interface DirectoryData {
  contacts: ContactRow[]
  companies: CompanyRow[]
}

export type ContactRow = EntityRow &
  Pick<Contact, 'name' | 'job_title' | 'email' | 'phone' | 'description' | 'image_url'>

export type CompanyRow = EntityRow &
  Pick<Company, 'name' | 'domain' | 'description' | 'industry' | 'employee_range' | 'image_url'>
