import { createContext, useContext, useState, type ReactNode } from 'react'
import { createChatSessionStore, type ChatSessionStore } from './ChatSessionStore.ts'
import { useUserMemory } from '../../core/auth/userMemory.ts'
import { ChatDrafts } from './drafts.ts'

export interface KeptChat {
  store: ChatSessionStore
  drafts: ChatDrafts
}

const KeptChatContext = createContext<KeptChat | null>(null)

const createKeptChat = (): KeptChat => ({ store: createChatSessionStore(), drafts: new ChatDrafts() })

interface KeptChatProviderProps {
  /** The workspace's key. */
  workspace: string
  children: ReactNode
}

/**
 * Holds unsent texts and answers under way while the chat's session comes and goes: a visit to the settings unmounts it
 * with the workspace's frame. The texts are there again when the same user signs in again.
 */
export function KeptChatProvider({ workspace, children }: KeptChatProviderProps) {
  const drafts = useUserMemory(`drafts:${workspace}`, (store) => new ChatDrafts(store))
  const [kept] = useState<KeptChat>(() => ({ store: createChatSessionStore(), drafts }))
  return <KeptChatContext value={kept}>{children}</KeptChatContext>
}

/** Without a provider they live as long as the component. */
export function useKeptChat(): KeptChat {
  const kept = useContext(KeptChatContext)
  const [own] = useState(() => kept ?? createKeptChat())
  return kept ?? own
}
