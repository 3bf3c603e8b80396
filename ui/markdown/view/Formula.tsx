import { typesetFormula } from './formula.ts'
import { useLoaded } from './useLoaded.ts'

/** Shows the formula as written until it is typeset. */
export function Formula({ formula, isDisplay }: { formula: string; isDisplay: boolean }) {
  const html = useLoaded(`${isDisplay}${formula}`, () => typesetFormula(formula, isDisplay))
  const Tag = isDisplay ? 'div' : 'span'
  const className = isDisplay ? 'md-formula-block' : 'md-formula'
  if (html === null) return <Tag className={className}>{formula}</Tag>
  // KaTeX escapes the formula and lets no commands through that could load or link anything.
  return <Tag className={className} dangerouslySetInnerHTML={{ __html: html }} />
}
