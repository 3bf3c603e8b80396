import { useCallback, useMemo, useState, useSyncExternalStore } from 'react'
import { useUserMemory } from './auth/userMemory.ts'
import { KeyedState } from './KeyedState.ts'

export interface KeptState<State> {
  state: State
  /** Also after the page was left. */
  change: (update: (state: State) => State) => void
  /** It is as it was at first, here and on return. */
  forget: () => void
}

/**
 * What somebody has begun under that name and key. It waits for whoever leaves the page and comes back; `stored`, also
 * when the page is loaded anew.
 */
export function useKeptState<State>(name: string, key: string, initial: State, stored = false): KeptState<State> {
  const kept = useUserMemory(name, (store) => new KeyedState<State | undefined>(undefined, stored ? store : undefined))
  const [untouched] = useState(initial)
  const { get, subscribe, ...access } = useMemo(() => {
    const get = () => kept.get(key) ?? untouched
    return {
      get,
      subscribe: (listener: () => void) => kept.subscribe(key, listener),
      change: (update: (state: State) => State) => kept.set(key, update(get())),
      forget: () => kept.set(key, undefined),
    }
  }, [kept, key, untouched])
  return { state: useSyncExternalStore(subscribe, get), ...access }
}

/** For a form that holds its values itself. */
export interface KeptForm<Values> {
  /** What an earlier one has left. */
  left: Values | undefined
  /** Nothing to keep is `undefined`. */
  keep: (values: Values | undefined) => void
}

/** The same for a form, which isn't drawn again by it. */
export function useKeptForm<Values>(name: string, key: string): KeptForm<Values> {
  const forms = useUserMemory(name, (store) => new KeyedState<Values | undefined>(undefined, store))
  const [left] = useState(() => forms.get(key))
  return { left, keep: useCallback((values) => forms.set(key, values), [forms, key]) }
}
