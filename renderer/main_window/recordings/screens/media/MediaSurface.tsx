/*
 * Plays a recording's media in a video element, which serves for sound as well, and lays a message
 * over it when there is nothing to see. The element is registered with the shared player, whose
 * actions then answer clicks on the box. When an address fails it is remembered as lost and a new
 * one is asked for; the message stays until another address arrives or metadata loads.
 */
import { useEffect, useState } from 'react'
import { useLocation } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import { WaveformIcon } from '@phosphor-icons/react/Waveform'
import * as stylex from '@stylexjs/stylex'
import type { RecordingStatus } from '~/api/index.ts'
import { parseTimeParam } from '../../../intelligence/timestamps.ts'
import { useRecordingPlayer } from '../../player/useRecordingPlayer.ts'
import { MediaBox, MediaHint } from './MediaBox.tsx'
import { useMediaElement } from './useMediaElement.ts'

export interface MediaDescriptor {
  hasVideo: boolean
  /** Ends after some hours, and is replaced before. */
  source: string | null
  /**
   * Tells a null source that may still come from one that won't: the first shows a spinner, the
   * second the unavailable message.
   */
  sourcePending: boolean
  poster: string | null
  status: RecordingStatus
  /** Asks for another address, when this one leads nowhere. */
  renewSource: () => void
}

/** The moment that the page's address asks for, in seconds. */
const useStartTime = () =>
  useLocation({ select: ({ searchStr }) => parseTimeParam(new URLSearchParams(searchStr).get('t')) ?? 0 })

/** The media itself. It stays the same element in and out of fullscreen. */
export function MediaSurface({ media }: { media: MediaDescriptor }) {
  const { t } = useLingui()
  const { hasVideo, source, sourcePending, poster, renewSource } = media
  const element = useMediaElement(source, useStartTime())
  // Holds the failed address rather than a flag. If A fails and B replaces it, B differs from the
  // lost one and is shown at once, with nothing to reset.
  const [lostSource, setLostSource] = useState<string | null>(null)
  const isFullscreen = useRecordingPlayer((player) => player.isFullscreen)
  const togglePlay = useRecordingPlayer((player) => player.togglePlay)
  const toggleFullscreen = useRecordingPlayer((player) => player.toggleFullscreen)
  const registerElement = useRecordingPlayer((player) => player.registerElement)
  const hasSource = source !== null
  // The element exists only while there is a source, and a ref changing causes no render, so
  // hasSource is what makes this run again. The source itself isn't listed: a renewed address
  // keeps the same element, and a rerun would pause it.
  useEffect(() => {
    // Kept for the cleanup, because by then React may already have cleared the ref.
    const shown = element.current
    registerElement(shown)
    return () => {
      shown?.pause()
      registerElement(null)
    }
  }, [element, registerElement, hasSource])

  const isUnavailable = hasSource ? source === lostSource : !sourcePending
  // If no other address follows, the source still equals the lost one and the message remains.
  const handleError = () => {
    setLostSource(source)
    renewSource()
  }
  return (
    <MediaBox
      hasVideo={hasVideo}
      fill={isFullscreen}
      onClick={hasSource ? togglePlay : undefined}
      onDoubleClick={hasSource && hasVideo ? toggleFullscreen : undefined}
    >
      {hasSource && (
        <video
          ref={element}
          poster={poster ?? undefined}
          playsInline
          onError={handleError}
          onLoadedMetadata={() => setLostSource(null)}
          {...stylex.props(hasVideo ? styles.video : styles.sound, isUnavailable && styles.hidden)}
        >
          <track kind="captions" />
        </video>
      )}
      {isUnavailable ? (
        <MediaHint>{t`Media is unavailable for this recording.`}</MediaHint>
      ) : sourcePending ? (
        <MediaHint busy />
      ) : (
        !hasVideo && <MediaHint Icon={WaveformIcon}>{t`Audio only`}</MediaHint>
      )}
    </MediaBox>
  )
}

/**
 * Sound still needs its element in the page to play, so it is shrunk to a see-through pixel that
 * takes no clicks.
 */
const styles = stylex.create({
  video: { display: 'block', width: '100%', height: '100%', objectFit: 'contain' },
  hidden: { visibility: 'hidden' },
  sound: { position: 'absolute', width: 1, height: 1, opacity: 0, pointerEvents: 'none' },
})
