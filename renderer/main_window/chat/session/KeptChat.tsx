import { createContext, useContext, useState, type ReactNode } from 'react'
import { createChatSessionStore, type ChatSessionStore } from './ChatSessionStore.ts'
import { Drafts } from '../../core/drafts/Drafts.ts'
import { useDrafts } from '../../core/drafts/useDrafts.ts'
import type { ChatDrafts } from './chatDraft.ts'

export interface KeptChat {
  store: ChatSessionStore
  drafts: ChatDrafts
}

const KeptChatContext = createContext<KeptChat | null>(null)

const createKeptChat = (): KeptChat => ({ store: createChatSessionStore(), drafts: new Drafts() })

/**
 * Holds unsent texts and answers under way while the chat's session comes and goes: a visit to the settings unmounts it
 * with the workspace's frame.
 */
export function KeptChatProvider({ children }: { children: ReactNode }) {
  const drafts: ChatDrafts = useDrafts()
  const [kept] = useState<KeptChat>(() => ({ store: createChatSessionStore(), drafts }))
  return <KeptChatContext value={kept}>{children}</KeptChatContext>
}

/** Without a provider they live as long as the component. */
export function useKeptChat(): KeptChat {
  const kept = useContext(KeptChatContext)
  const [own] = useState(() => kept ?? createKeptChat())
  return kept ?? own
}
