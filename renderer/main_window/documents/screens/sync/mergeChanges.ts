import { longestInOrder } from '~/ui/markdown/editor/longestInOrder.ts'
import type { DocUnit } from '../editor/docNodes.ts'
import { mergeUnits } from '../editor/mergeUnits.ts'
import type { LocalChange, SavedBlock } from './localChanges.ts'

/**
 * Where a change of the old blocks belongs in the new ones: behind the block that it stood behind, or in place of the
 * blocks that it replaces, if nobody else has changed them.
 */
export function locateChange(
  { start, removed }: LocalChange,
  before: readonly SavedBlock[],
  after: readonly SavedBlock[],
): number | null {
  const placeOf = (block: SavedBlock) => after.findIndex(({ id }) => id === block.id)
  if (removed.length === 0) {
    if (start === 0) return 0
    const place = placeOf(before[start - 1]!)
    return place < 0 ? null : place + 1
  }
  const place = placeOf(removed[0]!)
  const isUntouched = removed.every(({ id, hash }, index) => {
    const block = after[place + index]
    return block?.id === id && block.hash === hash
  })
  return place >= 0 && isUntouched ? place : null
}

/** Where a block stands that others have changed, too, what they have made of it, and what both have. */
export function mergeChange(
  { removed, inserted }: LocalChange,
  before: readonly SavedBlock[],
  after: readonly SavedBlock[],
): { place: number; removed: SavedBlock[]; shown: DocUnit[] } | null {
  const [block] = removed
  const [own] = inserted
  if (!block || !own || removed.length + inserted.length > 2) return null
  const place = after.findIndex(({ id }) => id === block.id)
  if (place < 0 || after[place]!.hash === block.hash) return null
  const parts = partsOf(block, before, after.slice(place))
  const shown = mergeUnits(
    block.text.unit,
    own.unit,
    parts.map(({ text }) => text.unit),
  )
  return shown && { place, removed: parts, shown }
}

const wordsOf = ({ text }: SavedBlock) => text.unit.node.textContent.trim().split(/\s+/)

/** The block as it is now, and the new ones behind it: whoever divides a paragraph takes words of it along. */
function partsOf(block: SavedBlock, before: readonly SavedBlock[], [rest, ...next]: SavedBlock[]): SavedBlock[] {
  const known = new Set(before.map(({ id }) => id))
  const left = new Set(wordsOf(rest!))
  const taken = new Set(wordsOf(block).filter((word) => !left.has(word)))
  const end = next.findIndex((part) => known.has(part.id) || !wordsOf(part).some((word) => taken.has(word)))
  return [rest!, ...next.slice(0, end < 0 ? undefined : end)]
}

/** Whether the blocks that are still there follow each other as they did. */
export function keepsOrder(before: readonly SavedBlock[], after: readonly SavedBlock[]): boolean {
  const places = new Map(before.map(({ id }, index) => [id, index]))
  const kept = after.map(({ id }) => places.get(id)).filter((place) => place !== undefined)
  return longestInOrder(kept).length === kept.length
}
