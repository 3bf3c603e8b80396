/*
 * Loads a recording's transcript, picks clips of its speakers from it, and hands both to the form
 * that asks for names. Until there is at least one clip, the same dialog shows loading, a failed
 * load or the absence of speakers instead. The transcript comes from a query, so when it changes
 * the clips are built again and the open form receives them.
 */
import { useLingui } from '@lingui/react/macro'
import type { Recording } from '~/api/index.ts'
import { DialogBody, DialogDescription, DialogHeader, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { buildSpeakerClips } from '../../intelligence/transcript/speakers/speakerClips.ts'
import type { RecordingDialogProps } from '../actions/RenameRecordingDialog.tsx'
import { useRecordingMediaUrlsQuery, useRecordingTranscriptQuery } from '../recordingQueries.ts'
import { IdentifySpeakersForm } from './IdentifySpeakersForm.tsx'

/** Plays a sample of each speaker, and asks for the name. */
export const IdentifySpeakersDialog = ({ recording, ...dialog }: RecordingDialogProps) => (
  <RequestDialog {...dialog} size="sm">
    <IdentifySpeakersContent recording={recording} />
  </RequestDialog>
)

function IdentifySpeakersContent({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { id, workspace_id, status } = recording
  const { data: transcript, error, refetch } = useRecordingTranscriptQuery(recording)
  // The addresses are asked for only once the recording is processed. The form doesn't wait for
  // them: until they arrive, or if they fail, `mediaSrc` is undefined.
  const { data: urls } = useRecordingMediaUrlsQuery(workspace_id, id, { enabled: status === 'processed' })
  // Undefined while there is no transcript, and empty when nobody was found in it. The two lead to
  // different screens below.
  const clips = transcript && buildSpeakerClips(transcript.captions)
  // Built once for both outcomes. The form gets it as a prop, because after saving it shows a
  // screen that has its own header.
  const header = (
    <DialogHeader>
      <DialogTitle>{t`Identify speakers`}</DialogTitle>
      <DialogDescription>{t`Play each clip and assign the speaker's name.`}</DialogDescription>
    </DialogHeader>
  )
  if (transcript && clips && clips.length > 0) {
    // With `throwOnError` a failed refetch rejects, so it reaches the error handling of the save
    // and `data` can be relied on afterwards. Video is preferred, and audio is used where there is
    // no video address.
    return (
      <IdentifySpeakersForm
        recording={recording}
        transcript={transcript}
        readTranscript={async () => (await refetch({ throwOnError: true })).data!}
        clips={clips}
        mediaSrc={urls?.video_url ?? urls?.audio_url}
        header={header}
      />
    )
  }
  // The transcript is checked before the error: if one is there and a later refetch fails, it
  // still counts and no load error is shown.
  return (
    <>
      {header}
      <DialogBody>
        {transcript ? (
          <EmptyState
            fill
            title={t`No speakers detected`}
            description={t`Make sure the recording has audible speech.`}
          />
        ) : error ? (
          <LoadErrorState title={t`Couldn't load transcript`} error={error} />
        ) : (
          <LoadingState label={t`Loading transcript`} />
        )}
      </DialogBody>
    </>
  )
}
