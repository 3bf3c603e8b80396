import type { SearchHit, WorkspaceSearchResult } from '~/api/records.ts'
import type { RecordingRow } from '../data.ts'
import { canSee } from '../views/access.ts'
import { viewCompany, viewContact, viewFile } from '../views/entities.ts'
import { viewProject } from '../views/projects.ts'
import { viewRecording } from '../views/recordings.ts'
import { canSeeTask, viewTask } from '../views/tasks.ts'
import type { Viewer } from '../views/viewer.ts'
import type { Handlers } from './handler.ts'
import { inWorkspace, matches } from './lists.ts'
import { makeItems } from './paging.ts'
import { isOnProject } from './projects.ts'
import { recordingFilter } from './recordingFilter.ts'

interface Search extends Viewer {
  workspace: { id: string }
  q: string | null
}

/** How many hits of each kind the search over all kinds gives. */
const GROUP_SIZE = 5

const escape = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

const MARKDOWN = /^(?:#+|>|[-*]|\d+\.) |\*\*|`/gm

/** The text around the first match, with the words marked as they stand. */
function highlight(q: string | null, markdown: string | null): SearchHit<unknown>['highlights'] {
  const words = (q ?? '').split(/\s+/).filter(Boolean).map(escape)
  const text = markdown?.replace(MARKDOWN, '')
  if (!text || !words.length) return []
  const pattern = new RegExp(words.join('|'), 'giu')
  const found = text.search(pattern)
  if (found < 0) return []
  // At the beginning of a word.
  const start = found < 60 ? 0 : text.indexOf(' ', found - 60) + 1
  return [{ snippet: text.slice(start, start + 200).replace(pattern, '<mark>$&</mark>') }]
}

function hitsOf<Row, Item>(
  { q }: Search,
  rows: Row[],
  title: (row: Row) => string,
  text: (row: Row) => string | null,
  view: (row: Row) => Item,
): (() => SearchHit<Item>)[] {
  return rows
    .filter((row) => matches(q, title(row), text(row)))
    .map((row) => () => ({ item: view(row), highlights: highlight(q, text(row)) }))
}

const tasks = (search: Search, wanted: { team: string | null; assignee: string | null }) =>
  hitsOf(
    search,
    inWorkspace(search.data.tasks, search.workspace).filter(
      (row) =>
        canSeeTask(search, row) &&
        (!wanted.team || row.team_id === wanted.team) &&
        (wanted.assignee === null || wanted.assignee === (row.assignee_id ?? '')),
    ),
    ({ title }) => title,
    ({ description }) => description,
    (row) => viewTask(search, row),
  )

const projects = (search: Search, wanted: { team: string | null; member: string | null }) =>
  hitsOf(
    search,
    inWorkspace(search.data.projects, search.workspace).filter(
      (row) =>
        (!wanted.team || row.team_ids.includes(wanted.team)) && (!wanted.member || isOnProject(row, wanted.member)),
    ),
    ({ name }) => name,
    ({ description }) => description,
    (row) => viewProject(search, row),
  )

const recordings = (search: Search, isWanted: (row: RecordingRow) => boolean = () => true) =>
  hitsOf(
    search,
    inWorkspace(search.data.recordings, search.workspace).filter((row) => canSee(search, row) && isWanted(row)),
    ({ title }) => title,
    ({ transcript }) => transcript.captions.map(({ text }) => text).join(' '),
    (row) => viewRecording(search, row),
  )

const contacts = (search: Search) =>
  hitsOf(
    search,
    inWorkspace(search.data.contacts, search.workspace).filter((row) => canSee(search, row)),
    ({ name, email }) => `${name} ${email ?? ''}`,
    ({ description }) => description,
    (row) => viewContact(search, row),
  )

const companies = (search: Search, wanted: { industry: string | null; range: string | null }) =>
  hitsOf(
    search,
    inWorkspace(search.data.companies, search.workspace).filter(
      (row) =>
        canSee(search, row) &&
        (!wanted.industry || row.industry === wanted.industry) &&
        (!wanted.range || row.employee_range === wanted.range),
    ),
    ({ name, domain }) => `${name} ${domain ?? ''}`,
    ({ description }) => description,
    (row) => viewCompany(search, row),
  )

const files = (search: Search) =>
  hitsOf(
    search,
    inWorkspace(search.data.files, search.workspace).filter((row) => canSee(search, row)),
    ({ title }) => title,
    () => null,
    (row) => viewFile(search, row),
  )

const group = <Item>(hits: (() => SearchHit<Item>)[]) => ({
  items: makeItems(hits.slice(0, GROUP_SIZE)),
  total: hits.length,
  has_next: hits.length > GROUP_SIZE,
})

export const searchHandlers = {
  searchWorkspace(call): WorkspaceSearchResult {
    const search = { ...call, q: call.query.get('q') }
    return {
      groups: {
        tasks: group(tasks(search, { team: null, assignee: null })),
        projects: group(projects(search, { team: null, member: null })),
        recordings: group(recordings(search)),
        contacts: group(contacts(search)),
        companies: group(companies(search, { industry: null, range: null })),
        files: group(files(search)),
      },
    }
  },
  searchTasks: ({ query, ...call }) =>
    tasks({ ...call, q: query.get('q') }, { team: query.get('team_id'), assignee: query.get('assignee_id') }),
  searchProjects: ({ query, ...call }) =>
    projects({ ...call, q: query.get('q') }, { team: query.get('team_id'), member: query.get('user_id') }),
  searchRecordings: ({ query, ...call }) => recordings({ ...call, q: query.get('q') }, recordingFilter(query)),
  searchContacts: ({ query, ...call }) => contacts({ ...call, q: query.get('q') }),
  searchCompanies: ({ query, ...call }) =>
    companies({ ...call, q: query.get('q') }, { industry: query.get('industry'), range: query.get('employee_range') }),
  searchFiles: ({ query, ...call }) => files({ ...call, q: query.get('q') }),
} satisfies Handlers
