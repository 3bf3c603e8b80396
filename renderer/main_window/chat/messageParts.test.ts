/*
 * Checks how message parts grow from streamed updates, how they are grouped for display and where
 * citation markers land in the markdown. The helpers build streams and text parts and run the
 * grouping with fresh citation lists. Most of the cases then compare whole markdown strings,
 * because a marker at the wrong place would break the syntax around it.
 */
import { expect, test } from 'vitest'
import type { MessagePart, MessagePartDelta, ToolUpdate } from '~/api/index.ts'
import { citationNumberFromHref, sourceHostname, type CitationRef } from './citations.ts'
import { groupMessageParts } from './groupMessageParts.ts'
import { applyMessagePartDelta, messagePlainText, upsertToolPart, type IndexedPart } from './messageParts.ts'

/**
 * Applies the deltas one after another to an empty list. Each pair is the part's index and its
 * delta.
 */
const stream = (...deltas: [number, MessagePartDelta][]) =>
  deltas.reduce<IndexedPart[]>((parts, [index, part]) => applyMessagePartDelta(parts, { index, part }), [])
const text = (value: string, citations?: { source: string; end_index?: number }[]): MessagePart => ({
  type: 'text',
  text: value,
  citations,
})

// The parts stay in the order in which they first arrived, so index 1 comes before index 0 in the
// result. The citation comes between "Hel" and "lo" and keeps its end at 3 when the text grows.
test('deltas grow the part at their index, and one of another type is dropped', () => {
  const parts = stream(
    [1, { type: 'text', text: 'Hel' }],
    [0, { type: 'reasoning', text: 'Looking', label: 'Searching', signature: 'a' }],
    [1, { type: 'text', citation: { source: 'https://a.test', end_index: 3 } }],
    [1, { type: 'text', text: 'lo' }],
    [0, { type: 'reasoning', text: ' up' }],
    [0, { type: 'text', text: 'lost' }],
  )
  expect(parts).toEqual([
    { index: 1, part: text('Hello', [{ source: 'https://a.test', end_index: 3 }]) },
    // A delta without a label ends the step's caption.
    { index: 0, part: { type: 'reasoning', text: 'Looking up', signature: 'a' } },
  ])
})

test('a step keeps its call when only its result arrives, and one that never began is dropped', () => {
  const call: ToolUpdate['call'] = { type: 'function', name: 'create_task', args: {} }
  const begun = upsertToolPart([], { tool_call_id: 't1', call, label: 'Creating' })
  const result = { status: 'completed' }
  // A tool part is found by its call id and has no stream index, hence the null. The label is gone
  // because the update with the result brings none.
  expect(upsertToolPart(begun, { tool_call_id: 't1', result })).toEqual([
    { index: null, part: { type: 'tool', tool_call_id: 't1', call, result } },
  ])
  // `toBe` asks for the same array and not an equal one: an update that is dropped makes no new
  // list.
  expect(upsertToolPart(begun, { tool_call_id: 't2', result })).toBe(begun)
})

/**
 * `groupMessageParts` fills `refs` while it runs, so they are complete when returned. The markdown
 * covers only the answers at the top level, not those within quoted sources; a picture or sound
 * shows as its type.
 */
const markdownOf = (...parts: MessagePart[]) => {
  const refs: CitationRef[] = []
  const groups = groupMessageParts(parts, refs, new Map())
  const runs = groups.flatMap((group) => (group.kind === 'answer' ? group.runs : []))
  return { refs, groups, markdown: runs.map((run) => (run.type === 'markdown' ? run.markdown : run.part.type)) }
}

// An end of 99 lies beyond the text, and a citation without an end counts as standing at the end
// too. Both markers then go before the closing white space, numbered in the order of the
// citations.
test.each<[name: string, part: MessagePart, expected: string]>([
  ['no citation', text('Plain. '), 'Plain. '],
  ['only what is no address', text('Plain.', [{ source: 'recording:12', end_index: 3 }]), 'Plain.'],
  ['in the text', text('One two', [{ source: 'https://a.test', end_index: 3 }]), 'One[1](#cite-1) two'],
  [
    'before the space at the end',
    text('One two \n', [{ source: 'https://a.test', end_index: 99 }, { source: 'https://b.test' }]),
    'One two[1](#cite-1)[2](#cite-2) \n',
  ],
  [
    'one source twice at one place',
    text('One', [
      { source: 'https://a.test', end_index: 3 },
      { source: 'https://a.test', end_index: 3 },
    ]),
    'One[1](#cite-1)',
  ],
])('cites %s', (_, part, expected) => {
  expect(markdownOf(part).markdown).toEqual([expected])
})

const M = '[1](#cite-1)'

test.each<[name: string, before: string, after: string, expected: string]>([
  ['code', '```js\na\n```', '\n\nb', `\`\`\`js\na\n\`\`\`\n\n${M}\n\nb`],
  ['code, with text right below', '```\na\n```', '\nb', `\`\`\`\na\n\`\`\`\n\n${M}\n\nb`],
  ['words in code', '```\na', 'b\n```\n', `\`\`\`\nab\n\`\`\`\n\n${M}\n`],
  ['code that is still arriving', '```\na', 'b', '```\nab'],
  ['code in an item', '- a\n  ```\n  b\n  ```', '\n- c', `- a\n  \`\`\`\n  b\n  \`\`\`\n\n  ${M}\n\n- c`],
  ['a formula', '$$\na\n$$', '', `$$\na\n$$\n\n${M}`],
  ['a formula in a line', 'so $$a+b$$', ' it is', `so $$a+b$$${M} it is`],
  ['a table', '|a|b|\n|-|-|\n|1|2|', '\n\nc', `|a|b|\n|-|-|\n|1|2|\n\n${M}\n\nc`],
  ['a row', '|a|b|\n|-|-|\n|1|2|', '\n|3|4|', `|a|b|\n|-|-|\n|1|2${M}|\n|3|4|`],
  ['an item', '- a.', '\n- b', `- a.${M}\n- b`],
  ['a line and its end', 'One.\n', '## Two', `One.${M}\n## Two`],
  ['an exclamation', 'Wow!', '', `Wow!\u202F${M}`],
  ['an address', 'See https://b.test/c', '', `See https://b.test/c\u202F${M}`],
  ['half a link', 'See [the', ' page](https://b.test)', `See [the page](https://b.test)${M}`],
  ['half a piece of code', 'Run `npm', ' test`.', `Run \`npm test\`${M}.`],
  ['a folded text', '<details>\n\na\n\n</details>', '', `<details>\n\na\n\n</details>\n\n${M}`],
])('a marker behind %s leaves the text as it is', (_, before, after, expected) => {
  const cited = text(before, [{ source: 'https://a.test', end_index: before.length }])
  // The one expected string also shows that both parts were joined into a single run.
  expect(markdownOf(cited, text(after)).markdown).toEqual([expected])
})

test('fifty sources of a line that is made of signs take no long time', () => {
  const started = performance.now()
  for (const sign of ['[', '`', ' ', 'www.', '[a](']) {
    const line = `${sign.repeat(20_000).slice(0, 20_000)} x`
    // The ends are spread from 0 to 14,700, so each marker has a different stretch of signs before
    // it.
    const citations = Array.from({ length: 50 }, (_, index) => ({ source: 'https://a.test', end_index: 300 * index }))
    markdownOf(text(line, citations))
  }
  // The limit holds for all five signs together. It is wide enough for slow machines, yet catches
  // work that grows steeply with the length of the line.
  expect(performance.now() - started).toBeLessThan(5000)
})

test('groups answers, steps and quoted sources, and numbers citations across all of them', () => {
  // Every cited text is "x" with the citation behind it, so only the number in the marker differs.
  const cited = (source: string) => text('x', [{ source, end_index: 1 }])
  const step: MessagePart = { type: 'reasoning', text: 'Hm' }
  const { groups, refs } = markdownOf(
    cited('https://a.test'),
    text('y'),
    step,
    step,
    { type: 'source', content: [cited('https://b.test'), { type: 'source', content: [cited('https://a.test')] }] },
    cited('https://c.test'),
  )
  const a = '[1](#cite-1)'
  // A group's key is the index of its first part: the two texts give 0, the two steps 2, the
  // source 4 and the last answer 5. The innermost source cites the first address again and gets
  // its number 1 once more, so the last answer is numbered 3 and not 4.
  expect(groups).toMatchObject([
    { kind: 'answer', key: 0, runs: [{ type: 'markdown', markdown: `x${a}y`, key: 0 }] },
    { kind: 'steps', key: 2, parts: [step, step] },
    {
      kind: 'source',
      key: 4,
      groups: [{ kind: 'answer' }, { kind: 'source', groups: [{ runs: [{ markdown: `x${a}` }] }] }],
    },
    { kind: 'answer', key: 5, runs: [{ markdown: 'x[3](#cite-3)' }] },
  ])
  expect(refs.map(({ source }) => source)).toEqual(['https://a.test', 'https://b.test', 'https://c.test'])
})

test('reads a marker’s number, a source’s host and a whole message', () => {
  // Numbers begin at 1, so 0 is no citation, and neither is a number with something behind it.
  expect(['#cite-12', '#cite-0', '#cite-1x', '#other', undefined].map(citationNumberFromHref)).toEqual([
    12,
    null,
    null,
    null,
    null,
  ])
  // A source that is no address is shown as it stands.
  expect(['https://www.a.test/b', 'Room 4'].map(sourceHostname)).toEqual(['a.test', 'Room 4'])
  // The empty text leaves no gap of its own, and the text within a quoted source counts as part of
  // the message.
  expect(messagePlainText([text('A'), text(''), { type: 'source', content: [text('B')] }])).toBe('A\n\nB')
})
