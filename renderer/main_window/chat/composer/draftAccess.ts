import { useLayoutEffect, useMemo, useSyncExternalStore } from 'react'
import { useChatSession } from '../session/ChatSession.ts'
import type { ChatComposerDraft } from '../session/chatDraft.ts'

/** Reads and changes the latest draft, also after its composer has gone. */
export interface DraftAccess {
  get: () => ChatComposerDraft
  subscribe: (listener: () => void) => () => void
  change: (update: (draft: ChatComposerDraft) => ChatComposerDraft) => void
}

export function useDraftAccess(key: string): DraftAccess {
  const { drafts } = useChatSession()
  useLayoutEffect(() => drafts.open(key), [drafts, key])
  return useMemo(
    () => ({
      get: () => drafts.get(key),
      subscribe: (listener) => drafts.subscribe(key, listener),
      change: (update) => drafts.set(key, update(drafts.get(key))),
    }),
    [drafts, key],
  )
}

/** Draws a piece of the composer again only when its part of the draft changes: typing draws the text alone. */
export const useDraftPart = <Part>({ get, subscribe }: DraftAccess, select: (draft: ChatComposerDraft) => Part): Part =>
  useSyncExternalStore(subscribe, () => select(get()))
