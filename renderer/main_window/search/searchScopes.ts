/*
 * Names the scopes of the search and maps them to paths and back. `searchPath` writes the form
 * that `useSearchScope` reads, so the two have to change together.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLocation } from '@tanstack/react-router'

/**
 * The tabs are drawn in this order.
 */
export const SEARCH_SCOPES = ['all', 'tasks', 'projects', 'recordings', 'contacts', 'companies', 'files'] as const
export type SearchScope = (typeof SEARCH_SCOPES)[number]

export const SEARCH_SCOPE_LABELS: Record<SearchScope, MessageDescriptor> = {
  all: msg`All`,
  tasks: msg`Tasks`,
  projects: msg`Projects`,
  recordings: msg`Recordings`,
  contacts: msg`Contacts`,
  companies: msg`Companies`,
  files: msg`Files`,
}

/**
 * A path that ends in no other scope, such as `/senna/search`, means `all`, which has no segment
 * of its own in `searchPath` either.
 */
const scopeOf = (pathname: string): SearchScope =>
  SEARCH_SCOPES.find((scope) => scope !== 'all' && pathname.endsWith(`/search/${scope}`)) ?? 'all'

/** Which results the page shows. */
export const useSearchScope = (): SearchScope => useLocation({ select: ({ pathname }) => scopeOf(pathname) })

/** The filters of a scope belong to it alone: only the text goes along. */
export function searchPath(workspaceKey: string, scope: SearchScope, query: string): string {
  const path = `/${workspaceKey}/search${scope === 'all' ? '' : `/${scope}`}`
  return query ? `${path}?q=${encodeURIComponent(query)}` : path
}
