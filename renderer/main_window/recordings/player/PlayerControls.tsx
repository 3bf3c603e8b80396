/*
 * Lays out the seek slider above a row with the time, the buttons that move and pause the
 * playback, and those for speed and fullscreen. Everything shown comes from the player state
 * passed in, and each click calls one of its commands, whose effect returns as a new state. The
 * playback buttons wait for `ready`; the fullscreen button doesn't, as it depends on the container
 * and not on the media.
 */
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { ArrowCounterClockwiseIcon } from '@phosphor-icons/react/ArrowCounterClockwise'
import { CornersInIcon } from '@phosphor-icons/react/CornersIn'
import { CornersOutIcon } from '@phosphor-icons/react/CornersOut'
import { PauseIcon } from '@phosphor-icons/react/Pause'
import { PlayIcon } from '@phosphor-icons/react/Play'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { formatTimestamp } from '../../intelligence/timestamps.ts'
import { PlaybackSpeedMenu } from './PlaybackSpeedMenu.tsx'
import { PlayerSeekSlider } from './PlayerSeekSlider.tsx'
import type { RecordingPlayerState } from './RecordingPlayer.ts'
import { RECORDING_SEEK_BACK_SECONDS, RECORDING_SEEK_FORWARD_SECONDS } from './RecordingPlayerProvider.tsx'

const HOUR = 3600

export function PlayerControls({ player }: { player: RecordingPlayerState }) {
  const { t } = useLingui()
  const { ready, paused, currentTime, duration, isFullscreen, seekBy, togglePlay, toggleFullscreen } = player
  // The total length decides the form of both times, so they match: 3 seconds into an hour reads
  // 0:00:03 / 1:00:00. A duration still unknown is 0 and counts as no hours.
  const hasHours = duration >= HOUR
  // Short names because the translation macro uses them as the placeholders in the labels'
  // messages.
  const [back, forward] = [RECORDING_SEEK_BACK_SECONDS, RECORDING_SEEK_FORWARD_SECONDS]
  return (
    <Column>
      <PlayerSeekSlider player={player} />
      <div {...stylex.props(styles.row)}>
        <Text variant="body3" color="textTertiary" style={styles.time}>
          {`${formatTimestamp(currentTime, hasHours)} / ${formatTimestamp(duration, hasHours)}`}
        </Text>
        <Row align="center" gap="xs">
          <IconButton
            Icon={ArrowCounterClockwiseIcon}
            label={t`Back ${back} seconds`}
            disabled={!ready}
            onClick={() => seekBy(-back)}
          />
          <IconButton
            variant="secondary"
            Icon={paused ? PlayIcon : PauseIcon}
            iconWeight="fill"
            label={paused ? t`Play` : t`Pause`}
            disabled={!ready}
            onClick={togglePlay}
          />
          <IconButton
            Icon={ArrowClockwiseIcon}
            label={t`Forward ${forward} seconds`}
            disabled={!ready}
            onClick={() => seekBy(forward)}
          />
        </Row>
        <Row align="center" justify="end" gap="xs">
          <PlaybackSpeedMenu player={player} />
          <IconButton
            Icon={isFullscreen ? CornersInIcon : CornersOutIcon}
            label={isFullscreen ? t`Exit fullscreen` : t`Fullscreen`}
            onClick={toggleFullscreen}
          />
        </Row>
      </div>
    </Column>
  )
}

/**
 * The equal outer columns keep the middle buttons centred though the sides differ in width. Digits
 * of one width keep the time from shifting as it counts.
 */
const styles = stylex.create({
  row: { display: 'grid', gridTemplateColumns: '1fr auto 1fr', alignItems: 'center' },
  time: { whiteSpace: 'nowrap', fontVariantNumeric: 'tabular-nums' },
})
