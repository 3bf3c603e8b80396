/*
 * Lets someone search the workspace's members, type an email address or paste several people, and
 * hands the outcome to onAdd as participant entries. The search text drives the member query; its
 * results, less those present already, become the options, and a typed address nobody known has
 * goes in front as a 'create' option. Pasting bypasses the options but ends in the same onAdd,
 * through the same two entry builders. Nothing added is kept here: the participants prop alone
 * decides who counts as present.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id, UserSummary } from '~/api/index.ts'
import { SearchAdder } from '~/ui/combobox/SearchAdder.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { isEmail } from '../../core/limits/validators.ts'
import { usePickerSearch, useRemotePicker } from '../../core/page/useRemotePicker.ts'
import { usePastedPeople } from '../../workspaces/usePastedPeople.ts'
import { UserAvatar } from '../../workspaces/usePickerMembers.tsx'
import { useWorkspaceMembers } from '../../workspaces/workspaceQueries.ts'
import { emailParticipantEntry, memberParticipantEntry, type ParticipantListEntry } from './participantList.ts'

type ParticipantAdderOption = { kind: 'member'; user: UserSummary } | { kind: 'create'; email: string }

export interface ParticipantAdderProps {
  workspaceId: Id
  /** Who is there already. */
  participants: ParticipantListEntry[]
  /** May answer whether it went well. */
  onAdd: (added: ParticipantListEntry[]) => void | Promise<boolean>
}

/** Adds a member of the workspace, or anyone else by their address. */
export function ParticipantAdder({ workspaceId, participants, onAdd }: ParticipantAdderProps) {
  const { t } = useLingui()
  const search = usePickerSearch()
  const { items, isFirstLoad, picker } = useRemotePicker({
    search,
    query: useWorkspaceMembers(workspaceId, search.query ? { q: search.query } : undefined),
    keyOf: ({ user_id }) => user_id,
    placeholder: t`Add participant…`,
    failureTitle: t`Couldn't load members`,
  })
  // Entries added by address have no userId and put undefined into the set, which matches no
  // member's id. They are compared by email instead.
  const present = new Set(participants.map(({ userId }) => userId))
  const options: ParticipantAdderOption[] = items
    .filter(({ user_id }) => !present.has(user_id))
    .map(({ user }) => ({ kind: 'member', user }))
  const typed = search.text.trim()
  const isTyped = (email: string | undefined) => email?.toLocaleLowerCase() === typed.toLocaleLowerCase()
  // Takes the emails from the unfiltered items, so typing the address of a member who is already
  // present doesn't offer that person again as an outsider.
  const knownEmails = [...participants.map(({ email }) => email?.trim()), ...items.map(({ user }) => user.email)]
  if (isEmail(typed) && !knownEmails.some(isTyped)) {
    // Has to be the first option: the settled flag below looks at options[0] alone.
    options.unshift({ kind: 'create', email: typed })
  }
  const { isFinding, onPaste } = usePastedPeople(workspaceId, (people) => {
    // An entry with a user is looked up by id, one without by email in any case of letters, among
    // all participants that carry an email.
    const isPresent = ({ userId, email }: ParticipantListEntry) =>
      userId ? present.has(userId) : participants.some((each) => each.email?.toLowerCase() === email?.toLowerCase())
    const added = people
      .map((each) => (typeof each === 'string' ? emailParticipantEntry(each) : memberParticipantEntry(each)))
      .filter((entry) => !isPresent(entry))
    if (added.length > 0) void onAdd(added)
  })
  const addText = (createLabel: string) => t`Add ‘${createLabel}’ as participant`
  // As `complete`, a fully typed address picks the create option or the member who has that email.
  // It is undefined when that member is present already, since the options leave them out.
  return (
    <SearchAdder
      {...picker}
      // An address is offered as it is typed: nobody waits for an answer to add it.
      search={{ ...picker.search, settled: picker.search.settled || options[0]?.kind === 'create' }}
      options={options}
      keyOf={(option) => (option.kind === 'member' ? `member-${option.user.id}` : 'create')}
      labelOf={(option) => (option.kind === 'member' ? option.user.name : option.email)}
      renderOption={(option) =>
        option.kind === 'member' ? <MemberOption user={option.user} /> : addText(option.email)
      }
      onSelect={(option) =>
        onAdd([option.kind === 'member' ? memberParticipantEntry(option.user) : emailParticipantEntry(option.email)])
      }
      onPaste={onPaste}
      complete={
        isEmail(typed)
          ? options.find((option) => isTyped(option.kind === 'member' ? option.user.email : option.email))
          : undefined
      }
      isFirstLoad={isFirstLoad || isFinding}
      emptyText={t`Search members or enter an email`}
    />
  )
}

const MemberOption = ({ user }: { user: UserSummary }) => (
  <Row align="center" gap="md" fill="horizontal">
    <UserAvatar user={user} />
    <Text truncate>{user.name}</Text>
  </Row>
)
