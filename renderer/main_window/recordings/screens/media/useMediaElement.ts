import { useEffect, useRef, type RefObject } from 'react'

/**
 * For the element that plays an address from `startTime` on. The address is replaced every few hours: the new one goes on
 * where the old one was, as fast, and paused if it was.
 */
export function useMediaElement(source: string | null, startTime: number): RefObject<HTMLVideoElement | null> {
  const media = useRef<HTMLVideoElement>(null)
  const playedFrom = useRef<number>(undefined)

  useEffect(() => {
    const element = media.current
    if (!element || source === null) return
    const { currentTime, playbackRate, paused, readyState } = element
    const goesOn = playedFrom.current === startTime && readyState >= HTMLMediaElement.HAVE_METADATA
    const position = goesOn ? currentTime : startTime
    playedFrom.current = startTime

    const begin = () => {
      if (position > 0) element.currentTime = position
      if (goesOn) element.playbackRate = playbackRate
    }
    element.addEventListener('loadedmetadata', begin, { once: true })
    element.autoplay = !(goesOn && paused)
    element.src = source
    return () => element.removeEventListener('loadedmetadata', begin)
  }, [source, startTime])

  return media
}
