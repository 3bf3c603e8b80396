import { Fragment, Mark, type Node, type Schema } from '@milkdown/prose/model'
import type { DocBlock, DocMark, TextRun } from '~/api/index.ts'
import { MAX_CELLS, MAX_OPENED } from '~/ui/markdown/costlyText.ts'

/** Turns a document's blocks into what the editor shows. The way back is markdown, which the service reads. */

export type DocListKind = 'bullet_list' | 'ordered_list'

/** What is compared and saved as one: a top-level node, or one item of a top-level list. */
export interface DocUnit {
  /** The list that an item stands in. */
  list: DocListKind | null
  node: Node
}

const LINK_SCHEMES = new Set(['https:', 'http:', 'mailto:', 'tel:', 'attachment:'])

/** An address without a scheme is one of the web. */
function isShownLink(url: string): boolean {
  const base = 'https://links.invalid'
  return URL.canParse(url, base) && LINK_SCHEMES.has(new URL(url, base).protocol)
}

const MARK_NAMES = {
  bold: 'strong',
  italic: 'emphasis',
  strike: 'strike_through',
  code: 'inlineCode',
  highlight: 'highlight',
} as const

/** Null for a link that leads nowhere safe, and for marks that this version doesn't know. */
export function textRunMark({ marks }: Schema, mark: DocMark): Mark | null {
  if (typeof mark !== 'string') return isShownLink(mark.link) ? marks.link!.create({ href: mark.link }) : null
  return marks[MARK_NAMES[mark]]?.create() ?? null
}

/** Line breaks and formulas are characters of the text. */
const PIECES = /(\n|\$\$[^$\n]+\$\$)/

export function textRunsToNodes(schema: Schema, runs: TextRun[]): Node[] {
  const { hardbreak, math_inline } = schema.nodes
  return runs.flatMap(({ t, marks: names = [] }) => {
    const marks = names.reduce((set, name) => textRunMark(schema, name)?.addToSet(set) ?? set, Mark.none)
    if (names.includes('code')) return t ? schema.text(t, marks) : []
    return t.split(PIECES).flatMap((piece) => {
      if (piece === '') return []
      if (piece === '\n') return hardbreak!.create()
      const isFormula = piece.startsWith('$$') && piece.endsWith('$$') && piece.length > 4
      return isFormula ? math_inline!.create({ value: piece.slice(2, -2) }, null, marks) : schema.text(piece, marks)
    })
  })
}

export const attachmentUrl = (id: string): string => `attachment:${id}`

const FORMULA_BLOCK = /^\$\$\n([\s\S]*)\n\$\$$/

/** The top-level nodes that hold these units: neighbouring items of one kind share a list. */
export function unitsToEditorNodes(schema: Schema, units: readonly DocUnit[]): Node[] {
  const nodes: Node[] = []
  let list: DocListKind | null = null
  let items: Node[] = []
  const closeList = () => {
    if (list) nodes.push(schema.nodes[list]!.create({ spread: false }, items))
    items = []
  }
  for (const unit of units) {
    if (unit.list !== list) {
      closeList()
      list = unit.list
    }
    if (list) items.push(unit.node)
    else nodes.push(unit.node)
  }
  closeList()
  return nodes
}

export const blocksToUnits = (schema: Schema, blocks: readonly DocBlock[]): DocUnit[] =>
  blocks.map((block) =>
    isTooCostly(block) ? { list: null, node: plainNode(schema, block) } : blockToEditorNode(schema, block),
  )

const blocksToEditorNodes = (schema: Schema, blocks: readonly DocBlock[]): Node[] =>
  unitsToEditorNodes(schema, blocksToUnits(schema, blocks))

export function blockToEditorNode(schema: Schema, block: DocBlock): DocUnit {
  const { nodes } = schema
  const paragraph = (runs: TextRun[] = []) => nodes.paragraph!.create(null, textRunsToNodes(schema, runs))
  const inner = (children: DocBlock[]) => (children.length > 0 ? blocksToEditorNodes(schema, children) : [paragraph()])
  const single = (node: Node): DocUnit => ({ list: null, node })

  switch (block.type) {
    case 'paragraph': {
      const formula = block.text.length === 1 && FORMULA_BLOCK.exec(block.text[0]!.t)
      return single(formula ? nodes.math_block!.create({ value: formula[1] }) : paragraph(block.text))
    }
    case 'heading':
      return single(nodes.heading!.create({ level: block.level }, textRunsToNodes(schema, block.text)))
    case 'list_item': {
      const { kind, checked = false } = block.list
      const isOrdered = kind === 'numbered'
      const attributes = {
        listType: isOrdered ? 'ordered' : 'bullet',
        label: isOrdered ? '1.' : '•',
        spread: false,
        checked: kind === 'todo' ? checked : null,
      }
      const content = [paragraph(block.text), ...blocksToEditorNodes(schema, block.children)]
      return { list: isOrdered ? 'ordered_list' : 'bullet_list', node: nodes.list_item!.create(attributes, content) }
    }
    case 'quote':
      return single(nodes.blockquote!.create(null, inner(block.children)))
    case 'callout':
      return single(nodes.callout!.create({ tone: block.tone }, inner(block.children)))
    case 'toggle':
      return single(nodes.toggle!.create(null, [paragraph(block.text), ...blocksToEditorNodes(schema, block.children)]))
    case 'code':
      return single(
        nodes.code_block!.create({ language: block.language ?? '' }, block.code ? schema.text(block.code) : null),
      )
    case 'table':
      return single(tableNode(schema, block.rows, paragraph))
    case 'divider':
      return single(nodes.hr!.create())
    case 'attachment': {
      const { attachment_id, name, width, caption } = block
      const url = attachmentUrl(attachment_id)
      if (!block.image) return single(nodes.file!.create({ url, name }))
      const image = nodes.image!.create({ src: url, alt: name, width: width ?? null, title: caption ?? '' })
      return single(nodes.paragraph!.create(null, image))
    }
    default:
      block satisfies never
      // Of a kind that this version doesn't know.
      return single(plainNode(schema, block))
  }
}

interface AnyBlock {
  type: string
  text?: TextRun[]
  rows?: Cell[][]
  children?: AnyBlock[]
}

/** A block, what it holds, what that holds, and so on: thousands may stand inside each other. */
function* levelsOf(block: AnyBlock): Generator<AnyBlock[]> {
  for (let level = [block]; level.length > 0; level = level.flatMap(({ children = [] }) => children)) yield level
}

/** Whether drawing a block would hold up the page. Each row is drawn as wide as the widest. */
function isTooCostly(block: AnyBlock): boolean {
  let depth = 0
  for (const level of levelsOf(block)) {
    depth += 1
    const isHuge = ({ rows = [] }: AnyBlock) =>
      rows.length * rows.reduce((width, { length }) => Math.max(width, length), 0) > MAX_CELLS
    if (depth > MAX_OPENED || level.some(isHuge)) return true
  }
  return false
}

/** The words alone, which can be read, moved and deleted. */
function plainNode({ nodes }: Schema, block: AnyBlock): Node {
  const lines = [...levelsOf(block)].flat().flatMap(({ text = [], rows = [] }) => [{ text }, ...rows.flat()])
  const value = lines
    .map(({ text }) => text.map(({ t }) => t).join(''))
    .filter(Boolean)
    .join('\n')
  return nodes.plain_text!.create({ value: value || `[${block.type}]` })
}

type Cell = { text: TextRun[] }

/** The editor's tables have a header and at least one row below it. */
function tableNode({ nodes }: Schema, rows: Cell[][], paragraph: (runs?: TextRun[]) => Node): Node {
  const [header = [{ text: [] }], ...others] = rows
  const body = others.length > 0 ? others : [header.map((): Cell => ({ text: [] }))]
  const cells = (type: 'table_header' | 'table_cell', row: Cell[]) =>
    Fragment.from(row.map(({ text }) => nodes[type]!.create(null, paragraph(text))))
  return nodes.table!.create(null, [
    nodes.table_header_row!.create(null, cells('table_header', header)),
    ...body.map((row) => nodes.table_row!.create(null, cells('table_cell', row))),
  ])
}
