import { setTimeout as wait } from 'node:timers/promises'
import type { HttpBindings } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import type { Context } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import type { ApiError } from '~/api/errors.ts'
import type { OperationId } from '~/api/operations.ts'

export interface Fault {
  /** Milliseconds to wait first. A fault that has nothing else lets the request through then. */
  delay?: number
  /** Answer with this instead of serving the request. */
  error?: { status: number; body: ApiError | { error: string } }
  /** Cut the connection without an answer. */
  close?: boolean
  /** How many requests it meets; 1 when absent. */
  times?: number
}

/** An operation's id, or a path such as `/oauth/token`. */
export type FaultTarget = OperationId | `/${string}`

/** Failures that a test orders. Each meets the next requests for its target and is then used up. */
export class Faults {
  #pending: { target: string; fault: Fault; left: number }[] = []

  /** Returns a function that takes the rest of the fault back. */
  add(target: FaultTarget, fault: Fault): () => void {
    const entry = { target, fault, left: fault.times ?? 1 }
    this.#pending.push(entry)
    return () => void (entry.left = 0)
  }

  clear(): void {
    this.#pending = []
  }

  /** What the request gets instead of its answer, if a fault meets it. */
  async meet(c: Context, target: string): Promise<Response | undefined> {
    const entry = this.#pending.find((pending) => pending.target === target && pending.left > 0)
    if (!entry) return undefined
    entry.left -= 1
    const { delay, error, close } = entry.fault
    if (delay) await wait(delay)
    if (error) return c.json(error.body, error.status as ContentfulStatusCode)
    if (!close) return undefined
    ;(c.env as HttpBindings).incoming.socket.destroy()
    return RESPONSE_ALREADY_SENT
  }
}
