/*
 * Runs `cleanReport` on reports with one exception each and checks that quoted text, file paths,
 * links and e-mail addresses go while the wording around them stays.
 */
import { expect, test } from 'vitest'
import { cleanReport } from './cleanReport.ts'

const messageOf = (parse: () => unknown): string => {
  try {
    return String(parse())
  } catch (error) {
    return (error as Error).message
  }
}

// The file name in the third row holds an apostrophe, so the match has to run on to the last
// quote; `'id'` has no slash and stays.
test.each([
  [messageOf(() => JSON.parse('{"text": Call "An" back}')), `Unexpected token 'C', "…"... is not valid JSON`],
  ["ENOENT: no such file or directory, open '/Users/an/Offer.pdf'", 'ENOENT: no such file or directory, open "…"'],
  [
    "ENOENT: no such file or directory, open '/Users/an/An’s and Linh's offer.pdf'",
    'ENOENT: no such file or directory, open "…"',
  ],
  ['Lost https://tavrin.example/?q=offer of an@tavrin.example', 'Lost [url] of [email]'],
  ["Cannot read properties of undefined (reading 'id')", "Cannot read properties of undefined (reading 'id')"],
])('%s is reported as %s', (message, reported) => {
  expect(cleanReport({ exception: { values: [{ value: message }] } }).exception.values).toEqual([{ value: reported }])
})
