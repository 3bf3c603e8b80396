/*
 * Shows a fixed callout asking the user to keep the volume up; it takes no props, so its callers
 * decide when it applies.
 */
import { useLingui } from '@lingui/react/macro'
import { SpeakerLowIcon } from '@phosphor-icons/react/SpeakerLow'
import { Callout } from '~/ui/alert/Callout.tsx'

/** For captures that hear what the speakers play. */
export function VolumeNotice() {
  const { t } = useLingui()
  return (
    <Callout
      Icon={SpeakerLowIcon}
      title={t`Keep your volume up`}
      description={t`Muting your device also mutes the recording.`}
    />
  )
}
