import { useCallback, useEffect, useId, useSyncExternalStore } from 'react'
import { useChatSession } from '../ChatSession.ts'
import { EMPTY_DRAFT, type ChatComposerDraft, type ChatDrafts } from '../drafts.ts'

export interface ChatDraft {
  draft: ChatComposerDraft
  /** Always changes the latest draft, also after the composer has gone. */
  change: (update: (draft: ChatComposerDraft) => ChatComposerDraft) => void
  /** What can't be sent comes back here. */
  giveBack: (draft: ChatComposerDraft) => void
}

/** Without a key the draft ends with its composer. */
export function useChatDraft(draftKey: string | undefined): ChatDraft {
  const { drafts } = useChatSession()
  const ownKey = `composer:${useId()}`
  const key = draftKey ?? ownKey
  useEffect(() => (draftKey === undefined ? () => drafts.set(key, EMPTY_DRAFT) : undefined), [drafts, draftKey, key])
  return {
    draft: useDraft(drafts, key),
    change: useCallback((update) => drafts.set(key, update(drafts.get(key))), [drafts, key]),
    giveBack: (draft) => drafts.giveBack(key, draft),
  }
}

function useDraft(drafts: ChatDrafts, key: string): ChatComposerDraft {
  const subscribe = useCallback((listener: () => void) => drafts.subscribe(key, listener), [drafts, key])
  return useSyncExternalStore(subscribe, () => drafts.get(key))
}
