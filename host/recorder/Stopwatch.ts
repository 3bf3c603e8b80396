/** Runs from its making. What is done to the computer's clock doesn't change it. */
export class Stopwatch {
  #before = 0
  #startedAt: number | undefined = performance.now()

  /** In whole milliseconds. */
  get elapsed(): number {
    const running = this.#startedAt === undefined ? 0 : performance.now() - this.#startedAt
    return Math.round(this.#before + running)
  }

  start(): void {
    this.#startedAt ??= performance.now()
  }

  stop(): void {
    this.#before = this.elapsed
    this.#startedAt = undefined
  }
}
