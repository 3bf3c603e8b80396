/*
 * Defines the callout, toggle and file nodes and the highlight mark, each with its way to and from
 * HTML and the Markdown syntax tree. The `type` names matched when parsing are also the ones that
 * callouts, toggles and highlights are written back under, and `blockWriters` turns those into
 * text. A file becomes an ordinary link instead and needs no writer of its own.
 */
import type { MilkdownPlugin } from '@milkdown/ctx'
import { toggleMark } from '@milkdown/prose/commands'
import { $command, $markSchema, $nodeSchema, $useKeymap } from '@milkdown/utils'
import { CALLOUT_TONES, type CalloutTone } from '../blockLabels.ts'

/** Pasted text can name any tone. */
const readTone = (text: unknown): CalloutTone => CALLOUT_TONES.find((tone) => tone === text) ?? 'note'

/**
 * HTML and Markdown both go through `readTone`, so a tone outside `CALLOUT_TONES` becomes `note`;
 * `validate` checks only that it is a string.
 */
export const calloutSchema = $nodeSchema('callout', () => ({
  group: 'block',
  content: 'block+',
  defining: true,
  attrs: { tone: { default: 'note', validate: 'string' } },
  parseDOM: [{ tag: 'div[data-callout]', getAttrs: ({ dataset }) => ({ tone: readTone(dataset.callout) }) }],
  // The attribute is the one `parseDOM` looks for, so a copied callout is a callout again when
  // pasted. The `0` marks where the children go.
  toDOM: ({ attrs }) => ['div', { 'data-callout': attrs.tone }, 0],
  parseMarkdown: {
    match: ({ type }) => type === 'callout',
    runner: (state, node, type) =>
      void state
        .openNode(type, { tone: readTone(node.tone) })
        .next(node.children)
        .closeNode(),
  },
  toMarkdown: {
    match: ({ type }) => type.name === 'callout',
    // The tone travels as a property of the syntax tree node, where the callout writer reads it.
    runner: (state, { attrs, content }) =>
      void state.openNode('callout', undefined, { tone: attrs.tone }).next(content).closeNode(),
  },
}))

/** Its first paragraph always shows, the rest folds. */
export const toggleSchema = $nodeSchema('toggle', () => ({
  group: 'block',
  content: 'paragraph block*',
  defining: true,
  parseDOM: [{ tag: 'div[data-toggle]' }],
  toDOM: () => ['div', { 'data-toggle': '' }, 0],
  parseMarkdown: {
    match: ({ type }) => type === 'toggle',
    runner: (state, node, type) => void state.openNode(type).next(node.children).closeNode(),
  },
  toMarkdown: {
    match: ({ type }) => type.name === 'toggle',
    // The children keep their order, because the toggle writer takes the first one as the summary.
    runner: (state, { content }) => void state.openNode('toggle').next(content).closeNode(),
  },
}))

export const fileSchema = $nodeSchema('file', () => ({
  group: 'block',
  atom: true,
  attrs: { url: { default: '', validate: 'string' }, name: { default: '', validate: 'string' } },
  parseDOM: [
    {
      tag: 'div[data-file]',
      getAttrs: ({ dataset, textContent }) => ({ url: dataset.file ?? '', name: textContent ?? '' }),
    },
  ],
  toDOM: ({ attrs }) => ['div', { 'data-file': attrs.url }, attrs.name],
  parseMarkdown: {
    match: ({ type }) => type === 'file',
    runner: (state, { url, name }, type) => void state.addNode(type, { url, name }),
  },
  toMarkdown: {
    // The result is a paragraph holding nothing but a link, so a file named `plan.pdf` is written
    // as a link with that text.
    match: ({ type }) => type.name === 'file',
    runner: (state, { attrs }) =>
      void state
        .openNode('paragraph')
        .openNode('link', undefined, { url: attrs.url, title: null })
        .addNode('text', undefined, attrs.name)
        .closeNode()
        .closeNode(),
  },
}))

export const highlightSchema = $markSchema('highlight', () => ({
  parseDOM: [{ tag: 'mark' }],
  toDOM: () => ['mark', 0],
  parseMarkdown: {
    match: ({ type }) => type === 'highlight',
    // The mark has to be closed again, or the text after it would be highlighted too.
    runner: (state, node, type) => void state.openMark(type).next(node.children).closeMark(type),
  },
  toMarkdown: {
    match: ({ type }) => type.name === 'highlight',
    runner: (state, mark) => void state.withMark(mark, 'highlight'),
  },
}))

/**
 * The command and the shortcut below do the same. Both look up the mark type when they run, since
 * it exists only once the editor has its schema.
 */
export const toggleHighlightCommand = $command('ToggleHighlight', (ctx) => () => toggleMark(highlightSchema.type(ctx)))

export const highlightKeymap = $useKeymap('highlightKeymap', {
  ToggleHighlight: { shortcuts: 'Mod-Shift-h', command: (ctx) => toggleMark(highlightSchema.type(ctx)) },
})

export const blockNodes: MilkdownPlugin[] = [
  calloutSchema,
  toggleSchema,
  fileSchema,
  highlightSchema,
  toggleHighlightCommand,
  highlightKeymap,
].flat()
