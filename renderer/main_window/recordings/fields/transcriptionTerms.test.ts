/*
 * Checks which typed texts become a new term: trimmed ones do, while repeats, blanks and any text
 * beyond the limit don't.
 */
import { expect, test } from 'vitest'
import { MAX_TRANSCRIPTION_TERMS, nextTranscriptionTerm } from './transcriptionTerms.ts'

/**
 * Holds exactly the maximum, so one more is the first to be refused.
 */
const full = Array.from({ length: MAX_TRANSCRIPTION_TERMS }, (_, index) => `term ${index}`)

test.each<[string, string[], string, string | undefined]>([
  ['a term loses the blanks around it', ['An Bình'], '  Praxis Nord ', 'Praxis Nord'],
  ['one that is there counts in any case', ['An Bình'], 'AN BÌNH', undefined],
  ['blanks are none', [], '   ', undefined],
  ['there is an end', full, 'one more', undefined],
])('%s', (_, terms, text, expected) => expect(nextTranscriptionTerm(terms, text)).toBe(expected))
