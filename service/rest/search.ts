/*
 * Searches a workspace's records by title and text, over all kinds at once or one kind with
 * filters. For each kind, a function narrows the rows and hands them to `hitsOf`, which puts them
 * in order and leaves each hit as a function still to be called. `group` takes the first few of
 * these for the search over all kinds, while the other handlers return the whole list. `highlight`
 * cuts the snippet out of a hit's text.
 */
import type { DocBlock, SearchHit, WorkspaceSearchResult } from '~/api/records.ts'
import type { RecordingRow } from '../data.ts'
import { canSee } from '../views/access.ts'
import { viewCompany, viewContact, viewFile } from '../views/entities.ts'
import { viewProject } from '../views/projects.ts'
import { viewRecording } from '../views/recordings.ts'
import { canSeeTask, viewTask } from '../views/tasks.ts'
import type { Viewer } from '../views/viewer.ts'
import type { Handlers } from './handler.ts'
import { inWorkspace, matches, plain } from './lists.ts'
import { makeItems } from './paging.ts'
import { isOnProject } from './projects.ts'
import { recordingFilter } from './recordingFilter.ts'

interface Search extends Viewer {
  workspace: { id: string }
  q: string | null
}

/** How many hits of each kind the search over all kinds gives. */
const GROUP_SIZE = 5

/**
 * The words of the query go into a regular expression, where the signs in `c++` would otherwise be
 * read as operators.
 */
const escape = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/**
 * Takes out marks at the start of a line, emphasis, `mark` tags, callout labels and link targets,
 * but leaves the words: `## See [the plan](x)` becomes `See the plan`. With old `mark` tags gone,
 * those in a snippet are the ones set below.
 */
const MARKDOWN = /^(?:#+|>|[-*](?: \[[ x]\])?|\d+\.) |[*~`]+|<\/?mark>|\[!\w+\]|\[(?=[^\]\n]*\]\()|\]\([^)\n]*\)/gm

/** Letter by letter, so that everything stands where it does in the text. */
const plainLetters = (text: string) =>
  Array.from(text, (letter) => (plain(letter).length === letter.length ? plain(letter) : letter)).join('')

/** The text around the first match, with the words marked as they stand. */
function highlight(q: string | null, markdown: string | null): SearchHit<unknown>['highlights'] {
  // The words become alternatives, so a text needs only one of them for a snippet. An empty query
  // gives an empty string, and with it no highlights.
  const words = plain(q ?? '')
    .split(/\s+/)
    .filter(Boolean)
    .map(escape)
    .join('|')
  // NFC joins a letter and its accent into one character where it can, so that `plainLetters` can
  // replace it without a change in length.
  const text = markdown?.replace(MARKDOWN, '').normalize('NFC')
  if (!text || !words) return []
  // As long as `text`, so an index found in one holds in the other: matches are sought here and
  // cut from `text`.
  const letters = plainLetters(text)
  // A match has to begin a word: `plan` is found in `planning` but not in `airplane`.
  const beginning = `(?<!\\p{L})(?:${words})`
  // Rather whole words than what begins so.
  const patterns = [`${beginning}(?!\\p{L})`, beginning].map((pattern) => new RegExp(pattern, 'gu'))
  // A whole word anywhere wins over an earlier beginning: for `plan` in `planning the plan`, the
  // last word is marked. `search` starts from the front each time, even with the `g` flag.
  const pattern = patterns.find((each) => letters.search(each) >= 0)
  // The query may have matched the title alone; the hit stays, without a snippet.
  if (!pattern) return []
  // For a match at 100 the snippet starts after the first space from 40 on. If there is none,
  // `indexOf` gives -1 and the start is 0.
  const found = letters.search(pattern)
  // From the beginning of a word to the end of one.
  const start = found < 60 ? 0 : text.indexOf(' ', found - 60) + 1
  // Ends at the last space within 200 characters of the start, or with the text if that is
  // shorter.
  const end = text.length < start + 200 ? text.length : text.lastIndexOf(' ', start + 200)
  // Goes from the last match to the first, because each tag that is put in moves everything behind
  // it. The indexes of the matches still to come stay right.
  const snippet = [...letters.slice(start, end).matchAll(pattern)].reduceRight(
    (marked, { 0: word, index }) =>
      `${marked.slice(0, index)}<mark>${marked.slice(index, index + word.length)}</mark>${marked.slice(index + word.length)}`,
    text.slice(start, end),
  )
  return [{ snippet }]
}

/** What is written in a document. */
const textOf = (blocks: DocBlock[]): string =>
  blocks
    .flatMap((block) => [
      'text' in block ? block.text.map(({ t }) => t).join('') : '',
      'children' in block ? textOf(block.children) : '',
    ])
    .join('\n')

/**
 * Rows whose title matches come first, then those that match only with their text, each in the
 * order of `rows`. Views and snippets are made when a hit is called, so counting or cutting the
 * list costs neither.
 */
function hitsOf<Row, Item>(
  { q }: Search,
  rows: Row[],
  title: (row: Row) => string,
  text: (row: Row) => string | null,
  view: (row: Row) => Item,
): (() => SearchHit<Item>)[] {
  const named = new Set(rows.filter((row) => matches(q, title(row))))
  const others = rows.filter((row) => !named.has(row) && matches(q, title(row), text(row)))
  return [...named, ...others].map((row) => () => ({ item: view(row), highlights: highlight(q, text(row)) }))
}

/**
 * A null `assignee` means any, while an empty string means tasks without one, as `row.assignee_id
 * ?? ''` is then equal to it. An empty `team` restricts nothing.
 */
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

/**
 * Captions are joined into one text, so a snippet can run from one into the next.
 */
const recordings = (search: Search, isWanted: (row: RecordingRow) => boolean = () => true) =>
  hitsOf(
    search,
    inWorkspace(search.data.recordings, search.workspace).filter((row) => canSee(search, row) && isWanted(row)),
    ({ title }) => title,
    ({ transcript }) => transcript.captions.map(({ text }) => text).join(' '),
    (row) => viewRecording(search, row),
  )

/**
 * The address counts as part of the title, so a contact found by it ranks with those found by
 * name.
 */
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

/**
 * Blocks are read only if `text` is null or undefined; an empty text stays empty.
 */
const files = (search: Search) =>
  hitsOf(
    search,
    inWorkspace(search.data.files, search.workspace).filter((row) => canSee(search, row)),
    ({ title }) => title,
    ({ text, blocks }) => text ?? textOf(blocks),
    (row) => viewFile(search, row),
  )

/**
 * Of 7 hits, 5 are made into items, `total` is 7 and `has_next` is true; with exactly 5 it is
 * false.
 */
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
