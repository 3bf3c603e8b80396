import katex from 'katex'

export type FormulaRequest = { formula: string; isDisplay: boolean }

/** Sizes that a formula asks for, in the size of its text. */
const MAX_SIZE = 20

/** A formula can define words and repeat them: some few would fill the page's memory. */
const isOutOfProportion = (html: string, formula: string) => html.length > 1000 + 300 * formula.length

addEventListener('message', ({ data }: MessageEvent<FormulaRequest>) => {
  const { formula, isDisplay } = data
  const options = { displayMode: isDisplay, throwOnError: false, errorColor: 'inherit', maxSize: MAX_SIZE }
  const html = katex.renderToString(formula, options)
  postMessage(isOutOfProportion(html, formula) ? null : html)
})

postMessage('ready')
