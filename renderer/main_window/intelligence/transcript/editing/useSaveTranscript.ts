/*
 * Sends a draft's changes to the service and turns failures into toasts. A conflict gets a toast
 * with a reload button, which reads the stored transcript, puts the newer one into the cache and
 * moves the draft onto it; other failures get a plain toast. Nothing is sent again by itself:
 * after a reload the user has to save once more.
 */
import { useLingui } from '@lingui/react/macro'
import type { Recording } from '~/api/index.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { errorMessage } from '../../../core/errors/errorMessage.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useOperationCaches } from '../../../core/query/useOperation.ts'
import { useReadNow } from '../../../core/query/useReadNow.ts'
import { useUpdateRecordingTranscript } from '../../../recordings/recordingMutations.ts'
import { isTranscriptConflict, keepNewerTranscript, TRANSCRIPT_CONFLICT } from '../../../recordings/transcripts.ts'
import type { OpenDraft, SaveTranscript } from './TranscriptEditor.ts'

/** Enough to read the text and to get to the button by keyboard. */
const CONFLICT_TIME_MS = 20_000

/** Tells the user of a failure, and passes it on to the editor, which keeps its draft then. */
export function useSaveTranscript({ id, workspace_id }: Pick<Recording, 'id' | 'workspace_id'>): SaveTranscript {
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const caches = useOperationCaches()
  const readNow = useReadNow()
  const { mutateAsync } = useUpdateRecordingTranscript({ id, workspace_id })
  const path = { workspace_id, recording_id: id }
  // A function and not a value, because the cached transcript may be replaced between rendering,
  // saving and reloading.
  const getTranscript = () => caches.get('fetchRecordingTranscript', { path })[0]

  async function reload({ moveTo }: OpenDraft): Promise<void> {
    try {
      const stored = await readNow('fetchRecordingTranscript', { path })
      // The cache may have moved on while the request ran, so an older answer must not replace it.
      // The cache and the draft then get the same transcript.
      const transcript = keepNewerTranscript(getTranscript(), stored)
      caches.set('fetchRecordingTranscript', { path }, transcript)
      moveTo(transcript)
    } catch (error) {
      // If the read fails, neither the cache nor the draft has been touched.
      showFailure(t`Couldn't load transcript`, error)
    }
  }

  function showConflict(draft: OpenDraft): void {
    const onClick = () => {
      toasts.close(toast)
      void reload(draft)
    }
    const toast = toasts.add({
      title: t`Couldn't update transcript`,
      description: errorMessage(t, TRANSCRIPT_CONFLICT),
      type: 'danger',
      timeout: CONFLICT_TIME_MS,
      actionProps: { children: t`Reload`, onClick },
    })
  }

  return async (changes, draft) => {
    try {
      // Thrown inside the `try`, so the `catch` below handles it and no request is sent.
      if (draft.isOvertaken) throw TRANSCRIPT_CONFLICT
      // While a recording runs, new lines raise the version all the time.
      await mutateAsync({ path, body: { version: getTranscript()!.version, changes } })
    } catch (error) {
      if (isTranscriptConflict(error)) showConflict(draft)
      else showFailure(t`Couldn't update transcript`, error)
      throw error
    }
  }
}
