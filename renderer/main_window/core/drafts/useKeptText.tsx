import { useEffect, useEffectEvent, useReducer, useRef, useState, type ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import type { ReadStored } from '~/ui/field/TextSaver.ts'
import type { TextDraft } from '~/ui/field/useLastSave.ts'
import { useSession } from '../session/session.ts'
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

interface KeptTextOptions {
  workspaceId: Id
  textId: KeptTextId
  /** What is stored, as the page knows it. */
  value: string
  readStored: ReadStored
}

/** Keeps on this device what can't be saved of a text that saves by itself. */
export function useKeptText({ workspaceId, textId, value, readStored }: KeptTextOptions): KeptText {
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

  const report = useEffectEvent(async () => {
    const markdown = journal.current?.recoveryMarkdown() ?? ''
    const isSaved =
      markdown === '' ||
      // The page may still show a change that the service has refused.
      (isStored(markdown, [value]) && isStored(markdown, [await readStored(true).catch(() => '')]))
    if (isSaved) journal.current?.discardRecovery()
    setRecovery(isSaved ? '' : markdown)
  })
  useEffect(() => void report(), [value, leftDrafts])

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
