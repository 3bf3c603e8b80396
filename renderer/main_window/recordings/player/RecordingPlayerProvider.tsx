/*
 * Creates the player for a recording's page and ties its current media element to the system's
 * media session.
 */
import { useState, useSyncExternalStore, type ReactNode } from 'react'
import type { Recording } from '~/api/index.ts'
import { RecordingPlayer } from './RecordingPlayer.ts'
import { RecordingPlayerContext } from './useRecordingPlayer.ts'
import { useMediaSession } from './useMediaSession.ts'

export const RECORDING_SEEK_BACK_SECONDS = 5
export const RECORDING_SEEK_FORWARD_SECONDS = 15

export interface RecordingPlayerProviderProps {
  recording: Pick<Recording, 'title' | 'workspace' | 'thumbnail_url'>
  children: ReactNode
}

/** Lends one player to the page of a recording, and shows the recording in the system's media controls. */
export function RecordingPlayerProvider({ recording, children }: RecordingPlayerProviderProps) {
  // The initializer runs once per mount, so the context value stays the same object across
  // renders.
  const [player] = useState(() => new RecordingPlayer())
  // The snapshot is the element itself, so time updates don't render the provider again; a newly
  // registered element does.
  const element = useSyncExternalStore(player.subscribe, () => player.element)
  useMediaSession(
    element,
    { title: recording.title, artist: recording.workspace.name, artwork: recording.thumbnail_url ?? undefined },
    { seekBackwardSeconds: RECORDING_SEEK_BACK_SECONDS, seekForwardSeconds: RECORDING_SEEK_FORWARD_SECONDS },
  )
  return <RecordingPlayerContext value={player}>{children}</RecordingPlayerContext>
}
