/*
 * Serves a recording's transcript, applies batches of edits to it and starts its transcription
 * over. An update first compares the client's version with the stored one, then feeds the changes
 * in their given order to one TranscriptEdit, and writes its result to the row at the very end. A
 * change that throws on the way therefore leaves the row untouched. The version is what ties the
 * handlers together: a successful update or a reprocessing raises it by one, which makes edits
 * based on an earlier state fail.
 */
import type { Id, SpeakerRef, TranscriptChange } from '~/api/records.ts'
import type { RecordingRow } from '../data.ts'
import { startTranscription } from '../invented/transcription.ts'
import { viewRecording, viewTranscript } from '../views/recordings.ts'
import type { Handlers } from './handler.ts'
import { findRecording } from './recordings.ts'
import { business, notFound } from './refusal.ts'

type Text = Pick<RecordingRow, 'transcript' | 'speakers'>
type Insertion = Extract<TranscriptChange, { type: 'insert_caption' }>

/** Applies changes to a copy, which takes the original's place only when all of them could be applied. */
class TranscriptEdit {
  readonly #text: Text
  #nextId: number
  /** Insertions that follow each other and join in time replace what stood there. */
  #joined: { start: number; end: number; ids: number[] } | undefined

  constructor({ transcript, speakers }: Text) {
    this.#text = structuredClone({ transcript, speakers })
    // One above the highest id in use: captions 3 and 7 make the next one 8, and the 0 lets an
    // empty transcript start at 1.
    this.#nextId = Math.max(0, ...transcript.captions.map(({ id }) => id)) + 1
  }

  apply(change: TranscriptChange): void {
    // Any other change ends the run of insertions, so a later one replaces only what lies within
    // its own range.
    if (change.type !== 'insert_caption') this.#joined = undefined
    switch (change.type) {
      case 'update_caption':
        this.#caption(change.caption_id).text = change.text
        break
      case 'delete_caption': {
        // Looked up first so that an unknown id throws instead of filtering out nothing.
        const gone = this.#caption(change.caption_id)
        this.#keep((caption) => caption !== gone)
        break
      }
      case 'assign_captions': {
        // Resolved once, before the loop, because a new speaker is added to the list by this call.
        const speaker = this.#speaker(change.speaker)
        for (const id of change.caption_ids) this.#caption(id).speaker_id = speaker
        break
      }
      case 'insert_caption':
        this.#insert(change)
        break
      case 'rename_speaker':
        this.#known(change.speaker_id).name = change.name
        break
      case 'merge_speakers': {
        const [from, to] = [this.#known(change.speaker_id), this.#known(change.target_id)]
        for (const caption of this.#text.transcript.captions)
          if (caption.speaker_id === from.id) caption.speaker_id = to.id
        this.#text.speakers = this.#text.speakers.filter((speaker) => speaker !== from)
        break
      }
      default:
        // Fails type checking as soon as a change type has no case above.
        change satisfies never
    }
  }

  finish(): Text {
    const { transcript, speakers } = this.#text
    // Insertions are pushed at the end, so order is restored here: by start, then end, then id.
    // The version rises by one for the whole batch, however many changes it held.
    const captions = transcript.captions.toSorted((a, b) => a.start - b.start || a.end - b.end || a.id - b.id)
    return { transcript: { version: transcript.version + 1, captions }, speakers }
  }

  #insert({ range: { start, end }, text, speaker }: Insertion): void {
    // An insertion that starts exactly where the last one ended widens the range. After 0–4,
    // inserting 4–9 gives 0–9, and an old caption at 3–6, which outlasted the first insertion, now
    // lies inside and goes.
    const joined = this.#joined?.end === start ? { ...this.#joined, end } : { start, end, ids: [] }
    // Captions of this run stay, and so do those that stick out of the range on either side.
    this.#keep((caption) => joined.ids.includes(caption.id) || caption.start < joined.start || caption.end > joined.end)
    const id = this.#nextId++
    this.#text.transcript.captions.push({ id, start, end, text, speaker_id: this.#speaker(speaker) })
    this.#joined = { ...joined, ids: [...joined.ids, id] }
  }

  #keep(test: (caption: Text['transcript']['captions'][number]) => boolean): void {
    this.#text.transcript.captions = this.#text.transcript.captions.filter(test)
  }

  #caption(id: number) {
    const caption = this.#text.transcript.captions.find((candidate) => candidate.id === id)
    if (!caption) throw notFound('caption')
    return caption
  }

  #known(id: Id) {
    const speaker = this.#text.speakers.find((candidate) => candidate.id === id)
    if (!speaker) throw notFound('speaker')
    return speaker
  }

  #speaker(reference: SpeakerRef): Id {
    if (reference.type === 'existing') return this.#known(reference.speaker_id).id
    this.#text.speakers.push({ id: reference.speaker_id, name: reference.name })
    return reference.speaker_id
  }
}

export const transcriptHandlers = {
  fetchRecordingTranscript(call) {
    const recording = findRecording(call)
    if (recording.transcription_status === 'failed') throw business('recording_transcript_not_ready')
    return viewTranscript(recording)
  },

  updateRecordingTranscript(call) {
    const recording = findRecording(call, 'update')
    if (call.body.version !== recording.transcript.version) throw business('transcript_revision_conflict')
    const edit = new TranscriptEdit(recording)
    for (const change of call.body.changes) edit.apply(change)
    return viewTranscript(Object.assign(recording, edit.finish()))
  },

  reprocessTranscription(call) {
    const recording = findRecording(call, 'update')
    const transcript = { version: recording.transcript.version + 1, captions: [] }
    // The emptied transcript comes last so that it wins over the body's fields.
    Object.assign(recording, call.body, { transcript })
    startTranscription(call, recording)
    return viewRecording(call, recording)
  },
} satisfies Handlers
