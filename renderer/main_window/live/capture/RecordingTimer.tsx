/*
 * Shows the length of a running capture and renders it anew about once a second, or a notice while
 * the connection is being restored. The time is worked out from the clock at each render and not
 * counted up, so late ticks don't add up to an error.
 */
import { useEffect, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { CaptureClock } from '~/bridge/index.ts'
import { Text } from '~/ui/text/Text.tsx'
import { formatTimestamp } from '../../intelligence/timestamps.ts'
import { captureStatusMessages } from '../captureStatus.ts'
import type { RunningCapture } from './CaptureSourcePicker.tsx'

/**
 * A paused clock carries its own total, so 3,725,000 ms stays 3725 seconds. A running one is
 * compared with the present, and a start that lies ahead gives 0.
 */
const secondsOn = (clock: CaptureClock): number =>
  (clock.type === 'paused' ? clock.elapsedMs : Math.max(0, Date.now() - clock.startedAt)) / 1000

function useElapsedSeconds(clock: CaptureClock): number {
  // The count is never read; changing it just causes a render.
  const [, tick] = useState(0)
  useEffect(() => {
    const timer = setInterval(() => tick((count) => count + 1), 1000)
    return () => clearInterval(timer)
  }, [])
  return secondsOn(clock)
}

/** How long the recording is, or that its line is down. */
export function RecordingTimer({ capture }: { capture: RunningCapture }) {
  const { t } = useLingui()
  const elapsed = useElapsedSeconds(capture.clock)
  return (
    <Text variant="label2" style={styles.timer}>
      {capture.connection === 'reconnecting' ? t(captureStatusMessages.reconnecting) : formatTimestamp(elapsed)}
    </Text>
  )
}

/**
 * Digits of equal width keep the timer from trembling as it counts.
 */
const styles = stylex.create({ timer: { minWidth: 40, fontVariantNumeric: 'tabular-nums' } })
