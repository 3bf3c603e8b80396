import type { Id } from '~/api/index.ts'
import { longestInOrder } from '../longestInOrder.ts'
import { joinMarkdown } from './DocDraftJournal.ts'

/** A block as the service is known to hold it. */
export interface SavedBlock {
  id: Id
  hash: string
  markdown: string
}

/** What the editor shows in one unit. */
export interface UnitSnapshot {
  /** The block that it is, if it is stored. */
  id?: Id
  markdown: string
}

/** A run of blocks for which the editor shows something else. */
export interface LocalChange {
  /** Where it begins among the saved blocks. */
  start: number
  /** Where it begins among the units. */
  localStart: number
  removed: SavedBlock[]
  inserted: string[]
}

/**
 * Compares the two from one block that stands in both to the next. A block that was moved isn't one of them: it is
 * deleted where it was and inserted where it is.
 */
export function findLocalChanges(saved: readonly SavedBlock[], units: readonly UnitSnapshot[]): LocalChange[] {
  const places = new Map(saved.map(({ id }, index) => [id, index]))
  const placeOf = ({ id }: UnitSnapshot) => (id === undefined ? undefined : places.get(id))
  const changes: LocalChange[] = []
  const compare = (start: number, end: number, localStart: number, localEnd: number) => {
    const count = end - start
    let same = count === localEnd - localStart ? 0 : -1
    while (same >= 0 && same < count && saved[start + same]!.markdown === units[localStart + same]!.markdown) same++
    if (same === count) return
    const inserted = units.slice(localStart, localEnd).map(({ markdown }) => markdown)
    changes.push({ start, localStart, removed: saved.slice(start, end), inserted })
  }
  let start = 0
  let localStart = 0
  for (const index of longestInOrder(units.map(placeOf))) {
    const place = placeOf(units[index]!)!
    compare(start, place, localStart, index)
    compare(place, place + 1, index, index + 1)
    start = place + 1
    localStart = index + 1
  }
  compare(start, saved.length, localStart, units.length)
  return changes
}

/** The user's text of these changes; of a deletion what was deleted. */
export const changesMarkdown = (changes: readonly LocalChange[]): string =>
  joinMarkdown(
    changes.flatMap(({ removed, inserted }) =>
      inserted.length > 0 ? inserted : removed.map(({ markdown }) => markdown),
    ),
  )

export const hasSameIds = (a: readonly { id?: Id }[], b: readonly { id?: Id }[]): boolean =>
  a.length === b.length && a.every(({ id }, index) => id === b[index]!.id)

export const hasSameUnits = (a: readonly UnitSnapshot[], b: readonly UnitSnapshot[]): boolean =>
  hasSameIds(a, b) && a.every(({ markdown }, index) => markdown === b[index]!.markdown)
