import { runningBrowser } from './browser.ts'
import { options } from './options.ts'
import { report } from './parent.ts'

/** What the system's own dialogs would ask. */
export interface Question {
  message: string
  detail?: string
  buttons: string[]
  /** The button that stands for Escape and for closing the window. */
  cancelId: number
  /** A line to edit, with its first value. */
  text?: string
}

export interface Answer {
  button: number
  text?: string
}

const waiting = new Map<number, (answer: Answer) => void>()
let lastId = 0

export const answerQuestion = (id: number, answer: Answer): void => {
  waiting.get(id)?.(answer)
  waiting.delete(id)
}

/** Asks the user in a small window; a test answers in its place, and without a display nobody can. */
export function ask(question: Question): Promise<Answer> {
  if (!options.test) return options.headless ? Promise.resolve({ button: question.cancelId }) : askInWindow(question)
  const id = ++lastId
  report({ type: 'question', id, question })
  return new Promise((resolve) => waiting.set(id, resolve))
}

const escape = (text: string) => text.replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`)

function render({ message, detail = '', buttons, cancelId, text }: Question): string {
  const answer = (button: number) =>
    `answer(JSON.stringify({ button: ${button}, text: document.querySelector('input')?.value }))`
  return `<!doctype html><title>${escape(message)}</title>
    <style>
      :root { color-scheme: light dark; font: 14px system-ui }
      body { margin: 20px; display: grid; gap: 12px }
      p { margin: 0; white-space: pre-line }
      div { display: flex; flex-wrap: wrap; gap: 8px }
    </style>
    <body onkeydown="if (event.key === 'Escape') ${escape(answer(cancelId))}">
    <strong>${escape(message)}</strong><p>${escape(detail)}</p>
    ${text === undefined ? '' : `<input autofocus value="${escape(text)}">`}
    <div>${buttons.map((label, index) => `<button onclick="${escape(answer(index))}">${escape(label)}</button>`).join('')}</div>`
}

async function askInWindow(question: Question): Promise<Answer> {
  const browser = await runningBrowser()
  const size = { width: 440, height: 140 + 24 * Math.ceil(question.buttons.length / 3) + (question.detail ? 60 : 0) }
  const page = await browser.open('about:blank', size, (devTools) => {
    void devTools.send('Runtime.enable')
    void devTools.send('Runtime.addBinding', { name: 'answer' })
  })
  const answer = await new Promise<Answer>((resolve) => {
    page.session.on('Runtime.bindingCalled', ({ payload }) => resolve(JSON.parse(payload) as Answer))
    page.once('closed', () => resolve({ button: question.cancelId }))
    void page.session.send('Runtime.evaluate', { expression: `document.write(${JSON.stringify(render(question))})` })
  })
  await page.close().catch(() => {})
  return answer
}
