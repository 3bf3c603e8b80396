import { createContext, useSyncExternalStore } from 'react'
import { useRequiredContext } from '../../core/useRequiredContext.ts'
import type { RecordingPlayer, RecordingPlayerState } from './RecordingPlayer.ts'

export const RecordingPlayerContext = createContext<RecordingPlayer | null>(null)

const all = (state: RecordingPlayerState) => state

/**
 * The player of the recording's page. Its time changes four times a second: whoever needs less than everything selects
 * it, `useRecordingPlayer(({ seek }) => seek)`, and is drawn again only when that changes.
 */
export function useRecordingPlayer(): RecordingPlayerState
export function useRecordingPlayer<Value>(select: (state: RecordingPlayerState) => Value): Value
export function useRecordingPlayer(select: (state: RecordingPlayerState) => unknown = all) {
  const player = useRequiredContext(RecordingPlayerContext, 'useRecordingPlayer', 'a RecordingPlayerProvider')
  return useSyncExternalStore(player.subscribe, () => select(player.getState()))
}
