/*
 * Checks how captions are grouped into paragraphs, how speakers get a sample clip and name
 * suggestions, and how search hits are found and divided among lines.
 */
import { expect, test } from 'vitest'
import { groupCaptions } from './captionGroups.ts'
import { buildSpeakerClips, suggestSpeakerNames } from './speakers/speakerClips.ts'
import { findTranscriptMatches, locateLineMatches } from './transcriptMatches.ts'

/**
 * The extra fields are spread last and win, so a test can change the speaker's name and keep the
 * id.
 */
const caption = (text: string, speaker = 'linh', fields: object = {}) => ({
  id: 1,
  start: 0,
  end: 1,
  text,
  speaker_id: speaker,
  speaker_name: speaker,
  ...fields,
})
const words = (count: number) => Array.from({ length: count }, () => 'word').join(' ')

// Sizes count the captions in each paragraph. 'No. Yes? Ah!' has three sentences and 'More.' makes
// four, so 'Even more.' starts anew. Likewise 149 words and 'and' make exactly 150, which still
// fits, but 'more' doesn't. A caption of 200 words stays whole.
test.each([
  { name: 'five sentences', captions: ['One.', 'Two.', 'Three.', 'Four.', 'Five.'], sizes: [4, 1] },
  { name: 'no full stops', captions: ['one', 'two', 'three', 'four', 'five'], sizes: [4, 1] },
  { name: 'one text of three sentences', captions: ['No. Yes? Ah!', 'More.', 'Even more.'], sizes: [2, 1] },
  { name: 'a long one', captions: [words(200), 'and'], sizes: [1, 1] },
  { name: 'just enough words', captions: [words(149), 'and', 'more'], sizes: [2, 1] },
])('$name are grouped', ({ captions, sizes }) => {
  // The arrow function keeps map's index from being taken as the speaker.
  expect(groupCaptions(captions.map((text) => caption(text))).map(({ segments }) => segments.length)).toEqual(sizes)
})

test('speakers and isolated captions stand apart', () => {
  const sizesOf = (groups: { segments: unknown[] }[]) => groups.map(({ segments }) => segments.length)
  expect(sizesOf(groupCaptions([caption('a'), caption('b', 'linh', { speaker_name: 'Linh' }), caption('c')]))).toEqual([
    1, 1, 1,
  ])
  const three = [caption('a'), caption('b'), caption('c')]
  // Isolation works on both sides: b doesn't join a, and c doesn't join b.
  expect(sizesOf(groupCaptions(three, { isIsolated: (item) => item === three[1] }))).toEqual([1, 1, 1])
  expect(groupCaptions([caption('a'), caption('b', 'linh', { end: 9 })])[0]).toMatchObject({ text: 'a b', end: 9 })
})

test('a speaker’s sample is their longest stretch, cut to twenty seconds', () => {
  const said = (speaker: string, start: number, end: number) => caption('', speaker, { start, end })
  // 20–40 and 40–65 run on into one stretch of 45 seconds, which beats 0–8 and is cut to 20–40.
  // Both stretches of marcus last 8 seconds, and the earlier one is taken.
  const clips = buildSpeakerClips([
    said('linh', 0, 8),
    said('marcus', 8, 16),
    said('linh', 20, 40),
    said('linh', 40, 65),
    said('marcus', 70, 78),
  ])
  expect(clips).toEqual([
    { speakerId: 'linh', speakerName: 'linh', start: 20, end: 40 },
    { speakerId: 'marcus', speakerName: 'marcus', start: 8, end: 16 },
  ])
  const entered = new Map([['marcus', 'Dana']])
  // Dana, entered for marcus, isn't repeated under transcript while the participants already have
  // that name.
  expect(suggestSpeakerNames(['Dana', 'DANA', 'Minh'], clips, entered, 'linh')).toEqual({
    participants: ['Dana', 'Minh'],
    transcript: [],
  })
  expect(suggestSpeakerNames([], clips, entered, 'linh').transcript).toEqual(['Dana'])
})

test('a search finds every hit, whatever its case, and in both lines that it spans', () => {
  // Hits may overlap, so the search goes on one letter after the start of a hit.
  expect(findTranscriptMatches([{ text: 'aaa' }], 'AA').map(({ charIndex }) => charIndex)).toEqual([0, 1])
  expect(findTranscriptMatches([{ text: 'aaa' }], '')).toEqual([])
  expect(findTranscriptMatches([{ text: 'Tiếng Việt' }], 'việt'.normalize('NFD'))).toHaveLength(1)
  // The hit covers letters 6 to 8 of 'one two three': the o ends the first line, the t begins the
  // second, and the blank belongs to neither. Both pieces carry index 0, as they are one hit.
  const lines = [{ text: 'one two' }, { text: 'three' }]
  const { totalMatches, matchesByWord } = locateLineMatches(
    [
      { text: 'x', lines: [] },
      { text: 'one two three', lines },
    ],
    'O T',
  )
  expect(totalMatches).toBe(1)
  expect([...matchesByWord]).toEqual([
    ['1-0', [{ index: 0, charIndex: 6, length: 1 }]],
    ['1-1', [{ index: 0, charIndex: 0, length: 1 }]],
  ])
})
