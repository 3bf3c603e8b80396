import { useEffect, type RefObject } from 'react'
import type { Desktop } from '~/bridge/index.ts'

/** Keeps the window buttons, which the system draws over the bar's end, in the bar's own colours and height. */
export function useTitleBarOverlay(bar: RefObject<HTMLElement | null>, app: Desktop['app'] | null): void {
  useEffect(() => {
    const element = bar.current
    if (!app || !element) return
    const apply = () => {
      const { backgroundColor, color } = getComputedStyle(element)
      void app.setTitleBarOverlay({ height: element.offsetHeight, color: backgroundColor, symbolColor: color })
    }
    // Its first layout counts as a change of size.
    const size = new ResizeObserver(apply)
    size.observe(element)
    // This changes with the system's scheme and with the user's choice of theme alike.
    const scheme = matchMedia('(prefers-color-scheme: dark)')
    scheme.addEventListener('change', apply)
    return () => {
      size.disconnect()
      scheme.removeEventListener('change', apply)
    }
  }, [bar, app])
}
