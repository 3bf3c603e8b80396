import { keepPreviousData } from '@tanstack/react-query'
import type { Id, UserSummary } from '~/api/index.ts'
import { isEmail } from '../../core/limits/validators.ts'
import { isFoundFor } from '../../core/page/isFoundFor.ts'
import { useDebouncedValue } from '../../core/useDebouncedValue.ts'
import { useWorkspaceMembers } from '../../workspaces/workspaceQueries.ts'

export interface MemberEmailOption {
  /** In lower case. */
  email: string
  /** Nobody for an address that the user typed. */
  user: UserSummary | null
}

/** The members that a text finds, after the text itself when it is the address of someone else. */
export function useMemberEmailOptions(workspaceId: Id, text: string) {
  const q = useDebouncedValue(text).trim()
  // The last ones stay until those for a new text have arrived, and with them the mark on the first.
  const members = useWorkspaceMembers(workspaceId, q ? { q } : undefined, { placeholderData: keepPreviousData })
  const options: MemberEmailOption[] = (members.data?.pages ?? [])
    .flatMap(({ items }) => items)
    .map(({ user }) => ({ email: user.email.toLowerCase(), user }))
  const typed = text.trim().toLowerCase()
  const isOther = isEmail(typed) && !options.some(({ email }) => email === typed)
  if (isOther) options.unshift({ email: typed, user: null })
  /** Whether the first option is the text's own, rather than what an earlier one has found. */
  const isSettled = isOther || isFoundFor(text, q, members)
  return { ...members, options, isSettled }
}
