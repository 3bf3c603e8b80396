/*
 * Sends one set of form fields through the builder and checks those that change shape: the trimmed
 * title, the three forms of participant and the two kinds of related item.
 */
import { expect, test } from 'vitest'
import type { EntityItem } from '~/api/records.ts'
import { buildRecordingCreateBody } from './buildRecordingCreateBody.ts'

test('names people and related items as the service wants them', () => {
  // The cast allows an entity with nothing but an id, which is all the builder reads of it.
  const contact = { type: 'contact', data: { id: 'contact' } } as EntityItem
  const body = buildRecordingCreateBody(
    {
      title: '  Interview ',
      projectId: 'project',
      language: 'vi',
      expectedSpeakerCount: 2,
      transcriptionTerms: ['Senna'],
      summaryTemplateId: null,
      permissions: [],
      recapRecipients: 'owner',
      participants: [
        { id: 'p1', name: 'Linh', email: 'linh@senna.example', user_id: 'linh' },
        { id: 'p2', name: 'Guest', email: null, user_id: null },
        { name: 'New guest', email: 'new@guest.example', user_id: null },
      ],
      relatedItems: [
        { type: 'entity', data: { item: contact } },
        { type: 'inaccessible', data: { type: 'entity', entity_id: 'hidden' } },
      ],
      externalCalendarEvent: null,
    },
    { type: 'upload', location: '', storage_object_id: 'file' },
    'desktop_upload',
  )
  // Fields not named here aren't compared, but the arrays must match in length and order. Linh's
  // name and email are absent because a user is sent by `user_id` alone.
  expect(body).toMatchObject({
    title: 'Interview',
    project_id: 'project',
    participants: [
      { type: 'user', user_id: 'linh' },
      { type: 'external', name: 'Guest', email: null, participant_id: 'p2' },
      { type: 'external', name: 'New guest', email: 'new@guest.example', participant_id: null },
    ],
    linked_entity_ids: ['contact', 'hidden'],
  })
})
