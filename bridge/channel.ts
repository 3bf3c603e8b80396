/** The kinds of member that `desktop` has. Each names its channel once; host, bridge script and pages derive from it. */

declare const types: unique symbol

interface Channel<Kind extends string, Types> {
  kind: Kind
  name: string
  [types]?: Types
}

/** Asked by a page, answered later. */
export type RequestChannel<Arguments extends unknown[] = never, Answer = unknown> = Channel<
  'request',
  (...a: Arguments) => Answer
>
/** Asked once, synchronously, while the bridge script runs. */
export type ValueChannel<Value = unknown> = Channel<'value', Value>
/** Sent by a page, never answered. */
export type MessageChannel<Arguments extends unknown[] = never> = Channel<'message', (...a: Arguments) => void>
/** Sent by the host. */
export type ListenerChannel<Payload = unknown> = Channel<'listener', Payload>
/** Sent by the host; one listener at a time, and what arrives before it is kept. */
export type SingleListenerChannel<Payload = unknown> = Channel<'single-listener', Payload>
/** A request whose page-side argument is a file object and whose host-side argument is that file's path. */
export type FileRequestChannel<Answer = unknown> = Channel<'file-request', Answer>

export type AnyChannel =
  | RequestChannel
  | ValueChannel
  | MessageChannel
  | ListenerChannel
  | SingleListenerChannel
  | FileRequestChannel

export const request = <Arguments extends unknown[] = [], Answer = void>(
  name: string,
): RequestChannel<Arguments, Answer> => ({ kind: 'request', name })
export const value = <Value>(name: string): ValueChannel<Value> => ({ kind: 'value', name })
export const message = <Arguments extends unknown[]>(name: string): MessageChannel<Arguments> => ({
  kind: 'message',
  name,
})
export const listener = <Payload = void>(name: string): ListenerChannel<Payload> => ({ kind: 'listener', name })
export const singleListener = <Payload>(name: string): SingleListenerChannel<Payload> => ({
  kind: 'single-listener',
  name,
})
export const fileRequest = <Answer>(name: string): FileRequestChannel<Answer> => ({ kind: 'file-request', name })

type Unsubscribe = () => void

/** What the pages see of a channel. */
export type Member<C> =
  C extends Channel<'request', (...a: infer Arguments) => infer Answer>
    ? (...a: Arguments) => Promise<Answer>
    : C extends Channel<'value', infer Value>
      ? Value
      : C extends Channel<'message', (...a: infer Arguments) => void>
        ? (...a: Arguments) => void
        : C extends Channel<'listener' | 'single-listener', infer Payload>
          ? (listener: (payload: Payload) => void) => Unsubscribe
          : C extends Channel<'file-request', infer Answer>
            ? (file: File) => Promise<Answer>
            : never

export type Group<Channels> = { readonly [Name in keyof Channels]: Member<Channels[Name]> }
