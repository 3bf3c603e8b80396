/*
 * Shows the volume notice in the live view while the recorder captures this very recording in a
 * way that depends on the volume. It follows the recorder's mirrored state, so the strip comes and
 * goes with the capture.
 */
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import type { Desktop } from '~/bridge/index.ts'
import { spacing } from '~/ui/tokens.stylex'
import { useMirroredState } from '../../core/desktop/mirroredState.ts'
import { VolumeNotice } from '../panels/VolumeNotice.tsx'

interface LiveViewVolumeNoticeProps {
  recorder: Desktop['recorder']
  recording: Recording
}

export function LiveViewVolumeNotice({ recorder, recording }: LiveViewVolumeNoticeProps) {
  const capture = useMirroredState(recorder)?.capture
  // Undefined before the state arrives, which React renders as nothing, like false.
  const isDependent =
    capture?.status === 'recording' && capture.recording.id === recording.id && capture.captureInfo.volumeDependent
  return (
    isDependent && (
      <div {...stylex.props(styles.strip)}>
        <VolumeNotice />
      </div>
    )
  )
}

const styles = stylex.create({ strip: { flexShrink: 0, padding: spacing.md } })
