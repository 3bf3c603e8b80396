import { runInThisContext } from 'node:vm'
import type { Answer, Question } from './questions.ts'

/** What the process tells the one that has started it: `npm start`, or a test. */
export type Report =
  /** A window shows its first screen. */
  | { type: 'drawn' }
  | { type: 'question'; id: number; question: Question }
  | { type: 'opened'; url: string }
  | { type: 'result'; id: number; value?: unknown; error?: string }

/** What the process that has started this one has it do. */
export type Order =
  | { type: 'answer'; id: number; answer: Answer }
  /** Runs a function with the names of `electron`. */
  | { type: 'run'; id: number; code: string; argument: unknown }

export const report = (message: Report): void => void process.send?.(message)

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
