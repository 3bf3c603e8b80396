import type { Node } from '@milkdown/prose/model'
import { Plugin, PluginKey, type Transaction } from '@milkdown/prose/state'
import type { Id } from '~/api/index.ts'
import { splitAroundImages } from './aloneImages.ts'
import { unitsOf } from './docUnits.ts'

/** Which block each unit is, by the unit's position. */
export type BlockIds = ReadonlyMap<number, Id>

export const blockIdsKey = new PluginKey<BlockIds>('tavrinhq-doc-block-ids')

/** Follows the blocks while the user edits, and keeps every attachment's image in a paragraph of its own. */
export const docBlockIdsPlugin = () =>
  new Plugin<BlockIds>({
    key: blockIdsKey,
    state: {
      init: () => new Map(),
      apply: (tr, ids) => tr.getMeta(blockIdsKey) ?? (tr.docChanged ? followBlocks(tr, ids) : ids),
    },
    appendTransaction: (transactions, before, state) =>
      transactions.some(({ docChanged }) => docChanged) ? splitAroundImages(before.doc, state) : null,
  })

/**
 * A block goes where its content goes: into a quote that is put around it, or into the paragraph that it is joined to,
 * which already is a block and stays that one.
 */
function followBlocks(tr: Transaction, ids: BlockIds): BlockIds {
  const followed = new Map<number, Id>()
  const units = unitsOf(tr.doc)
  let next = 0
  for (const { node, from } of unitsOf(tr.before)) {
    const id = ids.get(from)
    if (id === undefined) continue
    const { pos, deletedAfter } = tr.mapping.mapResult(from + depthOfContent(node), 1)
    // A rule or a file card has no inside that could be left.
    if (node.isLeaf && deletedAfter) continue
    while (next < units.length && units[next]!.to <= pos) next++
    const unit = units[next]
    if (unit && pos >= unit.from + (node.isLeaf ? 0 : 1) && !followed.has(unit.from)) followed.set(unit.from, id)
  }
  return followed
}

/** How far inside the node its first text begins. */
function depthOfContent(node: Node): number {
  if (node.isLeaf) return 0
  const first = node.firstChild
  return node.isTextblock || !first ? 1 : 1 + depthOfContent(first)
}
