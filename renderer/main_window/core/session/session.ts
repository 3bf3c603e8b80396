/*
 * Passes a loaded session down the tree through a context, so that components inside the provider
 * read it without asking the service themselves.
 */
import { createContext } from 'react'
import type { CurrentSession, Workspace } from '~/api/index.ts'
import { useRequiredContext } from '../useRequiredContext.ts'

export const SessionContext = createContext<{ session: CurrentSession } | null>(null)

export const useSession = () => useRequiredContext(SessionContext, 'useSession', 'a SessionProvider')

/** The workspace that the window shows. */
export function useWorkspace(): Workspace {
  const { workspace } = useSession().session
  // A session can come with a null workspace; throwing here spares callers that check.
  if (!workspace) throw new Error('Workspace is required.')
  return workspace
}
