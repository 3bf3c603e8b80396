import { parserCtx } from '@milkdown/core'
import { Slice } from '@milkdown/prose/model'
import { Plugin } from '@milkdown/prose/state'
import { $prose } from '@milkdown/utils'

/** Lines that begin like markdown blocks, and pairs of marks around words. */
const LOOKS_LIKE_MARKDOWN =
  /^(?:#{1,6} |[-*+] |\d+[.)] |> |```|\|.+\|)|(?:\*\*|~~|`)\S[^\n]*?(?:\*\*|~~|`)|\[[^\]\n]+\]\([^)\s]+\)/m

/** Pasted markdown becomes what it says. Pasting without formatting keeps it as it is written. */
export const pasteMarkdown = $prose(
  (ctx) =>
    new Plugin({
      props: {
        clipboardTextParser: (text, $context, isPlain) => {
          const isLiteral = isPlain || $context.parent.type.spec.code || !LOOKS_LIKE_MARKDOWN.test(text)
          const doc = isLiteral ? null : ctx.get(parserCtx)(text)
          // Nothing given leaves the text to the editor, whatever the type says.
          return (doc ? Slice.maxOpen(doc.content) : null) as Slice
        },
      },
    }),
)
