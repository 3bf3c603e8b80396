import { createContext, use, useState } from 'react'
import type { TextAuthor } from '~/ui/field/TextSaver.ts'
import { pause } from '~/ui/field/useTextStore.ts'
import { KeyedState, type StateStore } from '../KeyedState.ts'
import {
  clearStates,
  createKey,
  holdKey,
  mergeStates,
  readStates,
  takeKeys,
  writeStates,
  type StoredStates,
} from './storedStates.ts'

const WRITE_AFTER_MS = 500
const NO_TEXTS: readonly string[] = []

/**
 * What a page keeps in memory for its user, also while he is signed out against his will. Nobody else who signs in gets
 * it, or sends it.
 */
export class UserMemory {
  readonly #kept = new Map<string, unknown>()
  /** What the next page has again, however this one ends. */
  #stored: StoredStates = {}
  readonly #key = createKey()
  #end = new Promise<void>(() => {})
  /** The keys of pages that are gone. */
  readonly #left: string[] = []
  #writing: ReturnType<typeof setTimeout> | undefined
  #isLeaving = false
  #isStoring = false
  #userId: string | undefined
  #isPresent = false
  #present = Promise.withResolvers<void>()

  /** Lasts until `end`. To be awaited before anybody is signed in. */
  async open(end: Promise<void>): Promise<void> {
    this.#end = end
    holdKey(this.#key, end)
    // While one develops React calls this twice, and the second time finds the keys taken.
    this.#left.push(...(await takeKeys(end)))
  }

  /** What a small window was closed with. */
  async takeStates(path: string): Promise<StoredStates> {
    const userId = this.#userId
    const keys = userId === undefined ? [] : await takeKeys(this.#end, `${path}#`)
    const states = mergeStates(keys.map((key) => readStates(key, userId!)))
    clearStates(keys)
    return states
  }

  /** To be called before anything is shown to the user. */
  belongTo(userId: string): void {
    if (this.#userId !== userId) {
      this.#kept.clear()
      this.#stored = mergeStates([...this.#left, this.#key].map((key) => readStates(key, userId)))
      clearStates(this.#left)
      this.#left.length = 0
    }
    this.#userId = userId
    this.#isStoring = true
    this.#isPresent = true
    this.#present.resolve()
    this.#write()
  }

  /** Soon, since a long transcript takes longer to write than a letter may. */
  #store(): void {
    if (this.#isLeaving) this.#write()
    else this.#writing ??= setTimeout(() => this.#write(), WRITE_AFTER_MS)
  }

  #write(): void {
    clearTimeout(this.#writing)
    this.#writing = undefined
    if (this.#isStoring) writeStates(this.#key, this.#userId, this.#stored)
  }

  /** Who is signed in next isn't known yet. */
  leave(): void {
    if (this.#isPresent) this.#present = Promise.withResolvers()
    this.#isPresent = false
  }

  /** The page goes. Its fields may still store something. */
  readonly handOver = (): void => {
    this.#isLeaving = true
    this.#write()
  }

  /** Nothing that still comes from the page belongs to the next one. */
  stopStoring(): void {
    this.#isStoring = false
  }

  /** Whoever signs out leaves here only what their documents and notes couldn't save, which has a store of its own. */
  clearStore(): void {
    this.stopStoring()
    clearStates()
  }

  /** By page: what was written in its fields and couldn't be stored. */
  get unsavedTexts(): KeyedState<readonly string[]> {
    return this.keep('fields', (store) => new KeyedState(NO_TEXTS, store))
  }

  readonly getTextAuthor = (): TextAuthor => {
    const author = this.#userId
    const page = window.location.pathname
    return {
      isHere: () => this.#userId === author,
      pause: async (delay) => {
        await pause(delay)
        while (!this.#isPresent) await this.#present.promise
      },
      keep: (text) => {
        const texts = this.unsavedTexts
        if (this.#userId === author) texts.set(page, [...texts.get(page), text])
      },
    }
  }

  /** A value that is made with the store is kept there, too. */
  keep<Value>(name: string, create: (store?: StateStore) => Value): Value {
    if (!this.#kept.has(name)) this.#kept.set(name, create(this.#createStore(name)))
    return this.#kept.get(name) as Value
  }

  #createStore(name: string): StateStore {
    const stored = this.#stored
    const states = (stored[name] ??= {})
    return {
      read: () => Object.entries(states).map(([key, { state }]) => [key, state]),
      write: (key, state) => {
        if (state === undefined) delete states[key]
        else states[key] = { state, at: Date.now() }
        // An editor may go only after somebody else has signed in.
        if (stored === this.#stored) this.#store()
      },
    }
  }
}

export const UserMemoryContext = createContext<UserMemory | null>(null)

/** The value of that name, made when there is none yet. Without name or memory it lives as long as the component. */
export function useUserMemory<Value>(name: string | undefined, create: (store?: StateStore) => Value): Value {
  const memory = use(UserMemoryContext)
  const [value] = useState(() => (name === undefined ? create() : (memory?.keep(name, create) ?? create())))
  return value
}
