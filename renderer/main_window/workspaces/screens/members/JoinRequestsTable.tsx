/*
 * Lists the open requests to join a workspace and lets them be approved or declined from the row.
 * Each row has a mutation of its own, so one row's answer leaves the others usable. An answer
 * takes the row's lock, sends, and ends in a toast; after success the lock stays shut for as long
 * as the row is there, after a failure it opens again.
 */
import { useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { JoinRequestView, Workspace } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { formatShortDateTime } from '~/ui/format/date.ts'
import { TableRow } from '~/ui/table/Table.tsx'
import { TableCell } from '~/ui/table/TableCell.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { usePagedList } from '../../../core/page/usePagedList.ts'
import { DATE_WIDTH, SettingsTable } from '../../SettingsTable.tsx'
import { useResolveJoinRequestMutation } from '../../workspaceMutations.ts'
import { useWorkspaceJoinRequests } from '../../workspaceQueries.ts'
import { MEMBERS_PAGE_SIZE } from './MembersTable.tsx'

export function JoinRequestsTable({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  // The same arguments as for the count on the tab in MembersSection, so both ask for the same
  // pages.
  const query = useWorkspaceJoinRequests(workspace.id, { page_size: MEMBERS_PAGE_SIZE })
  return (
    <SettingsTable
      list={usePagedList<JoinRequestView>(t`Couldn't load requests`, query, ({ request }) => request.id)}
      loadingLabel={t`Loading requests`}
      errorTitle={t`Couldn't load requests`}
      emptyText={t`No pending requests`}
      columns={[
        // In a narrow window the buttons need their room more.
        { title: t`Name`, width: 'minmax(min(160px, 21%), 1.5fr)' },
        { title: t`Email`, width: 'minmax(min(180px, 24%), 2fr)' },
        { title: t`Requested`, width: DATE_WIDTH },
        { title: '', width: '170px' },
      ]}
      renderRow={(view) => <JoinRequestRow key={view.request.id} view={view} />}
    />
  )
}

function JoinRequestRow({ view: { request, requested_by } }: { view: JoinRequestView }) {
  const { t, i18n } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending, isSuccess, variables } = useResolveJoinRequestMutation()
  // The row stays until the list has been read again.
  const answered = useRef(false)
  const isBusy = isPending || isSuccess
  // The mutation keeps its variables after it has settled, so isBusy has to gate them. After an
  // approval the Approve button goes on spinning while Decline is merely disabled; after a failure
  // neither does.
  const pendingAnswer = isBusy ? variables?.body.action : undefined
  const name = requested_by.name || requested_by.email

  async function answer(action: 'approve' | 'decline'): Promise<void> {
    // The disabled buttons alone don't stop a second Enter that comes before the next render, when
    // isBusy is still false in this closure; the ref has changed by then.
    if (answered.current) return
    answered.current = true
    try {
      await mutateAsync({
        path: { workspace_id: request.workspace_id, request_id: request.id },
        body: { action },
      })
      toasts.add({
        title: action === 'approve' ? t`${name} joined the workspace` : t`Request declined`,
        type: 'success',
      })
    } catch (error) {
      answered.current = false
      showFailure(action === 'approve' ? t`Couldn't approve request` : t`Couldn't decline request`, error)
    }
  }
  return (
    <TableRow>
      <TableCell>
        <Avatar size="sm" name={name} src={requested_by.avatar_url} autoColor />
        <Text truncate>{requested_by.name}</Text>
      </TableCell>
      <TableCell>
        <Text color="textSecondary" truncate>
          {request.email}
        </Text>
      </TableCell>
      <TableCell>{formatShortDateTime(request.created_at, i18n)}</TableCell>
      <TableCell align="end">
        <Button
          variant="ghost"
          size="sm"
          disabled={isBusy}
          loading={pendingAnswer === 'decline'}
          onClick={() => void answer('decline')}
        >
          {t`Decline`}
        </Button>
        <Button
          size="sm"
          disabled={isBusy}
          loading={pendingAnswer === 'approve'}
          onClick={() => void answer('approve')}
        >
          {t`Approve`}
        </Button>
      </TableCell>
    </TableRow>
  )
}
