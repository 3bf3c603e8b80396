import type { Id } from '~/api/index.ts'
import { useUserMemory } from '../../core/auth/userMemory.ts'
import { KeyedState } from '../../core/KeyedState.ts'
import { useKeptState } from '../../core/useKeptState.ts'

export const EDITED_QUESTIONS = 'chat-edits'

/** What a question is being changed to; null while it isn't. It waits for whoever leaves the chat and comes back. */
export const useEditedQuestion = (messageId: Id) => useKeptState<string | null>(EDITED_QUESTIONS, messageId, null, true)

/** All of them, by the message's id. */
export const useEditedQuestions = () =>
  useUserMemory(EDITED_QUESTIONS, (store) => new KeyedState<string | undefined>(undefined, store))
