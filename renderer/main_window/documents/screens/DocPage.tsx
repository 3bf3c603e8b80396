/*
 * Puts a document's header, text, versions pane and footer together and links them through one
 * shared value, the editor's session. DocEditor hands the session up through onSessionChange. File
 * events, the retry button, the title and the header's actions then reach the text through it.
 * File events go the other way too: they bring the list of viewers, and tell of a deletion by
 * someone else.
 */
import { useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import { flushSync } from 'react-dom'
import type { DocBlock, FileRecord } from '~/api/index.ts'
import { Alert } from '~/ui/alert/Alert.tsx'
import { useFileEvents } from '../fileEvents.ts'
import { DocLayout } from './DocLayout.tsx'
import { DocViewers } from './DocViewers.tsx'
import { DocEditor, type DocConnect } from './editor/DocEditor.tsx'
import type { DocSession } from './editor/useDocSession.ts'
import { SaveFailureNotice } from './SaveFailureNotice.tsx'
import { VersionsPane } from './versions/VersionsPane.tsx'

export interface DocHeaderParts {
  /** Stands before the header's own actions. */
  extra: ReactNode
  openHistory: () => void
  /** For when the document is deleted: nothing more is saved. */
  discardChanges: () => void
}

export interface DocPageProps extends DocConnect {
  file: FileRecord
  blocks: DocBlock[]
  title: string
  renderHeader: (parts: DocHeaderParts) => ReactNode
  onDeleted: () => void
  footer: ReactNode
}

export function DocPage({ file, blocks, title, renderHeader, onDeleted, footer, ...connect }: DocPageProps) {
  const { t } = useLingui()
  // Null until the editor reports its session, so each use below goes through `?.` and does
  // nothing before then.
  const [session, setSession] = useState<DocSession | null>(null)
  const [versionsOpen, setVersionsOpen] = useState(false)
  const [failed, setFailed] = useState(false)
  const [deleterName, setDeletedBy] = useState<string | null>(null)

  const viewers = useFileEvents(
    // What the editor shows is as old as the file that it began with.
    session?.file,
    () => session?.sync.reload(),
    (cursor) => session?.cursors.show(cursor),
    (user) => {
      // Unsaved changes go first, so that nothing is written to a document that is gone. The name
      // then brings up the deletion alert and takes away the retry notice.
      session?.sync.discardUnsavedChanges()
      setDeletedBy(user.name)
      onDeleted()
    },
  )
  const closeHistory = () => {
    // The layout is hidden while versions are open, and hidden elements can't take the focus.
    // flushSync has it showing again before the next line runs; a plain state update would come
    // too late.
    flushSync(() => setVersionsOpen(false))
    session?.focus()
  }
  const extra = (
    <>
      {failed && deleterName === null && <SaveFailureNotice onRetry={() => session?.sync.reload()} />}
      <DocViewers viewers={viewers} />
    </>
  )
  return (
    <>
      {versionsOpen ? (
        <VersionsPane file={file} onClose={closeHistory} />
      ) : (
        renderHeader({
          extra,
          openHistory: () => setVersionsOpen(true),
          discardChanges: () => session?.sync.discardUnsavedChanges(),
        })
      )}
      <DocLayout
        file={file}
        hidden={versionsOpen}
        // Until its editor is there, the text itself has the focus.
        onTitleEnter={() => session?.focus()}
        onEmptyPress={(y) => session?.focusBelow(y) ?? false}
        notice={deleterName !== null && <Alert Icon={TrashIcon}>{t`Deleted by ${deleterName}`}</Alert>}
      >
        <DocEditor
          file={file}
          blocks={blocks}
          viewers={viewers}
          onFailedChange={setFailed}
          onSessionChange={setSession}
          aria-label={title}
          {...connect}
        />
        {footer}
      </DocLayout>
    </>
  )
}
