/*
 * Adds formulas to the editor, one kind within a line and one as a block of its own. remark-math
 * reads and writes the dollar signs, and the two nodes carry the source between its syntax tree,
 * the document and the DOM. Two input rules create the same nodes while somebody types, and one
 * node view shows both kinds.
 */
import type { MilkdownPlugin } from '@milkdown/ctx'
import { InputRule } from '@milkdown/prose/inputrules'
import { NodeSelection } from '@milkdown/prose/state'
import { $inputRule, $nodeSchema, $remark, $view } from '@milkdown/utils'
import remarkMath from 'remark-math'
import { formulaView } from './formulaView.ts'

/** "$5 or $6" is no formula: inline ones stand between two dollar signs on each side. */
const remarkMathPlugin = $remark('remarkMath', () => remarkMath, { singleDollarTextMath: false })

/**
 * An atom has no content to put a caret in: the source is an attribute, and editing a formula
 * means setting that attribute.
 */
const formula = $nodeSchema('math_inline', () => ({
  group: 'inline',
  inline: true,
  atom: true,
  attrs: { value: { default: '', validate: 'string' } },
  parseDOM: [{ tag: 'span[data-formula]', getAttrs: (element) => ({ value: element.dataset.formula }) }],
  // The attribute is what parseDOM reads back after copying; the text inside keeps the source
  // readable where the attribute means nothing.
  toDOM: ({ attrs }) => ['span', { 'data-formula': attrs.value }, attrs.value],
  parseMarkdown: {
    // The name remark-math gives to formulas within a line; those on their own lines are called
    // "math".
    match: ({ type }) => type === 'inlineMath',
    runner: (state, node, type) => void state.addNode(type, { value: node.value as string }),
  },
  toMarkdown: {
    match: ({ type }) => type.name === 'math_inline',
    // The source goes in as the value of the syntax node, after an undefined for the children it
    // doesn't have.
    runner: (state, { attrs }) => void state.addNode('inlineMath', undefined, attrs.value),
  },
}))

const formulaBlock = $nodeSchema('math_block', () => ({
  group: 'block',
  atom: true,
  attrs: { value: { default: '', validate: 'string' } },
  parseDOM: [{ tag: 'div[data-formula]', getAttrs: (element) => ({ value: element.dataset.formula }) }],
  toDOM: ({ attrs }) => ['div', { 'data-formula': attrs.value }, attrs.value],
  parseMarkdown: {
    match: ({ type }) => type === 'math',
    runner: (state, node, type) => void state.addNode(type, { value: node.value as string }),
  },
  toMarkdown: {
    match: ({ type }) => type.name === 'math_block',
    runner: (state, { attrs }) => void state.addNode('math', undefined, attrs.value),
  },
}))

/** `$$a + b$$` becomes a formula with its last dollar sign. */
const typeFormula = $inputRule(
  (ctx) =>
    new InputRule(/\$\$([^$\s](?:[^$]*[^$\s])?)\$\$$/, (state, [, value = ''], start, end) =>
      state.tr.replaceWith(start, end, formula.type(ctx).create({ value })),
    ),
)

/** `$$` and a space at the start of a paragraph make a formula of its own line, ready to be written. */
const typeFormulaBlock = $inputRule(
  (ctx) =>
    new InputRule(/^\$\$\s$/, (state, _, start) => {
      // The typed space isn't in the document yet. In a paragraph that opens at 7, start is 8 and
      // before() gives 7, the place where the new block will stand.
      const $start = state.doc.resolve(start)
      const node = formulaBlock.type(ctx).create()
      // Where the parent doesn't allow a block formula in place of the paragraph, null turns the
      // rule down and the space is typed as usual.
      if (!$start.node(-1).canReplaceWith($start.index(-1), $start.indexAfter(-1), node.type)) return null
      const tr = state.tr.replaceRangeWith($start.before(), $start.after(), node)
      // Selecting the node makes FormulaView open its source field, provided the editor has the
      // focus.
      return tr.setSelection(NodeSelection.create(tr.doc, $start.before()))
    }),
)

/**
 * $remark and $nodeSchema each return several plugins in an array, hence the flat().
 */
export const formulas: MilkdownPlugin[] = [
  remarkMathPlugin,
  formula,
  formulaBlock,
  typeFormula,
  typeFormulaBlock,
  $view(formula.node, () => formulaView),
  $view(formulaBlock.node, () => formulaView),
].flat()
