import { use, useEffect } from 'react'
import type { Id } from '~/api/index.ts'
import { UserMemoryContext } from '../../core/auth/userMemory.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { SMALL_WINDOWS } from '../../core/window/smallWindow.ts'
import { draftsName, useDrafts } from '../../core/drafts/useDrafts.ts'
import type { ChatComposerDraft, ChatDrafts } from './chatDraft.ts'

/**
 * The windows beside a recording go when it ends, in the middle of a question too. The chat about the recording goes on
 * with it.
 */
export function useQuestionsFromBeside(recordingId: Id): void {
  const { url_key } = useWorkspace()
  const memory = use(UserMemoryContext)
  const drafts: ChatDrafts = useDrafts()
  useEffect(() => {
    for (const place of SMALL_WINDOWS) {
      void memory?.takeStates(`/${url_key}/${place}/${recordingId}`).then((states) => {
        for (const [key, { state }] of Object.entries(states[draftsName(url_key)] ?? {})) {
          drafts.takeOver(key, state as ChatComposerDraft)
        }
      })
    }
  }, [url_key, recordingId, memory, drafts])
}
