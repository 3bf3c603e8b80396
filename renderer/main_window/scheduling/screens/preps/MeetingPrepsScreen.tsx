/*
 * Fills the place of the brief with a hint to pick a meeting, for the page on which none is
 * selected. It gives the shell no selectedId, which makes the rail the active pane.
 */
import { useLingui } from '@lingui/react/macro'
import { NotepadIcon } from '@phosphor-icons/react/Notepad'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { AppPage } from '../../../core/page/AppPage.tsx'
import { MeetingPrepsShell } from './MeetingPrepsShell.tsx'

export function MeetingPrepsScreen() {
  const { t } = useLingui()
  return (
    <AppPage title={t`Meeting prep`} fill>
      <MeetingPrepsShell>
        <EmptyState
          media={{ Icon: NotepadIcon }}
          title={t`No meeting selected`}
          description={t`Pick a meeting to read its brief.`}
        />
      </MeetingPrepsShell>
    </AppPage>
  )
}

export { MeetingPrepsScreen as component }
