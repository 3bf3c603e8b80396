import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState, type RefObject } from 'react'
import type { Editor } from '@milkdown/core'
import { useLingui } from '@lingui/react/macro'
import { flushSync } from 'react-dom'
import type { DocBlock, FileRecord, FileViewer } from '~/api/index.ts'
import { useSaveBeforeLeaving, useUnsavedText } from '~/ui/field/unsavedText.ts'
import type { MarkdownEditorHandle } from '~/ui/markdown/editorProps.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useSession } from '../../../core/session/session.ts'
import { useEditDoc, useSendFileCursor } from '../../docMutations.ts'
import { useDocBlocksLoader } from '../../docQueries.ts'
import { DOC_DRAFT_STORAGE } from '../../../core/drafts/DocDraftJournal.ts'
import { DocSync } from '../sync/DocSync.ts'
import { DocCursors } from './DocCursors.ts'
import { DocEditorContent } from './DocEditorContent.ts'

/** One editor bound to one document. */
export interface DocSession {
  /** As it was when the editor began. */
  file: FileRecord
  sync: DocSync
  cursors: DocCursors
  focus: () => void
  /** Goes on writing at the end if the height is below the text. */
  focusBelow: (y: number) => boolean
}

export interface DocSessionOptions {
  file: FileRecord
  /** What the editor begins with. Later ones reach it through the session. */
  blocks: DocBlock[]
  viewers: readonly FileViewer[]
  onFailedChange: (failed: boolean) => void
  onSessionChange: (session: DocSession | null) => void
}

/** Binds the editor that `onReady` brings to the document, for as long as both are there. */
export function useDocSession(handle: RefObject<MarkdownEditorHandle | null>, options: DocSessionOptions) {
  const { file, viewers } = options
  const { id: fileId, workspace_id } = file
  const canEdit = file.capabilities.can_update
  const { t } = useLingui()
  const userId = useSession().session.user.id
  const showFailure = useFailureToast()
  const loadBlocks = useDocBlocksLoader(workspace_id)
  const editDoc = useEditDoc(workspace_id, fileId)
  const sendCursor = useSendFileCursor(workspace_id, fileId)
  const [content, setContent] = useState<DocEditorContent | null>(null)
  const [recovery, setRecovery] = useState('')
  const session = useRef<DocSession | null>(null)

  const open = useEffectEvent((current: DocEditorContent): DocSession => {
    const sync = new DocSync(current, options.blocks, canEdit, {
      clientId: crypto.randomUUID(),
      draftScope: { userId, workspaceId: workspace_id, fileId },
      draftStorage: DOC_DRAFT_STORAGE,
      loadBlocks: () => loadBlocks(fileId),
      editDoc,
      onFailureChange: (error) => options.onFailedChange(error !== null),
      onClosedSaveError: (error) => showFailure(t`Couldn't save changes`, error),
      onRecovery: setRecovery,
    })
    const cursors = new DocCursors(current, sync, sendCursor)
    cursors.setViewers(viewers)
    return { file, sync, cursors, focus: () => handle.current?.focus(), focusBelow: (y) => current.focusBelow(y) }
  })
  const report = useEffectEvent(() => {
    options.onFailedChange(false)
    options.onSessionChange(session.current)
  })

  // Before the page is painted; and its end, which reads the text once more, before the editor is gone.
  useLayoutEffect(() => {
    if (!content) return
    const { sync, cursors } = (session.current = open(content))
    report()
    return () => {
      session.current = null
      report()
      cursors.stop()
      sync.stop()
    }
  }, [content, fileId, userId])

  useEffect(() => session.current?.sync.setEditable(canEdit), [canEdit])
  // The document's events tell of it first, unless their line has gone silent.
  useEffect(() => session.current?.sync.reload(), [file.revision])
  useEffect(() => session.current?.cursors.setViewers(viewers), [viewers])
  useEffect(() => {
    const reload = () => session.current?.sync.reload()
    window.addEventListener('online', reload)
    return () => window.removeEventListener('online', reload)
  }, [])
  useUnsavedText(canEdit)
  useSaveBeforeLeaving(() => void session.current?.sync.flush())

  return {
    recovery,
    discardRecovery: () => session.current?.sync.discardRecovery(),
    onReady: (editor: Editor) => {
      const ready = new DocEditorContent(editor, () => session.current?.sync.localChanged())
      // The text stands there as soon as the editor does.
      flushSync(() => setContent(ready))
    },
    onTextSelectionChange: () => session.current?.cursors.selectionChanged(),
  }
}
