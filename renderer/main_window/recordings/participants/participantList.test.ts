/*
 * Checks the order, keys and removability of the built list, and how a typed address becomes an
 * entry.
 */
import { expect, test } from 'vitest'
import type { RecordingParticipant } from '~/api/index.ts'
import { buildParticipantList, emailParticipantEntry } from './participantList.ts'

const person = (name: string, fields: Partial<RecordingParticipant> = {}): RecordingParticipant => ({
  name,
  user_id: name,
  email: `${name}@senna.example`,
  participant_id: `participant-${name}`,
  is_host: false,
  ...fields,
})
/**
 * A missing participant_id is what makes an entry a calendar one; its key then falls back to the
 * user_id, here 'aisha'.
 */
const invited = { participant_id: undefined }
const creator = { id: 'linh', name: 'Linh', avatar_url: null }
const listed = (participants: RecordingParticipant[], by: typeof creator | null = creator) =>
  buildParticipantList(participants, by).map(({ key, removable, source }) => [key, removable, source])

test('whoever made the recording comes first and stays, then the hosts, and invited people can’t be removed', () => {
  const hosts = [person('bao', { is_host: true }), person('aisha', { is_host: true, ...invited })]
  // Linh ranks 0, the hosts 1 and Jo 2. Bao stays before Aisha because the sort is stable and
  // keeps their input order.
  expect(listed([person('jo'), ...hosts, person('linh')])).toEqual([
    ['participant-linh', false, 'recording'],
    ['participant-bao', true, 'recording'],
    ['aisha', false, 'calendar'],
    ['participant-jo', true, 'recording'],
  ])
  // A creator missing from the participants is put in front under a key of its own; with no
  // creator nobody is added.
  expect(listed([person('jo')])[0]).toEqual(['creator-linh', false, 'recording'])
  expect(listed([person('jo')], null)).toEqual([['participant-jo', true, 'recording']])
})

test('an address is added as it was typed, under the name before its last at sign', () => {
  expect(emailParticipantEntry(' "a@b"@Else.example ')).toMatchObject({
    key: 'external-"a@b"@else.example',
    name: '"a@b"',
    email: '"a@b"@Else.example',
  })
})
