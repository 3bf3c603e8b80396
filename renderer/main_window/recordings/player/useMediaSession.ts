/*
 * Connects one media element with the browser's media session in both directions. followMedia
 * reports the element's state and position to the session, and offerActions lets the session's
 * commands act on the element. Both return a function that undoes them, which the effect calls
 * when the element, the texts or the steps change and on unmount. The commands change just the
 * element; its events then carry the result back to the session.
 */
import { useEffect } from 'react'

export interface MediaSessionInfo {
  title: string
  artist: string
  album?: string
  /** The address of a picture. */
  artwork?: string
}

export interface MediaSessionSteps {
  /** Where the system names none. */
  seekBackwardSeconds?: number
  seekForwardSeconds?: number
}

const DEFAULT_STEP_SECONDS = 10

/** Lets the system's media keys and its now-playing panel play one media element. */
export function useMediaSession(
  element: HTMLMediaElement | null,
  { title, artist, album, artwork }: MediaSessionInfo,
  { seekBackwardSeconds = DEFAULT_STEP_SECONDS, seekForwardSeconds = DEFAULT_STEP_SECONDS }: MediaSessionSteps = {},
): void {
  useEffect(() => {
    // Without an element or the browser's support nothing is set, so there is nothing to undo
    // either.
    if (!element || !('mediaSession' in navigator) || typeof MediaMetadata === 'undefined') return
    const session = navigator.mediaSession
    // The effect depends on the single fields, not on the objects, so a caller may pass new
    // objects on each render without setting up the session again. This object also serves as a
    // mark of ownership in the cleanup.
    const metadata = new MediaMetadata({ title, artist, album, artwork: artwork ? [{ src: artwork }] : [] })
    session.metadata = metadata
    const stopFollowing = followMedia(session, element)
    const dropActions = offerActions(session, element, { seekBackwardSeconds, seekForwardSeconds })
    return () => {
      stopFollowing()
      dropActions()
      // Another player may have taken the session over.
      if (session.metadata !== metadata) return
      session.metadata = null
      session.playbackState = 'none'
      session.setPositionState?.()
    }
  }, [element, title, artist, album, artwork, seekBackwardSeconds, seekForwardSeconds])
}

function followMedia(session: MediaSession, element: HTMLMediaElement): () => void {
  const events = new AbortController()
  const on = (types: string[], handler: () => void) => {
    for (const type of types) element.addEventListener(type, handler, { signal: events.signal })
  }
  const showPosition = () => {
    const { duration, playbackRate, currentTime } = element
    // setPositionState throws on a position outside the duration. An unknown or endless length is
    // left out, and the position is clamped: 10.02 of 10 is reported as 10.
    if (!session.setPositionState || !Number.isFinite(duration) || duration <= 0) return
    session.setPositionState({ duration, playbackRate, position: Math.min(Math.max(currentTime, 0), duration) })
  }
  // The element may be playing already when it is followed, and its play event won't come again.
  session.playbackState = element.paused ? 'paused' : 'playing'
  showPosition()
  on(['play'], () => (session.playbackState = 'playing'))
  on(['pause'], () => (session.playbackState = 'paused'))
  // At the end the browser fires pause before ended, so 'none' is what remains.
  on(['ended'], () => (session.playbackState = 'none'))
  on(['timeupdate', 'durationchange', 'ratechange'], showPosition)
  return () => events.abort()
}

function offerActions(
  session: MediaSession,
  element: HTMLMediaElement,
  { seekBackwardSeconds, seekForwardSeconds }: Required<MediaSessionSteps>,
): () => void {
  // An offset named by the system wins over the steps given here. Back 5 from 3 stops at 0;
  // forward 15 from 58 of 60 stops at 60. With no finite duration there is no upper limit.
  const actions: Partial<Record<MediaSessionAction, MediaSessionActionHandler>> = {
    play: () => void element.play().catch(() => undefined),
    pause: () => element.pause(),
    seekbackward: ({ seekOffset }) => {
      element.currentTime = Math.max(0, element.currentTime - (seekOffset ?? seekBackwardSeconds))
    },
    seekforward: ({ seekOffset }) => {
      const target = element.currentTime + (seekOffset ?? seekForwardSeconds)
      element.currentTime = Number.isFinite(element.duration) ? Math.min(element.duration, target) : target
    },
    seekto: ({ seekTime }) => {
      if (seekTime !== undefined) element.currentTime = seekTime
    },
  }
  // The same names serve for setting and clearing, so an action added above is also taken back.
  const names = Object.keys(actions) as MediaSessionAction[]
  for (const name of names) setAction(session, name, actions[name]!)
  return () => names.forEach((name) => setAction(session, name, null))
}

function setAction(session: MediaSession, name: MediaSessionAction, handler: MediaSessionActionHandler | null): void {
  try {
    session.setActionHandler(name, handler)
  } catch (error) {
    // Not every system has every action.
    if (!(error instanceof DOMException && error.name === 'NotSupportedError')) throw error
  }
}
