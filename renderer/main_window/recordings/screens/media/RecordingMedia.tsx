/*
 * Loads the addresses of a recording's media and shows the media with its controls. RecordingMedia
 * turns the query into a MediaDescriptor; the frame below chooses between the surface and the
 * placeholder, and takes both media and controls into fullscreen. Playback state comes from the
 * shared player, so neither part passes it on to the other.
 */
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import { colors, motion, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { useFirstLoad } from '../../../core/query/useFirstLoad.ts'
import { PlayerControls } from '../../player/PlayerControls.tsx'
import { useRecordingPlayer } from '../../player/useRecordingPlayer.ts'
import { useRecordingMediaUrlsQuery } from '../../recordingQueries.ts'
import { MediaProcessingPlaceholder } from './MediaProcessingPlaceholder.tsx'
import { MediaSurface, type MediaDescriptor } from './MediaSurface.tsx'
import { useFullscreenControls } from './useFullscreenControls.ts'

/** An address that fails so soon won't get better by asking again. */
const FRESH_SOURCE_MS = 60_000

export function RecordingMedia({ recording }: { recording: Recording }) {
  const { id, workspace_id, status, has_video, thumbnail_url } = recording
  // Addresses are asked for once the recording is processed; before that the frame shows the
  // placeholder, unless it is in fullscreen.
  const urls = useRecordingMediaUrlsQuery(workspace_id, id, { enabled: status === 'processed' })
  // Video is preferred over audio. If the load ends without either, or fails, the source is null
  // and no longer pending, which the surface shows as unavailable.
  const { data, failure } = useFirstLoad(urls)
  return (
    <RecordingMediaFrame
      media={{
        hasVideo: has_video,
        source: data?.video_url ?? data?.audio_url ?? null,
        sourcePending: !data && !failure,
        poster: thumbnail_url,
        status,
        // Keeps a broken address from causing an endless round of failing and fetching. An error
        // 10 seconds after the last fetch does nothing, while one after two hours fetches again,
        // as the address may simply have expired.
        renewSource: () => void (Date.now() - urls.dataUpdatedAt > FRESH_SOURCE_MS && urls.refetch()),
      }}
    />
  )
}

/** The media with its controls, which fill the screen together. */
function RecordingMediaFrame({ media }: { media: MediaDescriptor }) {
  // Each value is selected on its own, so the frame doesn't render again with each step of the
  // playing time. Controls takes the whole player state and is a component of its own for that
  // reason.
  const isFullscreen = useRecordingPlayer((player) => player.isFullscreen)
  const isPaused = useRecordingPlayer((player) => player.paused)
  const registerContainer = useRecordingPlayer((player) => player.registerContainer)
  const { areInUse, keep } = useFullscreenControls(isFullscreen)
  // Controls can hide only in fullscreen, while playing, and when not in use. Mouse movement,
  // focus and keys on the frame all call keep, so someone using the keyboard brings them back too.
  const areShown = !isFullscreen || isPaused || areInUse
  return (
    <div
      role="presentation"
      ref={registerContainer}
      onMouseMove={keep}
      onFocus={keep}
      onKeyDown={keep}
      {...stylex.props(styles.frame, isFullscreen && styles.fullscreen, !areShown && styles.withoutPointer)}
    >
      {isFullscreen || media.status === 'processed' ? (
        <MediaSurface media={media} />
      ) : (
        <MediaProcessingPlaceholder media={media} />
      )}
      <div {...stylex.props(isFullscreen && styles.floating, !areShown && styles.away)}>
        <Controls />
      </div>
    </div>
  )
}

/** Alone follows the time. */
const Controls = () => <PlayerControls player={useRecordingPlayer()} />

/**
 * Hidden controls stay in the page, see-through and without pointer events, so they can fade both
 * ways and a click there reaches the media behind them.
 */
const styles = stylex.create({
  frame: { display: 'flex', flexDirection: 'column', gap: spacing.xs, width: '100%', maxWidth: 560 },
  fullscreen: { maxWidth: 'none', height: '100%', backgroundColor: colors.bgBase },
  withoutPointer: { cursor: 'none' },
  floating: {
    position: 'absolute',
    insetInline: 0,
    bottom: spacing.xl3,
    boxSizing: 'border-box',
    width: `calc(100% - 2 * ${spacing.xl3})`,
    maxWidth: 720,
    marginInline: 'auto',
    paddingInline: spacing.xl,
    paddingBlock: spacing.md,
    borderRadius: radii.xl2,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowLg,
    transitionProperty: 'opacity, transform',
    transitionDuration: motion.durationSlow,
    transitionTimingFunction: motion.easingOut,
  },
  away: { opacity: 0, transform: 'translateY(8px)', pointerEvents: 'none' },
})
