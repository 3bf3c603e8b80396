import { useEffect, useId, useLayoutEffect, useMemo, useSyncExternalStore } from 'react'
import { useChatSession } from '../session/ChatSession.ts'
import { EMPTY_DRAFT } from '../../core/drafts/Drafts.ts'
import type { ChatComposerDraft } from '../session/chatDraft.ts'

/** Reads and changes the latest draft, also after its composer has gone. */
export interface DraftAccess {
  get: () => ChatComposerDraft
  subscribe: (listener: () => void) => () => void
  change: (update: (draft: ChatComposerDraft) => ChatComposerDraft) => void
  /** What can't be sent comes back here. */
  giveBack: (draft: ChatComposerDraft) => void
  /** See `Drafts`. */
  keepSent: (draft: ChatComposerDraft) => () => void
}

/** Without a key the draft ends with its composer. */
export function useDraftAccess(draftKey: string | undefined): DraftAccess {
  const { drafts } = useChatSession()
  const ownKey = `composer:${useId()}`
  const key = draftKey ?? ownKey
  useEffect(() => (draftKey === undefined ? () => drafts.set(key, EMPTY_DRAFT) : undefined), [drafts, draftKey, key])
  useLayoutEffect(() => drafts.open(key), [drafts, key])
  return useMemo(
    () => ({
      get: () => drafts.get(key),
      subscribe: (listener) => drafts.subscribe(key, listener),
      change: (update) => drafts.set(key, update(drafts.get(key))),
      giveBack: (draft) => drafts.giveBack(key, draft),
      keepSent: (draft) => drafts.keepSent(key, draft),
    }),
    [drafts, key],
  )
}

/** Draws a piece of the composer again only when its part of the draft changes: typing draws the text alone. */
export const useDraftPart = <Part>({ get, subscribe }: DraftAccess, select: (draft: ChatComposerDraft) => Part): Part =>
  useSyncExternalStore(subscribe, () => select(get()))
