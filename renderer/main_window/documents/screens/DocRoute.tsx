/*
 * Loads the document named in the route and builds what surrounds its text: breadcrumbs, menu,
 * sharing, window title and nested items. DocRoute reads the id, DocRouteBody runs the query and
 * chooses between document, error and loading state, and LoadedDoc passes the loaded parts to
 * DocPage. A deletion takes one of two ways: the file menu's leads away from the page, while one
 * reported by DocPage keeps the page open and stops the query.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { useNavigate } from '@tanstack/react-router'
import type { DocResponse, Id } from '~/api/index.ts'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { filePathOf, fileSharePath, treeItemPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { AppHeader } from '../../core/page/AppHeader.tsx'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { fileTitleOrUntitled } from '../../core/vocabulary/labels.ts'
import { DocumentTitle } from '../../core/window/DocumentTitle.tsx'
import { ShareEntityButton } from '../../entities/sharing/ShareEntityButton.tsx'
import { useConnectIntegration } from '../../integrations/useConnectIntegration.ts'
import { FileMenu } from '../../library/FileMenu.tsx'
import { LibraryBreadcrumbs } from '../../library/LibraryBreadcrumbs.tsx'
import { NestedItems } from '../../library/NestedItems.tsx'
import { RecordErrorState } from '../../entities/RecordErrorState.tsx'
import { useDoc } from '../docQueries.ts'
import { DocPage, type DocHeaderParts } from './DocPage.tsx'

function DocRoute() {
  const fileId = useRouteParam('file_id')
  return <DocRouteBody fileId={fileId} />
}

function DocRouteBody({ fileId }: { fileId: Id }) {
  const { t } = useLingui()
  // Set when DocPage reports a deletion. It switches the query off but leaves the data it holds,
  // so the text stays on screen.
  const [isDeleted, setDeleted] = useState(false)
  // A deleted document can still be read while it is open, but not be loaded again.
  const { data: doc, error } = useDoc(useWorkspace().id, fileId, undefined, { ...FOLLOWED, enabled: !isDeleted })
  // Data is checked before the error, so a reload that fails while a document is held doesn't
  // replace it with the error state.
  if (doc) return <LoadedDoc doc={doc} onDeleted={() => setDeleted(true)} />
  return (
    <>
      <AppHeader />
      {error ? (
        <RecordErrorState title={t`Couldn't load doc`} error={error} />
      ) : (
        <PageLoadingState label={t`Loading doc`} />
      )}
    </>
  )
}

function LoadedDoc({ doc: { file, blocks, tree_path }, onDeleted }: { doc: DocResponse; onDeleted: () => void }) {
  const { t } = useLingui()
  const navigate = useNavigate()
  const { url_key } = useWorkspace()
  const { connecting, connect } = useConnectIntegration()
  const title = fileTitleOrUntitled(file, t)
  const { ancestors, item } = tree_path
  // The nearest ancestor, or undefined where the document has none. After a deletion from the menu
  // the user lands there, or else at the workspace's own path. That navigation replaces the
  // history entry, so that Back doesn't return to the deleted document.
  const parent = ancestors.at(-1)
  const renderLink = (href: string) => <AppLink href={href} />

  // DocPage calls this as a function while the versions pane is closed, and passes in what it
  // alone can supply: notices and viewers, the way into the history, and the discarding of
  // changes. The breadcrumbs get the title as stored, the menu and the share button the one worked
  // out above.
  const renderHeader = ({ extra, openHistory, discardChanges }: DocHeaderParts) => (
    <AppHeader
      leading={
        <>
          <LibraryBreadcrumbs title={file.title} ancestors={ancestors} renderLink={renderLink} />
          <FileMenu
            file={file}
            pageName={title}
            onOpenHistory={openHistory}
            discardChanges={discardChanges}
            onDeleted={() => void navigate({ href: (parent && treeItemPath(parent)) ?? `/${url_key}`, replace: true })}
          />
        </>
      }
      actions={
        <>
          {extra}
          <ShareEntityButton
            entity={file}
            generalAccess={file.general_access}
            name={title}
            link={filePathOf(file)}
            sharedLink={fileSharePath(file.id)}
          />
        </>
      }
    />
  )
  return (
    <>
      <DocumentTitle title={title} />
      <DocPage
        file={file}
        blocks={blocks}
        title={title}
        renderHeader={renderHeader}
        connecting={connecting}
        onConnect={(integration, loginHint) => void connect(integration, { loginHint })}
        onDeleted={onDeleted}
        footer={
          <NestedItems
            parent={item}
            renderLink={renderLink}
            onDocCreated={(created) => navigate({ href: filePathOf(created) })}
          />
        }
      />
    </>
  )
}

export { DocRoute as component }
