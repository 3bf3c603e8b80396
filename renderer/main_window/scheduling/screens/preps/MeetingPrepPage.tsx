/*
 * Shows the brief of one meeting beside the rail of coming meetings. The route component takes the
 * id from the URL and hands it to the page, which reads the prep and passes it to the header, the
 * last recording's row, the body and the actions menu. The shell is drawn in each state, so the
 * rail stays usable while the brief loads or after it failed. Regenerating runs through a local
 * hook that turns a failure into a toast, and its pending flag goes to the body.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { AppLayoutContent } from '~/ui/app-layout/AppLayout.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useRouteParam } from '../../../core/navigation/routeParams.ts'
import { AppHeader } from '../../../core/page/AppHeader.tsx'
import { PageBreadcrumb } from '../../../core/page/PageBreadcrumb.tsx'
import { useWorkspace } from '../../../core/session/session.ts'
import { DocumentTitle } from '../../../core/window/DocumentTitle.tsx'
import { RecordErrorState } from '../../../entities/RecordErrorState.tsx'
import { useMeetingPrep, useRegenerateMeetingPrep } from '../../meetingPrepHooks.ts'
import { LastRecordingRow } from './LastRecordingRow.tsx'
import { MeetingPrepActionsMenu } from './MeetingPrepActionsMenu.tsx'
import { MeetingPrepBody } from './MeetingPrepBody.tsx'
import { MeetingPrepHeader } from './MeetingPrepHeader.tsx'
import { MeetingPrepsShell } from './MeetingPrepsShell.tsx'

export function MeetingPrepPage({ meetingPrepId }: { meetingPrepId: Id }) {
  const { t } = useLingui()
  const { id: workspace_id, url_key } = useWorkspace()
  const { data: prep, error, isPending } = useMeetingPrep(workspace_id, meetingPrepId)
  // Undefined until the prep is there, so the window title and the breadcrumb get no title while
  // it loads. The fallback covers a null title only; an empty string would be kept as it is.
  const title = prep && (prep.event.title ?? t`Untitled event`)
  const { regenerating, regenerate } = useRegeneration(workspace_id, meetingPrepId)
  // Data is asked about before the pending flag and the error, so a prep that was already read
  // stays on screen when a later read of it fails. The error state is left for the case with
  // neither data nor a pending read.
  return (
    <>
      <DocumentTitle title={title} />
      <AppHeader
        leading={
          <>
            <PageBreadcrumb
              hasHeading
              parents={[{ label: t`Meeting prep`, href: `/${url_key}/meeting-preps` }]}
              title={title}
            />
            {prep && <MeetingPrepActionsMenu meetingPrep={prep} />}
          </>
        }
      />
      <AppLayoutContent fill>
        <MeetingPrepsShell selectedId={meetingPrepId}>
          {prep ? (
            <>
              <MeetingPrepHeader meetingPrep={prep} />
              {prep.last_recording && <LastRecordingRow recording={prep.last_recording} />}
              <MeetingPrepBody meetingPrep={prep} regenerating={regenerating} onRegenerate={() => void regenerate()} />
            </>
          ) : isPending ? (
            <PageLoadingState label={t`Loading meeting prep`} />
          ) : (
            <RecordErrorState title={t`Couldn't load meeting prep`} error={error} />
          )}
        </MeetingPrepsShell>
      </AppLayoutContent>
    </>
  )
}

function useRegeneration(workspace_id: Id, prep_id: Id) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending } = useRegenerateMeetingPrep()
  // Catches the rejection of mutateAsync itself, so the promise doesn't reject when the request
  // fails and the page can drop it with void.
  async function regenerate() {
    try {
      await mutateAsync({ path: { workspace_id, prep_id } })
    } catch (error) {
      showFailure(t`Couldn't regenerate meeting prep`, error)
    }
  }
  return { regenerating: isPending, regenerate }
}

function MeetingPrepRoute() {
  const meetingPrepId = useRouteParam('meeting_prep_id')
  return <MeetingPrepPage meetingPrepId={meetingPrepId} />
}

export { MeetingPrepRoute as component }
