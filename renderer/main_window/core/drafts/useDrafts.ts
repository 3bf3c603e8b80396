import { useEffect } from 'react'
import type { Comment } from '~/api/index.ts'
import { useUserMemory } from '../auth/userMemory.ts'
import { useSession, useWorkspace } from '../session/session.ts'
import { Drafts } from './Drafts.ts'

export const draftsName = (workspaceKey: string) => `drafts:${workspaceKey}`

/** What is being written in the workspace's composers. It is there again when the same user signs in again. */
export function useDrafts<File = unknown>(): Drafts<File> {
  const { url_key } = useWorkspace()
  return useUserMemory(draftsName(url_key), (store) => new Drafts<File>(store))
}

/** For a comment that shows: see `Drafts.settle`. When one was changed it doesn't say. */
export function useSettledComment({ body, user, edited, created_at }: Comment): void {
  const drafts = useDrafts()
  const isOwn = user?.id === useSession().session.user.id
  useEffect(() => {
    if (isOwn) drafts.settle(body, edited ? new Date().toISOString() : created_at)
  }, [drafts, isOwn, body, edited, created_at])
}
