/*
 * Keeps two document positions in plugin state. `keep` sends new values as transaction metadata,
 * `apply` carries the old ones through the edit, and `getKept` reads the result.
 */
import { Plugin, PluginKey, type EditorState } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'

/** The paragraph made by "Add block", and the block whose menu is open. They move with every edit, also others'. */
type KeptPositions = { added: number | null; block: number | null }

const key = new PluginKey<KeptPositions>('tavrinhq-md-positions')

export const keptPositions = $prose(
  () =>
    new Plugin<KeptPositions>({
      key,
      state: {
        init: () => ({ added: null, block: null }),
        apply(tr, kept) {
          const follow = (position: number | null) => {
            const result = position === null ? null : tr.mapping.mapResult(position)
            // A position stands right before its block, so when what follows it is deleted, it
            // becomes null.
            return result && !result.deletedAfter ? result.pos : null
          }
          const moved = tr.docChanged ? { added: follow(kept.added), block: follow(kept.block) } : kept
          // New values win over moved ones, and a missing field keeps its old value. They aren't
          // mapped, so they must fit the document after the transaction.
          return { ...moved, ...tr.getMeta(key) }
        },
      },
    }),
)

export const getKept = (state: EditorState): KeptPositions => key.getState(state) ?? { added: null, block: null }

export const keep = (view: EditorView, positions: Partial<KeptPositions>): void =>
  view.dispatch(view.state.tr.setMeta(key, positions))

export { key as keptPositionsKey }
