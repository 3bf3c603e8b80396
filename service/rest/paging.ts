/*
 * Cuts one page out of a full list, by page number or by a cursor that is itself a page number.
 */
import type { Listed } from './handler.ts'

const PAGE_SIZE = 20
const MAX_PAGE_SIZE = 100

function positive(text: string | null, otherwise: number): number {
  // A missing parameter becomes 0 here and so falls back, as do negatives, fractions and words.
  const value = Number(text)
  return Number.isInteger(value) && value > 0 ? value : otherwise
}

export const makeItems = <Item extends object>(items: Listed<Item>[]): Item[] =>
  items.map((item) => (typeof item === 'function' ? item() : item))

/** Cuts the page that the query asks for out of the whole list. */
export function cutPage(
  kind: 'paged' | 'cursor',
  list: Listed<object>[] | { items: Listed<object>[] },
  query: URLSearchParams,
) {
  const { items, ...rest } = Array.isArray(list) ? { items: list } : list
  const usual = kind === 'paged' ? PAGE_SIZE : MAX_PAGE_SIZE
  const size = Math.min(positive(query.get('page_size'), usual), MAX_PAGE_SIZE)
  const page = positive(query.get(kind === 'paged' ? 'page' : 'cursor'), 1)
  // Items given as functions are called only for this page. With 45 items and size 20, page 3
  // takes 40 to 44 and has no next.
  const cut = makeItems(items.slice((page - 1) * size, page * size))
  const has_next = items.length > page * size
  return kind === 'cursor'
    ? { items: cut, next_cursor: has_next ? String(page + 1) : null }
    : { ...rest, items: cut, page, page_size: size, total: items.length, has_next }
}
