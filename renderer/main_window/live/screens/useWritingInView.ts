import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore, type FocusEvent } from 'react'
import { useChatSession } from '../../chat/session/ChatSession.ts'
import { isEmptyDraft } from '../../core/drafts/Drafts.ts'

/**
 * Tells whether the user is in the middle of a question, a note, or what is filled in over the view, which would go with
 * it. Spread `viewProps` on the view, whose `notes` are in their own element.
 */
export function useWritingInView(onChange: (isWriting: boolean) => void) {
  const { drafts } = useChatSession()
  const hasQuestion = useSyncExternalStore(drafts.subscribeAll, () =>
    drafts.keys().some((key) => !isEmptyDraft(drafts.get(key))),
  )
  const [isInField, setInField] = useState(false)
  const isWriting = hasQuestion || isInField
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
