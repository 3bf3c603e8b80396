/*
 * Picks the card for a meeting prompt by its type and wires the buttons to callbacks from the
 * parent, which decide what happens to the recording and the prompt. Nothing is stored here.
 * Countdowns differ by type: on a resumed recording the end of the time dismisses the card, after
 * an ended meeting the bar follows the prompt's own countdown, and notices have none. Failures are
 * turned into text by a label for the operation and a message for the error.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import { VideoCameraIcon } from '@phosphor-icons/react/VideoCamera'
import { WarningIcon } from '@phosphor-icons/react/Warning'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import * as stylex from '@stylexjs/stylex'
import type { MeetingPrompt, PermissionKind, RecorderNotice } from '~/bridge/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { colors } from '~/ui/tokens.stylex'
import { captureStatusMessages, saveFailedTitle } from '../captureStatus.ts'
import { CountdownBar } from '../CountdownBar.tsx'
import { recorderErrorMessage } from '../recorderErrorMessage.ts'
import { DetectedMeetingCard } from './DetectedMeetingCard.tsx'
import { PromptCard, type PointerHandlers } from './PromptCard.tsx'
import { StopCountdownButton } from './StopCountdownButton.tsx'

/**
 * Length of the bar for both resumed and ended prompts; the ended one is also given the prompt's
 * countdown as its deadline.
 */
const PROMPT_SECONDS = 45

/** What couldn't be saved is named in the title itself. */
const NOTICE_OPERATION_LABELS: Record<'start' | 'capture' | 'save', MessageDescriptor | undefined> = {
  start: msg`Couldn't start recording`,
  capture: captureStatusMessages.interrupted,
  save: undefined,
}

interface MeetingPromptCardProps extends PointerHandlers {
  prompt: MeetingPrompt
  /**
   * Reaches the detected and resumed cards only. The ended card takes its pause from the status of
   * the prompt's countdown.
   */
  paused: boolean
  onStartRecording: () => void
  onEndRecording: () => void
  onOpenPermissionSettings: (permission: PermissionKind) => void
  onDismiss: () => void
}

/**
 * React elements are immutable, so the resumed and ended cards can share this one. It is hidden
 * from screen readers because the label beside it carries the meaning.
 */
const camera = <VideoCameraIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />

export function MeetingPromptCard(props: MeetingPromptCardProps) {
  const { prompt, paused, onStartRecording, onEndRecording, onOpenPermissionSettings, onDismiss, ...pointer } = props
  const { t } = useLingui()
  // Each case narrows the prompt to its own fields. A type without a case would fall out of the
  // switch and give undefined, so a new prompt type needs one here.
  switch (prompt.type) {
    case 'detected':
      return <DetectedMeetingCard {...{ prompt, paused, onStartRecording, onDismiss }} {...pointer} />
    // Doing nothing never ends the recording from here: closing the card and running out of time
    // both call onDismiss, and only the button calls onEndRecording.
    case 'resumed':
      return (
        <PromptCard
          {...pointer}
          leading={camera}
          label={t`Recording resumed`}
          title={prompt.title}
          onDismiss={onDismiss}
          action={
            <Button variant="outline" size="sm" onClick={onEndRecording}>
              {t`End`}
            </Button>
          }
          countdown={<CountdownBar seconds={PROMPT_SECONDS} paused={paused} onEnd={onDismiss} />}
        />
      )
    // The card gets no onDismiss of its own, so the choice lies with the two buttons, and
    // continuing is what calls onDismiss. The bar has no onEnd either and only displays the time;
    // it reads the same countdown as the stop button, which keeps the two in step.
    case 'ended':
      return (
        <PromptCard
          {...pointer}
          leading={camera}
          label={t`Meeting ended`}
          title={prompt.title}
          description={t`Tavrin will automatically stop recording and start processing the audio.`}
          action={
            <>
              <StopCountdownButton countdown={prompt.countdown} onStop={onEndRecording} />
              <Button variant="ghost-primary" size="sm" onClick={onDismiss}>
                {t`Continue recording`}
              </Button>
            </>
          }
          countdown={
            <CountdownBar
              seconds={PROMPT_SECONDS}
              paused={prompt.countdown.status === 'paused'}
              deadline={prompt.countdown}
            />
          }
        />
      )
    case 'notice':
      return <NoticeCard {...{ notice: prompt.notice, onOpenPermissionSettings, onDismiss }} {...pointer} />
  }
}

interface NoticeCardProps
  extends PointerHandlers, Pick<MeetingPromptCardProps, 'onOpenPermissionSettings' | 'onDismiss'> {
  notice: RecorderNotice
}

/**
 * The rest props hold onDismiss and the pointer handlers, and both kinds of notice pass them on to
 * the card.
 */
function NoticeCard({ notice, onOpenPermissionSettings, ...card }: NoticeCardProps) {
  const { t } = useLingui()
  // Returning early for this type narrows the notice, so that operation and error can be read
  // below.
  if (notice.type === 'limitReached') {
    return (
      <PromptCard
        {...card}
        leading={<WarningIcon aria-hidden {...stylex.props(iconSizeStyles.md, styles.danger)} />}
        label={t`Recording limit reached`}
        title={notice.title}
        description={t`The recording ended at the length limit.`}
      />
    )
  }
  const { operation, title, error } = notice
  // A failed start shows its label above the recording's title. A failed save has no label, so the
  // title line becomes the sentence that saveFailedTitle builds around the title.
  const label = NOTICE_OPERATION_LABELS[operation]
  // The settings button appears for permission errors only, and hands over the permission
  // concerned so the handler knows which settings to open.
  return (
    <PromptCard
      {...card}
      leading={<WarningCircleIcon aria-hidden weight="fill" {...stylex.props(iconSizeStyles.md, styles.danger)} />}
      label={label && t(label)}
      title={label ? title : t(saveFailedTitle(title))}
      description={recorderErrorMessage(t, error)}
      action={
        error.type === 'permission' && (
          <Button variant="outline" size="sm" onClick={() => onOpenPermissionSettings(error.permission)}>
            {t`Open settings`}
          </Button>
        )
      }
    />
  )
}

const styles = stylex.create({ danger: { color: colors.danger } })
