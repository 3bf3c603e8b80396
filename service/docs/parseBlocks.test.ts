/*
 * Checks the markdown reader against a table of cases: each row has a name, a source and the one
 * block it must turn into. The source goes through `parse`, which calls `parseBlocks` with a
 * stand-alone `identify` and strips the ids and hashes again, so rows list content alone. The
 * small builders `text` and `paragraph` keep the expected blocks short.
 */
import { expect, test } from 'vitest'
import { parseBlocks, type BlockContent } from './parseBlocks.ts'

/**
 * Takes `id` and `hash` off a block and, by calling itself on `children`, off the blocks inside it
 * at any depth. Other values, such as a table's rows, pass through as they are.
 */
const bare = (block: object): object =>
  Object.fromEntries(
    Object.entries(block)
      .filter(([key]) => key !== 'id' && key !== 'hash')
      .map(([key, value]) => [key, key === 'children' ? value.map(bare) : value]),
  )
/**
 * The id and hash are blank because `bare` removes them before the comparison. `content` is spread
 * after them, so a row sees what the reader passed to `identify`.
 */
const parse = (markdown: string) =>
  parseBlocks(markdown, (content) => ({ id: '', hash: '', ...content }) as never).map(bare)

/**
 * One run without a `marks` key, which is how the reader writes unmarked text.
 */
const text = (t: string) => [{ t }]
const paragraph = (t: string) => ({ type: 'paragraph', text: text(t) })

// The result is compared with a list of one, so a source that falls apart into two blocks fails,
// as does one that yields none. The toggle titles are texts that would begin a list, heading,
// quote, code or divider on a line of their own; in a summary they must stay words. The tab before
// `Tab` is dropped, hence the `trim` in the expectation.
test.each<[string, string, BlockContent | object]>([
  ['a heading', '### Plan', { type: 'heading', level: 3, text: text('Plan') }],
  [
    'a to-do with a list in it',
    '- [x] Ship\n  - soon',
    {
      type: 'list_item',
      list: { kind: 'todo', checked: true },
      text: text('Ship'),
      children: [{ type: 'list_item', list: { kind: 'bullet' }, text: text('soon'), children: [] }],
    },
  ],
  [
    'an empty to-do',
    '- [ ] &#x20;',
    { type: 'list_item', list: { kind: 'todo', checked: false }, text: [], children: [] },
  ],
  [
    'a callout',
    '> [!WARNING]\n> A\n>\n> B',
    { type: 'callout', tone: 'warning', children: [paragraph('A'), paragraph('B')] },
  ],
  [
    'a callout that begins with a list',
    '> [!NOTE]\n> - A',
    {
      type: 'callout',
      tone: 'note',
      children: [{ type: 'list_item', list: { kind: 'bullet' }, text: text('A'), children: [] }],
    },
  ],
  ['a quote of the same words', '> \\[!WARNING]\n> A', { type: 'quote', children: [paragraph('[!WARNING] A')] }],
  [
    'a toggle in a toggle',
    '<details>\n<summary>A **b**</summary>\n\n<details>\n<summary>C</summary>\n\n</details>\n\nD\n\n</details>',
    {
      type: 'toggle',
      text: [{ t: 'A ' }, { t: 'b', marks: ['bold'] }],
      children: [{ type: 'toggle', text: text('C'), children: [] }, paragraph('D')],
    },
  ],
  ...['1. Why?', '# 1', '- a', '+ b', '> c', '\tTab', '---', '`'].map((title): [string, string, object] => [
    `a toggle called "${title}"`,
    `<details>\n<summary>${title}</summary>\n\n</details>`,
    { type: 'toggle', text: text(title.trim()), children: [] },
  ]),
  [
    'marks in marks',
    '<mark>a **b**</mark> [c](https://d.example)',
    {
      type: 'paragraph',
      text: [
        { t: 'a ', marks: ['highlight'] },
        { t: 'b', marks: ['highlight', 'bold'] },
        { t: ' ' },
        { t: 'c', marks: [{ link: 'https://d.example' }] },
      ],
    },
  ],
  [
    'a picture',
    '![Plan](attachment:a1?width=40 "Draft")',
    {
      type: 'attachment',
      attachment_id: 'a1',
      image: true,
      name: 'Plan',
      width: 40,
      caption: 'Draft',
    },
  ],
  [
    'a file',
    '[plan.pdf](attachment:a1)',
    {
      type: 'attachment',
      attachment_id: 'a1',
      image: false,
      name: 'plan.pdf',
      width: null,
      caption: null,
    },
  ],
  [
    'a table',
    '| A | B |\n| - | - |\n| 1 | |',
    {
      type: 'table',
      rows: [
        [{ text: text('A') }, { text: text('B') }],
        [{ text: text('1') }, { text: [] }],
      ],
    },
  ],
  [
    'formulas, whose signs mean nothing else',
    '> $$\n> a_1*b*\n> $$\n>\n> $$x_1*y*$$ costs $5, not $6',
    { type: 'quote', children: [paragraph('$$\na_1*b*\n$$'), paragraph('$$x_1*y*$$ costs $5, not $6')] },
  ],
  ['code', '```ts\nlet a\n```', { type: 'code', language: 'ts', code: 'let a' }],
])('reads %s', (_, markdown, block) => expect(parse(markdown)).toEqual([block]))
