import { useEffect, useEffectEvent, useReducer, useRef, useState, type ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import type { TextDraft } from '~/ui/field/useLastSave.ts'
import { useSession } from '../../core/session/session.ts'
import { DOC_DRAFT_STORAGE, DocDraftJournal, isStored } from './DocDraftJournal.ts'
import { RecoveryNotice } from './RecoveryNotice.tsx'

/** Names a text among all of the workspace. */
export type KeptTextId = `${'note' | 'task' | 'project' | 'contact' | 'company'}/${Id}`

interface KeptText {
  /** For the field in which the text is written. */
  openDraft: () => TextDraft
  /** Offers what an earlier field couldn't save. */
  notice: ReactNode
}

/** Keeps on this device what can't be saved of a text that saves by itself. `value` is what is stored. */
export function useKeptText(workspaceId: Id, textId: KeptTextId, value: string): KeptText {
  const userId = useSession().session.user.id
  const journal = useRef<DocDraftJournal>(null)
  const [recovery, setRecovery] = useState('')
  const [leftDrafts, countLeftDraft] = useReducer((count: number) => count + 1, 0)

  const openJournal = () =>
    new DocDraftJournal(DOC_DRAFT_STORAGE, { userId, workspaceId, fileId: textId }, crypto.randomUUID(), countLeftDraft)
  const listen = useEffectEvent(() => (journal.current = openJournal()))
  useEffect(() => {
    const opened = listen()
    return () => opened.close()
  }, [])

  const report = useEffectEvent(() => {
    const markdown = journal.current?.recoveryMarkdown() ?? ''
    const isSaved = isStored(markdown, [value])
    if (isSaved) journal.current?.discardRecovery()
    setRecovery(isSaved ? '' : markdown)
  })
  useEffect(() => report(), [value, leftDrafts])

  const discard = () => {
    journal.current?.discardRecovery()
    setRecovery('')
  }
  return {
    openDraft() {
      const draft = openJournal()
      return { keep: (text) => draft.checkpoint(text), close: () => draft.close() }
    },
    notice: recovery && (
      <RecoveryNotice markdown={recovery} onDiscard={discard}>
        <Trans>There’s a local draft you can copy and paste into the text.</Trans>
      </RecoveryNotice>
    ),
  }
}
