import { createContext, use, useState } from 'react'
import { useMayPass } from '../errorText.ts'
import type { ReadStored, SaveText, TextAuthor, TextStore } from './TextSaver.ts'

/** Ends at once when the computer is online again. */
export const pause = (delay: number) =>
  new Promise<unknown>((resolve) => {
    setTimeout(resolve, delay)
    window.addEventListener('online', resolve, { once: true, signal: AbortSignal.timeout(delay) })
  })

const anyone: TextAuthor = {
  isHere: () => true,
  pause,
  keep: () => {},
}

/** Tells who writes in the fields that are drawn now. The page's bootstrap knows who is signed in. */
export const TextAuthorContext = createContext<() => TextAuthor>(() => anyone)

/** Where the text of a field is kept, for its `TextSaver`. */
export function useTextStore(write: SaveText, read: ReadStored | undefined, isLine = false): TextStore {
  const [author] = useState(use(TextAuthorContext))
  return { write, read, isLine, mayPass: useMayPass(), author }
}
