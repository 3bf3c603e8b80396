/*
 * Wraps the upload form in a dialog and loads the form's code separately. Suspense has no
 * fallback, so nothing stands in for the popup until it has loaded.
 */
import { Suspense } from 'react'
import { Dialog } from '~/ui/dialog/Dialog.tsx'
import { lazySoon } from '../core/page/lazySoon.ts'
import type { UploadFormProps } from './UploadRecordingPopup.tsx'

/** Its fields are too much for every window to load at its start. */
const UploadRecordingPopup = lazySoon(() =>
  import('./UploadRecordingPopup.tsx').then((module) => module.UploadRecordingPopup),
)

interface UploadRecordingDialogProps extends UploadFormProps {
  open: boolean
  onOpenChange(open: boolean): void
}

/**
 * The form's onClose becomes onOpenChange(false), so the caller hears of each way of closing
 * through the same callback.
 */
export const UploadRecordingDialog = ({ open, onOpenChange, ...form }: UploadRecordingDialogProps) => (
  <Dialog open={open} onOpenChange={onOpenChange}>
    <Suspense>
      <UploadRecordingPopup {...form} onClose={() => onOpenChange(false)} />
    </Suspense>
  </Dialog>
)
