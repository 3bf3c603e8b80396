import { parserCtx } from '@milkdown/core'
import { Slice, type Mark, type Node } from '@milkdown/prose/model'
import { Plugin } from '@milkdown/prose/state'
import { $prose } from '@milkdown/utils'

/** Lines that begin like markdown blocks, and pairs of marks around words. */
const LOOKS_LIKE_MARKDOWN =
  /^(?:#{1,6} |[-*+] |\d+[.)] |> |```|\|.+\|)|(?:\*\*|~~|`)\S[^\n]*?(?:\*\*|~~|`)|\[[^\]\n]+\]\([^)\s]+\)/m

const ADDRESS = /^\s*https?:\/\/\S+\s*$/

/** The link of an address that was pasted alone. */
function pastedAddress({ content }: Slice): Mark | undefined {
  const leaves: Node[] = []
  content.descendants((node) => void (node.isLeaf && leaves.push(node)))
  const [leaf] = leaves
  if (leaves.length !== 1 || !ADDRESS.test(leaf!.text ?? '')) return undefined
  return leaf!.marks.find(({ type }) => type.name === 'link')
}

/**
 * Pasted markdown becomes what it says, and an address links the words that are selected. Pasting without formatting
 * keeps it as it is written.
 */
export const pasteMarkdown = $prose(
  (ctx) =>
    new Plugin({
      props: {
        clipboardTextParser: (text, $context, isPlain) => {
          const isMarkdown = LOOKS_LIKE_MARKDOWN.test(text) || ADDRESS.test(text)
          const isLiteral = isPlain || $context.parent.type.spec.code || !isMarkdown
          const doc = isLiteral ? null : ctx.get(parserCtx)(text)
          // Nothing given leaves the text to the editor, whatever the type says.
          return (doc ? Slice.maxOpen(doc.content) : null) as Slice
        },
        handlePaste: (view, _, slice) => {
          const { from, to, empty, $from, $to } = view.state.selection
          const link = pastedAddress(slice)
          if (!link || empty || !$from.sameParent($to) || !$from.parent.inlineContent) return false
          view.dispatch(view.state.tr.addMark(from, to, link).scrollIntoView())
          return true
        },
      },
    }),
)
