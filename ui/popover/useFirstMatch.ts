import { useCallback } from 'react'

/**
 * The `ref` of the entry that a search for `text` has found first: highlights it, whatever stands before it, when the
 * list opens and for each new text. An empty text highlights nothing.
 */
export function useFirstMatch(text: string) {
  return useCallback(
    (entry: HTMLElement | null) => {
      if (!entry || !text) return undefined
      // The headless lists let nobody set their highlight, but it follows the pointer. They first set their own.
      const frame = requestAnimationFrame(() => entry.dispatchEvent(new MouseEvent('mousemove', { bubbles: true })))
      return () => cancelAnimationFrame(frame)
    },
    [text],
  )
}
