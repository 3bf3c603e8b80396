/*
 * Checks the path of typed text: line ends on their way to markdown and back, slash commands found
 * in it and marked where it is shown, quotes put before it, and the word at the caret replaced by
 * a command.
 */
import { expect, test } from 'vitest'
import { findSlashCommands, parseChatInput, quoteForChat, slashCommandRanges } from './chatInput.ts'
import { prefixedTokenAtCaret, replacePrefixedToken } from './composer/prefixedToken.ts'
import { withHardBreaks, withoutHardBreaks } from './hardBreaks.ts'

test.each<[name: string, typed: string, markdown: string]>([
  ['line ends', 'One\nTwo', 'One  \nTwo'],
  ['a blank line', 'One\n\nTwo', 'One  \n  \nTwo'],
  ['blanks before a line end', 'One \t\nTwo', 'One  \nTwo'],
  ['code', 'Look:\n```ts\na\n\nb\n```\nDone', 'Look:  \n```ts\na\n\nb\n```  \nDone'],
  ['a shorter fence inside code', '````\n```\na\n````', '````\n```\na\n````'],
  ['code without an end', '~~~\na\nb', '~~~\na\nb'],
  ['backticks that are no fence', '``` a`b\nc', '``` a`b  \nc'],
])('%s keep their place on the way to the service and back', (_, typed, markdown) => {
  expect(withHardBreaks(typed)).toBe(markdown)
  // Blanks before a line end are the one thing that the way back doesn't restore: "One \t\nTwo"
  // returns as "One\nTwo".
  expect(withoutHardBreaks(markdown)).toBe(typed.replace(/[ \t]+\n/g, '\n'))
})

test('a paragraph of plain markdown becomes one line end in the editor', () => {
  expect(withoutHardBreaks('One\n\nTwo\\\nThree')).toBe('One\nTwo\nThree')
})

test.each<[text: string, found: string[]]>([
  ['/autofill', ['/autofill']],
  ['  /autofill please', ['/autofill']],
  ['Please /autofill \n', ['/autofill']],
  ['/autofill and /autofill', ['/autofill', '/autofill']],
  ['Please /autofill this', []],
  ['/autofills', []],
  ['/Autofill', []],
])('finds the commands of %j', (text, found) => {
  expect(findSlashCommands(text).map(({ start, end }) => text.slice(start, end))).toEqual(found)
  // Two occurrences still give one action, since the actions are gathered in a set.
  expect(parseChatInput(text).actions).toEqual(found.length > 0 ? [{ type: 'autofill' }] : [])
  // An empty list allows no command, while leaving it out allows them all.
  expect(findSlashCommands(text, [])).toEqual([])
})

test('commands are marked where they are shown, without the marks of the markdown', () => {
  // In the source the last command stands at 24 to 33. The four asterisks are gone from what is
  // shown, so its place is counted from the end: 29 - 9 = 20.
  const ranges = slashCommandRanges('/autofill **her** phone /autofill', '/autofill her phone /autofill', [
    { type: 'autofill' },
  ])
  expect(ranges).toEqual([
    { start: 0, end: 9 },
    { start: 20, end: 29 },
  ])
})

test('an insight is quoted before the question about it', () => {
  expect(quoteForChat({ title: 'Risk', content: 'One\n\nTwo' }, 'Why?')).toBe('> Risk\n>\n> One\n>\n> Two\n\nWhy?')
  expect(quoteForChat({ title: 'Risk', content: '' }, 'Why?')).toBe('> Risk\n>\n>\n\nWhy?')
})

test('the word at the caret is replaced whole, with one space behind it', () => {
  // The query ends at the caret, but the token runs to the end of the word: "au" of "/auto". The
  // space that already follows is kept, and one is added only at the end of the text.
  const token = prefixedTokenAtCaret('Do /auto now', 6, '/')
  expect(token).toEqual({ start: 3, end: 8, query: 'au' })
  expect(replacePrefixedToken('Do /auto now', token!, '/autofill')).toBe('Do /autofill now')
  expect(replacePrefixedToken('/a', { start: 0, end: 2, query: 'a' }, '/autofill')).toBe('/autofill ')
  expect(prefixedTokenAtCaret('a/b', 3, '/')).toBeNull()
})
