/** Sizes that a formula asks for, in the size of its text. */
const MAX_SIZE = 20

const MAX_LENGTH = 10_000

/** Each sign between two cells makes several hundred letters of HTML. */
const isOutOfProportion = (html: string, formula: string) => html.length > 1000 + 300 * formula.length

/** With words of its own a short formula can grow without end. */
const DEFINITION = /\\(?:[egx]?def|(?:new|renew|provide)command|(?:future)?let)(?![a-z@])/i

async function load() {
  const [{ default: katex }, { default: css }] = await Promise.all([
    import('katex'),
    import('katex/dist/katex.min.css?inline'),
  ])
  const style = document.createElement('style')
  style.textContent = css
  document.head.append(style)
  return katex
}

let loaded: ReturnType<typeof load> | undefined

/** A formula as HTML; what can't be read is shown as it was written. Fails for one that could hold up the page. */
export async function typesetFormula(formula: string, isDisplay: boolean): Promise<string> {
  if (formula.length > MAX_LENGTH || DEFINITION.test(formula)) throw new Error('The formula is too costly')
  const katex = await (loaded ??= load())
  const options = { throwOnError: false, errorColor: 'inherit', maxSize: MAX_SIZE, strict: 'ignore' } as const
  const html = katex.renderToString(formula, { ...options, displayMode: isDisplay })
  if (isOutOfProportion(html, formula)) throw new Error('The formula is too costly')
  return html
}
