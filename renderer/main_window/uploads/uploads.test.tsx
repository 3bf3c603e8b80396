/*
 * Runs the whole app against a fake desktop and a fake service, and checks how uploads are
 * reported, retried and finished. The tests push job lists and failures in as host events, act
 * through the page, and then look at the calls the host received. `beforeEach` builds a new host
 * and renders the app anew, so calls counted in one test don't reach the next.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { ApiError, Recording } from '~/api/index.ts'
import type { UploadError, UploadJob, UploadJobState, UploadStage } from '~/bridge/index.ts'
import { createFakeDesktop, type FakeHost } from '../core/testing/fakeDesktop.ts'
import { createFakeService } from '../core/testing/fakeService.ts'
import { session, user, workspace } from '../core/testing/records.ts'
import { renderApp } from '../testApp.tsx'
import { createUploadDraft, uploadDraftToRecordingFields } from './uploadDraft.ts'

const sales = workspace('sales')
const plain: ApiError = { code: 'bad_request', message: 'The service is full.' }
/**
 * Has the same message as `plain`, so that only the field errors tell the two apart.
 */
const aboutTitle: ApiError = { ...plain, field_errors: { title: ['Too plain.'] } }

/**
 * Builds the request from a real draft, so that the retry dialog can open with it.
 */
const job = (id: string, state: UploadJobState): UploadJob => {
  const draft = createUploadDraft({ workspace: sales, title: `Talk ${id}` })
  const recording = uploadDraftToRecordingFields(draft)
  const source = { id: `source-${id}`, name: `${id}.mp3`, size: 2000, mimeType: 'audio/mpeg' }
  return { id, request: { workspaceId: sales.id, source, recording, location: draft.location, draft }, state }
}
const failed = (id: string, stage: UploadStage, error: UploadError = plain) =>
  job(id, { status: 'failed', stage, error, storageObjectId: null })

let host: FakeHost
/**
 * Each call sends the whole list, not an addition to it: a job left out is gone from the tray, and
 * `show()` empties it.
 */
let show: (...jobs: UploadJob[]) => void
beforeEach(async () => {
  host = createFakeDesktop()
  show = (...jobs) => host.emit('uploads', 'onChange', jobs)
  const { client } = createFakeService({
    getCurrentSession: session(user('an'), sales),
    listWorkspaces: [sales],
    listRecordings: { items: [], page: 1, page_size: 20, total: 0, has_next: false },
  })
  await renderApp({ client, host, path: '/sales/recordings' })
  // `element()` throws until the button is there, which makes `waitFor` try again, for up to 30
  // seconds.
  await vi.waitFor(() => button('New recording').first().element(), 30_000)
})

const button = (name: string) => page.getByRole('button', { name, exact: true })

test('a refusal is told by the window in front, unless its fields tell it', async () => {
  const fail = (stage: UploadStage, error: UploadError) => {
    const { request } = failed('a', stage, error)
    host.emit('uploads', 'onFailed', { request, stage, error })
  }
  // The first three failures each miss one condition: the window lacks focus, the stage isn't
  // `request`, or the fields carry the message. Only the fourth may raise an alert.
  const hasFocus = vi.spyOn(document, 'hasFocus').mockReturnValue(false)
  fail('request', plain)
  hasFocus.mockReturnValue(true)
  fail('upload', plain)
  fail('request', aboutTitle)
  fail('request', plain)
  await expect.element(page.getByRole('alert')).toHaveTextContent("Couldn't upload recordingThe service is full.")
  // The text can't show which failure was told, as the messages are equal; the count of one does.
  expect(page.getByRole('alert').elements()).toHaveLength(1)
  hasFocus.mockRestore()
})

test('a chosen file that the host refuses is told, and opens no dialog', async () => {
  host.request('uploads', 'resolveFile').mockRejectedValue(new Error('ENOENT'))
  const input = document.querySelector('input[type=file]')!
  await userEvent.upload(input, new File(['talk'], 'talk.mp3', { type: 'audio/mpeg' }))
  await expect.element(page.getByRole('alert')).toHaveTextContent("Couldn't upload recordingSomething went wrong.")
  expect(page.getByRole('dialog', { name: 'Upload recording' }).elements()).toEqual([])
})

test('the tray unfolds for a refused recording, which opens again with its messages', async () => {
  show(job('a', { status: 'uploading', uploadedBytes: 500 }), failed('b', 'upload'))
  await expect.element(page.getByRole('progressbar')).toHaveAttribute('aria-valuenow', '500')
  expect(button('Dismiss upload').elements()).toHaveLength(1)
  await button('Retry').click()
  // A failure in the `upload` stage is retried by the host directly, without a dialog.
  expect(host.request('uploads', 'retry')).toHaveBeenCalledExactlyOnceWith('b')

  await button('Collapse uploads').click()
  // Two more failures of the `upload` stage leave the tray folded: the heading counts them, but no
  // row and so no Retry button is rendered.
  show(failed('a', 'upload'), failed('b', 'upload'))
  await expect.element(page.getByText('2 uploads')).toBeVisible()
  expect(button('Retry').elements()).toEqual([])
  // The same job is now refused, which unfolds the tray without a click.
  show(failed('a', 'request', aboutTitle))
  await button('Retry').click()
  const dialog = page.getByRole('dialog', { name: 'Upload recording' })
  await expect.element(dialog.getByText('Too plain.')).toBeVisible()
  // A title of blanks only counts as none.
  await dialog.getByLabelText('Title').fill(' ')
  await expect.element(dialog.getByRole('button', { name: 'Upload' })).toBeDisabled()
  await dialog.getByLabelText('Title').fill('Better talk')
  await dialog.getByRole('button', { name: 'Upload' }).click()
  // The second argument is the id of the refused job, so the retry is tied to that job.
  expect(host.request('uploads', 'start')).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ workspaceId: sales.id, recording: expect.objectContaining({ title: 'Better talk' }) }),
    'a',
  )
})

test('a participant’s address that still stands in its field goes with the upload', async () => {
  show(failed('a', 'request', aboutTitle))
  await button('Retry').click()
  const dialog = page.getByRole('dialog', { name: 'Upload recording' })
  await dialog.getByLabelText('Title').fill('Better talk')
  await dialog.getByRole('button', { name: 'Participants' }).click()
  await page.getByRole('combobox', { name: 'Add participant…' }).click()
  // No Enter follows: the address is still mere text in the field when Upload is pressed.
  await userEvent.keyboard('kim@else.example')
  // `includeHidden` finds the button even while it is out of the accessibility tree.
  await page.getByRole('button', { name: 'Upload', exact: true, includeHidden: true }).click()
  await expect
    .poll(() => host.request('uploads', 'start').mock.lastCall?.[0])
    .toMatchObject({
      recording: { participants: [{ email: 'kim@else.example' }] },
    })
})

test('a finished upload leads to its recording and leaves the tray', async () => {
  const recording = { id: 'r1', workspace: sales } as unknown as Recording
  show(job('a', { status: 'complete', created: { recording, input: {} as never } }))
  await button('Open').click()
  expect(host.request('uploads', 'remove')).toHaveBeenCalledExactlyOnceWith('a')
  await expect.poll(() => location.pathname).toBe('/sales/recordings/r1')
  // The fake host only records `remove`, so the test itself sends the list without the job.
  show()
  await expect.element(page.getByText('1 upload')).not.toBeInTheDocument()
})
