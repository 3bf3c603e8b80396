/*
 * Adds and removes participants by reading the stored list, applying the change to it and writing
 * the whole list back. Callers get add, remove and a pending flag; both actions pass through
 * change, which queues them, and then send, which does the reading and writing.
 */
import { useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { api, type AddedParticipant, type ParticipantRef, type Recording } from '~/api/index.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useApiClient } from '../../../core/query/ApiProvider.tsx'
import type { ParticipantListEntry } from '../../participants/participantList.ts'
import { useUpdateRecording } from '../../recordingMutations.ts'

/**
 * An external participant keeps its id here, so writing the list back refers to the existing one.
 */
const toParticipantRef = ({ id, user_id, name, email }: AddedParticipant): ParticipantRef =>
  user_id ? { type: 'user', user_id } : { type: 'external', participant_id: id, name, email }

/**
 * An entry without a participant id leaves the key out altogether instead of sending it as
 * undefined.
 */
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
 * An entry with a user id is matched by that id alone; any other is matched by email, ignoring
 * case.
 */
const isSamePerson = ({ user_id, email }: AddedParticipant, entry: ParticipantListEntry) =>
  entry.userId ? user_id === entry.userId : email?.toLowerCase() === entry.email?.toLowerCase()

/**
 * The service takes the whole list at once. What this page shows may be older than a colleague's change, so each change
 * is made to the list as it is now, one after the other.
 */
export function useChangeParticipants({ id, workspace_id }: Recording) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const client = useApiClient()
  const { mutateAsync } = useUpdateRecording()
  const [running, setRunning] = useState(0)
  // The end of the queue. A ref and not state, so that a second change made before the next render
  // still lines up behind the first.
  const last = useRef(Promise.resolve(true))
  const path = { workspace_id, recording_id: id }

  // Never rejects: a failure is shown and answered with false. A rejected promise in the queue
  // would make then skip the changes waiting behind it.
  async function send(name: string, apply: (participants: AddedParticipant[]) => ParticipantRef[]): Promise<boolean> {
    try {
      const { data } = await api.fetchRecording({ client, path, throwOnError: true })
      await mutateAsync({ path, body: { participants: apply(data.participants) } })
      return true
    } catch (error) {
      showFailure(t`Couldn't update participants`, error, name)
      return false
    }
  }
  // Counts instead of setting a flag: with two changes queued the count goes 2, 1, 0, and
  // isPending holds until both are done.
  function change(...request: Parameters<typeof send>): Promise<boolean> {
    setRunning((count) => count + 1)
    last.current = last.current.then(() => send(...request)).finally(() => setRunning((count) => count - 1))
    return last.current
  }
  return {
    isPending: running > 0,
    /** Answers whether it went well. */
    add: (added: ParticipantListEntry[]) =>
      change(added.map(({ name }) => name).join(', '), (participants) => [
        ...participants.filter((each) => !added.some((entry) => isSamePerson(each, entry))).map(toParticipantRef),
        ...added.map(entryToParticipantRef),
      ]),
    remove: ({ name, participantId }: ParticipantListEntry) =>
      change(name, (participants) => participants.filter((each) => each.id !== participantId).map(toParticipantRef)),
  }
}
