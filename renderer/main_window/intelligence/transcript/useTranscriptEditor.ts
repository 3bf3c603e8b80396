import { useLayoutEffect, useMemo, useState, useSyncExternalStore } from 'react'
import type { TranscriptCaption, TranscriptSpeaker } from '~/api/index.ts'
import { collectEdits } from './moveDraft.ts'
import { resolveSpeakerList } from './speakerEdits.ts'
import { buildDraftLines } from './transcriptDraft.ts'
import { TranscriptEditor } from './TranscriptEditor.ts'
import { captionLine, createParagraphBuilder } from './transcriptLines.ts'

const NO_SPEAKERS: readonly TranscriptSpeaker[] = []

export interface TranscriptEditorOptions {
  captions: readonly TranscriptCaption[]
  /** Nothing for those who may not edit. */
  speakers: readonly TranscriptSpeaker[] | undefined
}

/** The transcript as it is shown: with the edits that haven't been saved yet, if there are any. */
export function useTranscriptEditor({ captions, speakers = NO_SPEAKERS }: TranscriptEditorOptions) {
  const [editor] = useState(() => new TranscriptEditor())
  const state = useSyncExternalStore(editor.subscribe, editor.getState)
  const { draft, held, isEditing } = state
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
  return { editor, state, lines, paragraphs, listedSpeakers, canSave }
}
