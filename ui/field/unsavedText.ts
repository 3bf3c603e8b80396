import { createContext, use, useEffect, useEffectEvent } from 'react'

/**
 * Told while a text is unsaved; the function that it gives is called once it no longer is. The page's bootstrap keeps
 * ready what a request needs that is sent while the page goes.
 */
export const UnsavedTextContext = createContext<() => () => void>(() => () => undefined)

export function useUnsavedText(isUnsaved: boolean): void {
  const hold = use(UnsavedTextContext)
  useEffect(() => (isUnsaved ? hold() : undefined), [isUnsaved, hold])
}

const SAVE_EVENT = 'save-texts'

/** Has everything saved that is being written in the window, as if it were hidden. */
export const saveTexts = () => void window.dispatchEvent(new Event(SAVE_EVENT))

/** Calls `save` when the window is hidden, closed or leaves the page; `going` when there is no time for anything else. */
export function useSaveBeforeLeaving(save: (going: boolean) => void): void {
  const onLeave = useEffectEvent(save)
  useEffect(() => {
    const onHide = () => onLeave(true)
    const onSave = () => onLeave(false)
    const onVisibility = () => document.visibilityState === 'hidden' && onLeave(false)
    window.addEventListener('pagehide', onHide)
    window.addEventListener(SAVE_EVENT, onSave)
    document.addEventListener('visibilitychange', onVisibility)
    return () => {
      window.removeEventListener('pagehide', onHide)
      window.removeEventListener(SAVE_EVENT, onSave)
      document.removeEventListener('visibilitychange', onVisibility)
    }
  }, [])
}
