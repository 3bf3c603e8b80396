import type { ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { vi } from 'vitest'
import type { Order, Question as AskedQuestion, Report } from '~/runtime/parent.ts'

export interface Question extends AskedQuestion {
  /** Presses the button with this label; `text` is what the line holds then. */
  answer(label: string, text?: string): void
}

type Result = Extract<Report, { type: 'result' }>

/** The client's host, and what it tells of the system around it. */
export class ClientProcess {
  /** Every address that it has given to the system to open. */
  readonly openedUrls: string[] = []
  /** Its exit code, once it has ended. */
  readonly exited: Promise<number | null>
  readonly #process: ChildProcess
  readonly #questions: Question[] = []
  readonly #results = new Map<number, (result: Result) => void>()
  #lastId = 0

  constructor(process: ChildProcess) {
    this.#process = process
    this.exited = once(process, 'exit').then(([code]) => code as number | null)
    process.on('message', (report: Report) => this.#receive(report))
  }

  /** Runs a function in the host, with the names of `electron`. It sees nothing of the test but its argument. */
  async run<Value, Argument = undefined>(
    action: (electron: typeof import('electron'), argument: Argument) => Value | Promise<Value>,
    argument?: Argument,
  ): Promise<Value> {
    const id = ++this.#lastId
    const answered = new Promise<Result>((resolve) => this.#results.set(id, resolve))
    this.#order({ type: 'run', id, code: String(action), argument })
    const { value, error } = await answered
    if (error) throw new Error(error)
    return value as Value
  }

  /** The next dialog that the system would show. */
  question(): Promise<Question> {
    return vi.waitFor(
      () => {
        const question = this.#questions.shift()
        if (!question) throw new Error('The client has shown no dialog')
        return question
      },
      { timeout: 10_000 },
    )
  }

  /** Ends it without a chance to put anything in order. */
  async kill(): Promise<void> {
    this.#process.kill('SIGKILL')
    await this.exited
  }

  /** Ends it without asking, but with its browser, which would go on writing to its folder. */
  async end(): Promise<void> {
    if (!this.#process.connected) return
    void this.run(({ app }) => app.exit())
    const limit = setTimeout(() => this.#process.kill('SIGKILL'), 5000)
    await this.exited
    clearTimeout(limit)
  }

  #order(order: Order): void {
    this.#process.send(order)
  }

  #receive(report: Report): void {
    switch (report.type) {
      case 'drawn':
        return
      case 'opened':
        return void this.openedUrls.push(report.url)
      case 'result':
        this.#results.get(report.id)?.(report)
        return void this.#results.delete(report.id)
      case 'question': {
        const { id, question } = report
        const answer = (label: string, text?: string) => {
          const button = question.buttons.indexOf(label)
          if (button < 0) throw new Error(`“${label}” is none of the buttons ${question.buttons.join(', ')}`)
          this.#order({ type: 'answer', id, answer: { button, text: text ?? question.text } })
        }
        return void this.#questions.push({ ...question, answer })
      }
      default:
        report satisfies never
    }
  }
}
