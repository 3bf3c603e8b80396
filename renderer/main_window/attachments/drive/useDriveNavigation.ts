import { useMemo, useReducer } from 'react'
import type { DriveFileType, DriveItemsQuery, Id } from '~/api/index.ts'
import { useDriveItems } from './useDriveItems.ts'
import type { DriveContainer, DriveContent, DriveSort } from './driveItems.ts'

export interface DriveActions {
  changeSort: (sort: DriveSort) => void
  changeSearch: (text: string) => void
  submitSearch: () => void
  clearSearch: () => void
  changeFilter: (filter: DriveFileType) => void
  openContainer: (item: DriveContainer) => void
  /** Goes up to this element of the path; -1 is the account's top level. */
  navigateTo: (index: number) => void
  selectFile: (id: Id) => void
}

export interface DriveNavigation extends DriveActions {
  /** The opened containers, outermost first. */
  path: readonly DriveContainer[]
  /** What stands in the search box; the search in force is `query.q`. */
  search: string
  filter: DriveFileType
  selectedFileId: Id | null
  sort: DriveSort
  query: DriveItemsQuery
}

/** Where the account's locations are listed, and nothing else. */
export const isAtTopLevel = ({ path, query }: DriveNavigation): boolean => path.length === 0 && query.q === undefined

interface State {
  path: readonly DriveContainer[]
  search: string
  submitted: string
  preference: DriveSort
  filter: DriveFileType
  selectedFileId: Id | null
}

const INITIAL: State = {
  path: [],
  search: '',
  submitted: '',
  preference: 'name-asc',
  filter: 'all',
  selectedFileId: null,
}
const NO_SEARCH = { search: '', submitted: '', selectedFileId: null }

/** Where the user is in a drive. The actions stay the same functions. */
export function useDriveNavigation(acceptedMimeTypes?: readonly string[]): DriveNavigation {
  const [{ path, search, submitted, preference, filter, selectedFileId }, change] = useReducer(
    (state: State, update: (state: State) => Partial<State>): State => ({ ...state, ...update(state) }),
    INITIAL,
  )
  const actions = useMemo(
    (): DriveActions => ({
      changeSort: (sort) => change(() => ({ preference: sort })),
      changeSearch: (text) => change(() => ({ search: text })),
      submitSearch: () =>
        change((state) => {
          const text = state.search.trim()
          return text === state.submitted ? {} : { submitted: text, selectedFileId: null }
        }),
      clearSearch: () => change(() => NO_SEARCH),
      changeFilter: (value) => change(() => ({ filter: value, selectedFileId: null })),
      // A folder among search results may lie anywhere.
      openContainer: (item) =>
        change((state) => ({ ...NO_SEARCH, path: state.submitted ? [item] : [...state.path, item] })),
      navigateTo: (index) => change((state) => ({ ...NO_SEARCH, path: state.path.slice(0, index + 1) })),
      selectFile: (id) => change(() => ({ selectedFileId: id })),
    }),
    [],
  )

  const query: DriveItemsQuery = {
    accepted_mime_types: acceptedMimeTypes,
    ...(submitted ? { q: submitted } : { folder_id: path.at(-1)?.id }),
    ...(filter !== 'all' && { file_type: filter }),
  }
  const sort = preference === 'relevance' && !submitted ? 'name-asc' : preference
  return { path, search, filter, selectedFileId, sort, query, ...actions }
}

/** A connected drive as the picker shows it. */
export function useDriveBrowser(
  workspaceId: Id,
  integrationId: Id,
  acceptedMimeTypes?: readonly string[],
): { navigation: DriveNavigation; content: DriveContent } {
  const navigation = useDriveNavigation(acceptedMimeTypes)
  return { navigation, content: useDriveItems(workspaceId, integrationId, navigation.query) }
}
