/*
 * Checks how snippets are split into runs; a star before the text shows that the run is marked.
 */
import { expect, test } from 'vitest'
import { splitHighlightSnippet } from './splitHighlightSnippet.ts'

test.each<[string, string[]]>([
  ['plain <b>text</b>', ['plain <b>text</b>']],
  ['a <mark>b</mark> c', ['a ', '*b', ' c']],
  ['<mark>a</mark><mark>b', ['*a', '*b']],
])('%s', (snippet, runs) => {
  expect(splitHighlightSnippet(snippet).map(({ text, marked }) => (marked ? `*${text}` : text))).toEqual(runs)
})
