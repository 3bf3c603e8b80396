/*
 * Checks where colours are left out, for one line or for the whole code.
 */
import { expect, test } from 'vitest'
import { highlightCode } from './codeHighlighter.ts'

test('a very long line stays without colours, and those around it have theirs', async () => {
  // This is 9000 characters, over the limit for a line, while the whole code has 9008 and stays
  // under the limit of 10,000.
  const long = '*a_'.repeat(3000)
  const lines = await highlightCode(`# a\n${long}\n# b`, 'md')
  expect(lines!.map((line) => line.map(({ content }) => content).join(''))).toEqual(['# a', long, '# b'])
  expect(lines!.map(([first]) => first!.color!.includes('#'))).toEqual([true, false, true])
})

test.each([
  { name: 'long code', code: '{a:{\n'.repeat(10_000), language: 'tsx' },
  { name: 'code with a thousand fences in a row', code: `a ${'`'.repeat(1000)}`, language: 'md' },
])('$name stays without colours', async ({ code, language }) => {
  expect(await highlightCode(code, language)).toBeNull()
})
