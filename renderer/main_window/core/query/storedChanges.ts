import type { Id, Transcript, TranscriptCaption, TranscriptChangeSet } from '~/api/index.ts'

const ISO_TIME = /^\d{4}-\d\d-\d\dT/

/** A time as a number, since it can be written in several ways. */
export const toComparable = (value: unknown): unknown =>
  typeof value === 'string' && ISO_TIME.test(value) ? Date.parse(value) : value

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null

/** What the last of the changes leave of each caption and speaker. A later one may take back an earlier one. */
function hasChanges({ captions, speakers }: Transcript, { changes }: TranscriptChangeSet): boolean {
  const texts = new Map<number, string | null>()
  const owners = new Map<number, Id>()
  const names = new Map<Id, string | null>()
  const inserted: Pick<TranscriptCaption, 'text' | 'start'>[] = []
  for (const change of changes) {
    switch (change.type) {
      case 'update_caption':
        texts.set(change.caption_id, change.text)
        break
      case 'delete_caption':
        texts.set(change.caption_id, null)
        break
      case 'assign_captions':
        for (const id of change.caption_ids) owners.set(id, change.speaker.speaker_id)
        break
      case 'insert_caption':
        inserted.push({ text: change.text, start: change.range.start })
        break
      case 'rename_speaker':
        names.set(change.speaker_id, change.name)
        break
      case 'merge_speakers':
        names.set(change.speaker_id, null)
        for (const [id, owner] of owners) if (owner === change.speaker_id) owners.set(id, change.target_id)
        break
      default:
        change satisfies never
    }
  }
  const known = new Map(captions.map((caption) => [caption.id, caption]))
  const called = new Map(speakers.map(({ id, name }) => [id, name]))
  return (
    [...texts].every(([id, text]) => (known.get(id)?.text ?? null) === text) &&
    [...owners].every(([id, owner]) => [owner, undefined].includes(known.get(id)?.speaker_id)) &&
    [...names].every(([id, name]) => (called.get(id) ?? null) === name) &&
    inserted.every(({ text, start }) => captions.some((caption) => caption.text === text && caption.start === start))
  )
}

/**
 * Whether the record as it is stored has what a change has sent. Nothing, when the record doesn't show that: many fields
 * are sent in another form than they are stored in.
 */
export function isStored(sent: unknown, stored: unknown): boolean | undefined {
  if (!isRecord(sent) || !isRecord(stored)) return toComparable(sent) === toComparable(stored)
  if ('changes' in sent && 'captions' in stored) {
    return hasChanges(stored as unknown as Transcript, sent as unknown as TranscriptChangeSet)
  }
  if (Array.isArray(sent) !== Array.isArray(stored)) return undefined
  if (Array.isArray(sent) && sent.length !== (stored as unknown as unknown[]).length) return false
  const fields = Object.entries(sent).filter(([, value]) => value !== undefined)
  const found = fields.map(([field, value]) => (field in stored ? isStored(value, stored[field]) : undefined))
  return found.includes(false) ? false : found.includes(undefined) ? undefined : true
}
