import type { FormulaRequest } from './formulaWorker.ts'

const TIME_LIMIT_MS = 2000

async function loadStyles() {
  const { default: css } = await import('katex/dist/katex.min.css?inline')
  const style = document.createElement('style')
  style.textContent = css
  document.head.append(style)
}

const nextAnswer = (worker: Worker) =>
  new Promise<string | null>((resolve, reject) => {
    worker.onmessage = ({ data }) => resolve(data)
    worker.onerror = ({ message }) => reject(new Error(message))
  })

async function startWorker() {
  const worker = new Worker(new URL('./formulaWorker.ts', import.meta.url), { type: 'module' })
  await nextAnswer(worker)
  return worker
}

let styles: Promise<void> | undefined
let started: Promise<Worker> | undefined
let lastTypesetting: Promise<unknown> = Promise.resolve()

/** A formula as HTML; what can't be read is shown as it was written. Fails for one that takes too long or grows too large. */
export function typesetFormula(formula: string, isDisplay: boolean): Promise<string> {
  const typesetting = lastTypesetting.then(() => typeset({ formula, isDisplay }))
  lastTypesetting = typesetting.catch(() => {})
  return typesetting
}

/** Few letters can keep KaTeX busy for hours, and only a worker can be stopped. */
async function typeset(request: FormulaRequest) {
  await (styles ??= loadStyles())
  const worker = await (started ??= startWorker())
  const answer = nextAnswer(worker)
  worker.postMessage(request)
  const stop = setTimeout(() => {
    worker.terminate()
    started = undefined
    worker.onerror?.(new ErrorEvent('error', { message: 'The formula takes too long' }))
  }, TIME_LIMIT_MS)
  const html = await answer.finally(() => clearTimeout(stop))
  if (html === null) throw new Error('The formula is too large')
  return html
}
