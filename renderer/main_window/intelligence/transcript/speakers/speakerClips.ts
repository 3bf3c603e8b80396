import type { Id, TranscriptCaption } from '~/api/index.ts'

const MAX_CLIP_SECONDS = 20

/** A sample of a speaker's voice. */
export interface SpeakerClip {
  speakerId: Id
  speakerName: string
  /** Seconds. */
  start: number
  end: number
}

/** The longest stretch of each speaker, in the order in which they first speak. */
export function buildSpeakerClips(captions: readonly TranscriptCaption[]): SpeakerClip[] {
  const longest = new Map<Id, SpeakerClip>()
  let run: SpeakerClip | undefined
  const keepRun = () => {
    if (!run) return
    const known = longest.get(run.speakerId)
    if (!known || run.end - run.start > known.end - known.start) longest.set(run.speakerId, run)
  }
  for (const { speaker_id: speakerId, speaker_name: speakerName, start, end } of captions) {
    if (run?.speakerId === speakerId && run.speakerName === speakerName) run.end = end
    else {
      keepRun()
      run = { speakerId, speakerName, start, end }
    }
  }
  keepRun()
  return [...longest.values()].map((clip) => ({ ...clip, end: Math.min(clip.end, clip.start + MAX_CLIP_SECONDS) }))
}

/** Names for one speaker: of those who took part, and of the other speakers, each once. */
export function suggestSpeakerNames(
  participantNames: readonly string[],
  clips: readonly SpeakerClip[],
  enteredNames: ReadonlyMap<Id, string>,
  currentSpeakerId: Id,
): { participants: string[]; transcript: string[] } {
  const taken = new Set<string>()
  const take = (name: string): boolean => {
    const key = name.toLocaleLowerCase()
    if (taken.has(key)) return false
    taken.add(key)
    return true
  }
  const participants = participantNames.filter(take)
  const others = clips.filter(({ speakerId }) => speakerId !== currentSpeakerId)
  const transcript = others.map(({ speakerId, speakerName }) => enteredNames.get(speakerId) || speakerName).filter(take)
  return { participants, transcript }
}
