import type { Node } from '@milkdown/prose/model'
import { Plugin, PluginKey, type Transaction } from '@milkdown/prose/state'
import type { Id } from '~/api/index.ts'
import { keepImagesAlone, leaveImageLine } from './aloneImages.ts'
import { placedUnitsOf, unitsOf } from './docUnits.ts'

/** The block that each unit is, by the units' order. */
export type BlockIds = readonly (Id | undefined)[]

export const blockIdsKey = new PluginKey<BlockIds>('tavrinhq-doc-block-ids')

/** Follows the blocks while the user edits, and keeps every attachment's image in a paragraph of its own. */
export const docBlockIdsPlugin = () =>
  new Plugin<BlockIds>({
    key: blockIdsKey,
    state: {
      init: () => [],
      apply: (tr, ids) => tr.getMeta(blockIdsKey) ?? (tr.docChanged ? followBlocks(tr, ids) : ids),
    },
    appendTransaction: (transactions, before, state) =>
      transactions.some(({ docChanged }) => docChanged) ? keepImagesAlone(before.doc, state) : null,
    props: {
      handleKeyPress: (view) => leaveImageLine(view),
      handleDOMEvents: {
        // With this one a composition begins.
        keydown: (view, { keyCode }) => void (keyCode === 229 && leaveImageLine(view)),
      },
    },
  })

function followBlocks(tr: Transaction, ids: BlockIds): BlockIds {
  const before = unitsOf(tr.before)
  const after = unitsOf(tr.doc)
  const shorter = Math.min(before.length, after.length)
  let start = 0
  while (start < shorter && before[start]!.node === after[start]!.node) start++
  let same = 0
  while (same < shorter - start && before.at(-1 - same)!.node === after.at(-1 - same)!.node) same++
  const end = before.length - same
  // Mostly it is one unit that is being written in.
  const isOne = end - start === 1 && after.length - same - start === 1
  const changed = isOne ? ids.slice(start, end) : followContent(tr, ids, start, end).slice(start, after.length - same)
  return [...ids.slice(0, start), ...changed, ...ids.slice(end, before.length)]
}

/**
 * A block goes where its content goes: into a quote that is put around it, or into the paragraph that it is joined to,
 * which already is a block and stays that one.
 */
function followContent(tr: Transaction, ids: BlockIds, start: number, end: number): (Id | undefined)[] {
  const units = placedUnitsOf(tr.doc)
  const followed = units.map((): Id | undefined => undefined)
  let next = 0
  for (const [index, { node, from }] of placedUnitsOf(tr.before).slice(start, end).entries()) {
    const { pos, deletedAfter } = tr.mapping.mapResult(from + depthOfContent(node), 1)
    // A rule or a file card has no inside that could be left.
    if (node.isLeaf && deletedAfter) continue
    while (next < units.length && units[next]!.to <= pos) next++
    const unit = units[next]
    if (unit && pos >= unit.from + (node.isLeaf ? 0 : 1)) followed[next] ??= ids[start + index]
  }
  return followed
}

/** How far inside the node its first text begins. */
function depthOfContent(node: Node): number {
  if (node.isLeaf) return 0
  const first = node.firstChild
  return node.isTextblock || !first ? 1 : 1 + depthOfContent(first)
}
