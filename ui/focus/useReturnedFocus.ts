import { useEffect, useRef } from 'react'

/** For a button whose controls go when they are done with, and the keyboard's place with them: it takes the focus back. */
export function useReturnedFocus<Element extends HTMLElement>(isOpen: boolean) {
  const button = useRef<Element>(null)
  const wasOpen = useRef(isOpen)
  useEffect(() => {
    if (wasOpen.current && !isOpen && document.activeElement === document.body) button.current?.focus()
    wasOpen.current = isOpen
  }, [isOpen])
  return button
}
