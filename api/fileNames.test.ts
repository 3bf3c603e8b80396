/*
 * Checks that direction marks leave the names of objects with a `mime_type`, even a null one,
 * whether written raw or escaped, and stay elsewhere.
 */
import { expect, test } from 'vitest'
import { parseAnswer } from './fileNames.ts'

test('a program can’t pass for a PDF, and texts keep their marks', () => {
  const file = { name: 'invoice\u202Efdp.exe', mime_type: null }
  const text = { name: '\u2067שלום\u2069', content: '\u202Atext' }
  const answer = JSON.stringify({ data: [file, text] })
  const plain = { data: [{ ...file, name: 'invoicefdp.exe' }, text] }
  expect(parseAnswer(answer)).toEqual(plain)
  expect(parseAnswer(answer.replaceAll('\u202E', '\\u202e'))).toEqual(plain)
})
