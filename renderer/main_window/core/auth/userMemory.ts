import { createContext, use, useState } from 'react'
import type { TextAuthor } from '~/ui/field/TextSaver.ts'

/**
 * What a page keeps in memory for its user while he is signed out against his will. Nobody else who signs in gets it, or
 * sends it.
 */
export class UserMemory {
  readonly #kept = new Map<string, unknown>()
  #userId: string | undefined
  #isPresent = false
  #present = Promise.withResolvers<void>()

  /** To be called before anything is shown to the user. */
  belongTo(userId: string): void {
    if (this.#userId !== userId) this.#kept.clear()
    this.#userId = userId
    this.#isPresent = true
    this.#present.resolve()
  }

  /** Who is signed in next isn't known yet. */
  leave(): void {
    if (this.#isPresent) this.#present = Promise.withResolvers()
    this.#isPresent = false
  }

  readonly getTextAuthor = (): TextAuthor => {
    const author = this.#userId
    return {
      isHere: () => this.#userId === author,
      pause: async (delay) => {
        await new Promise((resolve) => setTimeout(resolve, delay))
        while (!this.#isPresent) await this.#present.promise
      },
    }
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
