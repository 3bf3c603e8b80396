/*
 * Turns the names entered for the speakers into changes of the transcript and sends them in one
 * request. The changes are built against a particular version, which goes along with them. If the
 * service answers that the transcript has changed since, the failure is shown and the next save
 * reads it afresh first.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id, Recording, Transcript } from '~/api/index.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import type { SpeakerClip } from '../../intelligence/transcript/speakers/speakerClips.ts'
import { buildSpeakerRenameChanges } from '../../intelligence/transcript/editing/transcriptChanges.ts'
import { useUpdateRecordingTranscript } from '../recordingMutations.ts'
import { isTranscriptConflict } from '../transcripts.ts'

interface RenameSpeakersOptions {
  recording: Recording
  transcript: Transcript
  readTranscript: () => Promise<Transcript>
  clips: SpeakerClip[]
}

/** Saves the names of all speakers at once, and asks the service for nothing where none has changed. */
export function useRenameSpeakers({ recording, transcript, readTranscript, clips }: RenameSpeakersOptions) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync } = useUpdateRecordingTranscript(recording)
  const [state, setState] = useState<'open' | 'saving' | 'done'>('open')
  // Set by a conflict, so that pressing Save again doesn't send the same outdated version.
  const [mustReadFirst, setMustReadFirst] = useState(false)

  async function save(names: ReadonlyMap<Id, string>): Promise<void> {
    setState('saving')
    try {
      // Version and speakers must come from the same transcript, as the changes are worked out
      // from these speakers.
      const { version, speakers } = mustReadFirst ? await readTranscript() : transcript
      // Reached only if the reading succeeded. If it fails, the next attempt reads again.
      setMustReadFirst(false)
      const speakerIds = clips.map(({ speakerId }) => speakerId)
      const changes = buildSpeakerRenameChanges(speakerIds, speakers, names)
      if (changes.length > 0) {
        const path = { workspace_id: recording.workspace_id, recording_id: recording.id }
        await mutateAsync({ path, body: { version, changes } })
      }
      // Also reached without a request, when no name differs.
      setState('done')
    } catch (error) {
      // After other failures, such as a cut line, the next attempt uses the transcript at hand.
      if (isTranscriptConflict(error)) setMustReadFirst(true)
      showFailure(t`Couldn't update speakers`, error)
      // Back to `open`, so the form stays with its names and can be sent again.
      setState('open')
    }
  }
  return { save, isSaving: state === 'saving', isDone: state === 'done' }
}
