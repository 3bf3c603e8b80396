import { setTimeout as wait } from 'node:timers/promises'
import type { HttpBindings } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import type { Context } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import type { ApiError } from '~/api/errors.ts'
import type { ServedId } from './rest/handler.ts'

export interface Fault {
  /** Milliseconds, or something else, to wait for first. A fault without more lets the request through then. */
  delay?: number | Promise<unknown>
  /** Answer with this instead of serving the request. */
  error?: { status: number; body?: ApiError | { error: string } }
  /** Cut the connection without an answer. */
  close?: boolean
  /** Never answer. */
  hang?: boolean
  /** How many requests it meets; 1 when absent. */
  times?: number
}

/**
 * An operation's id, one of the sockets, whose upgrade then fails, or a path such as `/oauth/token`, which stands for
 * everything below it too.
 */
export type FaultTarget = ServedId | 'recordingStream' | 'notificationSocket' | `/${string}`

/** Failures that a test orders. Each meets the next requests for its target and is then used up. */
export class Faults {
  #pending: { target: FaultTarget; fault: Fault; left: number; onMet?(): void }[] = []

  /** Returns a function that takes the rest of the fault back. */
  add(target: FaultTarget, fault: Fault): () => void {
    const entry = { target, fault, left: fault.times ?? 1 }
    this.#pending.push(entry)
    return () => void (entry.left = 0)
  }

  /** Holds the next request until the test releases it; `arrived` tells when there is one. */
  hold(target: FaultTarget): { arrived: Promise<void>; release(): void } {
    let release = () => {}
    const released = new Promise<void>((resolve) => (release = resolve))
    const arrived = new Promise<void>((resolve) => {
      this.#pending.push({ target, fault: { delay: released }, left: 1, onMet: resolve })
    })
    return { arrived, release }
  }

  clear(): void {
    this.#pending = []
  }

  /** The fault that a request meets, after its delay. */
  async meet(target: string): Promise<Fault | undefined> {
    const entry = this.#pending.find(
      (pending) => pending.left > 0 && (pending.target === target || target.startsWith(`${pending.target}/`)),
    )
    if (!entry) return undefined
    entry.left -= 1
    entry.onMet?.()
    const { delay } = entry.fault
    await (typeof delay === 'number' ? wait(delay) : delay)
    return entry.fault
  }

  /** What a request gets instead of its answer, if a fault meets it. */
  async answer(c: Context, target: string): Promise<Response | undefined> {
    const fault = await this.meet(target)
    if (fault?.error) return c.json(fault.error.body ?? null, fault.error.status as ContentfulStatusCode)
    if (fault?.hang) return new Promise(() => {})
    if (!fault?.close) return undefined
    ;(c.env as HttpBindings).incoming.socket.destroy()
    return RESPONSE_ALREADY_SENT
  }
}
