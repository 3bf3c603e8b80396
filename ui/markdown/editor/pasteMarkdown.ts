import { parserCtx } from '@milkdown/core'
import { Fragment, Slice, type Node } from '@milkdown/prose/model'
import { Plugin } from '@milkdown/prose/state'
import { isInTable } from '@milkdown/prose/tables'
import { $prose } from '@milkdown/utils'

/** Lines that begin like markdown blocks, and pairs of marks around words. */
const LOOKS_LIKE_MARKDOWN =
  /^(?:#{1,6} |[-*+] |\d+[.)] |> |```|\|.+\||\$\$$|<details>)|(?:\*\*|~~|`)\S[^\n]*?(?:\*\*|~~|`)|\[[^\]\n]+\]\([^)\s]+(?: "[^"\n]*")?\)|<mark>/m

const ADDRESS = /^\s*https?:\/\/\S+\s*$/

/** Code editors of one family tell of what language their text is. */
function readCode(data: DataTransfer | null): { text: string; language: string } | null {
  const text = data?.getData('text/plain').replaceAll('\r\n', '\n').replace(/\n$/, '') ?? ''
  const told = /"mode":"([\w+#-]+)"/.exec(data?.getData('vscode-editor-data') ?? '')?.[1]
  return told && text.includes('\n') && !['markdown', 'plaintext'].includes(told) ? { text, language: told } : null
}

const CALLOUT = /^\[!(NOTE|TIP|IMPORTANT|WARNING|CAUTION)\]$/

/** Where there are callouts, a quote that begins like one is one: a draft that was copied comes back as it was. */
function readCallout(block: Node): Node {
  const { callout, paragraph } = block.type.schema.nodes
  const [first, ...others] = block.children
  const [label, lineBreak, ...rest] = first?.children ?? []
  const tone = CALLOUT.exec(label?.text ?? '')?.[1]
  if (!callout || !tone || lineBreak?.isText || block.type.name !== 'blockquote') return block
  const blocks = rest.length > 0 ? [first!.copy(Fragment.from(rest)), ...others] : others
  return callout.create({ tone: tone.toLowerCase() }, blocks.length > 0 ? blocks : paragraph!.create())
}

/** Pasted markdown becomes what it says. Pasting without formatting keeps it as it is written. */
export const pasteMarkdown = $prose(
  (ctx) =>
    new Plugin({
      props: {
        clipboardTextParser: (text, $context, isPlain) => {
          const isMarkdown = LOOKS_LIKE_MARKDOWN.test(text) || ADDRESS.test(text)
          const isLiteral = isPlain || $context.parent.type.spec.code || !isMarkdown
          const doc = isLiteral ? null : ctx.get(parserCtx)(text)
          // Nothing given leaves the text to the editor, whatever the type says.
          return (doc ? Slice.maxOpen(Fragment.from(doc.children.map(readCallout))) : null) as Slice
        },
        handlePaste: ({ state, dispatch }, event) => {
          const code = readCode(event.clipboardData)
          if (!code || state.selection.$from.parent.type.spec.code || isInTable(state)) return false
          const { language, text } = code
          const block = state.schema.nodes.code_block!.create({ language }, state.schema.text(text))
          dispatch(state.tr.replaceSelection(new Slice(Fragment.from(block), 0, 0)).scrollIntoView())
          return true
        },
      },
    }),
)
