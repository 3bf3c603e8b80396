/*
 * Plays the part of a media file between two times, with its own button and slider. The media
 * element is the source of truth: its events set the paused and time state, from which the
 * controls are drawn. Times on the element count from the start of the recording, those on the
 * slider from the start of the clip.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PauseIcon } from '@phosphor-icons/react/Pause'
import { PlayIcon } from '@phosphor-icons/react/Play'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii } from '~/ui/tokens.stylex'
import { formatTimestamp } from '../intelligence/timestamps.ts'
import { MediaSlider } from './MediaSlider.tsx'

export interface ClipPlayerProps {
  src: string | null | undefined
  hasVideo: boolean
  /** In seconds. */
  clip: { start: number; end: number }
}

/** Plays one span of a recording, from the moment it is shown. */
export function ClipPlayer({ src, hasVideo, clip: { start, end } }: ClipPlayerProps) {
  const { t } = useLingui()
  const media = useRef<HTMLVideoElement>(null)
  const [paused, setPaused] = useState(true)
  const [time, setTime] = useState(start)
  const [dragged, setDragged] = useState<number | null>(null)
  // An end before the start gives 0, which also disables the slider.
  const length = Math.max(end - start, 0)

  function playFrom(from: number): void {
    const element = media.current
    // Seeking has to wait for the metadata. Nothing is lost by returning, as onLoadedMetadata
    // starts the clip once it is there.
    if (!element || element.readyState < HTMLMediaElement.HAVE_METADATA) return
    element.currentTime = from
    setTime(from)
    // Refused when another call has already paused it.
    element.play().catch(() => undefined)
  }

  // playFrom is a new function at each render; as a dependency of the effect it would restart the
  // clip every time.
  const playClip = useEffectEvent(() => playFrom(start))
  // When just the start changes, no metadata event follows, so this call is what moves playback
  // there. The cleanup uses the element it kept, since React has already cleared the ref on
  // unmount.
  useEffect(() => {
    if (!src) return
    const element = media.current
    playClip()
    return () => element?.pause()
  }, [src, start])

  function toggle(): void {
    const element = media.current
    if (!element) return
    // For a clip from 10 to 20, one paused at 14 goes on from 14, while one that stopped at 20.1
    // starts over at 10.
    if (!element.paused) element.pause()
    else playFrom(element.currentTime >= start && element.currentTime < end ? element.currentTime : start)
  }

  function followTime(): void {
    const element = media.current!
    setTime(element.currentTime)
    // Time updates come only now and then, so playback can run slightly past the end before it is
    // paused.
    if (!element.paused && element.currentTime >= end) element.pause()
  }

  // A drag wins over the media's time. Otherwise the time is made relative and clamped: in a clip
  // from 10 to 20, a time of 20.2 gives 10.2 and shows as 10.
  const position = dragged ?? Math.min(Math.max(time - start, 0), length)
  return (
    <Column gap="md">
      <video
        ref={media}
        src={src ?? undefined}
        preload="auto"
        playsInline
        onClick={hasVideo ? toggle : undefined}
        onLoadedMetadata={() => playFrom(start)}
        onPlay={() => setPaused(false)}
        onPause={() => setPaused(true)}
        onTimeUpdate={followTime}
        {...stylex.props(hasVideo ? styles.video : styles.sound)}
      >
        <track kind="captions" />
      </video>
      <Row align="center" gap="md">
        <IconButton
          variant="secondary"
          Icon={paused ? PlayIcon : PauseIcon}
          iconWeight="fill"
          label={paused ? t`Play clip` : t`Pause clip`}
          disabled={!src}
          onClick={toggle}
        />
        <MediaSlider
          aria-label={t`Seek within clip`}
          min={0}
          max={length || 1}
          step={0.1}
          value={position}
          disabled={!src || length === 0}
          onValueChange={setDragged}
          onValueCommitted={(value) => {
            // The slider's 4 in a clip from 10 means second 14. Setting the time at once keeps the
            // thumb from jumping back until the next time update.
            setDragged(null)
            setTime(start + value)
            if (media.current) media.current.currentTime = start + value
          }}
        />
        <Text variant="body3" color="textTertiary" style={styles.time}>
          {`${formatTimestamp(position)} / ${formatTimestamp(length)}`}
        </Text>
      </Row>
    </Column>
  )
}

/**
 * Sound is played by the same video element, so `sound` makes it invisible and takes it out of the
 * layout instead of removing it.
 */
const styles = stylex.create({
  video: {
    display: 'block',
    width: '100%',
    aspectRatio: 16 / 9,
    objectFit: 'contain',
    borderRadius: radii.lg,
    backgroundColor: colors.bgMuted,
    cursor: 'pointer',
  },
  sound: { position: 'absolute', width: 1, height: 1, opacity: 0, pointerEvents: 'none' },
  time: { flexShrink: 0, fontVariantNumeric: 'tabular-nums' },
})
