/*
 * Offers two ways to a new recording: capturing with the desktop recorder and uploading a file.
 * Without a recorder the menu holds only the upload. The start item follows the recorder's
 * mirrored state, asks it to start, and then tells apart a thrown error, an error given as a
 * result, and a started recording, which goes on to the cache update.
 */
import type { ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import { MicrophoneIcon } from '@phosphor-icons/react/Microphone'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { UploadSimpleIcon } from '@phosphor-icons/react/UploadSimple'
import type { Desktop, RecorderStartResult } from '~/bridge/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { formatDate } from '~/ui/format/format.ts'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useRecorder } from '../core/desktop/contexts.ts'
import { useMirroredState } from '../core/desktop/mirroredState.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useOperationCaches } from '../core/query/useOperation.ts'
import { useWorkspace } from '../core/session/session.ts'
import { recorderErrorMessage } from '../live/recorderErrorMessage.ts'
import { useUploadDialog } from '../uploads/UploadDialogProvider.tsx'
import { updateCachesAfterRecordingCreated } from './recordingCaches.ts'

/** Starts a recording, or makes one of a file. */
export function NewRecordingMenu({ trigger }: { trigger?: ReactElement }) {
  const { t } = useLingui()
  const recorder = useRecorder()
  const { uploadRecording } = useUploadDialog()
  return (
    <DropdownMenu>
      <DropdownMenuTrigger render={trigger ?? <Button size="sm" Icon={PlusIcon}>{t`New recording`}</Button>} />
      <DropdownMenuContent align="end">
        {recorder && <StartRecordingMenuItem recorder={recorder} />}
        {recorder && <DropdownMenuSeparator />}
        <DropdownMenuItem Icon={UploadSimpleIcon} onClick={uploadRecording}>
          {t`Upload recording`}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * A component of its own because hooks can't be called conditionally: useMirroredState needs a
 * recorder, and this is rendered only when there is one.
 */
function StartRecordingMenuItem({ recorder }: { recorder: Desktop['recorder'] }) {
  const { t, i18n } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const workspace = useWorkspace()
  const caches = useOperationCaches()
  // The state can be missing. The item then compares undefined with 'idle' and stays disabled, so
  // nothing can be started before the recorder's state is known.
  const state = useMirroredState(recorder)

  async function start(): Promise<void> {
    // The moment of the click, read before the recorder is asked, and written in the app's
    // language.
    const title = formatDate(i18n, new Date(), { dateStyle: 'medium', timeStyle: 'short' })
    let result: RecorderStartResult
    // The try covers only the call to the recorder, so an error from the cache update further down
    // isn't reported as a failed start.
    try {
      result = await recorder.start({ type: 'new', workspaceId: workspace.id, title, calendarEvent: null })
    } catch (error) {
      showFailure(t`Couldn't start recording`, error)
      return
    }
    // Only a 'started' result is read for its recording.
    if (result.type === 'started') updateCachesAfterRecordingCreated(caches, result.recording)
    // Past this line there is an error to tell. A result that is neither 'started' nor 'error'
    // ends here without a message.
    if (result.type !== 'error') return
    // An error that comes as a result is worded by recorderErrorMessage, while a thrown one has
    // already gone to showFailure. Both appear under the same title.
    const description = recorderErrorMessage(t, result.error)
    toasts.add({ title: t`Couldn't start recording`, description, type: 'danger' })
  }
  return (
    <DropdownMenuItem Icon={MicrophoneIcon} disabled={state?.capture.status !== 'idle'} onClick={() => void start()}>
      {t`Start recording`}
    </DropdownMenuItem>
  )
}
