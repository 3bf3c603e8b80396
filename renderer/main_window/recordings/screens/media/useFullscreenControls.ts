import { useEffect, useRef, useState } from 'react'

/** How long the controls stay after the last movement of the mouse or press of a key. */
const CONTROLS_HIDE_DELAY_MS = 2500

/**
 * Whether the controls over a picture that fills the screen are in use, and what to call when the mouse moves or a key is
 * pressed.
 */
export function useFullscreenControls(isFullscreen: boolean) {
  const [areInUse, setInUse] = useState(true)
  const timer = useRef<number>(undefined)

  useEffect(() => {
    if (!isFullscreen) return
    timer.current = window.setTimeout(() => setInUse(false), CONTROLS_HIDE_DELAY_MS)
    return () => {
      window.clearTimeout(timer.current)
      setInUse(true)
    }
  }, [isFullscreen])

  const keep = () => {
    if (!isFullscreen) return
    setInUse(true)
    window.clearTimeout(timer.current)
    timer.current = window.setTimeout(() => setInUse(false), CONTROLS_HIDE_DELAY_MS)
  }
  return { areInUse, keep }
}
