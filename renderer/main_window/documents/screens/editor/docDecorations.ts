import { Plugin, PluginKey } from '@milkdown/prose/state'
import { DecorationSet } from '@milkdown/prose/view'

export const decorationsKey = new PluginKey<DecorationSet>('tavrinhq-doc-decorations')

/** Holds what is drawn over the text, such as others' carets, and moves it along with the text. */
export const docDecorationsPlugin = () =>
  new Plugin<DecorationSet>({
    key: decorationsKey,
    state: {
      init: () => DecorationSet.empty,
      apply: (tr, set) => tr.getMeta(decorationsKey) ?? set.map(tr.mapping, tr.doc),
    },
    props: { decorations: (state) => decorationsKey.getState(state) },
  })
