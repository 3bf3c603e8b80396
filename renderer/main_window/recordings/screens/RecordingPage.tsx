/*
 * Shows one recording, picked by the route's `recording_id`, under a header with its trail,
 * actions menu and share button. A single query feeds both halves: its data fills the header and
 * the content, and while there is none its pending flag decides between a loading state and the
 * lost-recording state. The loaded recording's `is_live` flag then picks the live view or the
 * finished body. The actions menu sits deep in the header, so deletion is reported back through a
 * callback to the page, which knows where to go next.
 */
import { useNavigate } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import type { Id, Recording } from '~/api/index.ts'
import { AppLayoutContent } from '~/ui/app-layout/AppLayout.tsx'
import { OlderTextsContext } from '~/ui/field/olderTexts.ts'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { recordingPathOf, recordingSharePath, treeItemPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { AppHeader } from '../../core/page/AppHeader.tsx'
import { PageBreadcrumb } from '../../core/page/PageBreadcrumb.tsx'
import { isFromList } from '../../core/query/listedRecord.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { DocumentTitle } from '../../core/window/DocumentTitle.tsx'
import { ShareEntityButton } from '../../entities/sharing/ShareEntityButton.tsx'
import { LibraryBreadcrumbs } from '../../library/LibraryBreadcrumbs.tsx'
import { LostRecording } from '../LostRecording.tsx'
import { RecordingActionsMenu } from '../RecordingActionsMenu.tsx'
import { useRecordingQuery } from '../recordingQueries.ts'
import { RecordingBody } from './RecordingBody.tsx'
import { RecordingLiveState } from './RecordingLiveState.tsx'

function RecordingPage() {
  const recordingId = useRouteParam('recording_id')
  return <RecordingPageContent recordingId={recordingId} />
}

function RecordingPageContent({ recordingId }: { recordingId: Id }) {
  const { t } = useLingui()
  const navigate = useNavigate()
  const { id: workspaceId, url_key } = useWorkspace()
  const query = useRecordingQuery(workspaceId, recordingId)
  // The data is tested before `isPending` and `error`, so a recording that is there stays on
  // screen even with an error beside it. With neither data nor a pending load, LostRecording gets
  // the error. The whole `query` is kept too, because `isFromList` needs it to set
  // OlderTextsContext for the content.
  const { data: recording, error, isPending } = query
  const listPath = `/${url_key}/recordings`

  // Runs once the recording is deleted. It can still read `recording` from the closure of the
  // render that made it, and so knows the ancestors of what is gone.
  const leave = () => {
    const parent = recording?.tree_path.ancestors.at(-1)
    // The list is the fallback in two cases: there are no ancestors, or `treeItemPath` gives null
    // or undefined for the last one. `replace` takes the deleted recording's address out of the
    // history, so that going back doesn't land on it.
    void navigate({ href: (parent && treeItemPath(parent)) ?? listPath, replace: true })
  }
  return (
    <>
      <DocumentTitle title={recording?.title} />
      <AppHeader
        leading={
          recording ? (
            <RecordingTrail recording={recording} listPath={listPath} onDeleted={leave} />
          ) : (
            <PageBreadcrumb parents={[{ label: t`Recordings`, href: listPath }]} />
          )
        }
        actions={
          recording && (
            <ShareEntityButton
              entity={recording}
              generalAccess={recording.general_access}
              name={recording.title}
              link={recordingPathOf(recording)}
              sharedLink={recordingSharePath(recording.id)}
              variant="primary"
            />
          )
        }
      />
      <AppLayoutContent fill>
        {recording ? (
          <OlderTextsContext value={isFromList(query)}>
            <RecordingContent recording={recording} />
          </OlderTextsContext>
        ) : isPending ? (
          <PageLoadingState label={t`Loading recording`} />
        ) : (
          <LostRecording recordingId={recordingId} error={error} />
        )}
      </AppLayoutContent>
    </>
  )
}

/**
 * Chosen anew on each render: when fresh data brings `is_live` as false, the body replaces the
 * live state without any navigation.
 */
const RecordingContent = ({ recording }: { recording: Recording }) =>
  recording.is_live ? <RecordingLiveState recording={recording} /> : <RecordingBody recording={recording} />

interface RecordingTrailProps {
  recording: Recording
  listPath: string
  onDeleted: () => void
}

/**
 * A recording with no ancestors gets the list as its root crumb; with ancestors, those make up the
 * trail and `root` is undefined. The heading is left out while the recording is live.
 */
function RecordingTrail({ recording, listPath, onDeleted }: RecordingTrailProps) {
  const { t } = useLingui()
  const { title, tree_path, is_live } = recording
  const { ancestors } = tree_path
  return (
    <>
      <LibraryBreadcrumbs
        hasHeading={!is_live}
        title={title}
        ancestors={ancestors}
        root={ancestors.length === 0 ? { href: listPath, label: t`Recordings` } : undefined}
        renderLink={(href) => <AppLink href={href} />}
      />
      <RecordingActionsMenu recording={recording} pageName={title} onDeleted={onDeleted} />
    </>
  )
}

export { RecordingPage as component }
