/*
 * Starts one service for all the tests here and checks the demo data through it, partly over HTTP
 * and partly by looking at the rows in memory. Path templates of the handlers are filled with ids
 * from the stored rows, so the first test reaches records without naming them. The other two tests
 * look at the ids within each list and at how the task list splits into pages. The service is
 * shared and closed at the end, so a test that changed its data would affect those after it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { api } from '~/api/endpoints.ts'
import { startService, type Service } from '../index.ts'
import { served, type ServedId } from '../rest/handler.ts'
import { handlers } from '../rest/handlers.ts'
import { clientOf, trustingFetch } from '../testing.ts'

let service: Service
beforeAll(async () => {
  service = await startService()
})
afterAll(() => service.close())

/** What stands for each path parameter, of the one workspace that has everything. */
const LISTS = {
  task_id: 'tasks',
  project_id: 'projects',
  recording_id: 'recordings',
  contact_id: 'contacts',
  company_id: 'companies',
  task_status_id: 'taskStatuses',
  project_status_id: 'projectStatuses',
  project_update_id: 'projectUpdates',
  file_id: 'files',
  thread_id: 'threads',
  booking_page_id: 'bookingPages',
  booking_id: 'bookings',
  team_id: 'teams',
  prep_id: 'meetingPreps',
  integration_id: 'driveAccounts',
  template_id: 'summaryTemplates',
} as const

/**
 * Two names need more than LISTS: `entity_id` may be a row of four lists, and `comment_id` is used
 * for both kinds of comment, so the path decides. A name that is nowhere throws, so a new path
 * parameter can't go untested unnoticed.
 */
function rowsOf(name: string, path: string): { id: string; workspace_id?: string }[] {
  const { data } = service
  if (name === 'entity_id') return [...data.recordings, ...data.files, ...data.contacts, ...data.companies]
  if (name === 'comment_id') return path.includes('/projects/') ? data.projectComments : data.taskComments
  const rows = data[LISTS[name as keyof typeof LISTS]]
  if (!rows) throw new Error(`Say in LISTS what {${name}} names.`)
  return rows
}

/** Every address that the template stands for; a second parameter only with the first few of the first. */
function pathsOf(template: string, most = 40): string[] {
  // Fills the first open parameter with each chosen id and calls itself for the next one, so two
  // parameters give at most 40 × 5 = 200 paths. Of 100 rows in the workspace, those at 0 to 19 and
  // at 29, 58 and 87 are taken. Rows without a `workspace_id` count as belonging to it.
  const path = template.replace('{workspace_id}', 'senna').replace('{secret_key}', 'labs-welcomes-marcus')
  const name = /\{(\w+)\}/.exec(path)?.[1]
  if (!name) return [path]
  // The hand-written rows, which stand first, and some of the year's.
  return rowsOf(name, path)
    .filter((row, index) => (row.workspace_id ?? 'senna') === 'senna' && (index < 20 || index % 29 === 0))
    .slice(0, most)
    .flatMap(({ id }) => pathsOf(path.replace(`{${name}}`, id), 5))
}

test('every read that is served answers for every demo record, whoever asks', async () => {
  const reads = (Object.keys(handlers) as ServedId[]).filter(
    (id) => served[id].method === 'GET' && served[id].kind !== 'stream',
  )
  const request = trustingFetch(service)
  const failures: string[] = []
  const readAs = async (user: string) => {
    const headers = { authorization: `Bearer ${service.tokens.issue(user).access_token}` }
    for (const path of reads.flatMap((id) => pathsOf(served[id].path))) {
      const response = await request(`${service.url}${path}?q=a`, { headers })
      const answer = await response.text()
      // A 4xx is a proper answer here, since the two users needn't have access to the same rows.
      // Failures are collected, so one run names all the broken paths.
      if (response.status >= 500) failures.push(`${user} ${path}: ${answer}`)
    }
  }
  await Promise.all(['linh', 'marcus'].map(readAs))
  expect(failures).toEqual([])
  // Without this, a filter that matches nothing would let the test pass.
  expect(reads.length).toBeGreaterThan(40)
})

test('no two records of a list share an id', () => {
  // Rows without an id drop out through the empty array. `indexOf` finds the first place of an id,
  // so of a, b, a the last one is reported.
  const doubles = Object.values(service.data)
    .filter(Array.isArray)
    .flatMap((rows: { id?: string }[]) =>
      rows.flatMap(({ id }) => id ?? []).filter((id, at, ids) => ids.indexOf(id) < at),
    )
  expect(doubles).toEqual([])
})

test('pages of a list hold each record once, in the order of the whole', async () => {
  const client = clientOf(service, 'linh')
  const path = { workspace_id: 'senna' }
  const all = (await api.listTasks({ client, path, query: { team_id: 'eng', page_size: 100 } })).data!
  const pages = []
  // No page exists on the first round, hence the check for 1 before `has_next` is read.
  for (let page = 1; page === 1 || pages.at(-1)!.has_next; page++) {
    pages.push((await api.listTasks({ client, path, query: { team_id: 'eng', page, page_size: 20 } })).data!)
  }
  // Three pages of 20 mean 41 to 60 tasks in this team. Demo tasks added beyond that change this
  // line, and beyond 100 the single request above no longer holds them all.
  expect(pages.map(({ page }) => page)).toEqual([1, 2, 3])
  expect(pages.flatMap(({ items }) => items.map(({ id }) => id))).toEqual(all.items.map(({ id }) => id))
})
