/*
 * Picks what the bar of the live view says about a recording. With a recorder, `CaptureStatus`
 * follows its mirrored state and shows, in this order, the saving of this recording, the controls
 * of its running capture, or the plain badge. Without one, `LiveBadge` goes by the recording's own
 * `is_live` flag. All of them stand on the same floating surface, as a pill or, for a failed
 * saving, as a wider box.
 */
import { useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import type { Desktop, SavingRecording } from '~/bridge/index.ts'
import { Separator } from '~/ui/layout/Separator.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { useMirroredState } from '../../core/desktop/mirroredState.ts'
import { LevelWaveform } from '../../recordings/LevelWaveform.tsx'
import { LiveDot } from '../../recordings/LiveDot.tsx'
import { RecordingFailureRow } from '../../recordings/RecordingFailureRow.tsx'
import { CaptureControls } from '../capture/CaptureControls.tsx'
import { CaptureSourcePicker } from '../capture/CaptureSourcePicker.tsx'
import { RecordingTimer } from '../capture/RecordingTimer.tsx'
import { captureStatusMessages } from '../captureStatus.ts'
import { recorderErrorMessage } from '../recorderErrorMessage.ts'
import { OpenRecordingButton } from './returnToApp.tsx'

interface LiveCaptureStatusBarProps {
  /**
   * Null where there is no recorder to drive; the badge is then all that is shown.
   */
  recorder: Desktop['recorder'] | null
  recording: Recording
}

/** Drives the capture when this computer records the meeting, and says that it runs when another one does. */
export const LiveCaptureStatusBar = ({ recorder, recording }: LiveCaptureStatusBarProps) =>
  recorder ? <CaptureStatus recorder={recorder} recording={recording} /> : <LiveBadge recording={recording} />

function CaptureStatus({ recorder, recording }: { recorder: Desktop['recorder']; recording: Recording }) {
  const state = useMirroredState(recorder)
  // Looked up before the live check, because a recording can still be saving when its capture is
  // over. The list is searched by id, as it may hold other recordings too.
  const saving = state?.saving.find((entry) => entry.recording.id === recording.id)
  if (saving) return <SavingStatus recorder={recorder} recording={recording} saving={saving} />
  const capture = state?.capture
  // The recorder may be idle or busy with another meeting, so the ids have to match before any
  // controls appear: they would otherwise act on the wrong capture. A state that hasn't arrived
  // yet also ends here, with the badge.
  if (!recording.is_live || capture?.status !== 'recording' || capture.recording.id !== recording.id)
    return <LiveBadge recording={recording} />
  const paused = capture.clock.type === 'paused'
  return (
    <Pill>
      <CaptureSourcePicker recorder={recorder} capture={capture} compact={false} side="top" />
      <Separator orientation="vertical" style={styles.separator} />
      <LiveDot paused={paused} />
      <div {...stylex.props(styles.level)}>
        <LevelWaveform subscribeLevel={recorder.onLevel} paused={paused} />
      </div>
      <RecordingTimer capture={capture} />
      <Separator orientation="vertical" style={styles.separator} />
      <CaptureControls recorder={recorder} capture={capture} />
    </Pill>
  )
}

interface SavingStatusProps {
  recorder: Desktop['recorder']
  recording: Recording
  saving: SavingRecording
}

function SavingStatus({ recorder, recording, saving }: SavingStatusProps) {
  // Both hooks run before the branch on the status, which can change while this stays mounted;
  // React needs the same hooks in each render.
  const { t, i18n } = useLingui()
  // Hides the row in this component only. The recorder isn't told, and the failure shows again
  // once the component is mounted anew.
  const [dismissed, setDismissed] = useState(false)
  if (saving.status === 'failed') {
    return dismissed ? null : (
      <div {...stylex.props(styles.floating, styles.failure)}>
        <RecordingFailureRow
          name={recording.title}
          error={recorderErrorMessage(t, saving.error)}
          onRetry={() => void recorder.retryDelivery(recording.id)}
          onDismiss={() => setDismissed(true)}
        />
      </div>
    )
  }
  // Progress is a fraction: the percent style multiplies by 100 and rounds to whole numbers, so
  // 0.426 reads 43% in English, with digits and sign as the locale writes them.
  const progress = new Intl.NumberFormat(i18n.locale, { style: 'percent' }).format(saving.progress)
  return (
    <Pill>
      <Text variant="label2">{t(captureStatusMessages.saving)}</Text>
      <Text variant="body2" color="textSecondary">
        {progress}
      </Text>
    </Pill>
  )
}

/** The view stays when the meeting has ended, for who has written in it. */
function LiveBadge({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { is_live } = recording
  return (
    <Pill>
      {is_live && <LiveDot />}
      <Text variant="label2">{is_live ? t`Live` : t`Recording ended`}</Text>
      {!is_live && <OpenRecordingButton recording={recording} size="sm" />}
    </Pill>
  )
}

const Pill = ({ children }: { children: ReactNode }) => (
  <div {...stylex.props(styles.floating, styles.pill)}>{children}</div>
)

/**
 * `floating` is the surface the pill and the failure box share. The box is 480 wide but leaves
 * 32px of the window free: in a window of 400px it gets 368px.
 */
const styles = stylex.create({
  floating: {
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowLg,
  },
  pill: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 44,
    paddingInline: spacing.lg,
    borderRadius: radii.full,
  },
  failure: { width: 480, maxWidth: 'calc(100vw - 32px)', padding: spacing.md, borderRadius: radii.lg },
  separator: { alignSelf: 'center', height: 20 },
  level: { width: 72, height: 24 },
})
