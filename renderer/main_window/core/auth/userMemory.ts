import { createContext, use, useState } from 'react'
import type { TextAuthor } from '~/ui/field/TextSaver.ts'

/**
 * What a page keeps in memory for its user, also while he is signed out against his will. Nobody else who signs in gets
 * it, or sends it.
 */
export class UserMemory {
  readonly #kept = new Map<string, unknown>()
  readonly #listeners = new Set<() => void>()
  #unsaved: { page: string; text: string }[] = []
  #userId: string | undefined
  #isPresent = false
  #present = Promise.withResolvers<void>()

  /** To be called before anything is shown to the user. */
  belongTo(userId: string): void {
    if (this.#userId !== userId) {
      this.#kept.clear()
      this.#unsaved = []
    }
    this.#userId = userId
    this.#isPresent = true
    this.#present.resolve()
  }

  /** Who is signed in next isn't known yet. */
  leave(): void {
    if (this.#isPresent) this.#present = Promise.withResolvers()
    this.#isPresent = false
  }

  readonly subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  /** What was written in the fields of a page and couldn't be stored. */
  readonly unsavedTextsOf = (page: string): string[] =>
    this.#unsaved.filter((left) => left.page === page).map(({ text }) => text)

  readonly getTextAuthor = (): TextAuthor => {
    const author = this.#userId
    const page = window.location.pathname
    return {
      isHere: () => this.#userId === author,
      pause: async (delay) => {
        await new Promise((resolve) => setTimeout(resolve, delay))
        while (!this.#isPresent) await this.#present.promise
      },
      keep: (text) => {
        if (this.#userId !== author) return
        this.#unsaved = [...this.#unsaved, { page, text }]
        for (const listener of this.#listeners) listener()
      },
    }
  }

  keep<Value>(key: string, create: () => Value): Value {
    if (!this.#kept.has(key)) this.#kept.set(key, create())
    return this.#kept.get(key) as Value
  }
}

export const UserMemoryContext = createContext<UserMemory | null>(null)

/** The value of that key, made when there is none yet. Without key or memory it lives as long as the component. */
export function useUserMemory<Value>(key: string | undefined, create: () => Value): Value {
  const memory = use(UserMemoryContext)
  const [value] = useState(() => (key === undefined ? create() : (memory?.keep(key, create) ?? create())))
  return value
}
