import type { LogFields, LogLevel } from './logs.ts'

/** Takes finished records: a file in the host, the bridge in a page. */
export interface LogHandler {
  log(level: LogLevel, tag: string, message: string, fields: LogFields): void
  flush?(): Promise<void>
  /** The `file:` URL of the log. */
  exportLogs?(): Promise<string>
}

export interface LogOptions {
  /** Prints each record to the console too. */
  dev: boolean
  /** Leaves a trace for the crash reporter, which differs between host and pages. */
  addBreadcrumb?(breadcrumb: { category: string; level: 'info'; message: string; data: LogFields }): void
}

const TEXT_LIMIT = 512
/** In lower case and without underscores. */
const PRIVATE_KEYS = new Set([
  'authorization',
  'cookie',
  'password',
  'token',
  'accesstoken',
  'refreshtoken',
  'secret',
  'email',
  'name',
  'title',
  'filename',
  'filepath',
  'url',
  'headers',
  'body',
  'text',
  'prompt',
  'transcript',
])
/** The record sets these itself. */
const RECORD_KEYS = new Set(['timestamp', 'level', 'tag', 'message'])

const isPrivate = (key: string) => PRIVATE_KEYS.has(key.replaceAll('_', '').toLowerCase())

/** Takes addresses, e-mail addresses and tokens out of a text and cuts it short. */
export function redactLogText(text: string): string {
  let clean = text
  if (clean.includes('://')) clean = clean.replace(/https?:\/\/\S*/gi, '[url]')
  // The look-behind keeps a long run without an `@` from being scanned once per character.
  if (clean.includes('@')) clean = clean.replace(/(?<![^\s@])[^\s@]+@(?=[^\s@]+\.[^\s@])[^\s@]+/g, '[email]')
  if (/\bbearer\s/i.test(clean)) clean = clean.replace(/\bbearer\s+\S+/gi, 'Bearer [redacted]')
  if (clean.includes('eyJ')) clean = clean.replace(/eyJ[\w-]*\.[\w-]+\.[\w-]+/g, '[token]')
  return clean.slice(0, TEXT_LIMIT)
}

function redactEntry(key: string, value: unknown): unknown {
  if (isPrivate(key)) return undefined
  if (typeof value === 'string') return redactLogText(value)
  return value instanceof Error ? errorLogFields(value) : value
}

function redactValue(value: unknown): unknown {
  try {
    const text = JSON.stringify(value, redactEntry)
    return text === undefined ? undefined : JSON.parse(text)
  } catch {
    // It refers to itself, or holds something that JSON can't. Logging never fails its caller.
    return '[unreadable]'
  }
}

/** Drops what may be private, at any depth, and every field without a value. */
export function redactLogFields(fields: LogFields): LogFields {
  return Object.fromEntries(
    Object.entries(fields)
      .filter(([key]) => !isPrivate(key) && !RECORD_KEYS.has(key))
      .map(([key, value]) => [key, redactValue(value)])
      .filter(([, value]) => value !== undefined),
  )
}

export function errorLogFields(error: unknown): LogFields {
  if (typeof error !== 'object' || error === null) return { error_message: String(error) }
  const { message, code, business_code, status } = error as Record<string, unknown>
  return {
    ...(error instanceof Error && { error: error.name }),
    ...(typeof message === 'string' && { error_message: message }),
    ...(error instanceof Error && error.stack && { error_stack: error.stack }),
    ...((typeof code === 'string' || typeof code === 'number') && { error_code: code }),
    ...(typeof business_code === 'string' && { business_code }),
    ...(typeof status === 'number' && { http_status: status }),
  }
}

/** The log of one area, which its tag names. Every logger of a process writes to the one handler. */
export class Logger {
  static #handler: LogHandler | undefined
  static #options: LogOptions = { dev: false }

  static setHandler(handler: LogHandler, options: LogOptions): void {
    Logger.#handler = handler
    Logger.#options = options
  }

  /** Completes when every record so far is written. */
  static async flush(): Promise<void> {
    await Logger.#handler?.flush?.()
  }

  static async exportLogs(): Promise<string> {
    if (!Logger.#handler?.exportLogs) throw new Error('Log handler is not configured')
    return Logger.#handler.exportLogs()
  }

  readonly #tag: string

  constructor(tag: string) {
    this.#tag = tag
  }

  info(message: string, fields: LogFields = {}): void {
    const record = this.#write('INFO', message, fields)
    Logger.#options.addBreadcrumb?.({
      category: this.#tag,
      level: 'info',
      message: record.message,
      data: record.fields,
    })
    if (Logger.#options.dev) console.info(`[${this.#tag}] ${record.message}`, record.fields)
  }

  error(error: unknown, message: string, fields: LogFields = {}): void {
    const record = this.#write('ERROR', message, { ...errorLogFields(error), ...fields })
    if (Logger.#options.dev) console.error(`[${this.#tag}] ${record.message}`, record.fields, error)
  }

  #write(level: LogLevel, message: string, fields: LogFields) {
    const record = { message: redactLogText(message), fields: redactLogFields(fields) }
    Logger.#handler?.log(level, this.#tag, record.message, record.fields)
    return record
  }
}
