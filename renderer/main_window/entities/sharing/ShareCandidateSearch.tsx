/*
 * Searches for people, teams and addresses and hands the chosen ones to onAdd. The search text
 * belongs to the caller, which also reads it when saving. useShareCandidates runs the member and
 * team queries on that text and turns their results into groups without those who already have
 * access. Picking an option, choosing the first one and pasting all end in onAdd, and pasted
 * people pass the same access check as the options.
 */
import { useEffect, useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id, PermissionRequest } from '~/api/index.ts'
import { Combobox, ComboboxCollection, ComboboxGroup } from '~/ui/combobox/Combobox.tsx'
import {
  ComboboxContent,
  ComboboxEmpty,
  ComboboxGroupLabel,
  ComboboxItem,
  ComboboxList,
} from '~/ui/combobox/ComboboxContent.tsx'
import { ComboboxInput } from '~/ui/combobox/ComboboxInput.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { isEmail } from '../../core/limits/validators.ts'
import { useRemotePicker, type usePickerSearch } from '../../core/page/useRemotePicker.ts'
import { usePastedPeople } from '../../workspaces/usePastedPeople.ts'
import { useWorkspaceTeams } from '../../workspaces/teamHooks.ts'
import { useWorkspaceMembers } from '../../workspaces/workspaceQueries.ts'
import {
  lacksAccess,
  shareCandidateKey,
  shareCandidateName,
  toCandidate,
  type ShareCandidate,
  type ShareOwner,
} from './shareCandidates.ts'
import { GranteeMedia } from './ShareGrantRow.tsx'

export interface ShareCandidateSearchProps {
  workspaceId: Id
  search: ReturnType<typeof usePickerSearch>
  owner: ShareOwner
  /** Who has access already. */
  permissions: PermissionRequest[]
  onAdd: (candidates: ShareCandidate[]) => void
  disabled: boolean
}

/** Finds members, teams and addresses to give access to. */
export function ShareCandidateSearch(props: ShareCandidateSearchProps) {
  const { workspaceId, onAdd, disabled } = props
  const { t } = useLingui()
  const { groups, search, canAdd, isFirstLoad, loading, onEndReached } = useShareCandidates(props)
  const { isFinding, onPaste } = usePastedPeople(workspaceId, (people) => {
    const candidates = people.map(toCandidate).filter(canAdd)
    // With nobody new there is no call, as even an empty addition would mark the caller's list as
    // edited.
    if (candidates.length > 0) onAdd(candidates)
  })
  const label = t`Add people, teams, or emails…`
  const input = useRef<HTMLInputElement>(null)
  // What had the focus while the access was loading is gone.
  useEffect(() => input.current?.focus({ preventScroll: true }), [])
  // Takes null and undefined because the combobox may clear its value and chooseFirst finds
  // nothing when there are no groups. The text is cleared as well, since the caller would count a
  // complete address left in the field as still to be added.
  const add = (candidate: ShareCandidate | null | undefined) => {
    if (!candidate) return
    search.onTextChange('')
    onAdd([candidate])
  }
  // The value stays null: a pick is passed on rather than held, so the field is free for the next
  // one. The combobox's own filter is off because the groups are already the result of the query.
  return (
    <Combobox<ShareCandidate, false, (typeof groups)[number]>
      items={groups}
      filter={null}
      autoHighlight
      disabled={disabled}
      value={null}
      onValueChange={add}
      itemToStringLabel={shareCandidateName}
      isItemEqualToValue={(one, other) => shareCandidateKey(one) === shareCandidateKey(other)}
      inputValue={search.text}
      onTextChange={search.onTextChange}
    >
      <ComboboxInput
        ref={input}
        aria-label={label}
        placeholder={label}
        settled={search.settled}
        hurry={search.hurry}
        chooseFirst={() => add(groups[0]?.items[0])}
        loading={isFinding || (isFirstLoad && groups.length === 0)}
        onPaste={onPaste}
      />
      <ComboboxContent loading={loading} onEndReached={onEndReached} style={styles.list}>
        <ComboboxEmpty>{!loading && t`No people, teams, or emails found`}</ComboboxEmpty>
        <ComboboxList>
          {(group: (typeof groups)[number]) => (
            <ComboboxGroup key={group.key} items={group.items}>
              <ComboboxGroupLabel>{group.label}</ComboboxGroupLabel>
              <ComboboxCollection>
                {(candidate: ShareCandidate) => (
                  <ComboboxItem key={shareCandidateKey(candidate)} value={candidate}>
                    <ShareCandidateOption candidate={candidate} />
                  </ComboboxItem>
                )}
              </ComboboxCollection>
            </ComboboxGroup>
          )}
        </ComboboxList>
      </ComboboxContent>
    </Combobox>
  )
}

/**
 * An address is put in quotes to set it apart from the names of people and teams. Only users have
 * a picture to pass on.
 */
function ShareCandidateOption({ candidate }: { candidate: ShareCandidate }) {
  const name = shareCandidateName(candidate)
  return (
    <Row align="center" gap="md">
      <GranteeMedia
        type={candidate.type}
        name={name}
        avatarUrl={candidate.type === 'user' ? candidate.user.avatar_url : null}
      />
      <Text truncate>{candidate.type === 'email' ? `"${name}"` : name}</Text>
    </Row>
  )
}

function useShareCandidates({ workspaceId, search, owner, permissions }: ShareCandidateSearchProps) {
  const { t } = useLingui()
  // An empty query asks for the members and teams without a filter.
  const filter = search.query ? { q: search.query } : undefined
  const membersQuery = useWorkspaceMembers(workspaceId, filter)
  const placeholder = ''
  const members = useRemotePicker({
    search,
    placeholder,
    query: membersQuery,
    keyOf: ({ user_id }) => user_id,
    failureTitle: t`Couldn't load members`,
  })
  const teams = useRemotePicker({
    search,
    placeholder,
    query: useWorkspaceTeams(workspaceId, filter),
    keyOf: ({ id }) => id,
    failureTitle: t`Couldn't load teams`,
  })
  // Both queries follow the same text, so the results count as settled only when neither picker is
  // behind.
  const settled = members.picker.search.settled && teams.picker.search.settled

  const canAdd = lacksAccess(permissions, owner)
  const address = search.query.toLowerCase()
  // Offers an address as external only once the member search for it has finished; before that, a
  // member would briefly appear as an outsider. The check uses all found members, including those
  // who have access already, so they don't turn up as external either. Both sides are in lower
  // case, so capitals make no difference.
  const isNewAddress =
    isEmail(address) &&
    settled &&
    !membersQuery.isFetching &&
    !members.items.some(({ user }) => user.email.toLowerCase() === address)

  const people = members.items.map(({ user }): ShareCandidate => ({ type: 'user', user }))
  // The order decides what chooseFirst adds: people come before teams, and teams before an
  // address. Empty groups are dropped, so the first group has an item; for an unknown address that
  // matches no person or team, that is the address itself.
  const groups = [
    { key: 'people', label: t`People`, items: people.filter(canAdd) },
    {
      key: 'teams',
      label: t`Teams`,
      items: teams.items.map((team): ShareCandidate => ({ type: 'team', team })).filter(canAdd),
    },
    {
      key: 'external',
      label: t`External`,
      items: isNewAddress ? [{ type: 'email', email: address } as const].filter(canAdd) : [],
    },
  ].filter(({ items }) => items.length > 0)

  return {
    groups,
    canAdd,
    search: { ...members.picker.search, settled },
    isFirstLoad: members.isFirstLoad || teams.isFirstLoad,
    loading: members.picker.loading || teams.picker.loading,
    // Members and teams share one scrolling list, so reaching its end concerns both.
    onEndReached() {
      members.picker.onEndReached()
      teams.picker.onEndReached()
    },
  }
}

/**
 * With 500px available the list stops at 320px, with 200px at 200px.
 */
const styles = stylex.create({ list: { maxHeight: 'min(320px, var(--available-height))' } })
