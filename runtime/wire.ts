import { parse, stringify } from 'devalue'

interface PlainError {
  name: string
  message: string
  stack: string | undefined
}

const plainError = (value: unknown): PlainError | false =>
  value instanceof Error && { name: value.name, message: value.message, stack: value.stack }

/** What crosses between host and page: all that can be cloned, and nothing else. */
export const encode = (value: unknown): string => stringify(structuredClone(value), { Error: plainError })

export const decode = <Value>(text: string): Value =>
  parse(text, { Error: (error: PlainError) => Object.assign(new Error(error.message), error) }) as Value

export interface Call {
  channel: string
  args: unknown[]
}

/** From a page to the host. */
export type PageMessage =
  | { type: 'ready' }
  | ({ type: 'send' } & Call)
  | ({ type: 'invoke'; id: number } & Call)
  | { type: 'focus' | 'blur' | 'resize' }
  | { type: 'shortcut'; accelerator: string }
  /** A link for another application. */
  | { type: 'outside'; link: string }

/** From the host to a page. */
export type HostMessage =
  | ({ type: 'send' } & Call)
  | { type: 'answer'; id: number; value?: unknown }
  | { type: 'refusal'; id: number; message: string }
  /** Without a display every window would have the focus, so the host says which one has. */
  | { type: 'focused'; focused: boolean }
