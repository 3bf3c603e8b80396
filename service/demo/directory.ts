/*
 * Builds the companies and contacts of the demo workspace, the links between them and other
 * records, and the activities that tell of their creation. Rows written by hand are joined with
 * those of the insurer and the generated clinics, and stand before them in each list. All times
 * come from the clock that is passed in, as days before today. The activities are derived last,
 * because they read the finished rows.
 */
import type { CompanyRow, ContactRow, ServiceData } from '../data.ts'
import { createCompanyRow, createContactRow, forEveryone } from '../rows.ts'
import type { Clock } from './clock.ts'
import { createInsurer } from './insurer.ts'
import { createClinics } from './year/directory.ts'
import { history } from './year/history.ts'

export function createDirectory(at: Clock) {
  // The last change is put at a quarter of the age, rounded towards today: a row from day -200 was
  // updated on day -50, one from day -10 on day -2. So for past days an update never comes before
  // the creation.
  const shared = (day: number) => ({
    workspace_id: 'senna',
    owner_id: 'chau',
    permissions: [forEveryone('senna')],
    created_at: at(day, '11:00'),
    updated_at: at(Math.ceil(day / 4), '16:00'),
  })
  // `fields` is spread last and wins over what is derived here. A company without a picture
  // therefore has to say `image_url: null`, or it gets a path made from its id.
  const company = (id: string, name: string, day: number, fields: Partial<CompanyRow>): CompanyRow =>
    createCompanyRow({ id, name, ...shared(day), image_url: `/media/company/${id}.svg`, ...fields })
  // No picture is derived for a contact, so one that has a picture names it in `fields`.
  const contact = (id: string, name: string, day: number, fields: Partial<ContactRow>): ContactRow =>
    createContactRow({ id, name, ...shared(day), ...fields })

  const clinics = createClinics(at)
  const insurer = createInsurer(at)

  // Links name their two ends by id alone, and nothing here checks that such a row exists. Whoever
  // renames an id has to change it in the links too.
  const directory = {
    companies: [
      company('an-binh', 'Phòng khám Vật lý trị liệu An Bình', -200, {
        domain: 'anbinh.example',
        industry: 'healthcare',
        employee_range: 'eleven_to_fifty',
        description: 'Ba cơ sở ở Quận 3, Quận 7 và Thủ Đức. Phòng khám thử nghiệm đầu tiên.',
      }),
      company('praxis-nord', 'Praxis Nord', -320, {
        domain: 'praxis-nord.example',
        industry: 'healthcare',
        employee_range: 'one_to_ten',
      }),
      company('fonds', 'Stichting Fonds voor Bewegingszorg en Revalidatie Noord-Holland', -40, {
        industry: 'nonprofit',
        image_url: null,
      }),
      company('k7', 'K7', -12, { industry: 'technology', employee_range: 'one_to_ten', image_url: null }),
      ...insurer.companies,
      ...clinics.companies,
    ],
    contacts: [
      contact('thu', 'Hồ Thị Thu', -190, {
        job_title: 'Trưởng lễ tân',
        email: 'thu@anbinh.example',
        phone: '+84 28 5550 0134',
      }),
      contact('an', 'Bác sĩ Trịnh Hoài An', -188, { job_title: 'Giám đốc' }),
      contact('greta', 'Greta Lindqvist', -320, {
        job_title: 'Owner',
        email: 'greta@praxis-nord.example',
        phone: '+49 40 5550 0182',
        image_url: '/media/person/greta.svg',
        description: 'Prefers a call before nine. Decides on the renewal herself.',
      }),
      contact('sophie', 'Sophie de Wit', -39, {}),
      contact('bo', 'Bo', -10, { email: 'bo@k7.example', accessory: { type: 'emoji', emoji: 'saxophone' } }),
      ...insurer.contacts,
      ...clinics.contacts,
    ],
    entityLinks: [
      // Who works where.
      { workspace_id: 'senna', ids: ['thu', 'an-binh'] },
      { workspace_id: 'senna', ids: ['an', 'an-binh'] },
      { workspace_id: 'senna', ids: ['greta', 'praxis-nord'] },
      { workspace_id: 'senna', ids: ['sophie', 'fonds'] },
      { workspace_id: 'senna', ids: ['bo', 'k7'] },
      { workspace_id: 'senna', ids: ['an-binh', 'training-call'] },
      { workspace_id: 'senna', ids: ['thu', 'training-call'] },
      { workspace_id: 'senna', ids: ['praxis-nord', 'renewal'] },
      { workspace_id: 'senna', ids: ['doc-portal-brief', 'portal-kickoff'] },
      // Guests of the planning day, and whom they came with.
      ...['fonds', 'sophie', 'greta', 'thu', 'an', 'bo'].map((id) => ({
        workspace_id: 'senna',
        ids: [id, 'planning-day'] as [string, string],
      })),
      ...insurer.entityLinks,
      ...clinics.entityLinks,
    ],
  } satisfies Partial<ServiceData>
  // `vela` is left out because the insurer's own activities already begin with its creation, and
  // it would be told twice. The insurer's contacts do get theirs here. Each activity is attributed
  // to the owner of the row and takes the row's `created_at`.
  const created = [...directory.companies, ...directory.contacts]
    .filter(({ id }) => id !== 'vela')
    .map((row) => history(row, row.owner_id)(row.created_at, { type: 'created' }))
  return { ...directory, activities: [...insurer.activities, ...created] }
}
