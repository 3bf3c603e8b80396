import { isSameText } from './freeTextCombobox.ts'

export const MAX_TRANSCRIPTION_TERMS = 100
export const MAX_TRANSCRIPTION_TERM_LENGTH = 50

/** The term that a typed text would add, if any. */
export function nextTranscriptionTerm(terms: readonly string[], text: string): string | undefined {
  const term = text.trim()
  const canAdd = term !== '' && terms.length < MAX_TRANSCRIPTION_TERMS && !terms.some((each) => isSameText(each, term))
  return canAdd ? term : undefined
}
