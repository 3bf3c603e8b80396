import { useLayoutEffect, useState } from 'react'

/** How far from view something begins to be drawn or read, in px. */
const NEAR = 400

/** Whether any of an element is in view or will soon be. A page may have many, below and beside each other. */
export function useIsNear(element: HTMLElement | null): boolean {
  const [isNear, setNear] = useState(false)
  useLayoutEffect(() => {
    if (!element) return
    // The observer's first answer comes after the element has been shown without what belongs in it.
    const lookAtOnce = () => {
      const { top, bottom, left, right } = element.getBoundingClientRect()
      setNear(bottom > -NEAR && top < innerHeight + NEAR && right > -NEAR && left < innerWidth + NEAR)
    }
    lookAtOnce()
    const margin = `${NEAR}px`
    const observer = new IntersectionObserver((entries) => setNear(entries.at(-1)!.isIntersecting), {
      rootMargin: margin,
      scrollMargin: margin,
    })
    observer.observe(element)
    return () => observer.disconnect()
  }, [element])
  return isNear
}
