/**
 * Rejects when the text wasn't accepted. `going` is set when the page goes: the request has to leave in this very moment.
 */
export type SaveText = (text: string, moment?: { going: true }) => Promise<unknown> | unknown

/** How long to wait before each further try, in ms. */
const TRY_AGAIN_AFTER = [2000, 10_000, 60_000]

/**
 * Sends the texts of one field in order, each only when it differs from what is stored by then. Use it through
 * `useSavedText` or `SavedMarkdown`, or directly where a text is saved by a rule of its own.
 */
export class TextSaver {
  #stored: string
  #running: Promise<boolean> | null = null
  #next: string | null = null

  constructor(stored: string) {
    this.#stored = stored
  }

  /** The last text that the field and the service had in common. */
  get stored(): string {
    return this.#stored
  }

  /** Takes over what is stored by now, unless a save of its own is about to change it. */
  rebase(stored: string): void {
    if (!this.#running) this.#stored = stored
  }

  /** Whether a text would still have to be sent. */
  isUnsaved(text: string): boolean {
    return text !== this.#stored || this.#running !== null
  }

  /** True once the text, or a newer one, is accepted; false when it was refused. */
  async save(text: string, send: SaveText): Promise<boolean> {
    this.#next = text
    // Changed back while the change is being sent: what counts is what is stored afterwards.
    while (this.#running) await this.#running
    if (this.#next !== text) return true
    this.#next = null
    if (text === this.#stored) return true
    this.#running = this.#send(text, send)
    return this.#running
  }

  /**
   * For a field that has gone: there a text that another try may save doesn't wait for the user to send it again. Only a
   * `send` that merges may come late, or it would undo what has been written in the field that came back.
   */
  async saveLast(text: string, send: SaveText, mayPass: (error: unknown) => boolean, merges = false): Promise<void> {
    let isRefused = false
    const trySend: SaveText = async (latest) => {
      try {
        await send(latest)
      } catch (error) {
        isRefused = !mayPass(error)
        throw error
      }
    }
    for (const delay of merges ? TRY_AGAIN_AFTER : TRY_AGAIN_AFTER.slice(0, 1)) {
      if ((await this.save(text, trySend)) || isRefused) return
      await new Promise((resolve) => setTimeout(resolve, delay))
    }
    await this.save(text, trySend)
  }

  /** Sends within the same moment, beside a running save: the page is going, and there is no later. */
  saveNow(text: string, send: SaveText): void {
    if (this.isUnsaved(text)) void this.#send(text, (last) => send(last, { going: true }))
  }

  async #send(text: string, send: SaveText): Promise<boolean> {
    try {
      await send(text)
      this.#stored = text
      return true
    } catch {
      return false
    } finally {
      this.#running = null
    }
  }
}
