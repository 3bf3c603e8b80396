/*
 * Builds a fixed document from small helpers and puts it in place of whatever an editor holds. The
 * helpers nest: items, rows and paragraphs are made by `block`, which turns bare strings into
 * text. The result is plain JSON that knows no schema, so it is built once when the module loads
 * and turned into nodes with the schema of the editor it goes into.
 */
import { editorViewCtx, schemaCtx, type Editor } from '@milkdown/core'
import type { Node } from '@milkdown/prose/model'

/**
 * The shape that ProseMirror's `nodeFromJSON` reads. Attributes left out take the defaults of the
 * schema.
 */
type Json = {
  type: string
  attrs?: object
  content?: Json[]
  text?: string
  marks?: { type: string; attrs?: object }[]
}

/**
 * Marks are given by name alone, so `text('14 April', 'strong')` carries one mark with no
 * attributes of its own.
 */
const text = (value: string, ...marks: string[]): Json => ({
  type: 'text',
  text: value,
  marks: marks.map((type) => ({ type })),
})
const block = (type: string, content: (Json | string)[] = [], attrs?: object): Json => ({
  type,
  attrs,
  content: content.map((child) => (typeof child === 'string' ? text(child) : child)),
})
const paragraph = (...content: (Json | string)[]) => block('paragraph', content)
const item = (attrs: object, ...content: Json[]) => block('list_item', content, attrs)
/**
 * The first argument is the node type of the cells, not a value: `row('table_cell', 'Linh', 'Pilot
 * feedback')` gives two cells, each with its value in a paragraph.
 */
const row = (cell: string, ...cells: string[]) => cells.map((value) => block(cell, [paragraph(value)]))

const BLOCKS: Json[] = [
  block('heading', ['Launch plan'], { level: 1 }),
  paragraph('We ship on ', text('14 April', 'strong'), '. ', text('Nothing moves', 'highlight'), ' without Linh.'),
  block('heading', ['What is left'], { level: 2 }),
  block('bullet_list', [
    item({ checked: true }, paragraph('Move recordings to the new player')),
    item(
      { checked: false },
      paragraph('Translate the onboarding mails'),
      block('bullet_list', [item({}, paragraph('Vietnamese first')), item({}, paragraph('then English'))]),
    ),
    item({ checked: false }, paragraph('Ask Minh for the final numbers')),
  ]),
  block('ordered_list', [
    item({ listType: 'ordered', label: '1.' }, paragraph('Freeze on Monday')),
    item({ listType: 'ordered', label: '1.' }, paragraph('Release')),
  ]),
  ...['note', 'tip', 'important', 'warning', 'caution'].map((tone) =>
    block('callout', [paragraph('Recordings made before March need the old player.')], { tone }),
  ),
  block('toggle', [paragraph('Questions from the pilot teams'), paragraph('Can we keep two calendars?')]),
  block('blockquote', [paragraph('People look at what changed on the screen in front of them.')]),
  block('table', [
    block('table_header_row', row('table_header', 'Owner', 'Task', 'Due')),
    block('table_row', row('table_cell', 'Linh', 'Pilot feedback', '2 April')),
    block('table_row', row('table_cell', 'Minh', 'Final numbers', '7 April')),
  ]),
  block('code_block', ["const next = releases.find(({ at }) => at > new Date())\n\nconsole.log('next', next)"], {
    language: 'ts',
  }),
  block('hr'),
  paragraph(block('image', [], { src: 'attachment:picture', alt: 'Sketch', title: 'The first sketch', width: 60 })),
  block('file', [], { url: 'attachment:numbers', name: 'Final numbers.xlsx' }),
  block('math_block', [], { value: 'G = \\sum_{i=1}^{n} w_i g_i' }),
  paragraph('The end.'),
]

/** Puts one of every block into an editor, for the kit page and the tests. */
export function sampleBlocks(editor: Editor): void {
  editor.action((ctx) => {
    const view = ctx.get(editorViewCtx)
    // A node or mark name the schema doesn't have throws here, before anything is dispatched, so
    // the editor keeps its old text.
    const nodes: Node[] = BLOCKS.map((json) => ctx.get(schemaCtx).nodeFromJSON(json))
    // The range from 0 to the content's size covers the whole document. Without the meta entry, an
    // undo in the editor could take the sample out again.
    view.dispatch(view.state.tr.replaceWith(0, view.state.doc.content.size, nodes).setMeta('addToHistory', false))
  })
}
