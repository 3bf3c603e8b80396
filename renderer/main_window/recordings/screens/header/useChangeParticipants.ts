import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { api, type AddedParticipant, type ParticipantRef, type Recording } from '~/api/index.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useApiClient } from '../../../core/query/ApiProvider.tsx'
import type { ParticipantListEntry } from '../../participants/participantList.ts'
import { useUpdateRecording } from '../../recordingMutations.ts'

const toParticipantRef = ({ id, user_id, name, email }: AddedParticipant): ParticipantRef =>
  user_id ? { type: 'user', user_id } : { type: 'external', participant_id: id, name, email }

const entryToParticipantRef = ({ userId, participantId, name, email }: ParticipantListEntry): ParticipantRef =>
  userId
    ? { type: 'user', user_id: userId }
    : {
        type: 'external',
        name,
        email: email ?? null,
        ...(participantId !== undefined && { participant_id: participantId }),
      }

/**
 * The service takes the whole list at once. What this page shows may be older than a colleague's change, so each change
 * is made to the list as it is now.
 */
export function useChangeParticipants({ id, workspace_id }: Recording) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const client = useApiClient()
  const { mutateAsync } = useUpdateRecording()
  const [isPending, setPending] = useState(false)
  const path = { workspace_id, recording_id: id }

  async function change(apply: (participants: AddedParticipant[]) => ParticipantRef[]): Promise<void> {
    setPending(true)
    try {
      const { data } = await api.fetchRecording({ client, path, throwOnError: true })
      await mutateAsync({ path, body: { participants: apply(data.participants) } })
    } catch (error) {
      showFailure(t`Couldn't update participants`, error)
    } finally {
      setPending(false)
    }
  }
  return {
    isPending,
    add: (entry: ParticipantListEntry) =>
      change((participants) => [...participants.map(toParticipantRef), entryToParticipantRef(entry)]),
    remove: ({ participantId }: ParticipantListEntry) =>
      change((participants) => participants.filter((each) => each.id !== participantId).map(toParticipantRef)),
  }
}
