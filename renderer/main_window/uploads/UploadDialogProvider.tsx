/*
 * Gives everything below it one call that starts an upload. The call opens the browser's file
 * picker, the chosen file is registered with the upload store, and the source that comes back
 * opens the upload dialog. The source is the only state: while it is null there is no dialog.
 */
import { useLingui } from '@lingui/react/macro'
import { createContext, useRef, useState, type ChangeEvent, type ReactNode } from 'react'
import type { UploadSource } from '~/bridge/index.ts'
import { Logger } from '~/bridge/logger.ts'
import { useUploadStore } from '../core/desktop/contexts.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useRequiredContext } from '../core/useRequiredContext.ts'
import { MEDIA_FILE_EXTENSIONS } from '../entities/mediaFiles.ts'
import { UploadRecordingDialog } from './UploadRecordingDialog.tsx'

const logger = new Logger('upload')

interface UploadDialog {
  /** Has the user choose a file, then asks what to make of it. */
  uploadRecording(): void
}

const UploadDialogContext = createContext<UploadDialog | null>(null)

export const useUploadDialog = () =>
  useRequiredContext(UploadDialogContext, 'useUploadDialog', 'an UploadDialogProvider')

export function UploadDialogProvider({ children }: { children: ReactNode }) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const uploads = useUploadStore()
  const picker = useRef<HTMLInputElement>(null)
  const [source, setSource] = useState<UploadSource | null>(null)
  // Created once, so the context value stays the same when source changes and its users need not
  // render again. The ref is read at the time of the call, as the input does not exist during the
  // first render.
  const [dialog] = useState<UploadDialog>(() => ({ uploadRecording: () => picker.current?.click() }))

  // The file is taken out first, since clearing the value also empties the input's list.
  const open = ({ currentTarget }: ChangeEvent<HTMLInputElement>) => {
    const [file] = currentTarget.files ?? []
    // Or choosing the same file again would be no change.
    currentTarget.value = ''
    if (!file) return
    uploads.addSource(file).then(setSource, (error: unknown) => {
      logger.error(error, 'File could not be registered')
      // The file system's own words mean little to the user.
      showFailure(t`Couldn't upload recording`, null)
    })
  }

  // Closing the dialog drops the source and unmounts the form with it, so the next file starts
  // with fresh fields.
  return (
    <UploadDialogContext value={dialog}>
      {children}
      <input ref={picker} type="file" hidden accept={MEDIA_FILE_EXTENSIONS.join(',')} onChange={open} />
      {source && <UploadRecordingDialog open source={source} onOpenChange={(stays) => !stays && setSource(null)} />}
    </UploadDialogContext>
  )
}
