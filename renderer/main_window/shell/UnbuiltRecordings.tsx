import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import { Button } from '~/ui/button/Button.tsx'
import { useUploadDialog } from '../live/UploadDialogProvider.tsx'
import { UnbuiltScreen } from './UnbuiltScreen.tsx'

/** The list is still to come, but files can already become recordings. */
function UnbuiltRecordings() {
  const { t } = useLingui()
  const { uploadRecording } = useUploadDialog()
  return (
    <UnbuiltScreen
      title={msg`Recordings`}
      action={<Button variant="secondary" onClick={uploadRecording}>{t`Upload recording`}</Button>}
    />
  )
}

export { UnbuiltRecordings as component }
