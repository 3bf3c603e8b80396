/*
 * Gets an answer from whoever can give one: the parent process in a test, the user in a browser
 * window, or nobody when headless, which counts as cancelling. In a test the question leaves with
 * an id, and `answerQuestion` settles the promise kept under that id.
 */
import { runningBrowser, type WindowPlace } from './browser.ts'
import { options } from './options.ts'
import { report, type Answer, type Question } from './parent.ts'
import { questionPage } from './questionPage.ts'
import { screenSize } from './screen.ts'

const waiting = new Map<number, (answer: Answer) => void>()
let lastId = 0

export const answerQuestion = (id: number, answer: Answer): void => {
  // An unknown id, or a second answer to the same one, does nothing.
  waiting.get(id)?.(answer)
  waiting.delete(id)
}

/** Asks the user in a small window; a test answers in its place, and without a display nobody can. */
export function ask(question: Question): Promise<Answer> {
  if (!options.test) return options.headless ? Promise.resolve({ button: question.cancelId }) : askInWindow(question)
  const id = ++lastId
  report({ type: 'question', id, question })
  // The resolver is stored in the same turn as the report, before a reply can be handled.
  return new Promise((resolve) => waiting.set(id, resolve))
}

/** A guess; a page can't tell before it is drawn. */
function windowFor({ buttons, detail = '', text, menuAt }: Question): WindowPlace {
  if (menuAt) return { left: menuAt.x, top: menuAt.y, width: 240, height: 12 + 34 * buttons.length }
  // A single line of 100 characters counts as two, ceil(100 / 55), which makes the window 130 + 48
  // = 178 high; an empty line adds nothing.
  const lines = detail.split('\n').reduce((sum, line) => sum + Math.ceil(line.length / 55), 0)
  const [width, height] = [460, 130 + 24 * lines + (text === undefined ? 0 : 50)]
  return { left: (screenSize.width - width) / 2, top: screenSize.height / 3, width, height }
}

async function askInWindow(question: Question): Promise<Answer> {
  const browser = await runningBrowser()
  const address = `data:text/html;charset=utf-8,${encodeURIComponent(questionPage(question))}`
  const page = await browser.open(address, windowFor(question), ({ session }) => {
    session.tell('Runtime.enable')
    session.tell('Runtime.addBinding', { name: 'answer' })
  })
  // The first event wins: closing the window cancels, but after a press it changes nothing.
  const answer = await new Promise<Answer>((resolve) => {
    page.session.on('Runtime.bindingCalled', ({ payload }) => resolve(JSON.parse(payload) as Answer))
    page.once('closed', () => resolve({ button: question.cancelId }))
  })
  // The user may have closed the window already, and the answer must still be returned.
  await page.close().catch(() => {})
  return answer
}
