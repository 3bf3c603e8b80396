/*
 * Exercises the files and related items of a task in a real browser, against a demo service and a
 * fake storage. Uploads wait until a test answers them through `storage`, and links wait until it
 * calls the callbacks that `onAttach` received, so each test sets the order of events itself. The
 * user memory is made anew for every test but shared by the renders within one, which lets an
 * upload survive leaving the page.
 */
import { useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { Attachment, ContextItem } from '~/api/index.ts'
import { UserMemory, UserMemoryContext } from '../../core/auth/userMemory.ts'
import { createFakeStorage, type SentFile } from '../../core/testing/fakeStorage.ts'
import { WorkspaceProviders } from '../../core/testing/WorkspaceProviders.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'
import { WorkContextChip } from './WorkContextChip.tsx'
import { WorkContextField, type WorkContextFieldProps } from './WorkContextField.tsx'
import type { AttachResource } from './WorkResources.tsx'

let storage: SentFile[]
let service: DemoService
let memory: UserMemory
beforeEach(() => {
  memory = new UserMemory()
  storage = createFakeStorage()
  service = createDemoService()
})
afterEach(() => void vi.unstubAllGlobals())

/**
 * Fills up the count without needing entities that exist in the service.
 */
const unavailable = (id: string): ContextItem => ({ type: 'inaccessible', data: { type: 'entity', entity_id: id } })
/**
 * Made once for the module, unlike the state in `beforeEach`. It answers nothing by itself: a test
 * calls the second argument for success or the third for failure.
 */
const onAttach = vi.fn<AttachResource>()
const readAttachments = vi.fn<() => Promise<Attachment[]>>(async () => [])

/**
 * Has the name and the two-byte size of the file that the tests upload.
 */
const PLAN: Attachment = { id: 'a1', name: 'Plan.txt', mime_type: null, source: { type: 'upload', size: 2 } }

/**
 * The default `onAdd` never settles, so an added item stays pending for as long as the test runs.
 */
const field = (props: Partial<WorkContextFieldProps> = {}) => (
  <UserMemoryContext value={memory}>
    <WorkspaceProviders client={service.client}>
      <WorkContextField
        workspaceId="senna"
        parentType="task"
        parentId="alpha"
        items={[]}
        attachments={[]}
        readAttachments={readAttachments}
        onAttach={onAttach}
        onDetach={() => {}}
        canUpdate
        onAdd={() => new Promise(() => {})}
        onRemove={() => {}}
        {...props}
      />
    </WorkspaceProviders>
  </UserMemoryContext>
)
const showField = (props?: Partial<WorkContextFieldProps>) => render(field(props))
const button = (name: string) => page.getByRole('button', { name })

test('an uploaded file that can’t be linked shows as failed, and only its link is tried again', async () => {
  const { unmount } = await showField()
  await userEvent.upload(document.querySelector('input[type=file]')!, new File(['12'], 'Plan.txt'))
  await expect.poll(() => storage).toHaveLength(1)
  // The page is left and opened again meanwhile.
  await unmount()
  // The same `memory` and `parentId` bring the unfinished upload back.
  await showField()
  await expect.element(page.getByText('Uploading… 0%')).toBeVisible()
  storage[0]!.answer(200)
  await expect.poll(() => onAttach.mock.calls).toHaveLength(1)
  // Reports the link as failed, which is what brings up the retry button.
  onAttach.mock.lastCall![2]!()
  await button('Retry').click()
  // Both calls carry the same input, so the second attempt reuses the finished upload.
  await expect
    .poll(() => onAttach.mock.calls.map(([input]) => input))
    .toEqual(Array(2).fill(onAttach.mock.calls[0]![0]))
  // Still one sent file: the retry didn't upload it again.
  expect(storage).toHaveLength(1)

  // The answer was lost: it is linked already.
  onAttach.mock.lastCall![2]!()
  // The fresh read now finds the file, while the `attachments` prop stays empty.
  readAttachments.mockResolvedValue([PLAN])
  await button('Retry').click()
  // The entry has left and the prop holds no files, so the empty text shows, and no third link was
  // sent.
  await expect.element(page.getByText('No attachments')).toBeVisible()
  expect(onAttach).toHaveBeenCalledTimes(2)
})

test('a file that turns out to be linked no longer shows as failed', async () => {
  const { rerender } = await showField()
  await userEvent.upload(document.querySelector('input[type=file]')!, new File(['12'], 'Plan.txt'))
  await expect.poll(() => storage).toHaveLength(1)
  // Calls from an earlier test could otherwise count towards the single one expected below.
  onAttach.mockClear()
  storage[0]!.answer(200)
  await expect.poll(() => onAttach.mock.calls).toHaveLength(1)
  onAttach.mock.lastCall![2]!()
  await expect.element(button('Retry')).toBeVisible()
  // No retry here: the new prop alone has to clear the failed entry.
  await rerender(field({ attachments: [PLAN] }))
  await expect.element(button('Retry')).not.toBeInTheDocument()
  // The name now comes from the attachment's own chip.
  await expect.element(page.getByText('Plan.txt')).toBeVisible()
})

test('who may change nothing sees only what is there', async () => {
  const { container } = await showField({ canUpdate: false })
  // With both lists empty, neither section leaves even a heading.
  expect(container.textContent).toBe('')
})

test('the fortieth related item is the last, also while it is being linked', async () => {
  const items = Array.from({ length: 40 }, (_, index) => unavailable(String(index)))
  const { rerender } = await showField({ items })
  await expect.element(button('Link item')).toBeDisabled()
  // Forced, because the button is disabled at this point.
  await button('Link item').hover({ force: true })
  await expect.element(page.getByText('You can add up to 40 items')).toBeVisible()

  // Leaves 39 items, one below the limit.
  await rerender(field({ items: items.slice(1) }))
  await button('Link item').click()
  await expect.element(page.getByPlaceholder('Search items')).toHaveFocus()
  await userEvent.keyboard('handbook{Enter}')
  // 39 linked and one pending make 40, although the `items` prop hasn't changed.
  await expect.element(button('Link item')).toBeDisabled()
})

/**
 * Holds the list for the chip, which keeps none of its own.
 */
function NewTask() {
  const [items, setItems] = useState<ContextItem[]>([])
  return <WorkContextChip workspaceId="senna" parentType="task" value={items} onValueChange={setItems} />
}

test('what a new task is given can be seen and taken away again, files too', async () => {
  await render(
    <WorkspaceProviders client={service.client}>
      <NewTask />
    </WorkspaceProviders>,
  )
  await button('Resources').click()
  const search = page.getByPlaceholder('Search items')
  // With nothing chosen yet, the panel opens straight on its search.
  await expect.element(search).toHaveFocus()
  await userEvent.keyboard('handbook{Enter}')
  await expect.element(button('1 resource')).toBeVisible()
  await expect.element(page.getByText('Files')).toBeVisible()

  await button('Add').click()
  await expect.element(page.getByRole('option').first()).toBeVisible()
  await userEvent.keyboard('handbook')
  // The handbook is chosen already, so the search no longer offers it.
  await expect.element(page.getByText('No results found')).toBeVisible()
  await button('Back').click()
  await button('Remove Handbook').click()
  // Taking away the last item leads back to the picker.
  await expect.element(page.getByText('Add resource')).toBeVisible()
})
