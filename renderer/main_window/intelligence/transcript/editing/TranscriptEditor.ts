import type { TranscriptChange } from '~/api/index.ts'
import type { StateStore } from '../../../core/KeyedState.ts'
import { joinLine, restoreLine, splitLine, typeIntoLine, type FocusRequest, type LineEdit } from './lineEdits.ts'
import { collectEdits, moveDraft } from './moveDraft.ts'
import { applySpeaker, type TranscriptText } from '../speakers/speakerEdits.ts'
import type { SpeakerChangeScope, SpeakerChoice } from './transcriptChanges.ts'
import { buildDraftLines, NO_EDITS, withSharedRuns, type TranscriptDraft } from './transcriptDraft.ts'
import type { HeldLine, TranscriptLine, TranscriptParagraph } from '../transcriptLines.ts'

export interface TranscriptEditorState {
  isEditing: boolean
  isSaving: boolean
  draft: TranscriptDraft
  canUndo: boolean
  canRedo: boolean
  /** A new object for each place that the caret is to go to. */
  focus: FocusRequest | null
  held: HeldLine | null
  /** What was written where somebody else has changed the transcript, until the user has copied it. */
  leftTexts: readonly string[]
}

/** The edits, for whoever saves them. */
export interface OpenDraft {
  /** Somebody else has changed what they were made on: nothing may be saved before `moveTo`. */
  isOvertaken: boolean
  /** Goes on with the edits that fit into a newer transcript, and offers the others to be copied. */
  moveTo: (transcript: TranscriptText) => void
}

export type SaveTranscript = (changes: TranscriptChange[], draft: OpenDraft) => Promise<void>

interface Entry {
  draft: TranscriptDraft
  /** Where the caret belongs once the edit is undone, and once it is done again. */
  before: FocusRequest | null
  after: FocusRequest | null
}

/** What is there again when the page is loaded anew. */
type Unsaved = Pick<TranscriptEditorState, 'draft' | 'leftTexts'>

const FIRST: Entry = { draft: NO_EDITS, before: null, after: null }

/** The edits of one transcript until they are saved, with their history. */
export class TranscriptEditor {
  #transcript: TranscriptText = { captions: [], speakers: [] }
  #listeners = new Set<() => void>()
  #entries = [FIRST]
  #index = 0
  /** The line whose typing made the current draft: more of it belongs to the same entry. */
  #typingKey: string | null = null
  #state: TranscriptEditorState = {
    isEditing: false,
    isSaving: false,
    draft: NO_EDITS,
    canUndo: false,
    canRedo: false,
    focus: null,
    held: null,
    leftTexts: [],
  }

  readonly #store: StateStore | undefined

  constructor(store?: StateStore) {
    this.#store = store
    for (const [, unsaved] of store?.read() ?? []) {
      const { draft: stored, leftTexts } = unsaved as Unsaved
      const draft = withSharedRuns(stored)
      this.#entries = [{ ...FIRST, draft }]
      this.#state = { ...this.#state, isEditing: true, draft, leftTexts }
    }
  }

  getState = (): TranscriptEditorState => this.#state

  subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  /** What the draft stands on. It may change during the edits. */
  setTranscript(transcript: TranscriptText): void {
    this.#transcript = transcript
  }

  /** Begins, or ends and drops the draft. */
  setEditing = (isEditing: boolean): void => {
    if (this.#state.isSaving) return
    this.#restart({ isEditing, leftTexts: isEditing ? this.#state.leftTexts : [] })
  }

  discardLeftTexts = (): void => this.#set({ leftTexts: [] })

  type(line: TranscriptLine, text: string): void {
    if (this.#state.isSaving || text === line.text) return
    const { held } = this.#state
    const end = line.text.length - sharedEnd(line.text, text)
    this.#commit(typeIntoLine(this.#state.draft, line, text), {
      typingKey: line.key,
      before: { key: line.key, offset: end },
      after: { key: line.key, offset: text.length - sharedEnd(text, line.text) },
      held: { key: line.key, text: held?.key === line.key ? (held.text ?? line.text) : line.text },
    })
  }

  split(line: TranscriptLine, before: string, after: string): void {
    this.#edit(splitLine(this.#state.draft, line, before, after), { key: line.key, offset: before.length })
  }

  /** With the line before it. */
  join(line: TranscriptLine, text: string): void {
    const lines = buildDraftLines(this.#transcript.captions, this.#state.draft)
    this.#edit(joinLine(this.#state.draft, lines, line, text), { key: line.key, offset: 0 })
  }

  restore = (line: TranscriptLine): void => {
    if (this.#state.isSaving) return
    const place = { key: line.key, offset: 0 }
    this.#commit(restoreLine(this.#state.draft, line), { before: place, after: place })
  }

  applySpeaker = (paragraph: TranscriptParagraph, choice: SpeakerChoice, scope: SpeakerChangeScope): void => {
    if (this.#state.isSaving) return
    const draft = applySpeaker(this.#state.draft, this.#transcript, paragraph, choice, scope)
    const place = { key: paragraph.lines[0]!.key, offset: 0 }
    if (draft) this.#commit(draft, { before: place, after: place })
  }

  undo = (): void => {
    if (this.#state.canUndo && !this.#state.isSaving) this.#step(this.#index - 1, this.#entries[this.#index]!.before)
  }

  redo = (): void => {
    const next = this.#entries[this.#index + 1]
    if (next && !this.#state.isSaving) this.#step(this.#index + 1, next.after)
  }

  /** The caret has gone elsewhere. */
  release = (): void => {
    if (this.#state.held) this.#set({ held: null })
  }

  /** Ends the edits when they are saved. Whoever sends them tells the user of a failure. */
  save = async (send: SaveTranscript): Promise<void> => {
    if (this.#state.isSaving) return
    const { changes, isOvertaken } = collectEdits(this.#state.draft, this.#transcript)
    this.#set({ isSaving: true })
    try {
      if (changes.length > 0 || isOvertaken) await send(changes, { isOvertaken, moveTo: this.#moveTo })
      this.#restart({ isEditing: false })
    } catch {
      // The draft stays, with its history.
    } finally {
      this.#set({ isSaving: false })
    }
  }

  #moveTo = (transcript: TranscriptText): void => {
    if (this.#state.isSaving) return
    const { draft, isOvertaken, leftTexts } = moveDraft(this.#state.draft, transcript)
    if (!isOvertaken) return
    this.#commit(draft, { before: null, after: null, leftTexts: [...this.#state.leftTexts, ...leftTexts] })
  }

  #restart(shown: Partial<TranscriptEditorState>): void {
    this.#entries = [FIRST]
    this.#typingKey = null
    this.#show(0, { focus: null, held: null, ...shown })
  }

  #edit(edit: LineEdit, before: FocusRequest): void {
    if (!edit || this.#state.isSaving) return
    const { draft, focus } = edit
    this.#commit(draft, { before, after: focus, focus, held: { key: focus.key, text: null } })
  }

  #commit(
    draft: TranscriptDraft,
    {
      typingKey = null,
      before,
      after,
      ...shown
    }: Omit<Entry, 'draft'> & { typingKey?: string | null } & Partial<TranscriptEditorState>,
  ): void {
    const continues = typingKey !== null && typingKey === this.#typingKey
    const kept = this.#entries.slice(0, continues ? this.#index : this.#index + 1)
    const first = continues ? this.#entries[this.#index]!.before : before
    this.#entries = [...kept, { draft, before: first, after }]
    this.#typingKey = typingKey
    this.#show(kept.length, shown)
  }

  #step(index: number, focus: FocusRequest | null): void {
    this.#typingKey = null
    this.#show(index, { focus: focus && { ...focus }, held: focus && { key: focus.key, text: null } })
  }

  #show(index: number, others: Partial<TranscriptEditorState>): void {
    this.#index = index
    const { draft } = this.#entries[index]!
    this.#set({ draft, canUndo: index > 0, canRedo: index < this.#entries.length - 1, ...others })
  }

  #set(changes: Partial<TranscriptEditorState>): void {
    this.#state = { ...this.#state, ...changes }
    const { draft, leftTexts } = this.#state
    if (changes.draft || changes.leftTexts) {
      const isSaved = draft === NO_EDITS && leftTexts.length === 0
      this.#store?.write('edits', isSaved ? undefined : ({ draft, leftTexts } satisfies Unsaved))
    }
    for (const listener of this.#listeners) listener()
  }
}

/** How many letters at their ends two texts have in common, counted in the first. */
function sharedEnd(text: string, other: string): number {
  const most = Math.min(text.length, other.length)
  let start = 0
  while (start < most && text[start] === other[start]) start++
  let length = 0
  while (length < most - start && text.at(-1 - length) === other.at(-1 - length)) length++
  return length
}
