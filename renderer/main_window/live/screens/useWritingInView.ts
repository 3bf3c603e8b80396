import { useCallback, useEffect, useEffectEvent, useRef, useState, useSyncExternalStore, type FocusEvent } from 'react'
import { useChatSession } from '../../chat/session/ChatSession.ts'
import { landingDraftKey } from '../../chat/contextSource.ts'
import { useEditedQuestions } from '../../chat/messages/editedQuestions.ts'
import { isEmptyDraft } from '../../core/drafts/Drafts.ts'

/**
 * Tells whether the user is in the middle of a question, a note, or what is filled in over the view, which would go with
 * it. Spread `viewProps` on the view, whose `notes` are in their own element.
 */
export function useWritingInView(onChange: (isWriting: boolean) => void) {
  const { threadId, contextSource, drafts } = useChatSession()
  const key = threadId ?? landingDraftKey(contextSource)
  const subscribe = useCallback((listener: () => void) => drafts.subscribe(key, listener), [drafts, key])
  const hasQuestion = useSyncExternalStore(subscribe, () => !isEmptyDraft(drafts.get(key)))
  const edits = useEditedQuestions()
  const isEditingQuestion = useSyncExternalStore(edits.subscribeAll, () => edits.keys().length > 0)
  const [isInField, setInField] = useState(false)
  const isWriting = hasQuestion || isEditingQuestion || isInField
  const tell = useEffectEvent(onChange)
  useEffect(() => tell(isWriting), [isWriting])

  const notes = useRef<HTMLDivElement>(null)
  const viewProps = {
    onFocus({ currentTarget, target }: FocusEvent) {
      // React tells of the dialogs as well, which stand elsewhere in the page.
      setInField(notes.current!.contains(target) || !currentTarget.contains(target))
    },
    onBlur({ relatedTarget }: FocusEvent) {
      // A window that loses the focus takes it from its fields too, and gives it back.
      if (document.hasFocus() && !relatedTarget) setInField(false)
    },
  }
  return { viewProps, notes }
}
