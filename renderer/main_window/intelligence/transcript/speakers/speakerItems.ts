/*
 * Builds the groups of the speaker list: the typed name as a new speaker, the existing speakers,
 * and suggested names. Names are compared without regard to case or outer spaces. The query
 * decides only about the first group; the others aren't filtered here.
 */
import type { TranscriptSpeaker } from '~/api/index.ts'

export type SpeakerItem = { key: string; name: string } & (
  | { kind: 'speaker'; speaker: TranscriptSpeaker }
  | { kind: 'suggestion' }
  | { kind: 'create' }
)

export interface SpeakerItemGroup {
  key: string
  label?: 'speakers' | 'suggestions'
  items: SpeakerItem[]
}

const keyOf = (name: string): string => name.trim().toLocaleLowerCase()

/** Whom a paragraph may be given to: someone new, a speaker, or one of those who took part. */
export function buildSpeakerItems({
  query,
  speakers,
  suggestedNames,
}: {
  query: string
  speakers: readonly TranscriptSpeaker[]
  suggestedNames: readonly string[]
}): SpeakerItemGroup[] {
  const taken = new Set(speakers.map(({ name }) => keyOf(name)))
  // The set grows while filtering, so of “Ana” and “ana ” only the first stays, and neither if a
  // speaker has that name.
  const suggestions = suggestedNames.filter((name) => {
    const isNew = !taken.has(keyOf(name))
    taken.add(keyOf(name))
    return isNew
  })
  const typed = query.trim()
  const groups: SpeakerItemGroup[] = []
  // By now `taken` has the suggestions too, so typing one of them offers no second item for it.
  if (typed !== '' && !taken.has(keyOf(typed))) {
    groups.push({ key: 'create', items: [{ kind: 'create', key: 'create', name: typed }] })
  }
  groups.push({
    key: 'speakers',
    label: suggestions.length > 0 ? 'speakers' : undefined,
    items: speakers.map((speaker) => ({ kind: 'speaker', key: `speaker-${speaker.id}`, name: speaker.name, speaker })),
  })
  if (suggestions.length > 0) {
    const items = suggestions.map((name) => ({ kind: 'suggestion' as const, key: `suggestion-${name}`, name }))
    groups.push({ key: 'suggestions', label: 'suggestions', items })
  }
  return groups
}
