/*
 * Runs the attachments input in a real browser against a demo service and a fake storage, and
 * follows files from the chooser to the changes an editor would save. Each test picks files, then
 * plays the storage's part by reporting progress, answering or failing. What the editor would save
 * is read from the summary it reports after each render. Service, storage and user memory are new
 * for each test, but shared by the editors opened within one.
 */
import { useEffect } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { Attachment } from '~/api/index.ts'
import { UserMemory, UserMemoryContext } from '../core/auth/userMemory.ts'
import { createFakeStorage, type SentFile } from '../core/testing/fakeStorage.ts'
import { WorkspaceProviders } from '../core/testing/WorkspaceProviders.tsx'
import { createDemoService, type DemoService } from '../testService.ts'
import { useAttachmentEntries, type AttachmentChanges } from './attachmentEntries.ts'
import { AttachmentsInput } from './AttachmentsInput.tsx'

const stored = (id: string): Attachment => ({
  id,
  name: `${id}.pdf`,
  mime_type: 'application/pdf',
  source: { type: 'upload', size: 2000 },
})

let storage: SentFile[]
let service: DemoService
let memory: UserMemory
const onChanges = vi.fn<(changes: AttachmentChanges) => void>()
/**
 * The latest summary, read anew at each call, which lets expect.poll take the function itself. An
 * editor must have rendered before.
 */
const changes = () => onChanges.mock.lastCall![0]
beforeEach(() => {
  storage = createFakeStorage()
  service = createDemoService()
  memory = new UserMemory()
})
// Takes back stubbed globals, so that none reaches the next test.
afterEach(() => void vi.unstubAllGlobals())

function Editor({ attachments }: { attachments: Attachment[] }) {
  const [entries, setEntries, summary, end] = useAttachmentEntries(attachments, 'comment')
  // Without a dependency list this runs after every render, so the last call holds the current
  // summary.
  useEffect(() => onChanges(summary))
  return (
    <>
      <AttachmentsInput workspaceId="senna" value={entries} onValueChange={setEntries} />
      <button type="button" onClick={end}>
        Cancel
      </button>
    </>
  )
}

/**
 * Resolves once the editor is drawn. `show` renders the same tree with other attachments, so the
 * editor keeps its state as it would when new data arrives, whereas a second openEditor starts a
 * new one.
 */
async function openEditor(...attachments: Attachment[]) {
  const editor = (current: Attachment[]) => (
    <UserMemoryContext value={memory}>
      <WorkspaceProviders client={service.client}>
        <Editor attachments={current} />
      </WorkspaceProviders>
    </UserMemoryContext>
  )
  const { rerender, unmount } = await render(editor(attachments))
  return { unmount, show: (...current: Attachment[]) => rerender(editor(current)) }
}

/** By hand, since Playwright gives files without a type one. */
function choose(...files: File[]) {
  const chooser = document.querySelector<HTMLInputElement>('input[type=file]')!
  const transfer = new DataTransfer()
  for (const file of files) transfer.items.add(file)
  chooser.files = transfer.files
  chooser.dispatchEvent(new Event('change', { bubbles: true }))
}
/** Read out at once as well. */
const toast = (text: string) => page.getByText(text).first()
const button = (name: string) => page.getByRole('button', { name })
/**
 * Eight bytes and no type: the numbers below follow from that. The size reads 8 B, and 3 of 8
 * bytes is 37.5%, shown as 38%.
 */
const notes = () => new File(['12345678'], 'Notes')

test('a file without a type goes to storage with progress, and is ready then', async () => {
  await openEditor()
  choose(notes())
  await expect.poll(() => storage).toHaveLength(1)
  expect(service.requestsOf('createUserUpload')[0]!.body).toEqual({
    file_name: 'Notes',
    file_size: 8,
    mime_type: '',
    purpose: 'attachment',
  })
  // The header repeats the empty type that was declared when the address was asked for.
  expect(storage[0]).toMatchObject({ method: 'PUT', headers: { 'Content-Type': '' } })

  storage[0]!.progress(3, 8)
  await expect.element(page.getByText('Uploading… 38%')).toBeVisible()
  storage[0]!.progress(5)
  // Bytes on their way don't count as a file: saving stays blocked until the storage has answered.
  await expect.poll(() => changes().blocked).toBe(true)
  storage[0]!.answer(201)
  await expect.element(page.getByText('8 B')).toBeVisible()
  // The attachment is saved under the id the service gave along with the address, not under the
  // entry's own id.
  const { id } = service.data.uploads.at(-1)!
  await expect.poll(changes).toEqual({
    addedAttachments: [{ name: 'Notes', storage_object_id: id }],
    removedIds: [],
    blocked: false,
  })
})

test('a refused file can be sent again, to a new address', async () => {
  await openEditor()
  choose(notes())
  await expect.poll(() => storage).toHaveLength(1)
  storage[0]!.answer(403)
  await expect.element(toast('Upload failed with status 403')).toBeVisible()
  // A failed file still blocks saving, until it is sent again or removed.
  await expect.poll(() => changes().blocked).toBe(true)

  await button('Retry').click()
  await expect.element(page.getByText('Uploading… 0%')).toBeVisible()
  // The Retry button goes away when clicked, so the focus has to move to the button that follows
  // it.
  await expect.element(button('Cancel upload')).toHaveFocus()
  await expect.poll(() => storage).toHaveLength(2)
  // A second try asks the service for a new address and doesn't use the first one again.
  expect(storage[1]!.url).not.toBe(storage[0]!.url)
  storage[1]!.loseLine()
  await expect.element(toast("Couldn't upload file")).toBeVisible()
  await button('Remove attachment').click()
  await expect.poll(changes).toEqual({ addedAttachments: [], removedIds: [], blocked: false })
})

test('what the service refuses is never sent', async () => {
  await openEditor()
  // No content means a size of 0, which is refused before anything reaches the storage.
  choose(new File([], 'Nothing.txt'))
  await expect.element(toast('This file is empty.')).toBeVisible()
  expect(storage).toHaveLength(0)
})

test('a canceled file isn’t sent, or is broken off, and nobody is told of a failure', async () => {
  await openEditor()
  // Holds back the service's answer, so that the first cancel falls between asking for an address
  // and sending the file.
  const address = service.faults.hold('createUserUpload')
  choose(notes())
  await address.arrived
  await button('Cancel upload').click()
  // The answer now comes to a canceled upload, which has to stop there. The only request the
  // storage gets is then the second file's.
  address.release()
  choose(notes())
  await expect.poll(() => storage).toHaveLength(1)
  await button('Cancel upload').click()
  // This cancel comes while the file is being sent, so the request itself is aborted. The abort
  // event it causes must not be shown as a failure.
  expect(storage[0]!.aborted).toBe(true)
  await expect.element(button('Cancel upload')).not.toBeInTheDocument()
  expect(page.getByRole('alert').elements()).toEqual([])
})

test('only what was there when the editor opened can be removed by it', async () => {
  const editor = await openEditor(stored('one'), stored('two'))
  await button('Remove attachment').first().click()
  await expect.poll(() => changes().removedIds).toEqual(['one'])
  // A colleague attaches a file meanwhile.
  await editor.show(stored('one'), stored('two'), stored('three'))
  // 'three' isn't among this editor's entries, yet it must not count as removed: saving would
  // delete the colleague's file.
  await expect.poll(() => changes().removedIds).toEqual(['one'])
})

test('files go on while their editor is away, and end when it is cancelled', async () => {
  const editor = await openEditor(stored('one'))
  choose(notes(), new File(['1'], 'Second'))
  await expect.poll(() => storage).toHaveLength(2)
  await editor.unmount()
  // Answered while no editor is there; the next one has to find the file finished.
  storage[0]!.answer(201)
  await openEditor(stored('one'))
  // Notes is ready, while Second is still on its way and blocks.
  await expect.poll(changes).toMatchObject({ addedAttachments: [{ name: 'Notes' }], removedIds: [], blocked: true })
  // Exact, since 'Cancel' would also match the 'Cancel upload' button of the second file.
  await page.getByRole('button', { name: 'Cancel', exact: true }).click()
  expect(storage[1]!.aborted).toBe(true)
  await expect.poll(changes).toMatchObject({ addedAttachments: [], removedIds: [], blocked: false })
})
