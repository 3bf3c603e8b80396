/*
 * Turns a recording's status into a small badge in two steps: a pure function picks a label key
 * and a kind, and the component translates the label and styles it by the kind. The function and
 * the labels are exported, so the same wording can be used without the badge.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import type { Recording } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'

type BadgeKey =
  | 'live'
  | 'scheduled'
  | 'joining'
  | 'waiting'
  | 'joining_failed'
  | 'processing'
  | 'cancelled'
  | 'failed'
  | 'transcribing'

/**
 * The key chooses the words and the kind the look: 'live' and 'failed' use the danger variant,
 * 'pending' is neutral with a loading sign, and 'neutral' is plain.
 */
export interface RecordingBadge {
  key: BadgeKey
  kind: 'live' | 'neutral' | 'pending' | 'failed'
}

export const RECORDING_STATUS_LABELS: Record<BadgeKey, MessageDescriptor> = {
  live: msg`Live`,
  scheduled: msg`Scheduled`,
  joining: msg`Joining`,
  waiting: msg`Waiting to start`,
  joining_failed: msg`Couldn't join`,
  processing: msg`Processing`,
  cancelled: msg`Canceled`,
  failed: msg`Failed`,
  transcribing: msg`Transcribing`,
}

/**
 * Just the two fields that decide the badge, so a partial recording will do.
 */
type BadgeSource = Pick<Recording, 'status' | 'transcription_status'>

/** A recording that is ready has none. */
export function recordingStatusBadgeOf({ status, transcription_status }: BadgeSource): RecordingBadge | null {
  switch (status) {
    case 'ongoing':
      return { key: 'live', kind: 'live' }
    case 'scheduled':
    case 'cancelled':
      return { key: status, kind: 'neutral' }
    case 'joining':
    case 'waiting':
      return { key: status, kind: 'pending' }
    // An ended recording already reads "Processing", so the badge doesn't vanish between the end
    // and the processing.
    case 'ended':
    case 'processing':
      return { key: 'processing', kind: 'pending' }
    case 'joining_failed':
    case 'failed':
      return { key: status, kind: 'failed' }
    // Only here does the transcription status count: 'processed' with 'pending' gives
    // "Transcribing", while 'processed' with a failed or finished transcription gives no badge.
    case 'processed':
      return transcription_status === 'pending' || transcription_status === 'processing'
        ? { key: 'transcribing', kind: 'pending' }
        : null
    // A status added to the API type fails type checking at `satisfies never` until it gets a
    // case. At run time an unknown one simply has no badge.
    default:
      // One that this version doesn't know yet.
      status satisfies never
      return null
  }
}

export function RecordingStatusBadge({ recording }: { recording: BadgeSource }) {
  const { t } = useLingui()
  const badge = recordingStatusBadgeOf(recording)
  if (!badge) return null
  const isUrgent = badge.kind === 'live' || badge.kind === 'failed'
  return (
    <Badge variant={isUrgent ? 'danger' : 'neutral'} loading={badge.kind === 'pending'}>
      {t(RECORDING_STATUS_LABELS[badge.key])}
    </Badge>
  )
}
