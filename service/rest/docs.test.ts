/*
 * Tests documents through the API client: edits, versions and the events of an open document. One
 * service is shared by all tests, but only the first changes doc-handbook; the others create
 * documents of their own and so don't depend on what it left there. read and edit are bound to
 * doc-handbook, while the event test follows its new document with two users and expects the
 * events in the order in which they were caused.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { api } from '~/api/endpoints.ts'
import type { ApiClient, DocEditOperation, FileEvent } from '~/api/index.ts'
import { readServerSentEvents } from '~/api/serverSentEvents.ts'
import { startService, type Service } from '../index.ts'
import { clientOf } from '../testing.ts'

let service: Service
let client: ApiClient
beforeAll(async () => {
  service = await startService()
  client = clientOf(service, 'linh')
})
afterAll(() => service.close())

const path = { workspace_id: 'senna', file_id: 'doc-handbook' }
const read = async () => (await api.getDoc({ client, path, throwOnError: true })).data
/**
 * The default client_id is made anew for each call, so an edit counts as new unless a test passes
 * the same client_id and sequence again.
 */
const edit = (operations: DocEditOperation[], sequence = 1, client_id = crypto.randomUUID()) =>
  api.submitDocEdits({ client, path, body: { operations, save: { client_id, sequence } } })

test('edits count as a whole or not at all, and once however often they are sent', async () => {
  const { blocks: before } = await read()
  const [first, second] = before
  // The first operation would be fine by itself; the second names a hash that its block doesn't
  // have.
  const refused = await edit([
    { type: 'delete', block_id: first!.id, seen: first!.hash },
    { type: 'replace_block', block_id: second!.id, seen: 'stale', markdown: 'New' },
  ])
  // The index counts from 0, so 1 is the second operation. The blocks read next show that the
  // valid deletion before it wasn't kept either.
  expect(refused.error).toMatchObject({ code: 'doc_edit_refused', operation_index: 1 })
  expect((await read()).blocks).toEqual(before)

  const client_id = crypto.randomUUID()
  // Each call sends the same client_id and sequence, as a client does when it got no answer.
  const save = () =>
    edit(
      [
        { type: 'replace_block', block_id: first!.id, seen: first!.hash, markdown: 'New\n\nand more' },
        { type: 'insert', anchor: { type: 'end' }, side: 'after', markdown: '- a\n- b' },
      ],
      1,
      client_id,
    )
  const { data: answer } = await save()
  // The replacement is two paragraphs and the list has two items, which makes four written blocks.
  expect(answer!.blocks).toHaveLength(4)
  // The first block keeps its id when it is replaced, and only its hash changes.
  expect(answer!.blocks[0]).toMatchObject({ id: first!.id, hash: expect.not.stringMatching(first!.hash) })
  expect((await save()).data).toEqual(answer)
  const { blocks: after, file } = await read()
  // Two blocks in place of one add one, and the list adds two. If the repeated save had counted,
  // there would be more than three.
  expect(after).toHaveLength(before.length + 3)

  const { data: shown } = await api.getDoc({ client, path, query: { revision: file.revision }, throwOnError: true })
  // The revision is compared with the one before it, so it should name just the blocks that the
  // save wrote. Both sides are sorted because the order doesn't matter here.
  expect(shown.changed_block_ids!.toSorted()).toEqual(answer!.blocks.map(({ id }) => id).toSorted())
})

test('a new document has a version, too', async () => {
  const { data: file } = await api.createDoc({
    client,
    path,
    body: { location: { type: 'personal' } },
    throwOnError: true,
  })
  const doc = { workspace_id: 'senna', file_id: file.id }
  // Matching an array checks its length as well, so there is exactly one revision.
  expect((await api.listFileRevisions({ client, path: doc })).data!.items).toMatchObject([{ revision: file.revision }])
  const { data } = await api.getDoc({ client, path: doc, query: { revision: file.revision }, throwOnError: true })
  expect(data).toMatchObject({ blocks: [], changed_block_ids: [] })
})

test('whoever has a document open hears of the others, of edits and of its end', async () => {
  const { data: file } = await api.createDoc({
    client,
    path,
    body: { location: { type: 'workspace' } },
    throwOnError: true,
  })
  const doc = { workspace_id: 'senna', file_id: file.id }
  // since is the document's own time of change, so nothing counts as missed and the stream opens
  // with the viewers, not with a revision.
  const follow = async (user: string) => {
    const { data } = await api.streamFileEvents({
      client: clientOf(service, user),
      path: doc,
      query: { since: file.updated_at },
      parseAs: 'stream',
      throwOnError: true,
    })
    const events = readServerSentEvents(data)
    // Takes one event per call, so every event in between has to be read or the later expectations
    // see the wrong one.
    const next = async () => JSON.parse((await events.next()).value!.data!) as FileEvent
    return { next, leave: () => events.return() }
  }
  const linh = await follow('linh')
  expect(await linh.next()).toMatchObject({ type: 'viewers', users: [{ id: 'linh' }] })
  const marcus = await follow('marcus')
  expect(await linh.next()).toMatchObject({ type: 'viewers', users: [{ id: 'linh' }, { id: 'marcus' }] })
  // One event is read first, so that the stream is under way when he leaves.
  await marcus.next()
  await marcus.leave()
  expect(await linh.next()).toMatchObject({ type: 'viewers', users: [{ id: 'linh' }] })

  const operations: DocEditOperation[] = [{ type: 'insert', anchor: { type: 'end' }, side: 'after', markdown: 'Hi' }]
  await api.submitDocEdits({ client, path: doc, body: { operations, save: { client_id: 'c', sequence: 1 } } })
  // Each edit raises the number by one, even when it is merged into the revision before it.
  expect(await linh.next()).toEqual({ type: 'revision', revision: file.revision + 1 })
  await api.deleteFile({ client, path: doc })
  expect(await linh.next()).toMatchObject({ type: 'deleted', user: { id: 'linh' } })
})
