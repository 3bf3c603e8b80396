/*
 * Lists the pending invites of a workspace, page by page, and lets each be revoked. The query
 * feeds a paged list into the shared settings table, each row carries a menu, and the menu's one
 * entry opens a question whose confirmation sends the mutation. Nothing here takes the row out: it
 * goes when the query's data no longer holds the invite.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ProhibitIcon } from '@phosphor-icons/react/Prohibit'
import type { Workspace, WorkspaceInvite } from '~/api/index.ts'
import { formatShortDateTime } from '~/ui/format/date.ts'
import { ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import { TableRow } from '~/ui/table/Table.tsx'
import { TableCell } from '~/ui/table/TableCell.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { ConfirmDialog } from '../../../core/page/ConfirmDialog.tsx'
import { usePagedList } from '../../../core/page/usePagedList.ts'
import { DATE_WIDTH, SettingsTable } from '../../SettingsTable.tsx'
import { useRevokeWorkspaceInviteMutation } from '../../workspaceMutations.ts'
import { useWorkspaceInvites } from '../../workspaceQueries.ts'
import { MEMBERS_PAGE_SIZE } from './MembersTable.tsx'

export function InvitesTable({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  // Unlike the tables of members and join requests, this one gives usePagedList no function for
  // the id: an invite has its id at the top level.
  const query = useWorkspaceInvites(workspace.id, { page_size: MEMBERS_PAGE_SIZE })
  return (
    <SettingsTable
      list={usePagedList<WorkspaceInvite>(t`Couldn't load invites`, query)}
      loadingLabel={t`Loading invites`}
      errorTitle={t`Couldn't load invites`}
      emptyText={t`No pending invites`}
      columns={[
        { title: t`Email`, width: 'minmax(180px, 2fr)' },
        { title: t`Invited by`, width: 'minmax(140px, 1.5fr)' },
        { title: t`Expires`, width: DATE_WIDTH },
        { title: '', width: '40px' },
      ]}
      renderRow={(invite) => <InviteRow key={invite.id} invite={invite} />}
    />
  )
}

/**
 * An inviter without a name, or with an empty one, is shown by email, since || passes over '' as
 * well.
 */
function InviteRow({ invite }: { invite: WorkspaceInvite }) {
  const { t, i18n } = useLingui()
  return (
    <TableRow>
      <TableCell>{invite.email}</TableCell>
      <TableCell>
        <Text color="textSecondary" truncate>
          {invite.invited_by.name || invite.invited_by.email}
        </Text>
      </TableCell>
      <TableCell>{formatShortDateTime(invite.expires_at, i18n)}</TableCell>
      <TableCell align="end">
        <ActionMenu label={t`Invite actions`} actions={(menu) => <InviteActions invite={invite} menu={menu} />} />
      </TableCell>
    </TableRow>
  )
}

/**
 * The menu's entries and the question stand side by side. ActionMenu has to keep this mounted once
 * its menu has closed, or the question would vanish with the entry that opened it.
 */
function InviteActions({ invite, menu }: { invite: WorkspaceInvite; menu: RenderMenu }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useRevokeWorkspaceInviteMutation()
  const [revoking, setRevoking] = useState(false)
  const { email } = invite
  return (
    <>
      {menu([
        {
          key: 'revoke',
          label: t`Revoke invite`,
          Icon: ProhibitIcon,
          variant: 'danger',
          // Only opens the question; the request waits for ConfirmDialog to call send.
          onClick: () => setRevoking(true),
        },
      ])}
      <ConfirmDialog
        open={revoking}
        onOpenChange={setRevoking}
        title={t`Revoke invite?`}
        description={t`The invitation for ${email} will no longer work.`}
        confirmLabel={t`Revoke invite`}
        send={() => mutateAsync({ path: { workspace_id: invite.workspace_id, invite_id: invite.id } })}
        failureTitle={t`Couldn't revoke invite`}
        onSuccess={() => toasts.add({ title: t`Invite revoked`, type: 'success' })}
      />
    </>
  )
}
