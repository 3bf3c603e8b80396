import { useLayoutEffect, useRef } from 'react'

/**
 * For a text of several lines: who comes to it by the Tab key goes on at its end, and later where they have left it. The
 * browser begins at the start of a text that the field was made with.
 */
export function useCaretAtEnd() {
  const area = useRef<HTMLTextAreaElement>(null)
  useLayoutEffect(() => {
    const { textLength } = area.current!
    area.current!.setSelectionRange(textLength, textLength)
  }, [])
  return area
}
