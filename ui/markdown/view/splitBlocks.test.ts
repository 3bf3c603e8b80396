/*
 * Compares the pieces that the splitter cuts with expected ones, first for whole texts and then
 * for a sample that grows by one character per call.
 */
import { expect, test } from 'vitest'
import { SAMPLE } from '../sample.ts'
import { createBlockSplitter } from './splitBlocks.ts'

// A lone `3` after a numbered list may still become `3.`, so it stays in the list's piece.
// Backticks don't close a fence of tildes, and one link definition keeps the whole text together.
test.each([
  { name: 'paragraphs', text: 'one\n\ntwo\n\nthree', pieces: ['one\n\n', 'two\n\n', 'three'] },
  {
    name: 'a loose list',
    text: '- one\n\n- two\n\n  more\n\nafter',
    pieces: ['- one\n\n- two\n\n  more\n\n', 'after'],
  },
  { name: 'a numbered list', text: '1. one\n\n2. two\n\n3', pieces: ['1. one\n\n2. two\n\n3'] },
  { name: 'code with empty lines', text: '```ts\na\n\nb\n```\n\nafter', pieces: ['```ts\na\n\nb\n```\n\n', 'after'] },
  { name: 'code that is still open', text: '~~~\na\n\n```\n\nb', pieces: ['~~~\na\n\n```\n\nb'] },
  { name: 'a formula', text: '$$\na\n\nb\n$$\n\nafter', pieces: ['$$\na\n\nb\n$$\n\n', 'after'] },
  { name: 'folded text', text: '<details>\n\na\n\n</details>\n\nb', pieces: ['<details>\n\na\n\n</details>\n\n', 'b'] },
  {
    name: 'links defined elsewhere',
    text: '[a]\n\nb\n\n[a]: https://a.example',
    pieces: ['[a]\n\nb\n\n[a]: https://a.example'],
  },
  {
    name: 'links defined in a quote',
    text: '[a\\]b]\n\n> - [a\\]b]: https://a.example',
    pieces: ['[a\\]b]\n\n> - [a\\]b]: https://a.example'],
  },
])('$name are cut where a block surely ends', ({ text, pieces }) => {
  expect(createBlockSplitter()(text)).toEqual(pieces)
})

test('a growing text keeps its finished pieces and is cut as the whole text is', () => {
  // One splitter serves all lengths, because it reuses the pieces of its previous call.
  const split = createBlockSplitter()
  let finished: string[] = []
  for (let length = 0; length <= SAMPLE.length; length += 1) {
    const pieces = split(SAMPLE.slice(0, length))
    expect(pieces.slice(0, finished.length)).toEqual(finished)
    // The last piece may still grow, so only those before it have to stay.
    finished = pieces.slice(0, -1)
  }
  // A new splitter has no earlier pieces to build on, so it shows what one cut of the whole gives.
  expect(split(SAMPLE)).toEqual(createBlockSplitter()(SAMPLE))
})
