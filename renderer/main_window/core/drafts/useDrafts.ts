import { useUserMemory } from '../auth/userMemory.ts'
import { useWorkspace } from '../session/session.ts'
import { Drafts } from './Drafts.ts'

export const draftsName = (workspaceKey: string) => `drafts:${workspaceKey}`

/** What is being written in the workspace's composers. It is there again when the same user signs in again. */
export function useDrafts<File = unknown>(): Drafts<File> {
  const { url_key } = useWorkspace()
  return useUserMemory(draftsName(url_key), (store) => new Drafts<File>(store))
}
