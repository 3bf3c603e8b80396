import { useEffect, useEffectEvent, useLayoutEffect, useMemo, useState, useSyncExternalStore } from 'react'
import type { TranscriptCaption, TranscriptSpeaker } from '~/api/index.ts'
import { useUserMemory } from '../../../core/auth/userMemory.ts'
import { collectEdits, moveDraft } from './moveDraft.ts'
import { resolveSpeakerList } from '../speakers/speakerEdits.ts'
import { buildDraftLines } from './transcriptDraft.ts'
import { TranscriptEditor, type TranscriptEditorState } from './TranscriptEditor.ts'
import { captionLine, createParagraphBuilder } from '../transcriptLines.ts'

const NO_SPEAKERS: readonly TranscriptSpeaker[] = []
const NO_TEXTS: readonly string[] = []

export interface TranscriptEditorOptions {
  captions: readonly TranscriptCaption[]
  /** Nothing for those who may not edit. */
  speakers: readonly TranscriptSpeaker[] | undefined
  /** Names the transcript, whose unsaved edits are still there when its page is opened again. */
  draftKey: string | undefined
}

const useKeptEditor = (draftKey: string | undefined) =>
  useUserMemory(draftKey && `transcript:${draftKey}`, (store) => new TranscriptEditor(store))

const writtenTexts = ({ draft, leftTexts }: TranscriptEditorState): readonly string[] => [
  ...leftTexts,
  ...moveDraft(draft, { captions: [], speakers: NO_SPEAKERS }).leftTexts,
]

/** What was written in a transcript that has gone since. */
export const useTextsOfTranscript = (draftKey: string) => writtenTexts(useKeptEditor(draftKey).getState())

/** The transcript as it is shown: with the edits that haven't been saved yet, if there are any. */
export function useTranscriptEditor({ captions, speakers: editable, draftKey }: TranscriptEditorOptions) {
  const speakers = editable ?? NO_SPEAKERS
  const editor = useKeptEditor(draftKey)
  const state = useSyncExternalStore(editor.subscribe, editor.getState)
  const { draft, held } = state
  const isEditing = state.isEditing && editable !== undefined
  const { speakerOptions } = draft
  useLayoutEffect(() => editor.setTranscript({ captions, speakers }), [editor, captions, speakers])

  const [buildParagraphs] = useState(createParagraphBuilder)
  const lines = useMemo(
    () => (isEditing ? buildDraftLines(captions, draft) : captions.map(captionLine)),
    [isEditing, captions, draft],
  )
  const paragraphs = useMemo(() => buildParagraphs(lines, held), [buildParagraphs, lines, held])
  // Typing leaves them alone, and so the list: every paragraph has it.
  const listedSpeakers = useMemo(() => resolveSpeakerList(speakers, { speakerOptions }), [speakers, speakerOptions])
  const canSave = useMemo(() => {
    const { changes, isOvertaken } = collectEdits(draft, { captions, speakers })
    return changes.length > 0 || isOvertaken
  }, [captions, speakers, draft])
  const leave = useEffectEvent(() => {
    if (canSave || state.leftTexts.length > 0) return
    editor.setEditing(false)
    // The editor may be kept for as long as the window is open, and a transcript is large.
    editor.setTranscript({ captions: [], speakers: [] })
  })
  useEffect(() => () => leave(), [])
  /** The right to edit may go in the middle of a sentence. */
  const lostTexts = editable ? NO_TEXTS : writtenTexts(state)
  return { editor, state, lines, paragraphs, listedSpeakers, canSave, lostTexts }
}
