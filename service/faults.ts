import type { Context, MiddlewareHandler } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import type { ApiError } from '~/api/errors.ts'
import type { ServerEvent } from './events.ts'
import { pause } from './later.ts'
import type { ServedId } from './rest/handler.ts'

interface AnyFault {
  /** Milliseconds, or something else, to wait for first. A fault without more lets what it met through then. */
  delay?: number | Promise<unknown>
  /** Cut the connection without an answer. */
  close?: boolean
  /** Never answer. */
  hang?: boolean
  /** How many requests or events it meets; 1 when absent. */
  times?: number
}

export interface Fault extends AnyFault {
  /** Answer with this instead of serving the request. */
  error?: { status: number; body?: ApiError | { error: string } }
  /** Serve the request, then cut the connection: the caller can't know that it was served. */
  loseAnswer?: boolean
}

/** A fault within an answer that is a stream, right before one of its events. */
export interface StreamFault extends AnyFault {
  /** The event's name (or the `type` or `event` in its data), or its place in the stream, counted from 0. */
  at: string | number
  /** Send this first. */
  send?: ServerEvent
  /** End the stream here, as if it were complete. */
  end?: boolean
}

/**
 * An operation's id, one of the sockets, whose upgrade then fails, or a path such as `/oauth/token`, which stands for
 * everything below it too.
 */
export type FaultTarget = ServedId | 'recordingStream' | 'notificationSocket' | `/${string}`

interface Pending<F> {
  target: FaultTarget
  fault: F
  left: number
  onMet?(): void
}

/** What the server or a test's page does to break a connection. */
export interface Line {
  cut(): Response | Promise<Response>
}

const isNamed = ({ event, data }: ServerEvent, name: string) => {
  const { event: kind, type } = (typeof data === 'object' && data !== null ? data : {}) as Record<string, unknown>
  return [event, kind, type].includes(name)
}

/** Failures that a test orders. Each meets the next requests or events for its target and is then used up. */
export class Faults {
  #pending: Pending<Fault | StreamFault>[] = []

  /** Returns a function that takes the rest of the fault back. */
  add(target: FaultTarget, fault: Fault | StreamFault): () => void {
    const entry = { target, fault, left: fault.times ?? 1 }
    this.#pending.push(entry)
    return () => void (entry.left = 0)
  }

  /** Holds the next request, or a stream at that event, until the test releases it; `arrived` tells when there is one. */
  hold(target: FaultTarget, at?: string | number): { arrived: Promise<void>; release(): void } {
    let release = () => {}
    const delay = new Promise<void>((resolve) => (release = resolve))
    const arrived = new Promise<void>((resolve) => {
      this.#pending.push({ target, fault: { delay, ...(at !== undefined && { at }) }, left: 1, onMet: resolve })
    })
    return { arrived, release }
  }

  clear(): void {
    this.#pending = []
  }

  /** The fault that a request meets, after its delay. */
  meet(target: string): Promise<Fault | undefined> {
    return this.#use<Fault>(
      (pending) => !('at' in pending.fault) && (pending.target === target || target.startsWith(`${pending.target}/`)),
    )
  }

  /** The fault that a stream meets before this event, after its delay. */
  meetEvent(target: ServedId, event: ServerEvent, place: number): Promise<StreamFault | undefined> {
    return this.#use<StreamFault>(({ target: other, fault }) => {
      if (other !== target || !('at' in fault)) return false
      return typeof fault.at === 'number' ? fault.at === place : isNamed(event, fault.at)
    })
  }

  /** Serves a request, if no fault meets it. */
  async answer(c: Context, target: string, serve: () => Promise<Response>): Promise<Response> {
    const fault = await this.meet(target)
    if (fault?.error) return c.json(fault.error.body ?? null, fault.error.status as ContentfulStatusCode)
    if (fault?.hang) return new Promise(() => {})
    if (!fault?.close && !fault?.loseAnswer) return serve()
    if (fault.loseAnswer) await serve()
    return (c.env as Line).cut()
  }

  /** For the faults that name a path. */
  middleware: MiddlewareHandler = async (c, next) => {
    const answer = await this.answer(c, c.req.path, async () => {
      await next()
      return c.res
    })
    if (!c.finalized) return answer
    if (answer === c.res) return undefined
    // Without this the lost answer's headers would go into the new one.
    c.res = undefined
    c.res = answer
    return undefined
  }

  async #use<F extends Fault | StreamFault>(test: (pending: Pending<Fault | StreamFault>) => boolean) {
    const entry = this.#pending.find((pending) => pending.left > 0 && test(pending))
    if (!entry) return undefined
    entry.left -= 1
    entry.onMet?.()
    const { delay } = entry.fault
    await (typeof delay === 'number' ? pause(delay) : delay)
    return entry.fault as F
  }
}
