/*
 * Colours code blocks that name a language, with decorations that leave the document as it is. The
 * plugin's view finds blocks it hasn't asked about yet and has each highlighted asynchronously;
 * the tokens come back as the meta of a transaction, and the plugin state turns them into
 * decorations. Between two such answers the decorations are only moved along with the text. Node
 * identity ties an answer to its block, since an edited block is a new node.
 */
import type { Node } from '@milkdown/prose/model'
import { Plugin, PluginKey } from '@milkdown/prose/state'
import { Decoration, DecorationSet, type EditorView } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'
import { readCaret } from './settled.ts'
import { highlightCode, type CodeToken } from '../view/codeHighlighter.ts'

type Colored = { block: Node; lines: CodeToken[][] }

const key = new PluginKey<DecorationSet>('tavrinhq-md-code-colors')

/** Colours code in the text. The highlighter is loaded with the first block whose language it knows. */
export const codeColors = $prose(
  () =>
    new Plugin<DecorationSet>({
      key,
      state: {
        init: () => DecorationSet.empty,
        apply(tr, colors) {
          // Only the transaction sent by color() carries this. With others the old colours are
          // mapped, so they stay on their words until new ones arrive.
          const colored = tr.getMeta(key) as Colored | undefined
          const moved = colors.map(tr.mapping, tr.doc)
          return colored ? paint(moved, tr.doc, colored) : moved
        },
      },
      props: { decorations: (state) => key.getState(state) },
      view: (view) => {
        // Keeps an unchanged block from being highlighted again, and lets go of nodes that no
        // document holds any more.
        const asked = new WeakSet<Node>()
        const update = () => {
          for (const { node } of codeBlocks(view.state.doc)) {
            if (asked.has(node)) continue
            asked.add(node)
            void color(view, node)
          }
        }
        update()
        // The transaction that brings colours changes no text, so it doesn't start another round.
        return { update: (_, before) => void (before.doc !== view.state.doc && update()) }
      },
    }),
)

function codeBlocks(doc: Node) {
  const found: { node: Node; position: number }[] = []
  doc.descendants((node, position) => {
    if (node.type.spec.code && node.attrs.language) found.push({ node, position })
    // Textblocks hold only inline content, so there is no code block to find inside them.
    return !node.isTextblock
  })
  return found
}

async function color(view: EditorView, block: Node) {
  const lines = await highlightCode(block.textContent, block.attrs.language)
  // Redrawing would break what an input method is composing; the next change colours it.
  if (!lines || view.isDestroyed || view.composing) return
  readCaret()
  view.dispatch(view.state.tr.setMeta(key, { block, lines }))
}

function paint(colors: DecorationSet, doc: Node, { block, lines }: Colored) {
  // If the block was edited or removed while the highlighter worked, its node is gone from the
  // document and the late answer is dropped.
  const place = codeBlocks(doc).find(({ node }) => node === block)
  if (!place) return colors
  const end = place.position + block.nodeSize
  // One step past the block's opening, where its text begins. For a block at 10 whose first line
  // is "ab", the token covers 11 to 13, and the next line begins at 14.
  let position = place.position + 1
  const fresh = lines.flatMap((line) => {
    const tokens = line.map(({ content, color: value, italic }) => {
      const from = position
      position += content.length
      return Decoration.inline(from, position, { style: `color: ${value}${italic ? '; font-style: italic' : ''}` })
    })
    // The line break belongs to no token but takes up one position.
    position += 1
    return tokens
  })
  return colors.remove(colors.find(place.position, end)).add(doc, fresh)
}
