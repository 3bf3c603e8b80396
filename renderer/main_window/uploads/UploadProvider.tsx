import { useEffect, useEffectEvent, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { CreatedRecording, UploadFailure } from '~/bridge/index.ts'
import { UploadStoreContext } from '../core/desktop/contexts.ts'
import type { UploadStore } from '../core/desktop/UploadStore.ts'
import { getApiFieldErrors } from '../core/errors/fieldErrors.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useOperationCaches } from '../core/query/useOperation.ts'
import { updateCachesAfterRecordingCreated } from '../recordings/recordingCaches.ts'

/** Lends the upload jobs to the page, and tells what became of them. */
export function UploadProvider({ store, children }: { store: UploadStore; children: ReactNode }) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const caches = useOperationCaches()

  const showCreated = useEffectEvent(({ recording, input }: CreatedRecording) =>
    updateCachesAfterRecordingCreated(caches, recording, input),
  )
  const reportFailure = useEffectEvent(({ stage, error }: UploadFailure) => {
    // The tray has the other failures, and the form the messages for its fields. One window tells is enough.
    if (stage === 'request' && document.hasFocus() && !getApiFieldErrors(error)) {
      showFailure(t`Couldn't upload recording`, error)
    }
  })

  useEffect(() => store.onCreated((created) => showCreated(created)), [store])
  useEffect(() => store.onFailed((failure) => reportFailure(failure)), [store])

  return <UploadStoreContext value={store}>{children}</UploadStoreContext>
}
