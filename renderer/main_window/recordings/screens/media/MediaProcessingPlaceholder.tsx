/*
 * Fills the media box with a message chosen by the recording's status, with a spinner where work
 * is still expected.
 */
import { useLingui } from '@lingui/react/macro'
import type { RecordingStatus } from '~/api/index.ts'
import { MediaBox, MediaHint } from './MediaBox.tsx'

/** Stands where the media will be, or would have been. */
export function MediaProcessingPlaceholder({ media }: { media: { hasVideo: boolean; status: RecordingStatus } }) {
  return (
    <MediaBox hasVideo={media.hasVideo}>
      <StatusHint status={media.status} />
    </MediaBox>
  )
}

function StatusHint({ status }: { status: RecordingStatus }) {
  const { t } = useLingui()
  switch (status) {
    case 'failed':
      return <MediaHint>{t`Processing failed`}</MediaHint>
    // These three share one message without a spinner, as no media is on its way.
    case 'scheduled':
    case 'joining_failed':
    case 'cancelled':
      return <MediaHint>{t`Media is unavailable for this recording.`}</MediaHint>
    case 'ended':
      return <MediaHint busy>{t`Processing will begin shortly`}</MediaHint>
    // Takes in each status not named above, so one added later shows as processing until it gets a
    // case of its own.
    default:
      return <MediaHint busy>{t`Processing recording`}</MediaHint>
  }
}
