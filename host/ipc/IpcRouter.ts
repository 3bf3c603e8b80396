import { ipcMain, type BrowserWindow, type IpcMainEvent, type IpcMainInvokeEvent } from 'electron'
import type {
  FileRequestChannel,
  ListenerChannel,
  MessageChannel,
  RequestChannel,
  SingleListenerChannel,
  ValueChannel,
} from '~/bridge/channel.ts'
import type { IpcResult } from '~/bridge/errors.ts'
import { serializeError } from '../serializeError.ts'

/** Names the page that asked: `BrowserWindow.fromWebContents(context.sender)` is its window. */
export type IpcContext = IpcMainInvokeEvent

interface Senders {
  /** Whether a message comes from the top frame of one of the application's own pages. */
  isAppSender(context: Pick<IpcMainEvent, 'senderFrame'>): boolean
}

export type PayloadArgument<Payload> = [Payload] extends [void] ? [] : [payload: Payload]

type Answered<Answer> = Answer | Promise<Answer>
type AnyHandler = (context: IpcContext, ...args: unknown[]) => unknown
type RequestHandler<Channel> =
  Channel extends RequestChannel<infer Arguments, infer Answer>
    ? (context: IpcContext, ...args: Arguments) => Answered<Answer>
    : Channel extends FileRequestChannel<infer Answer>
      ? (context: IpcContext, path: string) => Answered<Answer>
      : never

/** Every channel that the pages can reach is registered here, and answers no one else. */
export class IpcRouter {
  readonly #senders: Senders

  constructor(senders: Senders) {
    this.#senders = senders
  }

  handle<Channel extends RequestChannel | FileRequestChannel>(
    channel: Channel,
    handler: RequestHandler<Channel>,
  ): void {
    // Answered with a record, since an exception would reach the page as its message alone.
    ipcMain.handle(channel.name, async (context, ...args): Promise<IpcResult> => {
      try {
        this.#checkSender(context)
        return ok(await (handler as AnyHandler)(context, ...args))
      } catch (error) {
        return { type: 'error', error: serializeError(error) }
      }
    })
  }

  handleSync<Value>(channel: ValueChannel<Value>, handler: () => NoInfer<Value>): void {
    ipcMain.on(channel.name, (context) => {
      try {
        this.#checkSender(context)
        context.returnValue = ok(handler())
      } catch (error) {
        context.returnValue = { type: 'error', error: serializeError(error) } satisfies IpcResult
      }
    })
  }

  on<Arguments extends unknown[]>(channel: MessageChannel<Arguments>, listener: (...args: Arguments) => void): void {
    ipcMain.on(channel.name, (context, ...args) => {
      if (this.#senders.isAppSender(context)) listener(...(args as Arguments))
    })
  }

  #checkSender(context: Pick<IpcMainEvent, 'senderFrame'>): void {
    if (!this.#senders.isAppSender(context)) throw new Error('Rejected IPC from outside the app.')
  }
}

const ok = (value: unknown): IpcResult => (value === undefined ? { type: 'ok' } : { type: 'ok', value })

/** Sends to the page of one window. `broadcast` of the window manager sends to all. */
export function sendToWindow<Payload>(
  window: BrowserWindow | null | undefined,
  channel: ListenerChannel<Payload> | SingleListenerChannel<Payload>,
  ...payload: PayloadArgument<NoInfer<Payload>>
): void {
  if (window && !window.isDestroyed()) window.webContents.send(channel.name, ...payload)
}
