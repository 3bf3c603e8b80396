/*
 * Shows the playback position on a slider and turns a finished drag into one seek.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { MediaSlider } from '../MediaSlider.tsx'
import type { RecordingPlayerState } from './RecordingPlayer.ts'

/** Moves the playback once it is let go, not before. */
export function PlayerSeekSlider({ player: { currentTime, duration, seek } }: { player: RecordingPlayerState }) {
  const { t } = useLingui()
  // While set, it stands in for the player's currentTime, so the running playback can't pull the
  // thumb from under the pointer.
  const [dragged, setDragged] = useState<number | null>(null)
  return (
    <MediaSlider
      aria-label={t`Seek`}
      min={0}
      max={duration || 1}
      step={1}
      value={dragged ?? Math.min(currentTime, duration)}
      disabled={duration === 0}
      onValueChange={setDragged}
      onValueCommitted={(seconds) => {
        setDragged(null)
        seek(seconds)
      }}
    />
  )
}
