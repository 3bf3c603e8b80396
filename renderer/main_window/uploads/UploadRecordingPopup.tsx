/*
 * Shows the form that completes a recording's details and starts its upload. The draft starts from
 * the one passed in, or else from the workspace and the file's name, and lives in this form's
 * state until it is submitted. Submitting closes the dialog at once and leaves the upload to the
 * store, so progress and failures are not shown here.
 */
import { useState } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import type { UploadSource } from '~/bridge/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import {
  DialogBody,
  DialogClose,
  DialogDescription,
  DialogFooter,
  DialogForm,
  DialogHeader,
  DialogPopup,
  DialogTitle,
} from '~/ui/dialog/Dialog.tsx'
import { formatByteSize } from '~/ui/format/format.ts'
import { useUploadStore } from '../core/desktop/contexts.ts'
import { FIELD_LIMITS } from '../core/limits/fieldLimits.ts'
import { useWorkspace } from '../core/session/session.ts'
import { createUploadDraft, uploadDraftToRecordingFields, type UploadDraft } from './uploadDraft.ts'
import { UploadDraftFields } from './UploadDraftFields.tsx'
import { UploadFileRow } from './UploadFileRow.tsx'

export interface UploadFormProps {
  source: UploadSource
  defaultDraft?: UploadDraft
  /** The service's messages by the name of their field. */
  defaultFormErrors?: Record<string, string | string[]>
  /** The failed job that this starts again. */
  uploadJobId?: string
}

interface UploadRecordingPopupProps extends UploadFormProps {
  onClose(): void
}

export const UploadRecordingPopup = (props: UploadRecordingPopupProps) => (
  <DialogPopup size="lg">
    <DialogHeader>
      <DialogTitle>
        <Trans>Upload recording</Trans>
      </DialogTitle>
      <DialogDescription>
        <Trans>Upload an audio or video file to transcribe and summarize.</Trans>
      </DialogDescription>
    </DialogHeader>
    <UploadRecordingForm {...props} />
  </DialogPopup>
)

const { field: titleLimit } = FIELD_LIMITS.recordingTitle

function UploadRecordingForm(props: UploadRecordingPopupProps) {
  const { source, defaultDraft, defaultFormErrors, uploadJobId, onClose } = props
  const { t, i18n } = useLingui()
  const workspace = useWorkspace()
  const uploads = useUploadStore()
  // Runs only on mount, so a source or draft passed later does not replace what the user has
  // typed. The file's name is cut to the title's limit: with a limit of 10, "interview-long.mp3"
  // would become "interview-".
  const [draft, setDraft] = useState(
    () => defaultDraft ?? createUploadDraft({ workspace, title: source.name.slice(0, titleLimit.maxLength) }),
  )
  const [submitting, setSubmitting] = useState(false)
  // A title of spaces alone counts as empty, both for the button and for submit.
  const filled = draft.title.trim() !== ''

  const submit = () => {
    // The dialog can still be pressed while it fades away.
    if (!filled || submitting) return
    // Nothing sets this back to false: the form is done once it has been sent, and another attempt
    // needs a newly mounted one.
    setSubmitting(true)
    onClose()
    const recording = uploadDraftToRecordingFields(draft)
    // The draft goes along with the fields made from it, since a form can be filled from a draft
    // through defaultDraft. Without uploadJobId this is a new upload, and with it the failed job
    // is started again.
    uploads.start({ workspaceId: workspace.id, source, recording, location: draft.location, draft }, uploadJobId)
  }

  return (
    <DialogForm sending={submitting} onFormSubmit={submit} errors={defaultFormErrors}>
      <DialogBody>
        <UploadFileRow name={source.name} sizeLabel={formatByteSize(source.size, i18n.locale)} />
        <UploadDraftFields workspaceId={workspace.id} draft={draft} onDraftChange={setDraft} />
      </DialogBody>
      <DialogFooter>
        <DialogClose render={<Button variant="outline">{t`Cancel`}</Button>} />
        <Button type="submit" disabled={!filled} loading={submitting}>
          {t`Upload`}
        </Button>
      </DialogFooter>
    </DialogForm>
  )
}
