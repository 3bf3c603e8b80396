/*
 * Offers resume, end and dismiss for one interrupted recording, with a status that tells which of
 * the first two is under way. Both go to the recorder with the same target, and an error in the
 * result becomes a toast.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { CaptureInterruption, Desktop, RecorderError } from '~/bridge/index.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { recorderErrorMessage } from './recorderErrorMessage.ts'

/** What can be done about a recording that a quit or crash has cut short. Failures are told. */
export function useInterruptedRecording(
  recorder: Desktop['recorder'],
  { workspaceId, recordingId }: Pick<CaptureInterruption, 'workspaceId' | 'recordingId'>,
) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const [status, setStatus] = useState<'idle' | 'resuming' | 'ending'>('idle')
  const target = { type: 'existing', workspaceId, recordingId } as const

  // Takes errors that the recorder returns as a result. A call that rejects doesn't come here; its
  // rejection reaches whoever called `resume` or `end`.
  const showFailure = (title: string, error: RecorderError) =>
    void toasts.add({ title, description: recorderErrorMessage(t, error), type: 'danger' })

  return {
    status,
    /** Captures into the same recording. */
    async resume(): Promise<void> {
      setStatus('resuming')
      try {
        const result = await recorder.start(target)
        if (result.type === 'error') showFailure(t`Couldn't resume recording`, result.error)
      } finally {
        // In `finally`, so that a rejected call doesn't leave the status at "resuming" for good.
        setStatus('idle')
      }
    },
    /** Saves what was captured. */
    async end(): Promise<void> {
      setStatus('ending')
      try {
        const result = await recorder.endInterrupted(target)
        if (result.type === 'error') showFailure(t`Couldn't end recording`, result.error)
      } finally {
        setStatus('idle')
      }
    },
    // Leaves the status alone and passes the recorder's own result back, so a failure here isn't
    // shown as a toast.
    dismiss: () => recorder.dismissInterrupted(recordingId),
  }
}
