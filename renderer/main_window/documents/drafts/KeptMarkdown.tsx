/*
 * Puts a Markdown editor that saves by itself together with a journal of drafts on this device.
 * The editor calls `openDraft` to get a journal and writes its checkpoints there. After the first
 * render, on a new `value` and whenever a journal calls back, the text left to recover is compared
 * with `value`: a stored one is discarded, any other is shown above the editor.
 */
import { useEffect, useEffectEvent, useReducer, useRef, useState } from 'react'
import { Trans } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { SavedMarkdown, type SavedMarkdownProps } from '~/ui/field/SavedMarkdown.tsx'
import { useSession } from '../../core/session/session.ts'
import { DOC_DRAFT_STORAGE, DocDraftJournal, isStored } from './DocDraftJournal.ts'
import { RecoveryNotice } from './RecoveryNotice.tsx'

export interface KeptMarkdownProps extends Omit<SavedMarkdownProps, 'openDraft'> {
  workspaceId: Id
  /** Names the text among all of the workspace. */
  textId: `${'note' | 'task' | 'project'}/${Id}`
}

/** A note or description that saves by itself. What can't be saved is kept on this device, and offered here later. */
export function KeptMarkdown({ workspaceId, textId, value, ...editor }: KeptMarkdownProps) {
  const userId = useSession().session.user.id
  const journal = useRef<DocDraftJournal>(null)
  const [recovery, setRecovery] = useState('')

  const report = useEffectEvent(() => {
    const markdown = journal.current?.recoveryMarkdown() ?? ''
    const isSaved = isStored(markdown, [value])
    if (isSaved) journal.current?.discardRecovery()
    setRecovery(isSaved ? '' : markdown)
  })
  // The count itself is never read; a changed number is what makes the effect below run again.
  const [leftDrafts, countLeftDraft] = useReducer((count: number) => count + 1, 0)
  // The editor has opened its draft by now.
  useEffect(() => report(), [value, leftDrafts])

  const openDraft = () => {
    const scope = { userId, workspaceId, fileId: textId }
    const opened = new DocDraftJournal(DOC_DRAFT_STORAGE, scope, crypto.randomUUID(), countLeftDraft)
    journal.current = opened
    // Both functions hold on to `opened` rather than the ref, so an earlier editor still writes to
    // and closes its own journal after a later one has taken the ref.
    return { keep: (text: string) => opened.checkpoint(text), close: () => opened.close() }
  }
  const discard = () => {
    journal.current?.discardRecovery()
    setRecovery('')
  }
  return (
    <>
      {recovery && (
        <RecoveryNotice markdown={recovery} onDiscard={discard}>
          <Trans>There’s a local draft you can copy and paste into the text.</Trans>
        </RecoveryNotice>
      )}
      <SavedMarkdown {...editor} value={value} openDraft={openDraft} />
    </>
  )
}
