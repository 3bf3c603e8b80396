import type { Id, RecordingParticipant, UserSummary } from '~/api/index.ts'

/** Someone who took part, as the pages list them. */
export interface ParticipantListEntry {
  key: string
  name: string
  email?: string
  avatarUrl?: string
  /** The user, when it is a member. */
  userId?: Id
  isHost?: boolean
  /** Added to the recording, or invited to its calendar event. */
  source: 'recording' | 'calendar'
  /** Present once the service has stored the participant. */
  participantId?: Id
  removable: boolean
}

type Person = Pick<UserSummary, 'id' | 'name' | 'avatar_url'>

const toEntry = (participant: RecordingParticipant, creatorId: Id | undefined): ParticipantListEntry => {
  const { participant_id, user_id, email, name, user, is_host } = participant
  return {
    key: participant_id ?? user_id ?? email ?? name,
    name,
    email: email ?? undefined,
    avatarUrl: user?.avatar_url ?? undefined,
    userId: user_id ?? undefined,
    isHost: is_host,
    source: participant_id === undefined ? 'calendar' : 'recording',
    participantId: participant_id,
    removable: participant_id !== undefined && (creatorId === undefined || user_id !== creatorId),
  }
}

/** Who took part: the one who made the recording first, then the hosts, then the others. */
export function buildParticipantList(
  participants: readonly RecordingParticipant[],
  creator: Person | null,
): ParticipantListEntry[] {
  const entries = participants.map((participant) => toEntry(participant, creator?.id))
  const isCreator = ({ userId }: ParticipantListEntry) => creator !== null && userId === creator.id
  if (creator && !entries.some(isCreator)) {
    entries.unshift({ ...memberParticipantEntry(creator), key: `creator-${creator.id}`, removable: false })
  }
  const rank = (entry: ParticipantListEntry) => (isCreator(entry) ? 0 : entry.isHost ? 1 : 2)
  return entries.toSorted((a, b) => rank(a) - rank(b))
}

export const memberParticipantEntry = ({ id, name, avatar_url }: Person): ParticipantListEntry => ({
  source: 'recording',
  key: id,
  name,
  avatarUrl: avatar_url ?? undefined,
  userId: id,
  removable: true,
})

export function emailParticipantEntry(address: string): ParticipantListEntry {
  const email = address.trim()
  return {
    source: 'recording',
    key: `external-${email.toLowerCase()}`,
    name: email.slice(0, email.lastIndexOf('@')),
    email,
    removable: true,
  }
}
