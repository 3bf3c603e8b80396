/*
 * Checks that a formula is refused before typesetting, for its length or definitions, or after it,
 * for the size of its HTML, and that the following call still gets an answer.
 */
import { expect, test } from 'vitest'
import { typesetFormula } from './formula.ts'

// Only the matrix reaches KaTeX: its 5026 characters are within the length limit of 10,000.
test.each([
  ['words that it defines', `\\def\\a{${'x'.repeat(1400)}}${'\\a'.repeat(1000)}`],
  ['commands that it defines', `\\newcommand{\\a}{x}\\a`],
  ['words that it renames', '\\let\\a=x\\a'],
  ['too many letters', 'x'.repeat(100_000)],
  ['thousands of empty cells', `\\begin{matrix}${'&'.repeat(5000)}\\end{matrix}`],
])('a formula with %s is not set, and the next one is', async (_, formula) => {
  await expect(typesetFormula(formula, true)).rejects.toThrow('too costly')
  expect(await typesetFormula('x^2 \\leftarrow \\bullet', false)).toContain('katex')
})
