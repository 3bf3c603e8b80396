import { expect, test } from 'vitest'
import { highlightCode } from './codeHighlighter.ts'

test('a very long line stays without colours, and those around it have theirs', async () => {
  const long = '*a_'.repeat(3000)
  const lines = await highlightCode(`# a\n${long}\n# b`, 'md')
  expect(lines!.map((line) => line.map(({ content }) => content).join(''))).toEqual(['# a', long, '# b'])
  expect(lines!.map(([first]) => first!.color!.includes('#'))).toEqual([true, false, true])
})

test('long code stays without colours', async () => {
  expect(await highlightCode('{a:{\n'.repeat(10_000), 'tsx')).toBeNull()
})
