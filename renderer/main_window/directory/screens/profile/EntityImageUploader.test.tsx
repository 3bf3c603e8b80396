/*
 * Checks which files the picture uploader accepts, and how it behaves while an upload runs, fails
 * or outlasts the view it was started from. The fake storage lists what was sent and answers only
 * when a test says so, which keeps an upload open as long as needed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { UserMemory, UserMemoryContext } from '../../../core/auth/userMemory.ts'
import { createFakeStorage, type SentFile } from '../../../core/testing/fakeStorage.ts'
import { WorkspaceProviders } from '../../../core/testing/WorkspaceProviders.tsx'
import { createDemoService, type DemoService } from '../../../testService.ts'
import { EntityImageUploader } from './EntityImageUploader.tsx'

let storage: SentFile[]
let service: DemoService
/**
 * One memory serves all renderings of a test, so what is kept in it outlives a switch to another
 * entity. A new one for each test keeps a running upload from showing in the next.
 */
let memory: UserMemory
const onImageChange = vi.fn()
beforeEach(() => {
  storage = createFakeStorage()
  service = createDemoService()
  memory = new UserMemory()
  onImageChange.mockClear()
})
afterEach(() => void vi.unstubAllGlobals())

/**
 * The key makes another `entityId` a new component instead of an update, as if one page were left
 * for another.
 */
const screenOf = (hasImage: boolean, entityId: string) => (
  <WorkspaceProviders client={service.client}>
    <UserMemoryContext value={memory}>
      <EntityImageUploader key={entityId} workspaceId="senna" canUpdate {...{ entityId, hasImage, onImageChange }}>
        <p>Picture</p>
      </EntityImageUploader>
    </UserMemoryContext>
  </WorkspaceProviders>
)
const show = (hasImage = false) => render(screenOf(hasImage, 'greta'))
const MAX = 5 * 1024 * 1024
/** As the system's dialog does it. The test runner's own way would carry each megabyte across. */
function choose(size: number, type = 'image/png') {
  const input = document.querySelector<HTMLInputElement>('input[type=file]')!
  // A `FileList` can't be constructed directly, so a `DataTransfer` supplies one.
  const chosen = new DataTransfer()
  chosen.items.add(new File([new Uint8Array(size)], 'Logo', { type }))
  input.files = chosen.files
  // Setting `files` from a script fires no event, so the change has to be announced by hand.
  input.dispatchEvent(new Event('change', { bubbles: true }))
}

test('only a picture of up to 5 MB is sent, and takes the place of the old one once it is stored', async () => {
  const { rerender } = await show()
  choose(10, 'text/plain')
  await expect.element(page.getByText('Choose an image file').first()).toBeVisible()
  choose(MAX + 1)
  await expect.element(page.getByText('Images must be 5 MB or smaller').first()).toBeVisible()
  // Both files were turned away before an upload was even requested.
  expect(service.requestsOf('createUserUpload')).toEqual([])

  // Exactly 5,242,880 bytes still pass. One byte more was refused above.
  choose(MAX)
  await expect.poll(() => storage).toHaveLength(1)
  await expect.element(page.getByRole('button', { name: 'Upload image' })).toBeDisabled()
  storage[0]!.answer(500)
  await expect.element(page.getByText("Couldn't upload the image").first()).toBeVisible()
  expect(onImageChange).not.toHaveBeenCalled()

  choose(MAX)
  await expect.poll(() => storage).toHaveLength(2)
  const button = page.getByRole('button', { name: 'Upload image' })
  // The upload for `greta` is still open here. Another entity's button must not be blocked by it,
  // and on return `greta`'s must be.
  await rerender(screenOf(false, 'somebody-else'))
  await expect.element(button).toBeEnabled()
  await rerender(screenOf(false, 'greta'))
  await expect.element(button).toBeDisabled()
  storage[1]!.answer(200)
  await expect.element(button).toBeEnabled()
  // The upload was started by a component that is gone by now, and its result is still reported,
  // exactly once.
  await expect.poll(() => onImageChange.mock.calls).toEqual([[expect.any(String)]])
})

test('a picture can be removed', async () => {
  await show(true)
  await page.getByRole('button', { name: 'Change image' }).click()
  await page.getByRole('menuitem', { name: 'Remove image' }).click()
  expect(onImageChange.mock.calls).toEqual([[null]])
})
