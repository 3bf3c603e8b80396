export { ChatSessionProvider, useChatSession, type ChatSession, type ChatSurface } from './ChatSessionProvider.tsx'
