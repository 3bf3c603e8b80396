import { createContext, useMemo, useState, type ReactNode } from 'react'
import { useLocation } from '@tanstack/react-router'
import { isPathWithin } from '../core/navigation/appPaths.ts'
import { useWorkspace } from '../core/session/session.ts'
import { useRequiredContext } from '../core/useRequiredContext.ts'

/** Where the chat shows: as a page of its own, or beside another. */
export type ChatSurface = 'page' | 'panel'

export interface ChatSession {
  surface: ChatSurface
  /** Whether the side panel is open; it stays out of view on the chat's own page. */
  panelOpen: boolean
  setPanelOpen(open: boolean): void
}

const ChatSessionContext = createContext<ChatSession | null>(null)

export const useChatSession = () => useRequiredContext(ChatSessionContext, 'useChatSession', 'a ChatSessionProvider')

/** What a window knows of the chat, for its pages, its side panel and the button that opens it. */
export function ChatSessionProvider({ children }: { children: ReactNode }) {
  const chatPath = `/${useWorkspace().url_key}/chat`
  const surface = useLocation({ select: ({ pathname }) => (isPathWithin(pathname, chatPath) ? 'page' : 'panel') })
  const [panelOpen, setPanelOpen] = useState(false)
  const session = useMemo(() => ({ surface, panelOpen, setPanelOpen }) as const, [surface, panelOpen])
  return <ChatSessionContext value={session}>{children}</ChatSessionContext>
}
