/*
 * Creates one insurance company together with its contacts, its links to them and to meetings, and
 * a history of what happened to it. The rows are built first, since links and activities are both
 * derived from the same list of ids. A second function ties existing tasks and projects to the
 * company. It works on rows made elsewhere and changes them directly, so it has to run after they
 * exist.
 */
import type {
  ActivitiesData,
  CompanyRow,
  ContactRow,
  DirectoryData,
  EntitiesData,
  ProjectRow,
  TaskRow,
} from '../data.ts'
import { createCompanyRow, createContactRow, forEveryone } from '../rows.ts'
import type { Clock } from './clock.ts'
import { choose, times } from './year/choose.ts'
import { history } from './year/history.ts'
import { personName, slug } from './year/names.ts'

const JOBS = ['Claims', 'Kế toán', 'Provider relations', 'Bồi thường', 'Medical review']
/**
 * Every third meeting, from `meeting-2` through `meeting-5` to `meeting-65`, and the kickoff: 23
 * ids. They must match meetings made elsewhere, as nothing here checks them.
 */
const MEETINGS = ['portal-kickoff', ...times(22, (index) => `meeting-${3 * index + 2}`)]

/** The partner that half of the company has to do with: many people, meetings, tasks and kinds of access. */
export function createInsurer(at: Clock): DirectoryData & EntitiesData & ActivitiesData {
  const vela: CompanyRow = createCompanyRow({
    id: 'vela',
    name: 'Vela Insurance',
    workspace_id: 'senna',
    owner_id: 'linh',
    permissions: [
      forEveryone('senna', 'viewer'),
      { grantee: { type: 'user', user_id: 'marcus' }, role: 'editor' },
      { grantee: { type: 'user', user_id: 'chau' }, role: 'viewer' },
      { grantee: { type: 'team', team_id: 'data' }, role: 'editor' },
      { grantee: { type: 'email', email: 'omar.haddad@vela.example' }, role: 'viewer' },
      { grantee: { type: 'anyone' }, role: 'viewer' },
    ],
    created_at: at(-90, '11:00'),
    updated_at: at(-2, '16:00'),
    domain: 'vela.example',
    industry: 'insurance',
    employee_range: 'one_thousand_one_to_five_thousand',
    description: 'Pays for twelve sessions a year when the clinic reports them on time.',
    image_url: '/media/company/vela.svg',
    note: '**Contract** ends on 30 June.\n\n- Reports are due on the fifth of each month\n- Omar decides, Claims only answers questions',
  })
  // Defaults for the contacts. They are spread first, so a row can name another owner or other
  // permissions after them, as the next one does.
  const shared = { workspace_id: 'senna', owner_id: 'linh', permissions: [forEveryone('senna')] }
  const omar = createContactRow({
    ...shared,
    id: 'omar',
    name: 'Omar Haddad',
    owner_id: 'marcus',
    permissions: [forEveryone('senna', 'viewer')],
    created_at: at(-88, '11:00'),
    updated_at: at(-22, '16:00'),
    job_title: 'Head of provider relations, outpatient and preventive care',
    email: 'omar.haddad@vela.example',
  })
  // The 24 people were added on successive days, from -80 to -57. The offset of 210 picks the
  // names from another stretch than small numbers would. The address is made from the name, with
  // dots for the hyphens of its slug.
  const staff = times(24, (index): ContactRow => {
    const { name } = personName(index + 210)
    const created_at = at(-80 + index, '10:00')
    return createContactRow({
      ...shared,
      id: `vela-${index + 1}`,
      name,
      created_at,
      updated_at: created_at,
      job_title: choose(JOBS, index),
      email: `${slug(name).replaceAll('-', '.')}@vela.example`,
    })
  })
  /** Only Marcus knows whom he talks to. */
  const broker = createContactRow({
    ...shared,
    id: 'broker',
    name: 'Ines Kowalski',
    owner_id: 'marcus',
    permissions: [],
    created_at: at(-30),
    updated_at: at(-30),
  })
  const contacts = [omar, ...staff, broker]
  // 26 contacts and 23 meetings. The order matters, because the day of each `link_added` below is
  // counted from the place in this list: -88 for the first, -40 for the last.
  const linked = [...contacts.map(({ id }) => id), ...MEETINGS]

  // Binds the company and Linh, so every activity below is told as hers.
  const happened = history(vela, 'linh')
  return {
    companies: [vela],
    contacts,
    entityLinks: linked.map((id) => ({ workspace_id: 'senna', ids: [id, vela.id] })),
    activities: [
      happened(vela.created_at, { type: 'created' }),
      ...linked.map((id, index) => happened(at(-88 + index, '10:05'), { type: 'link_added', target_id: id })),
      {
        ...happened(at(-40), {
          type: 'field_changed',
          change: { field: 'company_description', from: null, to: vela.description },
        }),
        is_ai: true,
      },
      happened(at(-20), { type: 'link_removed', target_id: 'greta' }),
      happened(at(-12), {
        type: 'field_changed',
        change: { field: 'company_employee_range', from: 'five_hundred_one_to_one_thousand', to: vela.employee_range },
      }),
      happened(at(-4), { type: 'permissions_changed' }),
      happened(at(-2, '16:00'), { type: 'note_changed' }),
    ],
  }
}

/** The work that is done with the insurer, and for it. */
export function involveInsurer(tasks: TaskRow[], projects: ProjectRow[]): void {
  // Takes the first 45 tasks of the team, or fewer if it has fewer. The id is pushed without
  // looking whether it is there, so a second call would add it twice, and rows must not share one
  // `context_ids` array.
  for (const task of tasks.filter(({ team_id }) => team_id === 'pay').slice(0, 45)) task.context_ids.push('vela')
  for (const { id, context_ids } of projects) {
    if (['project-3', 'project-5', 'project-11'].includes(id)) context_ids.push('vela')
  }
}
