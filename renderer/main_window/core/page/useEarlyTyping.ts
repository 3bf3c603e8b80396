import { useEffectEvent, useLayoutEffect } from 'react'

const FIELD = 'input, textarea, [contenteditable=true]'

const isInDialog = (element: Element | null) => Boolean(element?.closest('[role$=dialog]'))

/**
 * What is typed while a dialog opens, which takes a while when its form has yet to load, stands in its first field. The
 * page under it would take the letters for commands, and a list of tasks change one after the other.
 */
export function useEarlyTyping(open: boolean, onCancel: () => void): void {
  const cancel = useEffectEvent(onCancel)
  useLayoutEffect(() => {
    if (!open) return undefined
    const opening = new AbortController()
    const { signal } = opening
    let text = ''
    const take = (event: KeyboardEvent) => {
      const { key } = event
      if (isInDialog(document.activeElement)) return opening.abort()
      if (event.ctrlKey || event.metaKey || event.altKey) return
      event.preventDefault()
      event.stopImmediatePropagation()
      if (key === 'Escape') cancel()
      else if (key === 'Backspace') text = text.slice(0, -1)
      else if (key.length === 1) text += key
    }
    const passOn = ({ target }: FocusEvent) => {
      if (!isInDialog(target as Element)) return
      opening.abort()
      if (text && (target as Element).matches(FIELD)) document.execCommand('insertText', false, text)
    }
    window.addEventListener('keydown', take, { signal, capture: true })
    document.addEventListener('focusin', passOn, { signal })
    return () => opening.abort()
  }, [open])
}
