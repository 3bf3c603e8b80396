import { randomUUID } from 'node:crypto'
import type { DevToolsSession } from './devtools.ts'
import { decode, encode, type Call, type HostMessage, type PageMessage } from './wire.ts'

type FromPage<Message> = Message & { /** The page's address. */ url: string }

interface Receiver {
  told(message: FromPage<PageMessage>): void
  /** The page waits for the answer. */
  asked(call: FromPage<Call>): unknown
}

const channels = new Map<string, PageChannel>()

/** The answer to a page's waiting question; nothing when no page of ours has asked. */
export function answerQuestion(secret: string, question: string): string | undefined {
  return channels.get(secret)?.answer(question)
}

/** Carries messages between the host and the bridge script of one page. */
export class PageChannel {
  /** Known to the page's bridge script alone. */
  readonly secret = `runtime-${randomUUID()}`
  readonly #receiver: Receiver
  #devTools: DevToolsSession | undefined
  /** What waits for the bridge script of the next page to run. */
  #waiting: HostMessage[] | undefined = []
  /** Done when the page's last message has all its arguments. */
  #complete: Promise<unknown> = Promise.resolve()

  constructor(receiver: Receiver) {
    this.#receiver = receiver
    channels.set(this.secret, this)
  }

  connect(devTools: DevToolsSession): void {
    this.#devTools = devTools
    devTools.tell('Runtime.enable')
    devTools.tell('Runtime.addBinding', { name: this.secret })
    devTools.on('Runtime.bindingCalled', ({ name, payload }) => {
      if (name !== this.secret) return
      const message = decode<FromPage<PageMessage>>(payload)
      if (message.type === 'ready') this.#flush()
      this.#tell(message)
    })
  }

  answer = (question: string): string => encode(this.#receiver.asked(decode(question)))

  /** The page is being replaced by another. */
  pause(): void {
    this.#waiting ??= []
  }

  send(message: HostMessage): void {
    if (this.#waiting) this.#waiting.push(message)
    else this.#dispatch(encode(message))?.catch(() => {})
  }

  close = () => void channels.delete(this.secret)

  /** In the order in which the page has spoken, though the browser has to be asked for the paths of files. */
  #tell(message: FromPage<PageMessage>): void {
    const given = 'args' in message ? message.args : []
    const paths = Promise.all(given.map((arg) => this.#withFilePath(arg).catch(() => '')))
    const complete = this.#complete.then(() => paths)
    this.#complete = complete
    void complete.then((args) => this.#receiver.told('args' in message ? { ...message, args } : message))
  }

  /** A bridge script can't know a file's path, so it sends a name for the file; this puts the path in its place. */
  async #withFilePath(arg: unknown): Promise<unknown> {
    if (typeof arg !== 'string' || !arg.startsWith(`${this.secret}:`)) return arg
    const answer = await this.#dispatch({ name: arg })
    const objectId = answer?.result.objectId
    return objectId ? (await this.#devTools!.send('DOM.getFileInfo', { objectId })).path : ''
  }

  #flush(): void {
    const messages = this.#waiting ?? []
    this.#waiting = undefined
    for (const message of messages) this.send(message)
  }

  /** Answers with the file that the page adds to the event, if any. */
  #dispatch(detail: string | { name: string }) {
    const event = `new CustomEvent('${this.secret}', { detail: ${JSON.stringify(detail)} })`
    return this.#devTools?.send('Runtime.evaluate', {
      expression: `(() => { const event = ${event}; dispatchEvent(event); return event.detail.file })()`,
    })
  }
}
