/*
 * Shows a floating card at the bottom of the window for one recording at a time: an interrupted
 * capture first, otherwise an upload in progress or one that failed. The mirrored recorder state
 * decides what appears, and the buttons call back into the recorder, whose next state then changes
 * the card. Only the dismissal of a failed delivery is kept here. The card is drawn into the
 * document's body and uses CSS anchors to rise above other floating panels that would collide with
 * it.
 */
import { memo, useEffect, useState } from 'react'
import { createPortal } from 'react-dom'
import { useLocation } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import { PlayIcon } from '@phosphor-icons/react/Play'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import type { CaptureInterruption, Desktop, RecorderState } from '~/bridge/index.ts'
import { announce } from '~/ui/announcer/announce.ts'
import { region } from '~/ui/app-layout/regions.ts'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { floatingRoom } from '~/ui/floating/floating.stylex'
import { Row } from '~/ui/layout/Row.tsx'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, layers, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { useRecorder } from '../../core/desktop/contexts.ts'
import { useMirroredState } from '../../core/desktop/mirroredState.ts'
import { recordingPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { captureStatusMessages } from '../../live/captureStatus.ts'
import { recorderErrorMessage } from '../../live/recorderErrorMessage.ts'
import { useInterruptedRecording } from '../../live/useInterruptedRecording.ts'
import { LiveDot } from '../../recordings/LiveDot.tsx'
import { RecordingFailureRow } from '../../recordings/RecordingFailureRow.tsx'

/** Tells of recordings that were cut short, or whose audio is still on its way. */
export function RecorderStatusCard() {
  // The recorder may be absent. Splitting here lets the inner component call its hooks with a
  // recorder that is there.
  const recorder = useRecorder()
  return recorder && <RecorderCard recorder={recorder} />
}

/**
 * Picks the recording to show. Both searches take the first match of the current workspace, so
 * further recordings wait until the one before them is gone or dismissed. The card is keyed by
 * recording id, so moving on to another recording mounts a fresh card instead of carrying over the
 * state of the last one.
 */
function RecorderCard({ recorder }: { recorder: Desktop['recorder'] }) {
  const { t } = useLingui()
  const state = useMirroredState(recorder)
  const { id: workspaceId, url_key } = useWorkspace()
  // Selecting just the pathname spares a render when only the search or the hash changes.
  const path = useLocation({ select: ({ pathname }) => pathname })
  // Ids of failed deliveries the user has closed. They hide the failure only: a delivery that is
  // `saving` again shows up despite being listed. The list lasts as long as this component stays
  // mounted.
  const [dismissed, setDismissed] = useState<readonly Id[]>([])
  // Reduced to a boolean so that the effect below runs when recording starts or stops, and not
  // with every new recorder state.
  const isRecording = state?.capture.status === 'recording'
  useEffect(() => {
    // The bar that shows it is another window.
    if (isRecording) announce(t`Recording in progress`)
  }, [isRecording, t])
  // Has to stay below the hooks, which must run in the same order on every render.
  if (!state) return null

  // The recording's own page tells it by itself.
  const interrupted = state.interrupted.find(
    (each) => each.workspaceId === workspaceId && recordingPath(url_key, each.recordingId) !== path,
  )
  if (interrupted)
    return (
      <Card key={interrupted.recordingId}>
        <InterruptedCaptureCard
          recorder={recorder}
          interrupted={interrupted}
          canResume={state.capture.status === 'idle'}
        />
      </Card>
    )

  // Reached only when no interruption is to be shown. The dismissed list is asked only for
  // deliveries that aren't `saving`, so progress can't be hidden.
  const delivery = state.saving.find(
    ({ recording, status }) =>
      recording.workspace_id === workspaceId && (status === 'saving' || !dismissed.includes(recording.id)),
  )
  if (!delivery) return null
  return (
    <Card key={delivery.recording.id}>
      <Delivery
        delivery={delivery}
        onRetry={() => void recorder.retryDelivery(delivery.recording.id)}
        onDismiss={() => setDismissed([...dismissed, delivery.recording.id])}
      />
    </Card>
  )
}

interface DeliveryProps {
  delivery: RecorderState['saving'][number]
  onRetry: () => void
  onDismiss: () => void
}

/**
 * Turns one delivery into either a failure row with retry and dismiss, or a progress line.
 * Progress is a fraction that is rounded down and capped: 0.426 reads 42 %, and 0.999 and 1 both
 * read 99 %.
 */
function Delivery({ delivery, onRetry, onDismiss }: DeliveryProps) {
  const { t } = useLingui()
  const { title } = delivery.recording
  if (delivery.status === 'failed')
    return (
      <RecordingFailureRow
        name={title}
        error={recorderErrorMessage(t, delivery.error)}
        onRetry={onRetry}
        onDismiss={onDismiss}
      />
    )
  // It goes when the host has delivered all, and never reads 100 %.
  return <Saving title={title} percent={Math.min(99, Math.floor(delivery.progress * 100))} />
}

/**
 * Memoised on the title and the whole percent, so small steps cost nothing: progress going from
 * 0.421 to 0.428 gives 42 both times and skips the render.
 */
const Saving = memo(function Saving({ title, percent }: { title: string; percent: number }) {
  const { t } = useLingui()
  const status = t(captureStatusMessages.saving)
  return (
    <>
      <Row align="center" gap="md">
        <Spinner aria-hidden />
        <Text variant="label2" color="textSecondary" truncate>
          {title}
        </Text>
      </Row>
      {/* Reading out every step would never let the user listen to anything else. */}
      <Text variant="body3" color="textSecondary" aria-live="off">
        {t`${status} ${percent}%`}
      </Text>
    </>
  )
})

interface InterruptedCaptureCardProps {
  recorder: Desktop['recorder']
  interrupted: CaptureInterruption
  /**
   * True only while nothing is being captured. It holds back Resume alone; End and Dismiss don't
   * depend on it.
   */
  canResume: boolean
}

/**
 * Offers to resume, end or dismiss a capture that was cut short. The hook runs the three actions
 * and reports which one is under way through `status`.
 */
function InterruptedCaptureCard({ recorder, interrupted, canResume }: InterruptedCaptureCardProps) {
  const { t } = useLingui()
  const { url_key } = useWorkspace()
  const { status, resume, end, dismiss } = useInterruptedRecording(recorder, interrupted)
  // While one action runs, both buttons are disabled and only the one concerned shows its loading
  // state, so ending and resuming can't be started on top of each other.
  const isIdle = status === 'idle'
  const message = t(captureStatusMessages.interrupted)
  // What a live region already holds when it is added isn't read out.
  useEffect(() => announce(message), [message])
  return (
    <>
      <Row align="center" gap="md">
        <LiveDot paused />
        <Text
          as={AppLink}
          href={recordingPath(url_key, interrupted.recordingId)}
          variant="label2"
          color="textPrimary"
          truncate
          style={styles.title}
        >
          {interrupted.title}
        </Text>
        <IconButton Icon={XIcon} size="xs" label={t`Dismiss`} onClick={() => void dismiss()} />
      </Row>
      <Text variant="body3" color="textSecondary">
        {message}
      </Text>
      <Row justify="end" gap="sm">
        <Button variant="outline" size="sm" loading={status === 'ending'} disabled={!isIdle} onClick={() => void end()}>
          {t`End`}
        </Button>
        <Button
          size="sm"
          Icon={PlayIcon}
          loading={status === 'resuming'}
          disabled={!canResume || !isIdle}
          onClick={() => void resume()}
        >
          {t`Resume`}
        </Button>
      </Row>
    </>
  )
}

/** Over the page and the floating chat, which would both cut it off. */
function Card({ children }: { children: React.ReactNode }) {
  const { t } = useLingui()
  // The portal takes the card out of any ancestor that clips its overflow or is itself
  // transformed, which would otherwise change what `position: fixed` refers to.
  return createPortal(
    <section {...region} aria-label={t`Recording`} aria-live="polite" {...stylex.props(styles.card)}>
      {children}
    </section>,
    document.body,
  )
}

/**
 * Never wider than the window less 16px on either side. It is a constant because the overlap sum
 * below needs half of the very same width.
 */
const WIDTH = 'min(480px, 100vw - 32px)'
// The chat's panel and the uploads stand in the window's corner, and are only in the way when they reach under the card:
// the difference is then positive, and large enough to leave the choice to their top.
const reachesIn = (ground: string) => `(anchor-size(${ground} width, 0px) + 16px + ${WIDTH} / 2 - 50vw) * 999`
/**
 * The clamp gives 0 or the panel's top. In a window 1000px wide, the card takes up 240px right of
 * the middle. A panel of 400px gives 400 + 16 + 240 - 500 = 156px, which times 999 exceeds any
 * real height, so the upper bound wins and the card rises to the panel's top. A panel of 200px
 * gives -44px, and the lower bound keeps it at 0.
 */
const panelTop = `clamp(0px, ${reachesIn('--panel-writing-ground')}, anchor(--panel-writing-ground top, 0px))`
/**
 * The same sum for the toasts. The `0px` fallbacks make an anchor that isn't on the page count for
 * nothing, instead of making the whole `bottom` value invalid.
 */
const cornerTop = `clamp(0px, ${reachesIn('--toast-ground')}, anchor(--toast-ground top, 0px))`

/**
 * `bottom` takes the highest of the three obstacles and adds a gap of 16px. Inside `bottom`,
 * `anchor(... top)` measures from the lower edge of the window up to the anchor's top. The card
 * carries an anchor name of its own, so other elements can be placed against it in turn.
 */
const styles = stylex.create({
  card: {
    position: 'fixed',
    anchorName: '--recorder-card',
    bottom: `calc(max(${floatingRoom.page}, ${panelTop}, ${cornerTop}) + 16px)`,
    insetInlineStart: '50%',
    transform: 'translateX(-50%)',
    zIndex: layers.zIndexPanel,
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.sm,
    boxSizing: 'border-box',
    width: WIDTH,
    padding: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.xl,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowLg,
    outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` },
    outlineOffset: -2,
  },
  title: { flexGrow: 1, textDecorationLine: { default: 'none', ':hover': 'underline' } },
})
