/*
 * Turns people, teams and addresses into requests that grant them access, and into the names and
 * pictures shown for them. Identity rests on a single key made from the grantee: it tells whether
 * a candidate already has access, and it finds the display of a grant. Saved grantees are first
 * brought into the shape of candidates, so that they and new picks share the same functions.
 */
import type {
  Entity,
  GranteeRequest,
  Permission,
  PermissionRequest,
  SavedGrantee,
  Team,
  UserSummary,
} from '~/api/index.ts'
import { granteeKey } from '../permissions.ts'

/** Someone who can be given access. */
export type ShareCandidate =
  | { type: 'user'; user: Pick<UserSummary, 'id' | 'name' | 'avatar_url'> }
  | { type: 'team'; team: Pick<Team, 'id' | 'name'> }
  | { type: 'email'; email: string }

/** A member, or an address that isn't one's. */
export const toCandidate = (person: UserSummary | string): ShareCandidate =>
  typeof person === 'string' ? { type: 'email', email: person.toLowerCase() } : { type: 'user', user: person }

/**
 * A new grant starts as 'viewer', whatever the kind of candidate.
 */
export const toGrant = (candidate: ShareCandidate): PermissionRequest => ({
  grantee: toGrantee(candidate),
  role: 'viewer',
})

export function toGrantee(candidate: ShareCandidate): GranteeRequest {
  switch (candidate.type) {
    case 'user':
      return { type: 'user', user_id: candidate.user.id }
    case 'team':
      return { type: 'team', team_id: candidate.team.id }
    case 'email':
      return candidate
    default:
      // Fails to compile once a kind of candidate is added without a case above.
      return candidate satisfies never
  }
}

export const shareCandidateKey = (candidate: ShareCandidate): string => granteeKey(toGrantee(candidate))

/** Tells of a candidate whether they don't have access yet. */
export function lacksAccess(permissions: PermissionRequest[], owner: ShareOwner) {
  // Keys are lowercased on both sides, so a difference in case alone can't make someone look new.
  // The owner counts as having access without a grant; if there is no owner, that last check lets
  // every user through.
  const granted = new Set(permissions.map(({ grantee }) => granteeKey(grantee).toLowerCase()))
  return (candidate: ShareCandidate): boolean =>
    !granted.has(shareCandidateKey(candidate).toLowerCase()) &&
    (candidate.type !== 'user' || candidate.user.id !== owner?.id)
}

export function shareCandidateName(candidate: ShareCandidate): string {
  if (candidate.type === 'email') return candidate.email
  return candidate.type === 'user' ? candidate.user.name : candidate.team.name
}

/** How those with access are shown, by their grantee's key: a list that is being edited holds ids alone. */
export type GrantDisplays = ReadonlyMap<string, { name: string; avatarUrl: string | null }>

export function toGrantDisplays(saved: Permission<SavedGrantee>[], added: ShareCandidate[]): GrantDisplays {
  const known = saved.flatMap(({ grantee }): ShareCandidate[] => {
    switch (grantee.type) {
      case 'user':
        return [{ type: 'user', user: grantee }]
      case 'team':
        return [{ type: 'team', team: grantee }]
      case 'email':
        return [grantee]
      default:
        return []
    }
  })
  // A Map keeps the last entry for a repeated key, so a new pick replaces the name and picture
  // saved under the same key.
  return new Map(
    [...known, ...added].map((candidate) => [
      shareCandidateKey(candidate),
      {
        name: shareCandidateName(candidate),
        avatarUrl: candidate.type === 'user' ? candidate.user.avatar_url : null,
      },
    ]),
  )
}

export type ShareOwner = Entity['user']
