import type { MilkdownPlugin } from '@milkdown/ctx'
import { $nodeSchema, $remark } from '@milkdown/utils'
import { isTooCostly } from '../costlyText.ts'
import { createBlockSplitter, DEFINITION } from '../view/splitBlocks.ts'

type Node = { type: string; value?: string; position?: { start: { offset?: number } }; children?: Node[] }
type Root = Node & { children: Node[] }
type Parser = (text: string) => Root

/** Puts a comment of the same length in the place of some pieces, and tells what stood where. */
function leaveOut(pieces: string[], isLeftOut: (piece: string) => boolean, leftOut: Map<number, string>): string[] {
  let end = 0
  return pieces.map((piece) => {
    const start = end
    const body = piece.trimEnd()
    end += piece.length
    if (body.length <= 7 || !isLeftOut(piece)) return piece
    leftOut.set(start, body)
    return `<!--${' '.repeat(body.length - 7)}-->${piece.slice(body.length)}`
  })
}

function move(node: Node, by: number) {
  if (node.position?.start.offset !== undefined) node.position.start.offset += by
  for (const child of node.children ?? []) move(child, by)
}

/** Reads pieces at once, or in halves where that takes less time. */
function readPieces(pieces: string[], start: number, parse: Parser): Node[] {
  const text = pieces.join('')
  if (pieces.length > 1 && isTooCostly(text)) {
    const half = pieces.slice(0, pieces.length / 2)
    const rest = readPieces(pieces.slice(half.length), start + half.join('').length, parse)
    return readPieces(half, start, parse).concat(rest)
  }
  const { children } = parse(text)
  for (const child of children) move(child, start)
  return children
}

/** Reads a text but for what would take too long. */
function readAround(text: string, parse: Parser): Root {
  const leftOut = new Map<number, string>()
  let pieces = leaveOut(createBlockSplitter()(text), isTooCostly, leftOut)
  // Read by itself, a piece would lose the links whose addresses stand in another one.
  if (DEFINITION.test(text) && isTooCostly(pieces.join(''))) {
    pieces = leaveOut(pieces, (piece) => piece.includes('['), leftOut)
  }
  const children = readPieces(pieces, 0, parse).map((node) => {
    const value = leftOut.get(node.position?.start.offset ?? -1)
    return value === undefined ? node : { type: 'costlyText', value }
  })
  return { type: 'root', children }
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
