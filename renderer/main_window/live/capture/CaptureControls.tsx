/*
 * Shows the buttons that steer a running capture and sends each press to the host's recorder.
 * Microphone and pause go through `useHostChoice`, which gets the host's present value and the
 * call that changes it, while retrying and ending call the recorder directly. The row keeps the
 * focus where it was when it is pressed with the mouse.
 */
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { MicrophoneIcon } from '@phosphor-icons/react/Microphone'
import { MicrophoneSlashIcon } from '@phosphor-icons/react/MicrophoneSlash'
import { PauseIcon } from '@phosphor-icons/react/Pause'
import { PlayIcon } from '@phosphor-icons/react/Play'
import { StopIcon } from '@phosphor-icons/react/Stop'
import type { Desktop } from '~/bridge/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Toggle } from '~/ui/toggle/Toggle.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { useHostChoice } from '../../core/desktop/useHostChoice.ts'
import type { RunningCapture } from './CaptureSourcePicker.tsx'

interface CaptureControlsProps {
  recorder: Desktop['recorder']
  capture: RunningCapture
}

export function CaptureControls({ recorder, capture }: CaptureControlsProps) {
  const { t } = useLingui()
  // The connection decides on the retry button, and the recording's id tells the recorder whose
  // delivery to try again.
  const { connection, recording } = capture
  // The toggle below is pressed while the microphone is heard, the opposite of `muted`, so its
  // value is turned around on the way in and out.
  const [muted, setMuted] = useHostChoice(capture.microphoneMuted, (next) => recorder.setMicrophoneMuted(next))
  // The host has no flag for this: the type of the clock tells whether the capture is paused, and
  // two separate calls change it.
  const [isPaused, setPaused] = useHostChoice(capture.clock.type === 'paused', (next) =>
    next ? recorder.pause() : recorder.resume(),
  )
  // Names what a press will do and not the present state. The tooltip and the accessible name
  // share it, so they can't drift apart.
  const microphoneLabel = muted ? t`Unmute microphone` : t`Mute microphone`
  return (
    // Whoever writes notes goes on there: a space would press the button again, and record what was to be left out.
    <Row align="center" gap="xs" onMouseDown={(event) => event.preventDefault()}>
      {connection === 'failed' && (
        <IconButton
          label={t`Retry`}
          Icon={ArrowClockwiseIcon}
          rounded
          onClick={() => void recorder.retryDelivery(recording.id)}
        />
      )}
      <TooltipRoot>
        <TooltipTrigger
          render={
            <Toggle
              size="sm"
              rounded
              Icon={muted ? MicrophoneSlashIcon : MicrophoneIcon}
              aria-label={microphoneLabel}
              pressed={!muted}
              onPressedChange={(pressed) => void setMuted(!pressed)}
            />
          }
        />
        <TooltipPopup>{microphoneLabel}</TooltipPopup>
      </TooltipRoot>
      <IconButton
        label={isPaused ? t`Resume` : t`Pause`}
        Icon={isPaused ? PlayIcon : PauseIcon}
        iconWeight="fill"
        rounded
        onClick={() => void setPaused(!isPaused)}
      />
      <IconButton
        label={t`End`}
        Icon={StopIcon}
        iconWeight="fill"
        variant="destructive"
        rounded
        onClick={() => void recorder.end()}
      />
    </Row>
  )
}
