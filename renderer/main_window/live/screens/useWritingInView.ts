import { useCallback, useEffect, useEffectEvent, useState, useSyncExternalStore, type FocusEvent } from 'react'
import { useChatSession } from '../../chat/session/ChatSession.ts'
import { landingDraftKey } from '../../chat/contextSource.ts'
import { isEmptyDraft } from '../../chat/session/drafts.ts'

/**
 * Tells whether the user is in the middle of a note or of a question, which would go with the view. Spread `notesProps` on
 * what holds the notes.
 */
export function useWritingInView(onChange: (isWriting: boolean) => void) {
  const { threadId, contextSource, drafts } = useChatSession()
  const key = threadId ?? landingDraftKey(contextSource)
  const subscribe = useCallback((listener: () => void) => drafts.subscribe(key, listener), [drafts, key])
  const hasQuestion = useSyncExternalStore(subscribe, () => !isEmptyDraft(drafts.get(key)))
  const [isInNotes, setInNotes] = useState(false)
  const isWriting = hasQuestion || isInNotes
  const tell = useEffectEvent(onChange)
  useEffect(() => tell(isWriting), [isWriting])

  const notesProps = {
    onFocus: () => setInNotes(true),
    onBlur({ currentTarget, relatedTarget }: FocusEvent) {
      // A window that loses the focus takes it from its fields too, and gives it back.
      if (document.hasFocus() && !currentTarget.contains(relatedTarget)) setInNotes(false)
    },
  }
  return { notesProps }
}
