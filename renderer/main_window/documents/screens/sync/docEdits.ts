import type { DocEditOperation, DocEditResult } from '~/api/index.ts'
import type { UnitText } from '../editor/UnitText.ts'
import { joinTexts, type LocalChange, type SavedBlock } from './localChanges.ts'

type Paired = { block: SavedBlock; texts: UnitText[] }

/**
 * The blocks that stay, each with the text that takes its place. When more units than blocks are there, the last block
 * takes the text of all the others, and the service makes new blocks of it.
 */
function pairBlocks({ removed, inserted }: LocalChange): Paired[] {
  const count = Math.min(removed.length, inserted.length)
  return removed.slice(0, count).map((block, index) => {
    const isLast = index === count - 1
    return { block, texts: inserted.slice(index, isLast ? undefined : index + 1) }
  })
}

const isSent = ({ block, texts }: Paired) => texts.length > 1 || !texts[0]!.equals(block.text)

/** What the service has to do for one change. */
export function editOperations(change: LocalChange, saved: readonly SavedBlock[]): DocEditOperation[] {
  const { start, removed, inserted } = change
  if (removed.length === 0) {
    const markdown = joinTexts(inserted)
    const next = saved[start]
    return next
      ? [{ type: 'insert', anchor: { type: 'block', block_id: next.id }, side: 'before', markdown }]
      : [{ type: 'insert', anchor: { type: 'end' }, side: 'after', markdown }]
  }
  return [
    ...pairBlocks(change)
      .filter(isSent)
      .map(({ block, texts }) => ({
        type: 'replace_block' as const,
        block_id: block.id,
        seen: block.hash,
        markdown: joinTexts(texts),
      })),
    ...removed.slice(inserted.length).map(({ id, hash }) => ({ type: 'delete' as const, block_id: id, seen: hash })),
  ]
}

/** The saved blocks after the service has made these changes, or null when its answer doesn't tell where each is. */
export function applyAnswer(
  saved: readonly SavedBlock[],
  changes: readonly LocalChange[],
  { blocks }: DocEditResult,
): SavedBlock[] | null {
  const known = new Set(saved.map(({ id }) => id))
  const answered = new Map(blocks.map((block) => [block.id, block]))
  const created = blocks.filter(({ id }) => !known.has(id))
  const result: SavedBlock[] = []
  let end = 0
  for (const change of changes) {
    const { start, removed, inserted } = change
    result.push(...saved.slice(end, start))
    end = start + removed.length
    const paired = pairBlocks(change)
    for (const [index, text] of inserted.entries()) {
      const pair = paired[index]
      if (pair && !isSent(pair)) {
        result.push(pair.block)
        continue
      }
      const source = pair ? answered.get(pair.block.id) : created.shift()
      if (!source) return null
      result.push({ id: source.id, hash: source.hash, text })
    }
  }
  return created.length > 0 ? null : [...result, ...saved.slice(end)]
}
