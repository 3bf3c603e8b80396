/*
 * Confirms that the names are saved, in place of the form and inside the same dialog, with its own
 * header. It offers the way to the recording or back to where the dialog was opened.
 */
import { useLingui } from '@lingui/react/macro'
import { CheckCircleIcon } from '@phosphor-icons/react/CheckCircle'
import type { Recording } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { DialogBody, DialogClose, DialogFooter, DialogHeader, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { recordingPathOf } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'

export function SpeakersUpdated({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  // Both buttons are wrapped in `DialogClose`, so following the link closes the dialog as well.
  // `nativeButton={false}` is set on both levels because what is finally rendered there is a link,
  // which needs button behaviour that a real button has by itself.
  return (
    <>
      <DialogHeader>
        <DialogTitle>{t`Identify speakers`}</DialogTitle>
      </DialogHeader>
      <DialogBody>
        <EmptyState
          fill
          media={{ Icon: CheckCircleIcon }}
          title={t`Speakers updated`}
          description={t`You can update speaker names anytime by editing the transcript.`}
        />
      </DialogBody>
      <DialogFooter>
        <DialogClose
          nativeButton={false}
          render={
            <Button variant="outline" nativeButton={false} render={<AppLink href={recordingPathOf(recording)} />} />
          }
        >
          {t`View recording`}
        </DialogClose>
        <DialogClose render={<Button />}>{t`Done`}</DialogClose>
      </DialogFooter>
    </>
  )
}
