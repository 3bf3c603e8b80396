/*
 * Makes edits through a `TranscriptEditor` and compares the changes built from its draft with what
 * the service should be sent. `edit` wraps an editor around four captions, and its helpers read
 * the lines afresh at each call, so an index means a line of the draft as it stands just then. The
 * later tests also pass the draft to `moveDraft` together with a transcript that a colleague has
 * changed, and check what is still sent and which texts are left over. The order of the expected
 * changes matters, as speaker changes come before those to captions.
 */
import { expect, test } from 'vitest'
import type { TranscriptCaption } from '~/api/index.ts'
import { buildTranscriptChanges } from './draftChanges.ts'
import { moveDraft } from './moveDraft.ts'
import { TranscriptEditor } from './TranscriptEditor.ts'
import type { SpeakerChangeScope, SpeakerChoice } from './transcriptChanges.ts'
import { buildDraftLines } from './transcriptDraft.ts'
import { buildParagraphs } from '../transcriptLines.ts'

const speakers = [
  { id: 'linh', name: 'Linh' },
  { id: 'marcus', name: 'Marcus' },
]
/**
 * Ids run from 1 to 4 and each caption lasts 10, so caption 2 covers 10 to 20. Only caption 3 is
 * Marcus's, which leaves Linh with captions 1 and 2 in a row and caption 4 apart from them. Tests
 * of the two speaker scopes depend on that gap.
 */
const captions: TranscriptCaption[] = ['Good morning', 'everyone', 'Hello', 'Thanks'].map((text, index) => {
  const { id, name } = speakers[index === 2 ? 1 : 0]!
  return { id: index + 1, start: index * 10, end: index * 10 + 10, text, speaker_id: id, speaker_name: name }
})

/** An editor, used as the page uses it. */
function edit(present = captions) {
  // The editor is given `captions` whatever `present` is. Passing other captions makes the lines
  // and changes those of a newer transcript, while the editor still holds the older one.
  const editor = new TranscriptEditor()
  editor.setTranscript({ captions, speakers })
  editor.setEditing(true)
  const lines = () => buildDraftLines(present, editor.getState().draft)
  const line = (index: number) => lines()[index]!
  // `includes` compares by identity, so a paragraph is found only when both reads of the lines
  // give the same line object. Otherwise `speak` falls back to that line alone.
  const isOf = (index: number) => buildParagraphs(lines()).find((paragraph) => paragraph.lines.includes(line(index)))!
  return {
    editor,
    line,
    texts: () => lines().map(({ text }) => text),
    names: () => lines().map(({ speaker_name }) => speaker_name),
    type: (index: number, text: string) => editor.type(line(index), text),
    split: (index: number, before: string, after: string) => editor.split(line(index), before, after),
    join: (index: number) => editor.join(line(index), line(index).text),
    speak(index: number, choice: SpeakerChoice, scope: SpeakerChangeScope) {
      const { caption, key, ...rest } = line(index)
      editor.applySpeaker({ ...rest, lines: isOf(index)?.lines ?? [{ caption, key, ...rest }] }, choice, scope)
    },
    changes: () => buildTranscriptChanges(present, editor.getState().draft),
  }
}

const existing = (speaker_id: string) => ({ type: 'existing', speaker_id })
const add = (name: string): SpeakerChoice => ({ type: 'new', name })
const choose = (index: number): SpeakerChoice => ({ type: 'existing', speaker: speakers[index]! })

test('retyping sends what has changed, and an emptied caption goes', () => {
  const { type, changes } = edit()
  // Differs from the caption in its spaces only, which normalizing evens out, so there is nothing
  // to send.
  type(0, ' Good  morning ')
  expect(changes()).toEqual([])
  type(0, 'Good evening')
  type(1, '  ')
  expect(changes()).toEqual([
    { type: 'update_caption', caption_id: 1, text: 'Good evening' },
    { type: 'delete_caption', caption_id: 2 },
  ])
})

test('a line that was cut covers the time of its caption', () => {
  const { split, changes } = edit()
  // The space at the cut is trimmed before the time is shared out by length: "Good" has 4 of the
  // 11 characters left, so it ends at 10 * 4 / 11, about 3.64, where "morning" begins.
  split(0, 'Good ', 'morning')
  expect(changes()).toEqual([
    { type: 'insert_caption', range: { start: 0, end: (10 * 4) / 11 }, text: 'Good', speaker: existing('linh') },
    { type: 'insert_caption', range: { start: (10 * 4) / 11, end: 10 }, text: 'morning', speaker: existing('linh') },
  ])
})

test('joined lines become the first caption', () => {
  const { join, changes, texts } = edit()
  // Texts are joined as they are, with no space put in between. The run now spans captions 1 and 2
  // but has a single line, so caption 1 is updated and caption 2 deleted.
  join(1)
  expect(texts()).toEqual(['Good morningeveryone', 'Hello', 'Thanks'])
  expect(changes()).toEqual([
    { type: 'update_caption', caption_id: 1, text: 'Good morningeveryone' },
    { type: 'delete_caption', caption_id: 2 },
  ])
})

test('a run whose first caption has gone stays in sight', () => {
  const { editor, join } = edit()
  join(1)
  // Caption 1 is gone, though the draft's run still names it. The run's text then falls to the
  // first of its captions that is still there, caption 2, which is updated in its place.
  const left = captions.slice(1)
  expect(buildDraftLines(left, editor.getState().draft).map(({ text }) => text)).toEqual([
    'Good morningeveryone',
    'Hello',
    'Thanks',
  ])
  expect(buildTranscriptChanges(left, editor.getState().draft)).toEqual([
    { type: 'update_caption', caption_id: 2, text: 'Good morningeveryone' },
  ])
})

test('nothing happens where there is nothing to cut or to join', () => {
  const { editor, split, join, line } = edit()
  // A blank part before the cut makes no line, and the first line has none before it to join.
  // Neither attempt may leave a step to undo.
  split(0, ' ', 'Good morning')
  join(0)
  expect(editor.getState().canUndo).toBe(false)
  split(0, 'Good morning', '')
  const { draft } = editor.getState()
  // The line after this one is already blank, so cutting at the end again would only pile up empty
  // lines. Cutting that empty line does nothing either, and the draft stays the very same object.
  split(0, 'Good morning', ' ')
  split(1, '', '')
  expect(editor.getState().draft).toBe(draft)
  expect(line(1)).toMatchObject({ text: '', drafted: true })
})

test('typing in one line is undone at once, and a later edit drops what could be done again', () => {
  const { editor, type, texts } = edit()
  // Three edits to one line make one step, so the second undo below goes from "Goo" straight back
  // to "Good morning".
  for (const text of ['G', 'Go', 'Goo']) type(0, text)
  type(2, 'Hi')
  editor.undo()
  expect(texts()).toEqual(['Goo', 'everyone', 'Hello', 'Thanks'])
  // Undoing "Hi" puts the caret in the line that changed, at the end of "Hello", which has 5
  // characters.
  expect(editor.getState().focus).toEqual({ key: '3', offset: 5 })
  editor.undo()
  expect(texts()[0]).toBe('Good morning')
  editor.redo()
  expect(texts()[0]).toBe('Goo')
  type(0, 'Goodbye')
  expect(editor.getState()).toMatchObject({ canRedo: false, canUndo: true })
})

// With the scope 'caption' the choice covers the paragraph of the line, captions 1 and 2, and
// caption 4 stays with Linh. With 'speaker' it reaches caption 4 as well and is sent as one change
// to the speaker, without a list of captions.
test.each([
  {
    name: 'another speaker for these captions',
    apply: [[0, choose(1), 'caption']],
    names: ['Marcus', 'Marcus', 'Marcus', 'Linh'],
    sent: [{ type: 'assign_captions', caption_ids: [1, 2], speaker: existing('marcus') }],
  },
  {
    name: 'a speaker merged into another',
    apply: [[0, choose(1), 'speaker']],
    names: ['Marcus', 'Marcus', 'Marcus', 'Marcus'],
    sent: [{ type: 'merge_speakers', speaker_id: 'linh', target_id: 'marcus' }],
  },
  {
    name: 'a new name for a speaker',
    apply: [[0, add('Dana'), 'speaker']],
    names: ['Dana', 'Dana', 'Marcus', 'Dana'],
    sent: [{ type: 'rename_speaker', speaker_id: 'linh', name: 'Dana' }],
  },
] as const)('$name', ({ apply, names, sent }) => {
  const page = edit()
  for (const [index, choice, scope] of apply) page.speak(index, choice, scope)
  expect(page.names()).toEqual(names)
  expect(page.changes()).toEqual(sent)
})

test('who is made up here is introduced once, by the first change that has them', () => {
  const { speak, changes, editor } = edit()
  speak(0, add('Dana'), 'caption')
  // The editor makes up the id, so the test has to read it from the draft before it can name that
  // speaker again.
  const [[id]] = [...editor.getState().draft.newSpeakers] as [[string, string]]
  speak(3, { type: 'existing', speaker: { id, name: 'Dana' } }, 'caption')
  // The assignment of captions 1 and 2 has already introduced this id under the first name, so the
  // later name is sent as a change of its own.
  speak(0, add('Dana Whitfield'), 'speaker')
  expect(changes()).toEqual([
    { type: 'assign_captions', caption_ids: [1, 2], speaker: { type: 'new', speaker_id: id, name: 'Dana' } },
    { type: 'assign_captions', caption_ids: [4], speaker: existing(id) },
    { type: 'rename_speaker', speaker_id: id, name: 'Dana Whitfield' },
  ])
})

const change = (id: number, changes: Partial<TranscriptCaption>) =>
  captions.map((caption) => (caption.id === id ? { ...caption, ...changes } : caption))
const [first, ...others] = captions as [TranscriptCaption, ...TranscriptCaption[]]
/**
 * Caption 1 as the service might store it once cut: two captions with new ids, 10 and 11, covering
 * 0 to 5 and 5 to 10. The halves need not meet where the draft would have cut, about 3.64.
 */
const halves = ['Good', 'morning'].map((text, index) => ({
  ...first,
  id: 10 + index,
  text,
  start: index * 5,
  end: index * 5 + 5,
}))
const renamed = (name: string) => [{ id: 'linh', name }, speakers[1]!]

type Page = ReturnType<typeof edit>
const retype = ({ type }: Page) => type(0, 'Good evening')
const cut = ({ split }: Page) => split(0, 'Good ', 'morning')
const assign = ({ speak }: Page) => speak(0, choose(1), 'caption')
const rename = ({ speak }: Page) => speak(0, add('Dana'), 'speaker')
const update = { type: 'update_caption', caption_id: 1, text: 'Good evening' }

test.each([
  { name: 'another caption', own: retype, now: change(2, { text: 'all' }), sent: [update] },
  { name: "the same caption's speaker", own: retype, now: change(1, { speaker_id: 'marcus' }), sent: [update] },
  { name: 'the same caption', own: retype, now: change(1, { text: 'Hi' }), left: ['Good evening'] },
  { name: 'the same caption, in the same way', own: retype, now: change(1, { text: 'Good evening' }) },
  { name: 'the same caption, cut in two', own: retype, now: [...halves, ...others], left: ['Good evening'] },
  { name: 'a caption that was cut here', own: cut, now: change(1, { text: 'Hi' }), left: ['Good \nmorning'] },
  {
    name: 'what is said between two captions that were joined here',
    // Caption 9 now stands between captions 1 and 2. Sending the joined line would delete or write
    // over words that its writer never saw, so the run is given up and its text left.
    own: ({ join }: Page) => join(1),
    now: [first, { ...first, id: 9, start: 10, end: 10, text: 'to' }, ...others],
    left: ['Good morningeveryone'],
  },
  { name: 'a cut that was stored', own: cut, now: [...halves, ...others] },
  {
    name: 'the speaker of one of two captions',
    own: assign,
    now: change(2, { speaker_id: 'dana' }),
    left: [],
    sent: [{ type: 'assign_captions', caption_ids: [1], speaker: existing('marcus') }],
  },
  { name: "a speaker's name", own: rename, now: captions, speakers: renamed('Linh Tran'), left: [] },
  {
    name: "a speaker's name, in the same way",
    own: rename,
    now: captions,
    speakers: renamed('Dana'),
    sent: [{ type: 'rename_speaker', speaker_id: 'linh', name: 'Dana' }],
  },
  {
    name: 'who speaks, and merged a speaker whom the draft names anew',
    // The draft gives captions 1 and 2 to Marcus, who then disappears from the speakers. Neither
    // the assignment nor the new name has a known speaker any more, so both are dropped, and as no
    // text was written `left` is empty.
    own(page: Page) {
      assign(page)
      page.editor.setTranscript({ captions: change(3, { speaker_id: 'linh' }), speakers: [speakers[0]!] })
      rename(page)
    },
    now: change(3, { speaker_id: 'linh' }),
    speakers: [speakers[0]!],
    left: [],
  },
])('a colleague has changed $name', ({ own, now, speakers: present = speakers, left, sent = [] }) => {
  const page = edit()
  own(page)
  const moved = moveDraft(page.editor.getState().draft, { captions: now, speakers: present })
  expect(moved).toMatchObject({ isOvertaken: left !== undefined, leftTexts: left ?? [] })
  expect(buildTranscriptChanges(now, moved.draft)).toEqual(sent)
  // Once it is moved it stands on the newer transcript.
  expect(moveDraft(moved.draft, { captions: now, speakers: present }).isOvertaken).toBe(false)
})

test('what a colleague gives to a speaker who is merged into another here goes along', () => {
  // Caption 2 is Marcus's here, while the editor still holds the transcript in which it is Linh's.
  // Merging Marcus into Linh must take this caption along, and so must both halves of the cut made
  // in it.
  const now = change(2, { speaker_id: 'marcus', speaker_name: 'Marcus' })
  const { editor, speak, split } = edit(now)
  speak(2, choose(0), 'speaker')
  split(1, 'every', 'one')
  const { draft } = moveDraft(editor.getState().draft, { captions: now, speakers })
  expect(buildTranscriptChanges(now, draft)).toEqual([
    { type: 'merge_speakers', speaker_id: 'marcus', target_id: 'linh' },
    expect.objectContaining({ text: 'every', speaker: existing('linh') }),
    expect.objectContaining({ text: 'one', speaker: existing('linh') }),
  ])
})

/** A speaker made up for a cut line, whom the service meets only with that line. */
function withLateSpeaker() {
  const page = edit()
  page.split(0, 'Good', ' morning')
  // Only "morning" goes to the new speaker: "Good" stays with Linh and caption 2 is not touched.
  // No speaker change is sent for this, so the inserted caption is what introduces Dana.
  page.speak(1, add('Dana'), 'caption')
  const [[id]] = [...page.editor.getState().draft.newSpeakers] as [[string, string]]
  const inserted = (speaker: object) => [
    expect.objectContaining({ text: 'Good', speaker: existing('linh') }),
    expect.objectContaining({ text: 'morning', speaker }),
  ]
  return { ...page, id, inserted }
}

test('who is introduced by a cut line is renamed before the service has met them', () => {
  const { speak, changes, id, inserted } = withLateSpeaker()
  // Speaker changes are sent ahead of inserted captions, so a rename would name someone the
  // service does not know yet. The new name goes into the introduction itself.
  speak(1, add('Dana Whitfield'), 'speaker')
  expect(changes()).toEqual(inserted({ type: 'new', speaker_id: id, name: 'Dana Whitfield' }))
})

test('who is introduced by a cut line is merged away without a word', () => {
  const { speak, changes, inserted } = withLateSpeaker()
  // The service never hears of Dana: no merge is sent, and the inserted line simply carries
  // Marcus's id.
  speak(1, choose(1), 'speaker')
  expect(changes()).toEqual(inserted(existing('marcus')))
})

test('a speaker merged into someone new brings them along', () => {
  const { speak, changes, id, inserted } = withLateSpeaker()
  // Index 3 is "Hello" by now, since the cut added a line. A merge carries only the id of its
  // target and no name, so caption 3 is first assigned to Dana as a new speaker. After that the
  // merge and the inserted line can refer to the id alone.
  speak(3, { type: 'existing', speaker: { id, name: 'Dana' } }, 'speaker')
  expect(changes()).toEqual([
    { type: 'assign_captions', caption_ids: [3], speaker: { type: 'new', speaker_id: id, name: 'Dana' } },
    { type: 'merge_speakers', speaker_id: 'marcus', target_id: id },
    ...inserted(existing(id)),
  ])
})
