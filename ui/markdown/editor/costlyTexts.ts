import type { MilkdownPlugin } from '@milkdown/ctx'
import { $nodeSchema, $remark } from '@milkdown/utils'
import { isTooCostly } from '../costlyText.ts'
import { createBlockSplitter } from '../view/splitBlocks.ts'

type Root = { children: { type: string; position?: { start: { offset?: number } } }[] }
type Parser = (text: string) => Root

/** Reads a text but for what would take too long. A comment of the same length keeps each such place. */
function readAround(text: string, parse: Parser): Root {
  const pieces = createBlockSplitter()(text)
  const isLeftOut = pieces.some(isTooCostly) ? isTooCostly : () => true
  const leftOut = new Map<number, string>()
  let readable = ''
  for (const piece of pieces) {
    const body = piece.trimEnd()
    if (isLeftOut(piece) && body.length > 7) {
      leftOut.set(readable.length, body)
      readable += `<!--${' '.repeat(body.length - 7)}-->${piece.slice(body.length)}`
    } else {
      readable += piece
    }
  }
  const root = parse(readable)
  const children = root.children.map((node) => {
    const value = leftOut.get(node.position?.start.offset ?? -1)
    return value === undefined ? node : { type: 'costlyText', value }
  })
  return { ...root, children }
}

const readCostlyTexts = $remark(
  'readCostlyTexts',
  () =>
    function readCostlyTexts() {
      const parse = this.parser as unknown as Parser
      const parser: Parser = (text) => (isTooCostly(text) ? readAround(text, parse) : parse(text))
      this.parser = parser as unknown as typeof this.parser
    },
)

/** Can't be edited, and is written as it was read. */
const costlyText = $nodeSchema('plain_text', () => ({
  group: 'block',
  atom: true,
  attrs: { value: { default: '', validate: 'string' } },
  parseDOM: [{ tag: 'div[data-as-written]', getAttrs: ({ textContent }) => ({ value: textContent }) }],
  toDOM: ({ attrs }) => ['div', { 'data-as-written': '', style: 'white-space: pre-wrap' }, attrs.value],
  parseMarkdown: {
    match: ({ type }) => type === 'costlyText',
    runner: (state, node, type) => void state.addNode(type, { value: node.value as string }),
  },
  toMarkdown: {
    match: ({ type }) => type.name === 'plain_text',
    runner: (state, { attrs }) => void state.addNode('html', undefined, attrs.value),
  },
}))

export const costlyTexts: MilkdownPlugin[] = [readCostlyTexts, costlyText].flat()
