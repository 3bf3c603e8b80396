import { Plugin, PluginKey } from '@milkdown/prose/state'
import { Decoration, DecorationSet } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'

/** Marks the document's one block while it is empty; the styles show the text there. */
export const placeholderMark = $prose(
  () =>
    new Plugin({
      key: new PluginKey('tavrinhq-md-placeholder'),
      props: {
        decorations({ doc }) {
          const block = doc.firstChild
          if (doc.childCount !== 1 || !block?.isTextblock || block.childCount > 0) return null
          return DecorationSet.create(doc, [Decoration.node(0, block.nodeSize, { class: 'md-placeholder' })])
        },
      },
    }),
)
