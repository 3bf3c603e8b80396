import { useCallback, useState, type RefCallback } from 'react'

/** Whether the element that gets the ref is on screen. */
export function useIsInSight(): [RefCallback<Element>, boolean] {
  const [isInSight, setInSight] = useState(false)
  const ref = useCallback((element: Element) => {
    const observer = new IntersectionObserver((entries) => setInSight(entries.at(-1)!.isIntersecting))
    observer.observe(element)
    return () => observer.disconnect()
  }, [])
  return [ref as RefCallback<Element>, isInSight]
}
