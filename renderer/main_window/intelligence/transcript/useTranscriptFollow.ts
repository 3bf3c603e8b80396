import { useEffect, useState, useSyncExternalStore } from 'react'
import { TranscriptFollow } from './TranscriptFollow.ts'

export interface TranscriptFollowOptions {
  /** The element that scrolls, and the list in it, once they are there. */
  viewport: HTMLElement | null
  list: HTMLElement | null
  live: boolean
  /** Somebody edits. */
  paused: boolean
}

/** Follows the player or, in a live transcript, the newest line. */
export function useTranscriptFollow({ viewport, list, live, paused }: TranscriptFollowOptions) {
  const [follow] = useState(() => new TranscriptFollow())
  const enabled = useSyncExternalStore(follow.subscribe, follow.isEnabled)
  useEffect(() => follow.setMode({ live, paused }), [follow, live, paused])
  useEffect(() => (viewport && list ? follow.connect(viewport, list) : undefined), [follow, viewport, list])
  return { follow, enabled }
}
