/*
 * Exercises summaries, transcripts, suggestions and recorded sound through the API client, against
 * one running service. The tests share its data and nothing resets it between them, so what one
 * changes is there for those after it. Most therefore read the state first and compare with it
 * afterwards, instead of expecting fixed values. Two tests also reach into the service's data
 * directly, to set up a case or to check links.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { ApiClient, TranscriptChange } from '~/api/index.ts'
import { api } from '~/api/endpoints.ts'
import { readServerSentEvents } from '~/api/serverSentEvents.ts'
import { startService, type Service } from '../index.ts'
import { suggestOutcomes } from '../invented/outcomes.ts'
import { clientOf, trustingFetch } from '../testing.ts'

let service: Service
let client: ApiClient
beforeAll(async () => {
  service = await startService()
  client = clientOf(service, 'linh')
})
afterAll(() => service.close())

/**
 * The same meeting is addressed in two ways: as a recording for its transcript and media, as an
 * entity for its summary and suggestions.
 */
const recording = { workspace_id: 'senna', recording_id: 'portal-kickoff' }
const entity = { workspace_id: 'senna', entity_id: 'portal-kickoff' }

test('a summary arrives bit by bit, and is stored as it arrived, without the rating of the one before', async () => {
  const { data: before } = await api.fetchEntitySummary({ client, path: entity, throwOnError: true })
  const target = { type: 'summary', summary_id: before.summary!.id } as const
  const path = { workspace_id: 'senna' }
  const { data: rated } = await api.submitAiFeedback({
    client,
    path,
    body: { target, rating: 'up' },
    throwOnError: true,
  })
  // The rating belongs to the generation that was current, which is why the new summary below
  // starts without one.
  expect(rated.generation_id).toBe(before.summary!.generation_id)

  const { data } = await api.generateEntitySummary({
    client,
    path: entity,
    body: {},
    parseAs: 'stream',
    throwOnError: true,
  })
  // Each event carries JSON. Sections come one by one, and the last event holds the complete
  // response.
  const events = []
  for await (const event of readServerSentEvents(data)) events.push(JSON.parse(event.data!))
  const response = events.at(-1)
  const written = events.filter(({ type }) => type === 'section').map(({ title, content }) => ({ title, content }))
  expect(response.summary).toMatchObject({ summary_sections: written, feedback: null })
  const after = await api.fetchEntitySummary({ client, path: entity, throwOnError: true })
  // Apart from its type, the last event equals what a later read returns, so a page needn't fetch
  // again.
  expect({ type: 'response', ...after.data }).toEqual(response)
  expect(after.data.summary!.generation_id).not.toBe(before.summary!.generation_id)
})

test('changes of a transcript count as a whole or not at all, and only for the present version', async () => {
  const read = async () => (await api.fetchRecordingTranscript({ client, path: recording, throwOnError: true })).data
  const before = await read()
  // Unless told otherwise, a save names the version read at the start, even after a later save has
  // succeeded.
  const save = (changes: TranscriptChange[], version = before.version) =>
    api.updateRecordingTranscript({ client, path: recording, body: { version, changes } })
  const [first, second, third] = before.captions

  // The first change is valid and the second isn't. If changes were applied one at a time, the
  // first caption would now be gone.
  const unknown = await save([
    { type: 'delete_caption', caption_id: first!.id },
    { type: 'update_caption', caption_id: 9999, text: 'Nowhere' },
  ])
  expect(unknown.error).toMatchObject({ code: 'not_found', resource: 'caption' })
  expect(await read()).toEqual(before)

  // The two inserts together cover exactly the time of the second caption and so take its place. A
  // caption from 10 to 14 would give way to one from 10 to 12 and one from 12 to 14.
  const middle = (second!.start + second!.end) / 2
  const speaker = { type: 'new', speaker_id: 'speaker-x', name: 'Dana' } as const
  // The order matters: the second insert refers to the speaker whom the first one introduces.
  const split = await save([
    { type: 'insert_caption', range: { start: second!.start, end: middle }, text: 'One', speaker },
    {
      type: 'insert_caption',
      range: { start: middle, end: second!.end },
      text: 'Two',
      speaker: { type: 'existing', speaker_id: 'speaker-x' },
    },
  ])
  const captions = split.data!.captions
  expect(captions.slice(0, 4).map(({ text }) => text)).toEqual([first!.text, 'One', 'Two', third!.text])
  expect(captions[1]!.speaker_name).toBe('Dana')
  // Even an empty list of changes is refused, because the split has moved the transcript on from
  // the version named here.
  expect((await save([])).error).toMatchObject({ business_code: 'transcript_revision_conflict' })
})

test('a suggestion is accepted once, with the record that was made of it', async () => {
  const suggestions = async () => (await api.fetchEntitySuggestions({ client, path: entity, throwOnError: true })).data
  const before = await suggestions()
  const { id, name } = before.contact_suggestions.find(({ state }) => state === 'open')!
  // Sends the same request each time it is called, so the second call shows what happens to a
  // suggestion already accepted.
  const accept = () =>
    api.createContact({
      client,
      path: { workspace_id: 'senna' },
      body: { name: name!, ref_contact_suggestion_id: id },
    })
  const { data: contact } = await accept()
  const after = await suggestions()
  expect(after.open_total).toBe(before.open_total - 1)
  const accepted = after.contact_suggestions.find((suggestion) => suggestion.id === id)
  expect(accepted).toMatchObject({ state: 'accepted', contact: { id: contact!.id } })
  // And it leads back to the meeting.
  expect(service.data.entityLinks.filter(({ ids }) => ids.includes(contact!.id))).toHaveLength(1)
  // The state was changed by the first call, so the repeated one conflicts instead of making a
  // second contact.
  expect((await accept()).error).toMatchObject({ business_code: 'suggestion_state_conflict' })
})

test('what a meeting asks for is done at once where the workspace wants that', async () => {
  const { data } = service
  const standup = data.recordings.find(({ id }) => id === 'standup')!
  standup.transcript.captions[0]!.text = 'I will, right after this call.'
  // Derives the outcomes anew on each call, then reads them back through the API. Only the one
  // with this title is followed, so other suggestions of the meeting don't matter.
  const suggested = async () => {
    suggestOutcomes(data, standup)
    const path = { ...entity, entity_id: standup.id }
    const { data: read } = await api.fetchEntitySuggestions({ client, path, throwOnError: true })
    return read.task_suggestions.filter(({ title }) => title === 'Ask them again about the third point')
  }
  expect(await suggested()).toMatchObject([{ state: 'open', task: null }])
  // From here on the same derivation also accepts. The suggestion left open by the first call is
  // taken up, not joined by a second.
  data.workspaces.find(({ id }) => id === 'senna')!.auto_apply_suggestions = true
  const [applied, ...others] = await suggested()
  expect(others).toEqual([])
  expect(applied).toMatchObject({ state: 'accepted', task: { title: applied!.title, assignee_id: standup.owner_id } })
  // The task must also be found by way of the meeting that it came from.
  const query = { linked_entity_id: standup.id }
  const linked = await api.listTasks({ client, path: { workspace_id: 'senna' }, query, throwOnError: true })
  expect(linked.data.items.map(({ id }) => id)).toContain(applied!.task!.id)
  // Once more, and nothing is made twice.
  expect(await suggested()).toEqual([applied])
})

test('the sound of a recording is read from any place on, by whoever has its address', async () => {
  const { data: urls } = await api.fetchRecordingMediaUrls({ client, path: recording, throwOnError: true })
  const read = async (range: string) => {
    const response = await trustingFetch(service)(urls.audio_url!, { headers: { Range: range } })
    return { status: response.status, bytes: new Uint8Array(await response.arrayBuffer()) }
  }
  // Both ends of a byte range are included, so 0-99999 is 100,000 bytes.
  const start = await read('bytes=0-99999')
  expect(start).toMatchObject({ status: 206, bytes: { length: 100_000 } })
  // The end of a slice is excluded, hence 70,100 for a range that ends at 70099.
  expect((await read('bytes=70000-70099')).bytes).toEqual(start.bytes.slice(70_000, 70_100))
  // The permission holds for one path only: with another recording's name put in, the address is
  // refused.
  const forged = await trustingFetch(service)(urls.audio_url!.replace('portal-kickoff', 'standup'))
  expect(forged.status).toBe(403)
})
