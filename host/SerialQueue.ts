/**
 * Runs asynchronous operations one at a time, in the order they were asked for. A failure reaches its own caller and
 * doesn't hold up the operations behind it.
 */
export class SerialQueue {
  #last: Promise<unknown> = Promise.resolve()

  run<Result>(operation: () => Result | Promise<Result>): Promise<Result> {
    const result = this.#last.then(operation)
    this.#last = result.catch(() => {})
    return result
  }

  /** Completes when every operation asked for so far has settled. */
  async settle(): Promise<void> {
    await this.#last
  }
}
