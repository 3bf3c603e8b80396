import { createContext, useContext } from 'react'
import type { TranscriptSpeaker } from '~/api/index.ts'
import type { TranscriptEditor } from './editing/TranscriptEditor.ts'

/** What the parts of a transcript share. It changes seldom: each part is told of its own paragraph alone. */
export interface TranscriptViewValue {
  onSeek: ((seconds: number) => void) | undefined
  onNodeCurrent: (element: HTMLElement) => void
  /** Only where the user may edit. */
  editing: { speakers: readonly TranscriptSpeaker[]; suggestedNames: readonly string[] } | undefined
  isEditingText: boolean
  editor: TranscriptEditor
}

export const TranscriptViewContext = createContext<TranscriptViewValue | null>(null)

export function useTranscriptView(): TranscriptViewValue {
  const value = useContext(TranscriptViewContext)
  if (!value) throw new Error('Transcript components must render inside TranscriptView')
  return value
}
