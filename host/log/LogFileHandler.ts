import { appendFile, mkdir, stat, writeFile } from 'node:fs/promises'
import path from 'node:path'
import { pathToFileURL } from 'node:url'
import type { LogHandler } from '~/bridge/logger.ts'
import type { LogFields, LogLevel } from '~/bridge/logs.ts'
import { move } from '../move.ts'
import { readIfPresent } from '../readIfPresent.ts'
import { SerialQueue } from '../SerialQueue.ts'

const SIZE_LIMIT = 5_242_880

/** Writes log records as JSON lines, one at a time, in the order they were made. */
export class LogFileHandler implements LogHandler {
  readonly #path: string
  readonly #previousPath: string
  readonly #writes = new SerialQueue()

  constructor(file: string) {
    this.#path = file
    this.#previousPath = `${file}.old`
    this.#writes.run(() => this.#prepare()).catch(() => {})
  }

  log(level: LogLevel, tag: string, message: string, fields: LogFields): void {
    const line = `${JSON.stringify({ ...fields, timestamp: new Date().toISOString(), level, tag, message })}\n`
    // The file is opened for each record, since another start may set it aside meanwhile.
    this.#writes.run(() => appendFile(this.#path, line)).catch(() => {})
  }

  flush(): Promise<void> {
    return this.#writes.settle()
  }

  async exportLogs(): Promise<string> {
    await this.flush()
    return pathToFileURL(this.#path).href
  }

  /** Writes the previous log and the current one to a file of the user's choice. */
  async saveTo(destination: string): Promise<void> {
    await this.flush()
    const logs = await Promise.all([readIfPresent(this.#previousPath), readIfPresent(this.#path)])
    await writeFile(destination, Buffer.concat(logs.filter((log) => log !== null)))
  }

  async #prepare(): Promise<void> {
    await mkdir(path.dirname(this.#path), { recursive: true })
    const { size } = await stat(this.#path)
    if (size > SIZE_LIMIT) await move(this.#path, this.#previousPath)
  }
}
