/*
 * Collects the plugins of the block editor and ties them to one controller. The nodes, kept
 * positions and keymaps don't need it; the entries after them close over it, to attach it to the
 * editor view and to let the node views of callouts, toggles and files report to it.
 */
import type { MilkdownPlugin } from '@milkdown/ctx'
import { Plugin, TextSelection, type Command } from '@milkdown/prose/state'
import { $prose, $useKeymap, $view } from '@milkdown/utils'
import type { BlockController } from './BlockController.ts'
import { blockNodes, calloutSchema, fileSchema, toggleSchema } from './blockNodes.ts'
import { keptPositions } from './keptPositions.ts'
import { calloutView, fileView, toggleView } from './nodeViews.ts'
import { toggleKeys } from './toggleKeys.ts'

/** The first time it takes the text of the block, then the whole document. */
const selectBlock: Command = ({ selection, tr }, dispatch) => {
  const { $from, $to } = selection
  const { parent } = $from
  const isWhole = $from.parentOffset === 0 && $to.parentOffset === parent.content.size
  // Returning false passes the key on to the next binding. That happens in an empty block, across
  // several blocks, and when the block is already whole: in `Hello`, a selection from offset 0 to
  // 5.
  if (!parent.isTextblock || parent.content.size === 0 || !$from.sameParent($to) || isWhole) return false
  dispatch?.(tr.setSelection(TextSelection.create(tr.doc, $from.start(), $from.end())))
  return true
}

const selectBlockKey = $useKeymap('selectBlockKeymap', {
  SelectBlock: { shortcuts: 'Mod-a', priority: 60, command: () => selectBlock },
})

/** Everything that makes the editor one of blocks. */
export const blockMode = (controller: BlockController): MilkdownPlugin[] =>
  [
    blockNodes,
    keptPositions,
    selectBlockKey,
    toggleKeys,
    $prose(() => new Plugin({ view: (view) => controller.attach(view) })),
    $view(calloutSchema.node, () => (node, view, getPosition) => calloutView(controller, node, view, getPosition)),
    $view(toggleSchema.node, () => (node, view, getPosition) => toggleView(controller, node, view, getPosition)),
    $view(fileSchema.node, () => (node) => fileView(controller, node)),
  ].flat()
