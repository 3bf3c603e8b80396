/** Nothing came for so long that the line must be lost, though nobody has said so. */
export class SilenceError extends Error {
  override readonly name = 'SilenceError'
}

/**
 * Watches the line of one request. A computer that slept, or a network that was left, ends no connection: without this
 * its reader would wait forever. Give `signal` to the request and read its answer through `listen`.
 */
export class SilenceWatch {
  readonly #controller = new AbortController()
  readonly #patience: number
  #timer: ReturnType<typeof setTimeout> | undefined

  /** `patience` is in ms. */
  constructor(patience: number) {
    this.#patience = patience
    this.#wait()
  }

  get signal(): AbortSignal {
    return this.#controller.signal
  }

  listen(stream: ReadableStream<Uint8Array>): ReadableStream<Uint8Array> {
    return stream.pipeThrough(
      new TransformStream<Uint8Array, Uint8Array>({
        transform: (chunk, controller) => {
          this.#wait()
          controller.enqueue(chunk)
        },
      }),
    )
  }

  end(): void {
    clearTimeout(this.#timer)
  }

  #wait(): void {
    this.end()
    this.#timer = setTimeout(() => this.#controller.abort(new SilenceError('The line is silent.')), this.#patience)
  }
}
