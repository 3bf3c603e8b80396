/*
 * Chooses what to show for a recording that cannot be played yet. Without a recorder on this
 * device there is only the general notice with its way to the live view. With one, its mirrored
 * state is searched for this recording, and failed delivery, saving and interruption are tried in
 * that order before falling back to the same notice. Retry, resume and end go back to the
 * recorder, whose next state then changes the view.
 */
import { useLingui } from '@lingui/react/macro'
import { PlayIcon } from '@phosphor-icons/react/Play'
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import type { CaptureInterruption, Desktop } from '~/bridge/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { StateContent, StateDescription, StateHeader, StateRoot, StateTitle } from '~/ui/state/StateParts.tsx'
import { useDesktopApp, useRecorder } from '../../core/desktop/contexts.ts'
import { useMirroredState } from '../../core/desktop/mirroredState.ts'
import { captureStatusMessages } from '../../live/captureStatus.ts'
import { recorderErrorMessage } from '../../live/recorderErrorMessage.ts'
import { useInterruptedRecording } from '../../live/useInterruptedRecording.ts'
import { LiveDot } from '../LiveDot.tsx'
import { RecordingFailureRow } from '../RecordingFailureRow.tsx'

/** Stands in place of a recording that still takes audio, here or elsewhere. */
export function RecordingLiveState({ recording }: { recording: Recording }) {
  const recorder = useRecorder()
  return recorder ? (
    <RecorderRecordingState recorder={recorder} recording={recording} />
  ) : (
    <RecordingInProgressState recording={recording} />
  )
}

interface RecorderRecordingStateProps {
  recorder: Desktop['recorder']
  recording: Recording
}

function RecorderRecordingState({ recorder, recording }: RecorderRecordingStateProps) {
  const { t } = useLingui()
  // Can be undefined, hence the `?.` below; the recording is then shown as simply in progress.
  const state = useMirroredState(recorder)
  const saving = state?.saving.find((entry) => entry.recording.id === recording.id)
  const interrupted = state?.interrupted.find(({ recordingId }) => recordingId === recording.id)
  // Must come before the plain `saving` test: a failed delivery is an entry in the same list and
  // would otherwise be shown as a spinner.
  if (saving?.status === 'failed') {
    return (
      <StateRoot fill>
        <StateContent style={styles.failure}>
          <RecordingFailureRow
            name={recording.title}
            error={recorderErrorMessage(t, saving.error)}
            onRetry={() => void recorder.retryDelivery(recording.id)}
          />
        </StateContent>
      </StateRoot>
    )
  }
  if (saving) {
    const status = t(captureStatusMessages.saving)
    // Rounded down and held at 99, so that 100% never stands beside a spinner: 0.427 gives 42, and
    // 0.999 and 1 both give 99.
    const percent = Math.min(99, Math.floor(saving.progress * 100))
    return (
      <StateRoot fill role="status">
        <Spinner width={24} height={24} aria-hidden />
        <StateTitle style={styles.progress}>{t`${status} ${percent}%`}</StateTitle>
      </StateRoot>
    )
  }
  if (state && interrupted) {
    // Any capture under way, even one that is only starting, rules out resuming. Ending does not
    // depend on it.
    const canResume = state.capture.status === 'idle'
    return <InterruptedRecordingState recorder={recorder} interrupted={interrupted} canResume={canResume} />
  }
  return <RecordingInProgressState recording={recording} />
}

/**
 * Serves two cases: a device without a recorder, and a recorder whose state lists this recording
 * as neither saving nor interrupted.
 */
function RecordingInProgressState({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const app = useDesktopApp()
  return (
    <StateRoot fill>
      <LiveDot />
      <StateHeader>
        <StateTitle>{t`Recording in progress`}</StateTitle>
      </StateHeader>
      <StateContent>
        <Button onClick={() => void app.openLiveView(recording)}>{t`Open live view`}</Button>
      </StateContent>
    </StateRoot>
  )
}

interface InterruptedRecordingStateProps {
  recorder: Desktop['recorder']
  interrupted: CaptureInterruption
  /** Only one recording can be captured at a time. */
  canResume: boolean
}

function InterruptedRecordingState({ recorder, interrupted, canResume }: InterruptedRecordingStateProps) {
  const { t } = useLingui()
  // `status` keeps the two actions apart: while one runs its own button shows loading and the
  // other is disabled. Resume is exempt from `canResume` while 'resuming', since the capture it
  // starts may leave 'idle' and would otherwise disable the button in the middle of its own
  // action.
  const { status, resume, end } = useInterruptedRecording(recorder, interrupted)
  return (
    <StateRoot fill>
      <LiveDot paused />
      <StateHeader>
        <StateTitle>{t(captureStatusMessages.interrupted)}</StateTitle>
        <StateDescription>{t`Resume to keep recording, or end to save what was captured.`}</StateDescription>
      </StateHeader>
      <StateContent>
        <Row gap="md">
          <Button
            variant="outline"
            loading={status === 'ending'}
            disabled={status === 'resuming'}
            onClick={() => void end()}
          >
            {t`End`}
          </Button>
          <Button
            Icon={PlayIcon}
            loading={status === 'resuming'}
            disabled={status !== 'resuming' && (!canResume || status === 'ending')}
            onClick={() => void resume()}
          >
            {t`Resume`}
          </Button>
        </Row>
      </StateContent>
    </StateRoot>
  )
}

/**
 * `tabular-nums` gives all digits the same width, so the line does not jitter as the percentage
 * climbs.
 */
const styles = stylex.create({
  failure: { width: 420, maxWidth: '100%' },
  progress: { fontVariantNumeric: 'tabular-nums' },
})
