import type { Id, SpeakerRef, TranscriptCaption, TranscriptChange, TranscriptSpeaker } from '~/api/index.ts'
import { normalizeCaptionText } from '../captionGroups.ts'

/** Who was chosen as a speaker. */
export type SpeakerChoice = { type: 'existing'; speaker: TranscriptSpeaker } | { type: 'new'; name: string }

/** Whether a choice is for the captions at hand, or for all of their speaker's. */
export type SpeakerChangeScope = 'caption' | 'speaker'

/** For a speaker made up here, whom the service meets in a change. */
export const newSpeakerId = (): Id => `speaker-${crypto.randomUUID()}`

export const existingSpeaker = (speaker_id: Id): SpeakerRef => ({ type: 'existing', speaker_id })

/** The change, and the speaker whom the affected captions then have. Whoever is new has yet to be introduced. */
export function buildSpeakerChange(
  current: TranscriptSpeaker,
  captionIds: readonly number[],
  choice: SpeakerChoice,
  scope: SpeakerChangeScope,
): { change: TranscriptChange; speaker: TranscriptSpeaker } {
  if (scope === 'caption') {
    const speaker = choice.type === 'existing' ? choice.speaker : { id: newSpeakerId(), name: choice.name }
    return {
      change: { type: 'assign_captions', caption_ids: [...captionIds], speaker: existingSpeaker(speaker.id) },
      speaker,
    }
  }
  if (choice.type === 'existing') {
    const { speaker } = choice
    return { change: { type: 'merge_speakers', speaker_id: current.id, target_id: speaker.id }, speaker }
  }
  return {
    change: { type: 'rename_speaker', speaker_id: current.id, name: choice.name },
    speaker: { id: current.id, name: choice.name },
  }
}

/** An emptied caption is deleted. */
export function buildCaptionTextChanges(
  captions: readonly TranscriptCaption[],
  editedTexts: ReadonlyMap<number, string>,
): TranscriptChange[] {
  return captions.flatMap(({ id, text: current }): TranscriptChange[] => {
    const entered = editedTexts.get(id)
    if (entered === undefined) return []
    const text = normalizeCaptionText(entered)
    if (text === '') return [{ type: 'delete_caption', caption_id: id }]
    return text === normalizeCaptionText(current) ? [] : [{ type: 'update_caption', caption_id: id, text }]
  })
}

/** The entered names come trimmed. */
export function buildSpeakerRenameChanges(
  speakerIds: readonly Id[],
  speakers: readonly TranscriptSpeaker[],
  enteredNames: ReadonlyMap<Id, string>,
): TranscriptChange[] {
  return speakerIds.flatMap((speaker_id): TranscriptChange[] => {
    const speaker = speakers.find(({ id }) => id === speaker_id)
    const name = enteredNames.get(speaker_id)
    return speaker && name && name !== speaker.name ? [{ type: 'rename_speaker', speaker_id, name }] : []
  })
}

/** Lets the first change that has a new speaker introduce them to the service. */
export function markNewSpeakerFirstUse(
  changes: readonly TranscriptChange[],
  newSpeakers: ReadonlyMap<Id, string>,
): TranscriptChange[] {
  const introduced = new Set<Id>()
  return changes.map((change) => {
    if (change.type !== 'assign_captions' && change.type !== 'insert_caption') return change
    const { speaker_id } = change.speaker
    const name = newSpeakers.get(speaker_id)
    if (name === undefined || introduced.has(speaker_id)) return { ...change, speaker: existingSpeaker(speaker_id) }
    introduced.add(speaker_id)
    return { ...change, speaker: { type: 'new', speaker_id, name } }
  })
}
