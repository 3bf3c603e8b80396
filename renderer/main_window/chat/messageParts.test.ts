import { expect, test } from 'vitest'
import type { MessagePart, MessagePartDelta, ToolUpdate } from '~/api/index.ts'
import { citationNumberFromHref, sourceHostname, type CitationRef } from './citations.ts'
import { groupMessageParts } from './groupMessageParts.ts'
import { applyMessagePartDelta, messagePlainText, upsertToolPart, type IndexedPart } from './messageParts.ts'

const stream = (...deltas: [number, MessagePartDelta][]) =>
  deltas.reduce<IndexedPart[]>((parts, [index, part]) => applyMessagePartDelta(parts, { index, part }), [])
const text = (value: string, citations?: { source: string; end_index?: number }[]): MessagePart => ({
  type: 'text',
  text: value,
  citations,
})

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
  expect(upsertToolPart(begun, { tool_call_id: 't1', result })).toEqual([
    { index: null, part: { type: 'tool', tool_call_id: 't1', call, result } },
  ])
  expect(upsertToolPart(begun, { tool_call_id: 't2', result })).toBe(begun)
})

const markdownOf = (...parts: MessagePart[]) => {
  const refs: CitationRef[] = []
  const groups = groupMessageParts(parts, refs, new Map())
  const runs = groups.flatMap((group) => (group.kind === 'answer' ? group.runs : []))
  return { refs, groups, markdown: runs.map((run) => (run.type === 'markdown' ? run.markdown : run.part.type)) }
}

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

test('groups answers, steps and quoted sources, and numbers citations across all of them', () => {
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
  expect(['#cite-12', '#cite-0', '#cite-1x', '#other', undefined].map(citationNumberFromHref)).toEqual([
    12,
    null,
    null,
    null,
    null,
  ])
  expect(['https://www.a.test/b', 'Room 4'].map(sourceHostname)).toEqual(['a.test', 'Room 4'])
  expect(messagePlainText([text('A'), text(''), { type: 'source', content: [text('B')] }])).toBe('A\n\nB')
})
