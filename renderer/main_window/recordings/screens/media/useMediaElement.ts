import { useEffect, useRef, type RefObject } from 'react'
import { loadMedia } from '../../player/RecordingPlayer.ts'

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
    const goesOn = playedFrom.current === startTime
    playedFrom.current = startTime
    if (!goesOn) element.autoplay = true
    // One that never loaded is paused by itself.
    else if (element.readyState >= HTMLMediaElement.HAVE_METADATA) element.autoplay = !element.paused
    loadMedia(element, source, goesOn ? element.currentTime : startTime)
  }, [source, startTime])

  return media
}
