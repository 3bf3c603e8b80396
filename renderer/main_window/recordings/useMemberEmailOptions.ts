import type { Id, UserSummary } from '~/api/index.ts'
import { isEmail } from '../core/limits/validators.ts'
import { useDebouncedValue } from '../core/useDebouncedValue.ts'
import { useWorkspaceMembers } from '../workspaces/workspaceQueries.ts'

export interface MemberEmailOption {
  /** In lower case. */
  email: string
  /** Nobody for an address that the user typed. */
  user: UserSummary | null
}

/** The members that a text finds, after the text itself when it is the address of someone else. */
export function useMemberEmailOptions(workspaceId: Id, text: string) {
  const q = useDebouncedValue(text).trim()
  const members = useWorkspaceMembers(workspaceId, q ? { q } : undefined)
  const options: MemberEmailOption[] = (members.data?.pages ?? [])
    .flatMap(({ items }) => items)
    .map(({ user }) => ({ email: user.email.toLowerCase(), user }))
  const typed = text.trim().toLowerCase()
  const isOther = isEmail(typed) && !options.some(({ email }) => email === typed)
  if (isOther) options.unshift({ email: typed, user: null })
  /** Whether the first option is the text's own, rather than what an earlier one has found. */
  const isSettled = isOther || (text.trim() === q && !members.isPending)
  return { ...members, options, isSettled }
}
