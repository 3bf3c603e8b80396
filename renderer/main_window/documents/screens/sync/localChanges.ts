import type { Id } from '~/api/index.ts'
import type { UnitText } from '../editor/UnitText.ts'
import { longestInOrder } from '~/ui/markdown/editor/longestInOrder.ts'
import { joinMarkdown } from '../../../core/drafts/DocDraftJournal.ts'

/** A block as the service is known to hold it. */
export interface SavedBlock {
  id: Id
  hash: string
  text: UnitText
}

/** What the editor shows in one unit. */
export interface UnitSnapshot {
  /** The block that it is, if it is stored. */
  id?: Id
  text: UnitText
}

/** A run of blocks for which the editor shows something else. */
export interface LocalChange {
  /** Where it begins among the saved blocks. */
  start: number
  /** Where it begins among the units. */
  localStart: number
  removed: SavedBlock[]
  inserted: UnitText[]
}

/**
 * Compares the two from one block that stands in both to the next. A block that was moved isn't one of them: it is
 * deleted where it was and inserted where it is.
 */
export function findLocalChanges(saved: readonly SavedBlock[], units: readonly UnitSnapshot[]): LocalChange[] {
  const isSame = (place: number, index: number) =>
    saved[place]!.id === units[index]!.id && saved[place]!.text.equals(units[index]!.text)
  const shorter = Math.min(saved.length, units.length)
  // Asked at each key press, when almost everything is as it was saved.
  let first = 0
  while (first < shorter && isSame(first, first)) first++
  let rest = 0
  while (rest < shorter - first && isSame(saved.length - 1 - rest, units.length - 1 - rest)) rest++
  const savedEnd = saved.length - rest
  const unitsEnd = units.length - rest

  const places = new Map(saved.slice(first, savedEnd).map(({ id }, index) => [id, first + index]))
  const placeOf = ({ id }: UnitSnapshot) => (id === undefined ? undefined : places.get(id))
  const changes: LocalChange[] = []
  const compare = (start: number, end: number, localStart: number, localEnd: number) => {
    const removed = saved.slice(start, end)
    const inserted = units.slice(localStart, localEnd).map(({ text }) => text)
    const hasChanged =
      removed.length !== inserted.length || removed.some(({ text }, index) => !text.equals(inserted[index]!))
    if (hasChanged) changes.push({ start, localStart, removed, inserted })
  }
  let start = first
  let localStart = first
  for (const anchor of longestInOrder(units.slice(first, unitsEnd).map(placeOf))) {
    const index = first + anchor
    const place = placeOf(units[index]!)!
    compare(start, place, localStart, index)
    compare(place, place + 1, index, index + 1)
    start = place + 1
    localStart = index + 1
  }
  compare(start, savedEnd, localStart, unitsEnd)
  return changes
}

export const joinTexts = (texts: readonly UnitText[]): string => joinMarkdown(texts.map(({ markdown }) => markdown))

/** The user's text of these changes; of a deletion what was deleted. */
export const changesMarkdown = (changes: readonly LocalChange[]): string =>
  joinTexts(
    changes.flatMap(({ removed, inserted }) => (inserted.length > 0 ? inserted : removed.map(({ text }) => text))),
  )

export const hasSameIds = (a: readonly { id?: Id }[], b: readonly { id?: Id }[]): boolean =>
  a.length === b.length && a.every(({ id }, index) => id === b[index]!.id)

export const hasSameUnits = (a: readonly UnitSnapshot[], b: readonly UnitSnapshot[]): boolean =>
  hasSameIds(a, b) && a.every(({ text }, index) => text.equals(b[index]!.text))
