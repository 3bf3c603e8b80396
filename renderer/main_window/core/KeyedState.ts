type Listener = () => void

/** Keeps states for when the page is loaded anew. */
export interface StateStore {
  read: () => [key: string, state: unknown][]
  /** Nothing to keep is `undefined`. */
  write: (key: string, state: unknown) => void
}

/** States by key, outside React: whoever shows one is drawn again only when that one changes. */
export class KeyedState<State> {
  readonly #empty: State
  readonly #states = new Map<string, State>()
  readonly #listeners = new Map<string, Set<Listener>>()
  readonly #listenersToAll = new Set<Listener>()
  readonly #store: StateStore | undefined

  constructor(empty: State, store?: StateStore) {
    this.#empty = empty
    this.#store = store
    for (const [key, state] of store?.read() ?? []) this.#states.set(key, state as State)
  }

  /** The same object as long as nothing has changed. */
  readonly get = (key: string): State => this.#states.get(key) ?? this.#empty

  readonly keys = (): string[] => [...this.#states.keys()]

  /** Nothing to keep is `undefined`, or the empty state. */
  set(key: string, state: State | undefined): void {
    if (state === undefined || state === this.#empty) this.#states.delete(key)
    else this.#states.set(key, state)
    this.#store?.write(key, state === this.#empty ? undefined : state)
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
