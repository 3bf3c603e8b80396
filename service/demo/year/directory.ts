/*
 * Builds 54 clinics as companies, 144 contacts who work there, and a link from each contact to its
 * company. Companies come first because a contact takes its email domain from one. companyFor
 * decides who belongs where, and both contacts and links go through it, so they agree.
 */
import type { CompanyIndustry, EmployeeRange } from '~/api/records.ts'
import type { CompanyRow, ContactRow, DirectoryData, EntitiesData } from '../../data.ts'
import { createCompanyRow, createContactRow, forEveryone } from '../../rows.ts'
import type { Clock } from '../clock.ts'
import { choose, numberFor, times } from './choose.ts'
import { clinicName, personName, slug } from './names.ts'

/**
 * healthcare stands twice to be picked twice as often.
 */
const INDUSTRIES: CompanyIndustry[] = ['healthcare', 'healthcare', 'insurance', 'education', 'government', 'nonprofit']
const RANGES: EmployeeRange[] = ['one_to_ten', 'eleven_to_fifty', 'fifty_one_to_two_hundred']
const JOBS = ['Trưởng lễ tân', 'Owner', 'Practice manager', 'Bác sĩ', 'Kế toán trưởng', 'Physiotherapist', null]
const OWNERS = ['chau', 'han', 'linh', 'wilhelmina']

/** The clinics that the company works with, and who is there. */
export function createClinics(at: Clock): DirectoryData & EntitiesData {
  // Clinics arrive six days apart, from day -360 to day -42 for index 53.
  const shared = (index: number) => ({
    workspace_id: 'senna',
    owner_id: choose(OWNERS, index),
    permissions: [forEveryone('senna')],
    created_at: at(-360 + 6 * index, '11:00'),
    updated_at: at(-(numberFor(index) % 60), '16:00'),
  })
  const companies = times(54, (index): CompanyRow => {
    const id = `clinic-${index + 1}`
    const name = clinicName(index)
    return createCompanyRow({
      id,
      name,
      ...shared(index),
      domain: index % 7 === 6 ? null : `${slug(name)}.example`,
      industry: choose(INDUSTRIES, index),
      employee_range: index % 8 === 7 ? null : choose(RANGES, index),
      image_url: index % 4 === 3 ? null : `/media/company/${id}.svg`,
    })
  })
  // Goes round the list: the first 36 clinics get three contacts and the others two.
  const companyFor = (index: number) => companies[index % companies.length]!
  const contacts = times(144, (index): ContactRow => {
    const id = `contact-${index + 1}`
    const { name, given } = personName(index + 60)
    const company = companyFor(index)
    // The remainder gives a contact the owner and dates of its own clinic, as index 54 belongs to
    // the first one again. With the plain index, contacts after the sixtieth or so would be
    // created in the future. A clinic without a domain passes its null on as the email.
    return createContactRow({
      id,
      name,
      ...shared(index % 54),
      job_title: choose(JOBS, index),
      email: company.domain && `${slug(given)}@${company.domain}`,
      phone: index % 3 === 0 ? null : `+84 28 5550 ${String(1000 + index)}`,
      image_url: index % 2 === 0 ? null : `/media/person/${id}.svg`,
    })
  })
  return {
    companies,
    contacts,
    entityLinks: contacts.map(({ id }, index) => ({ workspace_id: 'senna', ids: [id, companyFor(index).id] })),
  }
}
