import { EventEmitter } from 'node:events'
import type { Readable, Writable } from 'node:stream'
import type { Protocol } from 'devtools-protocol'
import type { ProtocolMapping } from 'devtools-protocol/types/protocol-mapping'

type Commands = ProtocolMapping.Commands
type Events = ProtocolMapping.Events
type Answer = { resolve(result: never): void; reject(error: Error): void; method: string }
type Message = {
  id?: number
  sessionId?: string
  method?: string
  params?: unknown
  result?: never
  error?: { message: string }
}

/** One client of the DevTools protocol: the browser itself, or one page of it. */
export class DevToolsSession {
  readonly #emitter = new EventEmitter()
  readonly #connection: DevToolsConnection
  readonly #id: string | undefined

  constructor(connection: DevToolsConnection, id?: string) {
    this.#connection = connection
    this.#id = id
  }

  send<Method extends keyof Commands>(
    method: Method,
    ...[params]: Commands[Method]['paramsType']
  ): Promise<Commands[Method]['returnType']> {
    return this.#connection.send(method, params, this.#id)
  }

  /** Sends what needs no answer. A page that has closed meanwhile needs no telling either. */
  tell<Method extends keyof Commands>(method: Method, ...params: Commands[Method]['paramsType']): void {
    this.send(method, ...params).catch(() => {})
  }

  on<Name extends keyof Events>(name: Name, listener: (event: Events[Name][0]) => void): this {
    this.#emitter.on(name, listener)
    return this
  }

  emit(name: string, params: unknown): void {
    this.#emitter.emit(name, params)
  }
}

/** Speaks the protocol over the two pipes of a Chromium started with `--remote-debugging-pipe`. */
export class DevToolsConnection {
  readonly browser = new DevToolsSession(this)
  readonly #output: Writable
  readonly #answers = new Map<number, Answer>()
  readonly #sessions = new Map<string, DevToolsSession>()
  #lastId = 0
  #closing = false

  constructor(output: Writable, input: Readable) {
    this.#output = output
    let parts: Buffer[] = []
    input.on('data', (chunk: Buffer) => {
      let start = 0
      for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0, start)) {
        parts.push(chunk.subarray(start, end))
        start = end + 1
        const text = Buffer.concat(parts).toString()
        parts = []
        this.#receive(JSON.parse(text) as Message)
      }
      if (start < chunk.length) parts.push(chunk.subarray(start))
    })
    // The process ends with its browser, which needs no report of its own.
    output.on('error', () => {})
  }

  /** From here on nothing is answered: what the process still asks while it ends must not fail. */
  closeBrowser(): void {
    this.browser.tell('Browser.close')
    this.#closing = true
  }

  session(id: Protocol.Target.SessionID): DevToolsSession {
    const session = new DevToolsSession(this, id)
    this.#sessions.set(id, session)
    return session
  }

  send<Result>(method: string, params: unknown, sessionId?: string): Promise<Result> {
    const id = ++this.#lastId
    this.#output.write(`${JSON.stringify({ id, method, params, sessionId })}\0`)
    return new Promise<Result>((resolve, reject) => this.#answers.set(id, { resolve, reject, method }))
  }

  #receive({ id, sessionId, method, params, result, error }: Message): void {
    if (id !== undefined && this.#closing) return
    if (id !== undefined) {
      const answer = this.#answers.get(id)
      this.#answers.delete(id)
      if (error) answer?.reject(new Error(`${answer.method}: ${error.message}`))
      else answer?.resolve(result as never)
    } else if (method) {
      const session = sessionId === undefined ? this.browser : this.#sessions.get(sessionId)
      session?.emit(method, params)
    }
  }
}
