/*
 * Checks that a document survives being written as markdown and read again. A seeded writer builds
 * documents out of words that look like markdown syntax, and the editor's own serializer and
 * parser, taken from its context, carry each one there and back.
 */
import { parserCtx, schemaCtx, serializerCtx, type Editor } from '@milkdown/core'
import type { Node, Schema } from '@milkdown/prose/model'
import { expect, test } from 'vitest'
import { openEditor } from '../testEditor.tsx'

/** What markdown itself is made of, and a few plain words. */
const WORDS = [
  'a',
  'chào bạn',
  '1.',
  '-',
  '# x',
  '$5',
  '$$',
  '*',
  '_b_',
  '[x]',
  '|',
  '~~',
  '<b>',
  '`',
  '&amp;',
  '> q',
  '\\',
  '---',
]

/** Documents that look random and are the same in every run. */
function createWriter(schema: Schema) {
  // The product stays far below 2^53, so it is exact, and the seed never becomes 0. The first
  // value is 7 * 16807 / 2147483647, about 0.00005; none reaches 1, so pick stays within its list.
  let seed = 7
  const random = () => (seed = (seed * 16_807) % 2_147_483_647) / 2_147_483_647
  const pick = <Item,>(list: Item[]) => list[Math.floor(random() * list.length)]!
  const many = <Item,>(most: number, create: (index: number) => Item) =>
    Array.from({ length: 1 + Math.floor(random() * most) }, (_, index) => create(index))
  const marks = () => (random() < 0.3 ? [schema.mark(pick(['strong', 'emphasis', 'strike_through']))] : [])
  // Later pieces begin with a blank, which may therefore stand just inside a mark.
  const text = () => many(4, (index) => schema.text(`${index > 0 ? ' ' : ''}${pick(WORDS)}`, marks()))

  const list = (depth: number, type: 'bullet_list' | 'ordered_list') => {
    const item = () => {
      const checked = type === 'bullet_list' && random() < 0.4 ? random() < 0.5 : null
      const first = schema.node('paragraph', null, random() < 0.1 ? [] : text())
      return schema.node('list_item', { checked }, random() < 0.3 ? [first, block(depth + 1)] : [first])
    }
    return schema.node(type, null, many(3, item))
  }
  const block = (depth: number): Node => {
    // Quotes and items pass on a greater depth, so from 3 on only paragraphs come and the nesting
    // ends.
    const kind =
      depth > 2 ? 'paragraph' : pick(['paragraph', 'heading', 'code', 'quote', 'bullet_list', 'ordered_list'])
    if (kind === 'bullet_list' || kind === 'ordered_list') return list(depth, kind)
    if (kind === 'quote') return schema.node('blockquote', null, [block(depth + 1), block(depth + 1)])
    if (kind === 'code') return schema.node('code_block', { language: 'ts' }, schema.text('a\n\n```b'))
    return schema.node(kind, null, text())
  }
  return () => schema.node('doc', null, [block(0)])
}

/**
 * Blocks are joined without anything between them, so this compares words, not structure.
 */
const wordsOf = (doc: Node) => doc.textContent.replaceAll(/\s+/g, ' ').trim()

test('whatever is written reads back with the same words, and is written the same again', async () => {
  let editor: Editor | undefined
  await openEditor({ onReady: (built) => (editor = built) })
  const [schema, parse, write] = editor!.action((ctx) => [
    ctx.get(schemaCtx),
    ctx.get(parserCtx),
    ctx.get(serializerCtx),
  ])
  const createDocument = createWriter(schema)
  for (let count = 0; count < 500; count += 1) {
    const doc = createDocument()
    const markdown = write(doc)
    const readBack = parse(markdown)
    expect(wordsOf(readBack), markdown).toBe(wordsOf(doc))
    // Catches what the words don't show, such as marks or blocks that changed in reading.
    expect(write(readBack)).toBe(markdown)
  }
})
