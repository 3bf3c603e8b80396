type Listener = () => void

interface Source<State> {
  /** Asks the host once, unless the page starts with the state. */
  read?(): Promise<State>
  onChange(listener: (state: State) => void): unknown
  onReadFailure?(error: unknown): void
}

/**
 * What a page knows of a state that the host owns. A change that the host announces wins over the answer to the first
 * question, which may describe an older state.
 */
export class HostState<State, Initial = State> {
  #snapshot: State | Initial
  readonly #listeners = new Set<Listener>()

  constructor(initial: Initial, source: Source<State>) {
    this.#snapshot = initial
    let changed = false
    source.onChange((state) => {
      changed = true
      this.#apply(state)
    })
    source.read?.().then((state) => {
      if (!changed) this.#apply(state)
    }, source.onReadFailure)
  }

  readonly getSnapshot = (): State | Initial => this.#snapshot

  readonly subscribe = (listener: Listener): (() => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  #apply(state: State): void {
    if (Object.is(state, this.#snapshot)) return
    this.#snapshot = state
    for (const listener of this.#listeners) listener()
  }
}
