import type { Id, Priority, Sorted } from '~/api/records.ts'

export const inWorkspace = <Row extends { workspace_id: Id }>(rows: Row[], workspace: { id: Id }): Row[] =>
  rows.filter((row) => row.workspace_id === workspace.id)

/** Without its capitals and marks. */
export const plain = (text: string): string =>
  text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('đ', 'd')

/** Whether each word of the search begins a word of the texts, whatever its case and marks. */
export function matches(search: string | null, ...texts: (string | null | undefined)[]): boolean {
  const words = (text: string) => ` ${plain(text).replace(/[^\p{L}\p{N}]+/gu, ' ')}`
  const all = words(texts.filter(Boolean).join(' '))
  return words(search ?? '')
    .trim()
    .split(' ')
    .every((word) => all.includes(` ${word}`))
}

interface SortQuery {
  get(name: 'sort_by' | 'sort_direction'): string | null
}

/** What a row is sorted by, for each key that the operation knows. */
type SortKeys<Query extends Sorted<string>, Row> = Record<
  NonNullable<Query['sort_by']>,
  (row: Row) => string | number | null
>

/** In the order that the query names, or as the rows come. Rows without the value are last either way. */
export function sorted<Query extends Sorted<string>, Row>(
  rows: Row[],
  query: SortQuery,
  keys: SortKeys<Query, Row>,
): Row[] {
  const value = keys[query.get('sort_by') as keyof typeof keys]
  if (!value) return rows
  const sign = query.get('sort_direction') === 'desc' ? -1 : 1
  return rows.toSorted((left, right) => {
    const [a, b] = [value(left), value(right)]
    if (a === null || b === null) return Number(a === null) - Number(b === null)
    return sign * (typeof a === 'number' ? a - Number(b) : a.localeCompare(String(b)))
  })
}

const PRIORITIES: Priority[] = ['urgent', 'high', 'medium', 'low', 'none']
export const priorityRank = ({ priority }: { priority: Priority }) => PRIORITIES.indexOf(priority)

/** Whether a row passes a yes-or-no filter; an absent filter lets all pass. */
export const passes = (filter: string | null, value: boolean) => filter === null || filter === String(value)
