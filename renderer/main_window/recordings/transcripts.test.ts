/*
 * Checks how a patch is merged into a transcript and which of two transcripts is kept. Versions,
 * ids and start times are chosen to make each rule visible, and object identity is compared where
 * unchanged parts must be reused.
 */
import { expect, test } from 'vitest'
import type { Transcript, TranscriptCaption } from '~/api/index.ts'
import { keepNewerTranscript, mergeTranscriptPatch } from './transcripts.ts'

/**
 * Each caption ends one after its start, so two with the same start also share their end and only
 * the id can order them.
 */
const caption = (id: number, start: number, text = ''): TranscriptCaption => ({
  id,
  start,
  end: start + 1,
  text,
  speaker_id: 's',
  speaker_name: 'Linh',
})
const transcript = (version: number, ...captions: TranscriptCaption[]): Transcript => ({
  recording_id: 'r',
  version,
  captions,
  speakers: [],
})

test('a live change takes captions out, replaces them and puts new ones in their time', () => {
  // Caption 5 is both removed and sent anew: it leaves its place at 4 and returns at 8. Caption 1
  // is replaced, and 9 is new. As 7 and 9 both start at 6, the lower id comes first.
  const merged = mergeTranscriptPatch(transcript(1, caption(1, 0), caption(5, 4, 'old'), caption(7, 6)), {
    recording_id: 'r',
    version: 2,
    removed_captions: [{ id: 5 }],
    upserted_captions: [caption(5, 8, 'new'), caption(9, 6), caption(1, 0, 'better')],
    speakers: [],
  })
  expect(merged.captions.map(({ id, text }) => `${id}${text}`)).toEqual(['1better', '7', '9', '5new'])
})

test('an older transcript never replaces a newer one, and what is the same stays the same object', () => {
  const cached = transcript(3, caption(1, 0), caption(2, 1))
  expect(keepNewerTranscript(cached, transcript(2))).toBe(cached)
  // An equal copy gives back the cached object itself, which is why `toBe` is used.
  expect(keepNewerTranscript(cached, structuredClone(cached))).toBe(cached)
  // The same version with other content is accepted. Only the caption that differs becomes a new
  // object.
  const next = keepNewerTranscript(cached, transcript(3, caption(1, 0), caption(2, 1, 'changed')))
  expect(next.captions[0]).toBe(cached.captions[0])
  expect(next.captions[1]!.text).toBe('changed')
  // Without a version there is nothing to compare, so the incoming value wins.
  const bare = { captions: [] }
  expect(keepNewerTranscript<object>(cached, bare)).toEqual(bare)
})
