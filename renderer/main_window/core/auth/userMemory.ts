import { createContext, use, useState } from 'react'

/**
 * What a page keeps in memory for its user while he is signed out against his will. Nobody else who signs in gets it.
 */
export class UserMemory {
  readonly #kept = new Map<string, unknown>()
  #userId: string | undefined

  /** To be called before anything is shown to the user. */
  belongTo(userId: string): void {
    if (this.#userId !== userId) this.#kept.clear()
    this.#userId = userId
  }

  keep<Value>(key: string, create: () => Value): Value {
    if (!this.#kept.has(key)) this.#kept.set(key, create())
    return this.#kept.get(key) as Value
  }
}

export const UserMemoryContext = createContext<UserMemory | null>(null)

/** The value of that key, made when there is none yet. Without a memory around it lives as long as the component. */
export function useUserMemory<Value>(key: string, create: () => Value): Value {
  const memory = use(UserMemoryContext)
  const [value] = useState(() => memory?.keep(key, create) ?? create())
  return value
}
