type Listener = () => void

/** States by key, outside React: whoever shows one is drawn again only when that one changes. */
export class KeyedState<State> {
  readonly #empty: State
  readonly #states = new Map<string, State>()
  readonly #listeners = new Map<string, Set<Listener>>()
  readonly #listenersToAll = new Set<Listener>()

  constructor(empty: State) {
    this.#empty = empty
  }

  /** The same object as long as nothing has changed. */
  readonly get = (key: string): State => this.#states.get(key) ?? this.#empty

  readonly keys = (): string[] => [...this.#states.keys()]

  /** Nothing to keep is `undefined`. */
  set(key: string, state: State | undefined): void {
    if (state === undefined) this.#states.delete(key)
    else this.#states.set(key, state)
    for (const listener of [...(this.#listeners.get(key) ?? []), ...this.#listenersToAll]) listener()
  }

  readonly subscribeAll = (listener: Listener): (() => void) => {
    this.#listenersToAll.add(listener)
    return () => void this.#listenersToAll.delete(listener)
  }

  readonly subscribe = (key: string, listener: Listener): (() => void) => {
    const listeners = this.#listeners.get(key) ?? new Set()
    this.#listeners.set(key, listeners.add(listener))
    return () => {
      listeners.delete(listener)
      if (listeners.size === 0 && this.#listeners.get(key) === listeners) this.#listeners.delete(key)
    }
  }
}
