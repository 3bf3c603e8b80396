import { runInThisContext } from 'node:vm'
import { options } from './options.ts'
import type { Answer, Question } from './questions.ts'

/** What the process tells the test that has started it. */
export type Report =
  | { type: 'started'; browser: string }
  | { type: 'question'; id: number; question: Question }
  | { type: 'opened'; url: string }
  | { type: 'result'; id: number; value?: unknown; error?: string }

/** What the test has it do. */
export type Order =
  | { type: 'answer'; id: number; answer: Answer }
  /** Runs a function with the names of `electron`. */
  | { type: 'run'; id: number; code: string; argument: unknown }

export function report(message: Report): void {
  if (options.test) process.send?.(message)
}

export function takeOrders(electron: object, answer: (id: number, answer: Answer) => void): void {
  process.on('message', (order: Order) => {
    if (order.type === 'answer') return answer(order.id, order.answer)
    const { id, code, argument } = order
    new Promise((resolve) => resolve(runInThisContext(`(${code})`)(electron, argument))).then(
      (value) => report({ type: 'result', id, value }),
      (error: unknown) => report({ type: 'result', id, error: error instanceof Error ? error.stack : String(error) }),
    )
  })
}
