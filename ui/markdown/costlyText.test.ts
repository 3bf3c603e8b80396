/*
 * Checks where `isTooCostly` draws its line, with texts that must be refused, texts that must be
 * accepted, and a bound on the time of the check itself. The refused texts each repeat a short
 * pattern until a limit is passed. The accepted ones are often longer but harmless, so that a
 * stricter limit or a looser pattern is noticed from either side.
 */
import { expect, test } from 'vitest'
import { isTooCostly } from './costlyText.ts'
import { SAMPLE } from './sample.ts'

// Each text has to pass at least one limit. The hundred numbered lists open 100 levels where 50
// are allowed. The wide table counts 1501 columns for its dashed line and for each line after it,
// so the fourteenth of these brings the cells to 21,014, above 20,000.
test.each([
  { name: 'quotes inside each other', text: '>'.repeat(5000) },
  { name: 'lists in quotes', text: '>- '.repeat(5000) },
  { name: 'numbered lists inside each other', text: '1. '.repeat(100) },
  { name: 'a wide and long table', text: `${'|a'.repeat(1500)}\n${'|-'.repeat(1500)}\n${'a\n'.repeat(500)}` },
  { name: 'marks inside each other', text: `${'*'.repeat(5000)}a${'*'.repeat(5000)}` },
  { name: 'marks that are never closed', text: '**a *b '.repeat(1000) },
  { name: 'two kinds of marks', text: '*a_'.repeat(5000) },
  { name: 'images inside each other', text: `${'!['.repeat(5000)}a${'](a)'.repeat(5000)}` },
  { name: 'brackets that nothing has opened', text: `a\n${'    - ]\n'.repeat(3000)}` },
  { name: 'comments that never end', text: 'a<!--'.repeat(3000) },
  { name: 'code that never ends', text: '\\``'.repeat(5000) },
  { name: 'quotes that end at once', text: '> a\n\n'.repeat(3000) },
  { name: 'inner lists that end at once', text: '- - a\n'.repeat(3000) },
  { name: 'marks before a long rest', text: 'www._'.repeat(1900) + 'a '.repeat(15_000) },
  { name: 'a bracket before a very long rest', text: `[${'a '.repeat(40_000)}` },
  { name: 'thousands of lines that go on with an item', text: `- a\n${'a\n'.repeat(10_000)}` },
  { name: 'empty inner lists without a word', text: '- -\n\n'.repeat(3000) },
  { name: 'empty inner lists that end at once', text: '1. +\n'.repeat(3000) },
  { name: 'thousands of headings in lines as old computers end them', text: 'a\r-\r'.repeat(5000) },
  { name: 'thousands of headings', text: 'a\n-\n'.repeat(5000) },
])('$name are not read', ({ text }) => {
  expect(isTooCostly(text)).toBe(true)
})

// Several of these are close relatives of refused texts. The 200 dashes of the rule would be 200
// open lists if a rule were not told apart first. The 20,000 indented lines in an item pass, while
// 10,000 lines without the indent are refused, because only lines without leading space count as
// bare.
test.each([
  { name: 'the sample', text: SAMPLE },
  { name: 'a rule', text: '- '.repeat(200) },
  { name: 'a rule in a quote', text: `> ${'*'.repeat(300)}` },
  { name: 'a long list of marked words', text: '- **a**: *b* and `c`\n'.repeat(3000) },
  {
    name: 'a long numbered list of marked words',
    text: 'a\n\n1. **a**: *b* and `c`\n'.concat('2. **a**: *b*\n'.repeat(1000)),
  },
  { name: 'a list inside each item', text: '- a\n  - b\n  - c\n'.repeat(500) },
  { name: 'a long list with empty lines', text: '- a\n\n'.repeat(3000) },
  { name: 'a long quote', text: '> > a\n'.repeat(3000) },
  { name: 'a very long table of marked words', text: `|a|b|\n|-|-|\n${'|**a** and more|[b](c)|\n'.repeat(4000)}` },
  { name: 'a very long text', text: `${'a '.repeat(50_000)}\n\n**a**` },
  { name: 'thousands of lines', text: 'a\n'.repeat(20_000) },
  { name: 'thousands of lines in an item', text: `- a\n${'  a\n'.repeat(20_000)}` },
  { name: 'long code', text: `\`\`\`json\n${'"a": [["b_c"], [1]],\n'.repeat(1000)}\`\`\`` },
  {
    name: 'what was said in a meeting, line by line',
    text: '**Linh**: Chúng ta cần xong kế hoạch này trước thứ sáu, để phòng khám còn kịp xem lại mọi thứ và trả lời, rồi mới bắt đầu được.\n'.repeat(
      400,
    ),
  },
  { name: 'arithmetic', text: '2 * 3 * 4 '.repeat(1000) },
  { name: 'a long table', text: `|a|b|c|\n|-|-|-|\n${'|1|2|3|\n'.repeat(3000)}` },
])('$name is read', ({ text }) => {
  expect(isTooCostly(text)).toBe(false)
})

test('telling takes no long time itself', () => {
  // Seven parts with two ends make 14 calls, and the limit of five seconds holds for all of them
  // together.
  const started = performance.now()
  // The closing `x` spoils a match at the very end of a long line, which is where a pattern that
  // goes back over its input would become slow.
  for (const part of [' ', '> ', '-', '*', '|', '- x', '>x'])
    for (const end of ['', 'x']) isTooCostly(part.repeat(100_000) + end)
  expect(performance.now() - started).toBeLessThan(5000)
})
