/*
 * Supplies workspace members as options for a picker. usePickerMembers reads them by the picker's
 * search text and puts known users who aren't among the loaded ones in front. prepareMembers
 * starts the same kind of read, without a search, before a picker is there.
 */
import type { QueryClient } from '@tanstack/react-query'
import { useLingui } from '@lingui/react/macro'
import type { ApiClient, Id, UserSummary } from '~/api/index.ts'
import { PAGED_QUERY_DEFAULTS, pagedQueries } from '~/api/queries.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import type { PickerOption } from '~/ui/select/SearchPicker.tsx'
import { usePickerSearch, useRemotePicker } from '../core/page/useRemotePicker.ts'
import { SHARED_READ } from '../core/query/queryClient.ts'
import { useWorkspaceMembers } from './workspaceQueries.ts'

/** Reads the members ahead, for pickers that exist only once they are opened. */
export function prepareMembers(client: ApiClient, cache: QueryClient, workspace_id: Id): void {
  const read = pagedQueries.listWorkspaceMembers({ client, path: { workspace_id } })
  // Not awaited: a prefetch in TanStack Query doesn't throw, so a failure here stays without
  // effect on the caller.
  void cache.prefetchInfiniteQuery({ ...read, ...PAGED_QUERY_DEFAULTS, ...SHARED_READ })
}

/**
 * Only what an option shows, so callers can pass extra users without having the whole member.
 */
export type PickerUser = Pick<UserSummary, 'id' | 'name' | 'avatar_url'>

export interface MemberPickerOption extends PickerOption<Id | null> {
  /**
   * The options built here all have a user; null leaves room for an option that stands for no one.
   */
  user: PickerUser | null
}

export const UserAvatar = ({ user }: { user: PickerUser }) => (
  <Avatar size="sm" name={user.name} src={user.avatar_url} autoColor />
)

/** The members of the workspace as options, after the extra and the chosen users that aren't among the loaded ones. */
export function usePickerMembers(workspaceId: Id, chosen: readonly Id[], extraUsers: readonly PickerUser[] = []) {
  const { t } = useLingui()
  const search = usePickerSearch()
  const { items, others, error, isFirstLoad, picker } = useRemotePicker({
    search,
    query: useWorkspaceMembers(workspaceId, search.query ? { q: search.query } : undefined, SHARED_READ),
    // The chosen ids are ids of users, so members are matched by user_id and not by their own id.
    // Chosen users who are also extra are left out below, or they could appear twice.
    keyOf: (member) => member.user_id,
    chosen: chosen.filter((id) => extraUsers.every((user) => user.id !== id)),
    placeholder: t`Search members`,
    failureTitle: t`Couldn't load members`,
  })
  // Keeps anyone already loaded from being listed a second time in front.
  const loaded = new Set(items.map(({ user_id }) => user_id))
  const toOption = (user: PickerUser, fixed = false): MemberPickerOption => ({
    value: user.id,
    label: user.name,
    user,
    fixed,
    leading: <UserAvatar user={user} />,
  })
  // With A as extra, C chosen but not loaded, and B and A loaded, the order is C, B, A. Only C is
  // fixed.
  return {
    options: [
      ...[...extraUsers, ...others.map(({ user }) => user)]
        .filter(({ id }) => !loaded.has(id))
        .map((user) => toOption(user, true)),
      ...items.map(({ user }) => toOption(user)),
    ],
    error,
    isFirstLoad,
    picker,
  }
}
