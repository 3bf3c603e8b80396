/*
 * Finds the members of a workspace by a search text and shows them in a paged table, with a menu
 * in each row to change the role or remove the person. The search and the table are apart:
 * useFoundMembers runs in the parent, which hands the query down to MembersTable. Each menu keeps
 * its own open question, so that lives only as long as the row does.
 */
import { memo, useState } from 'react'
import { keepPreviousData } from '@tanstack/react-query'
import { useLingui } from '@lingui/react/macro'
import { ShieldCheckIcon } from '@phosphor-icons/react/ShieldCheck'
import { UserIcon } from '@phosphor-icons/react/User'
import { UserMinusIcon } from '@phosphor-icons/react/UserMinus'
import type { Workspace, WorkspaceMember } from '~/api/index.ts'
import { ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import { TableRow } from '~/ui/table/Table.tsx'
import { TableCell } from '~/ui/table/TableCell.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { FOLLOWED } from '../../../core/query/lostAccess.ts'
import { isFoundFor } from '../../../core/page/isFoundFor.ts'
import { usePagedList } from '../../../core/page/usePagedList.ts'
import { useDebouncedValue } from '../../../core/useDebouncedValue.ts'
import { WorkspaceDepartureDialog } from '../../departure/WorkspaceDepartureDialog.tsx'
import { SettingsTable } from '../../SettingsTable.tsx'
import { UserAvatar } from '../../usePickerMembers.tsx'
import { useWorkspaceMembers } from '../../workspaceQueries.ts'
import { ChangeMemberRoleDialog, type MemberRole } from './ChangeMemberRoleDialog.tsx'

/**
 * The invites and the join requests are read in pages of this size too.
 */
export const MEMBERS_PAGE_SIZE = 25

/** The members that a text is found in, and whether they are there yet. */
export function useFoundMembers({ id }: Workspace, search: string, enabled: boolean) {
  // Trimmed first, so ' Ed ' and 'Ed' make one search and blanks alone make none: q is then '' and
  // the spread below leaves it out of the request.
  const q = useDebouncedValue(search.trim())
  // A menu or question that is open in a row stays when the search that the row was found by is answered.
  const query = useWorkspaceMembers(
    id,
    { page_size: MEMBERS_PAGE_SIZE, ...(q && { q }) },
    { ...FOLLOWED, enabled, placeholderData: keepPreviousData },
  )
  // Takes the raw text next to q: while the debounce still waits, the query may be done but
  // answers the text before.
  return { query, isFound: isFoundFor(search, q, query) }
}

interface MembersTableProps {
  query: ReturnType<typeof useFoundMembers>['query']
  canManage: boolean
}

export function MembersTable({ query, canManage }: MembersTableProps) {
  const { t } = useLingui()
  // Members are told apart by user_id, as the row's key is too; were it the place in the list, a
  // search would hand one person's open menu to another.
  const list = usePagedList<WorkspaceMember>(t`Couldn't load members`, query, ({ user_id }) => user_id)
  return (
    <SettingsTable
      list={list}
      loadingLabel={t`Loading members`}
      errorTitle={t`Couldn't load members`}
      emptyText={t`No members found`}
      columns={[
        { title: t`Name`, width: 'minmax(160px, 1.5fr)' },
        { title: t`Email`, width: 'minmax(180px, 2fr)' },
        { title: t`Role`, width: '80px' },
        { title: '', width: '40px' },
      ]}
      renderRow={(member) => <MemberRow key={member.user_id} member={member} canManage={canManage} />}
    />
  )
}

/**
 * Each letter typed in the search renders the parent again; memo spares the rows whose member
 * object and canManage are the same as before.
 */
const MemberRow = memo(function MemberRow({ member, canManage }: { member: WorkspaceMember; canManage: boolean }) {
  const { t } = useLingui()
  const { user, is_admin } = member
  return (
    <TableRow>
      <TableCell>
        <UserAvatar user={user} />
        <Text truncate>{user.name}</Text>
      </TableCell>
      <TableCell>
        <Text color="textSecondary" truncate>
          {user.email}
        </Text>
      </TableCell>
      <TableCell>{is_admin ? t`Admin` : t`Member`}</TableCell>
      <TableCell align="end">
        {canManage && (
          <ActionMenu label={t`Member actions`} actions={(menu) => <MemberActions member={member} menu={menu} />} />
        )}
      </TableCell>
    </TableRow>
  )
})

/** Whether the service allows one of them is up to the service: it says why not. */
function MemberActions({ member, menu }: { member: WorkspaceMember; menu: RenderMenu }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  // The role chosen at the click, not worked out from is_admin again: if the list were read anew
  // with the question still open, it would otherwise turn into its opposite. null means no
  // question, and whatever the dialog reports sets it back to that.
  const [role, setRole] = useState<MemberRole | null>(null)
  const [removing, setRemoving] = useState(false)
  const { is_admin, user, user_id, workspace_id } = member
  return (
    <>
      {menu([
        is_admin
          ? { key: 'role', label: t`Make member`, Icon: UserIcon, onClick: () => setRole('member') }
          : { key: 'role', label: t`Make admin`, Icon: ShieldCheckIcon, onClick: () => setRole('admin') },
        {
          key: 'remove',
          label: t`Remove member`,
          Icon: UserMinusIcon,
          variant: 'danger',
          onClick: () => setRemoving(true),
        },
      ])}
      {role && <ChangeMemberRoleDialog member={member} role={role} onOpenChange={() => setRole(null)} />}
      <WorkspaceDepartureDialog
        kind="remove"
        open={removing}
        onOpenChange={setRemoving}
        workspaceId={workspace_id}
        name={user.name}
        departingUserIds={[user_id]}
        onSuccess={() => toasts.add({ title: t`Member removed`, type: 'success' })}
      />
    </>
  )
}
