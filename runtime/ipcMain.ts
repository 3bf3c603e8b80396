import { EventEmitter } from 'node:events'
import type Electron from 'electron'
import type { Call } from './wire.ts'

type Handler = Parameters<Electron.IpcMain['handle']>[1]

/** The page that a message comes from, as a handler sees it. */
export interface Sender {
  sender: object
  senderFrame: object
}

export class IpcMain extends EventEmitter implements Pick<Electron.IpcMain, 'handle' | 'removeHandler'> {
  readonly #handlers = new Map<string, Handler>()

  handle(channel: string, handler: Handler): void {
    if (this.#handlers.has(channel)) throw new Error(`Attempted to register a second handler for '${channel}'`)
    this.#handlers.set(channel, handler)
  }

  removeHandler(channel: string): void {
    this.#handlers.delete(channel)
  }

  async answer(from: Sender, { channel, args }: Call): Promise<unknown> {
    const handler = this.#handlers.get(channel)
    if (!handler) throw new Error(`No handler registered for '${channel}'`)
    return handler(from as Electron.IpcMainInvokeEvent, ...args)
  }

  /** The listener answers by setting `returnValue`; a question without an answer gives `null`. */
  answerAtOnce(from: Sender, { channel, args }: Call): unknown {
    const event = { ...from, returnValue: null }
    this.emit(channel, event, ...args)
    return event.returnValue
  }
}

export const ipcMain = new IpcMain()
