/*
 * Runs the document hooks against a demo service and checks what a page would see while others
 * rename, edit or delete the same document. A held request fixes the order of events: arrived
 * tells that the service has it, and release lets the answer go. Changes by other people are sent
 * through clientOf, past the hooks, so the page can learn of them only from its reads and its
 * event stream.
 */
import { expect, test, vi } from 'vitest'
import { api, type FileRecord } from '~/api/index.ts'
import { runHook } from '../testHook.tsx'
import { createDemoService, type DemoService } from '../testService.ts'
import { useRenameFile } from './docMutations.ts'
import { useDoc, useDocBlocksLoader } from './docQueries.ts'
import { useFileEvents } from './fileEvents.ts'

const path = { workspace_id: 'senna', file_id: 'doc-handbook' }

const useHandbook = () => useDoc(path.workspace_id, path.file_id)

test('a new title shows at once, and the old one again when the service refuses it', async () => {
  const service = createDemoService()
  const { result } = await runHook(service, () => ({ doc: useHandbook().data, rename: useRenameFile() }))
  await expect.poll(() => result.current.doc?.file.title).toBe('Handbook')
  const { arrived, release } = service.faults.hold('renameFile')
  const renamed = result.current.rename.mutateAsync({ path, body: { title: 'Plan' } })
  await arrived
  // The answer is still held here, so this title can only come from the early update.
  await expect.poll(() => result.current.doc?.file.title).toBe('Plan')
  release()
  await renamed
  // The path in the tree carries a copy of the title, which has to follow after the rename.
  await expect.poll(() => result.current.doc?.tree_path.item.title).toBe('Plan')

  // A title of 201 characters is refused. The one to return to is 'Plan', since the first rename
  // went through, and not 'Handbook'.
  const refused = result.current.rename.mutateAsync({ path, body: { title: 'x'.repeat(201) } })
  await expect(refused).rejects.toMatchObject({ code: 'invalid_argument' })
  await expect.poll(() => result.current.doc?.file.title).toBe('Plan')
})

test('the present blocks are read anew, not taken from a read that is already under way', async () => {
  const service = createDemoService()
  const { result } = await runHook(service, () => ({ doc: useHandbook(), load: useDocBlocksLoader('senna') }))
  await expect.poll(() => result.current.doc.data).toBeTruthy()
  const { arrived, release } = service.faults.hold('getDoc')
  // This read is left waiting while marcus deletes the first block.
  void result.current.doc.refetch()
  await arrived
  const [first] = result.current.doc.data!.blocks
  const operations = [{ type: 'delete', block_id: first!.id, seen: first!.hash } as const]
  const save = { client_id: 'c', sequence: 1 }
  await api.submitDocEdits({ client: service.clientOf('marcus'), path, body: { operations, save } })
  // The loader has to finish before the release, which it can do only with a request of its own;
  // joining the held one would block the test here.
  const blocks = await result.current.load(path.file_id)
  release()
  expect(blocks.map(({ id }) => id)).not.toContain(first!.id)
  // The loader also writes its answer to the cache, so the page shows the same blocks that the
  // caller got.
  await expect.poll(() => result.current.doc.data!.blocks).toEqual(blocks)
})

test('the present blocks come also when another change stops the page’s reads meanwhile', async () => {
  const service = createDemoService()
  const { result } = await runHook(service, () => ({
    doc: useHandbook(),
    load: useDocBlocksLoader('senna'),
    rename: useRenameFile(),
  }))
  await expect.poll(() => result.current.doc.data).toBeTruthy()
  const [first] = result.current.doc.data!.blocks
  const operations = [{ type: 'delete', block_id: first!.id, seen: first!.hash } as const]
  const save = { client_id: 'c', sequence: 1 }
  await api.submitDocEdits({ client: service.clientOf('marcus'), path, body: { operations, save } })
  // Set only after the page has its document, so that the read held is the one that the loader
  // sends.
  const { arrived, release } = service.faults.hold('getDoc')
  const loading = result.current.load(path.file_id)
  await arrived
  // The rename runs from start to end while the loader waits. The promise of the loader must still
  // resolve with the blocks, not reject because the cache was changed under it.
  await result.current.rename.mutateAsync({ path, body: { title: 'Plan' } })
  release()
  expect((await loading).map(({ id }) => id)).not.toContain(first!.id)
})

/**
 * Puts a document and its event stream together in one hook, with mocks that record what is heard.
 * The file is undefined until the document has loaded, so useFileEvents has to take that as well.
 */
function follow(service: DemoService) {
  const heard = { onRevision: vi.fn<() => void>(), onCursor: vi.fn<() => void>(), onDeleted: vi.fn<() => void>() }
  return runHook(service, () => {
    const doc = useHandbook()
    const file: FileRecord | undefined = doc.data?.file
    return { doc, viewers: useFileEvents(file, heard.onRevision, heard.onCursor, heard.onDeleted) }
  }).then(({ result }) => ({ result, heard }))
}

test('an open document tells who else is there, and stays readable when someone deletes it', async () => {
  const service = createDemoService()
  const { result, heard } = await follow(service)
  await expect.poll(() => result.current.viewers.map(({ id }) => id)).toEqual(['linh'])
  service.data.files = service.data.files.filter(({ location }) => location.type !== 'parent')
  // The service cuts the line: the page comes back, and has missed nothing since it was opened.
  const since = service.requestsOf('streamFileEvents')[0]!.query.since
  service.events.cut('file/doc-handbook')
  await expect.poll(() => service.requestsOf('streamFileEvents')).toHaveLength(2)
  expect(service.requestsOf('streamFileEvents')[1]!.query.since).toBe(since)

  // Counted before the deletion, so that the last check finds any read that the deletion causes.
  const reads = service.requestsOf('getDoc').length
  await api.deleteFile({ client: service.clientOf('linh'), path })
  await expect.poll(() => heard.onDeleted).toHaveBeenCalledWith({ id: 'linh', name: expect.any(String) })
  // The loaded document loses its rights but keeps its blocks, which is the state that
  // markFileDeletedInCache writes.
  expect(result.current.doc.data?.file.capabilities.can_update).toBe(false)
  expect(result.current.doc.data?.blocks.length).toBeGreaterThan(0)
  // Longer than the stream waits before it comes back.
  await new Promise((done) => void setTimeout(done, 2500))
  // These two are the stream from the opening and the one after the cut. A third would mean that
  // the page tries to follow a document that is gone.
  expect(service.requestsOf('streamFileEvents')).toHaveLength(2)
  expect(service.requestsOf('getDoc')).toHaveLength(reads)
})

test('who may no longer see a document is left without it', async () => {
  const service = createDemoService({ user: 'marcus' })
  const { result } = await follow(service)
  // One viewer in the list shows that the stream is running before the access is taken away.
  await expect.poll(() => result.current.viewers).toHaveLength(1)
  await api.replaceEntityPermissions({
    client: service.clientOf('linh'),
    path: { workspace_id: 'senna', entity_id: path.file_id },
    body: { permissions: [] },
  })
  await expect.poll(() => result.current.doc.error).toMatchObject({ code: 'not_found' })
  // Unlike after a deletion, the content must go too: the error comes with no data left from
  // earlier reads.
  expect(result.current.doc.data).toBeUndefined()
})
