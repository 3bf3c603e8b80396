export type Id = string
/** ISO 8601. */
export type Timestamp = string

export interface PagedResponse<Item> {
  items: Item[]
  /** Counted from 1. */
  page: number
  page_size: number
  /** How many items the whole list has. */
  total: number
  has_next: boolean
}

export interface CursorPage<Item> {
  items: Item[]
  next_cursor: string | null
}

export interface SearchHit<Item> {
  item: Item
  /** Matches stand between `<mark>` and `</mark>`. */
  highlights: { snippet: string }[]
}

/** An icon, named by its emoji's shortcode. */
export type Accessory = { type: 'emoji'; emoji: string }

export type Language = 'en' | 'vi'

export interface Sorted<Key extends string> {
  sort_by?: Key | null
  sort_direction?: 'asc' | 'desc' | null
}

export interface WorkspaceReference {
  id: Id
  name: string
  url_key: string
}
