import { runInThisContext } from 'node:vm'

/** What the system's own dialogs would ask. */
export interface Question {
  message: string
  detail?: string
  buttons: string[]
  /** The button that Enter presses. */
  defaultId: number
  /** The button that stands for Escape and for closing the window. */
  cancelId: number
  /** A line to edit, with its first value. */
  text?: string
  /** A menu that opens here. */
  menuAt?: { x: number; y: number }
}

export interface Answer {
  button: number
  text?: string
}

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
