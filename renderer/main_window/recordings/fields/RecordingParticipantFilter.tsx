/*
 * Picks participants as chips, each of them an e-mail address. The typed text goes to
 * useMemberEmailOptions, which answers with matching members and, where it applies, the typed
 * address itself; the chips component gets only the addresses, and the person behind each is
 * looked up again when its row is drawn. Further pages of members load as the end of the list is
 * reached.
 */
import { useEffect, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { SearchChips } from '~/ui/combobox/SearchChips.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { UserAvatar } from '../../workspaces/usePickerMembers.tsx'
import { useMemberEmailOptions, type MemberEmailOption } from './useMemberEmailOptions.ts'

export interface RecordingParticipantFilterProps {
  workspaceId: Id
  /** E-mail addresses. */
  value: string[]
  onValueChange: (emails: string[]) => void
}

/** Chooses people who took part: members of the workspace, or anyone by their address. */
export function RecordingParticipantFilter({ workspaceId, value, onValueChange }: RecordingParticipantFilterProps) {
  const { t } = useLingui()
  const [text, setText] = useState('')
  // What is left in members is the query itself, which feeds the paging and the loading mark. Rows
  // find their option by exact address in options, so only addresses from this very list can be
  // drawn.
  const { options, isSettled, ...members } = useMemberEmailOptions(workspaceId, text)
  const [isOpen, setOpen] = useState(false)
  // When the list closes during a search, the text stays until the search has settled, and the
  // effect then runs again for isSettled. Clearing it at once would start a search for nothing in
  // place of the one still awaited.
  useEffect(() => {
    // oxlint-disable-next-line react/set-state-in-effect -- who has gone on may still wait for what Enter asked for
    if (!isOpen && isSettled) setText('')
  }, [isOpen, isSettled])
  const list = usePagedList(t`Couldn't load members`, members)
  const removeText = (email: string) => t`Remove ${email}`

  return (
    <SearchChips
      label={t`Participants`}
      value={value}
      onValueChange={onValueChange}
      options={options.map(({ email }) => email)}
      search={{ text, onTextChange: setText, placeholder: t`Any participant`, settled: isSettled }}
      renderOption={(email) => <PersonOption option={options.find((option) => option.email === email)!} />}
      removeLabel={removeText}
      clearLabel={t`Clear participant filter`}
      emptyText={t`Search members or enter an email`}
      loading={members.isPending || members.isPlaceholderData || list.loadingMore}
      onEndReached={list.loadMore}
      onOpenChange={setOpen}
    />
  )
}

function PersonOption({ option: { email, user } }: { option: MemberEmailOption }) {
  // No user means that the address was typed and matches none of the members found, so it stands
  // alone in quotes, without name or avatar.
  if (!user) return `"${email}"`
  return (
    <Row align="center" gap="md" fill="horizontal">
      <UserAvatar user={user} />
      <Column fill="horizontal">
        <Text truncate>{user.name}</Text>
        <Text variant="body3" color="textTertiary" truncate>
          {email}
        </Text>
      </Column>
    </Row>
  )
}
