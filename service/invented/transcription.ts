import type { RecordingRow } from '../data.ts'
import type { Surroundings } from '../rest/handler.ts'
import { suggestOutcomes } from './outcomes.ts'
import { storeSummary } from './summarize.ts'
import type { Viewer } from '../views/viewer.ts'

const TRANSCRIBING_TIME = 4000

const LINES = {
  en: [
    'Can everyone hear me?',
    'Yes, loud and clear.',
    'Then let’s go through the list from last time.',
    'The first two points are done, the third one waits for an answer.',
    'Who asks them again?',
    'I will, right after this call.',
  ],
  vi: [
    'Mọi người nghe rõ không?',
    'Nghe rõ ạ.',
    'Vậy mình đi qua danh sách lần trước nhé.',
    'Hai việc đầu xong rồi, việc thứ ba còn chờ trả lời.',
    'Ai hỏi lại họ?',
    'Để em, ngay sau buổi này.',
  ],
}

/** Nothing here can listen: what is heard are always the same words, by as many speakers as were expected. */
function listenTo(recording: RecordingRow): void {
  const lines = LINES[recording.language === 'vi' ? 'vi' : 'en']
  // Nor can it read how long an upload is.
  const duration = recording.duration ?? lines.length * 4
  const count = recording.expected_speaker_count ?? 2
  const speakers = Array.from({ length: count }, (_, index) => ({
    id: `${recording.id}-speaker-${index + 1}`,
    name: `Speaker ${index + 1}`,
  }))
  const span = duration / lines.length
  Object.assign(recording, {
    speakers,
    transcript: {
      version: recording.transcript.version + 1,
      captions: lines.map((text, index) => ({
        id: index + 1,
        start: index * span,
        end: (index + 0.9) * span,
        text,
        speaker_id: speakers[index % count]!.id,
      })),
    },
  })
}

/** Transcribes a recording in a while, unless that was done while it was live, and then writes what follows from it. */
export function startTranscription(
  { later, data }: Pick<Surroundings, 'later'> & Pick<Viewer, 'data'>,
  recording: RecordingRow,
): void {
  Object.assign(recording, { status: 'processing', transcription_status: 'processing', summary_status: 'pending' })
  later(TRANSCRIBING_TIME, () => {
    if (recording.transcript.captions.length === 0) listenTo(recording)
    Object.assign(recording, { status: 'processed', transcription_status: 'processed', summary_status: 'processing' })
    later(TRANSCRIBING_TIME / 4, () => {
      suggestOutcomes(data, recording)
      storeSummary(recording, data.summaryTemplates)
    })
  })
}

/** Goes on with what the service was at when it last ended. The demo's own recordings stay as they are. */
export function resumeTranscriptions(service: Parameters<typeof startTranscription>[0]): void {
  for (const recording of service.data.recordings) {
    const { upload_id, end_reason, transcript } = recording
    // Transcribing one of the demo's anew raises its version.
    const isOwn = upload_id !== null || end_reason !== null || transcript.version > 1
    const isUnfinished = recording.status === 'processing' || recording.summary_status === 'processing'
    if (isOwn && isUnfinished) startTranscription(service, recording)
  }
}
