import { Plugin, PluginKey } from '@milkdown/prose/state'
import { Decoration, DecorationSet } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'

/** Shows a text while the document is one empty block. */
export const placeholderPlugin = (placeholder: string) =>
  $prose(
    () =>
      new Plugin({
        key: new PluginKey('tavrinhq-md-placeholder'),
        props: {
          decorations({ doc }) {
            const block = doc.firstChild
            if (doc.childCount !== 1 || !block?.isTextblock || block.childCount > 0) return null
            return DecorationSet.create(doc, [
              Decoration.node(0, block.nodeSize, { class: 'md-placeholder', 'data-placeholder': placeholder }),
            ])
          },
        },
      }),
  )
