/*
 * Follows uploads from the file chooser to the finished recording, through failures, a change of
 * user and quitting. One client and one page serve all tests in order, and the last test ends the
 * application. A test that needs an upload in mid-flight holds the storage request, waits until it
 * has arrived, checks what is shown, and then releases it or quits.
 */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { startClient, type Client } from './harness/index.ts'
import { uploadFile } from './uploadFile.ts'

/** More than fits into the line. */
const LARGE = 24_000_000

let client: Client
let page: Page
beforeAll(async () => {
  client = await startClient({ platform: 'darwin', env: { TAVRIN_CAPTURE: 'counter' } })
  page = await client.signIn()
  await page.waitForURL('**/senna')
  await client.openLink('com.tavrinhq.desktop://senna/recordings')
})

const button = (name: string) => page.getByRole('button', { name, exact: true })

/**
 * Gives one entry for each window, so the checks also tell how many windows are open.
 */
const dockProgress = () =>
  client.run(({ BrowserWindow }) =>
    BrowserWindow.getAllWindows().map(
      (window) => (window as unknown as { shown: { progress?: number } }).shown.progress,
    ),
  )

test('a file is uploaded with progress, fails, is sent again and becomes a recording', async () => {
  const { faults, data } = client.service
  // This fault is used up by the first attempt, so the retry below gets as far as the held
  // transfer.
  faults.add('/storage', { error: { status: 503 } })
  await uploadFile(page, 'Field interview', LARGE)
  await page.getByText('Upload failed with status 503').waitFor()

  // Held before the click, or the transfer could be over before its progress is read.
  const transfer = faults.hold('/storage')
  await button('Retry').click()
  await transfer.arrived
  // As much as fits into the line has been sent.
  const progress = page.getByRole('progressbar', { name: 'Field interview' })
  await expect.poll(async () => Number(await progress.getAttribute('aria-valuenow'))).toBeGreaterThan(0)
  expect(Number(await progress.getAttribute('aria-valuenow'))).toBeLessThan(LARGE)
  // The dock takes a fraction where the progress bar counts up to the file size: 6,000,000 of
  // 24,000,000 bytes would be 0.25.
  const [shown] = await dockProgress()
  expect(shown).toBeGreaterThan(0)
  expect(shown).toBeLessThan(1)
  transfer.release()

  await button('Open').click()
  const recording = data.recordings.find(({ title }) => title === 'Field interview')!
  await page.waitForURL(`**/senna/recordings/${recording.id}`)
  // Electron removes the progress bar of a window at -1, so this is the state with nothing left to
  // upload.
  await expect.poll(dockProgress).toEqual([-1])
  await page.goBack()
})

test('a refused recording is corrected and submitted again without sending the file twice', async () => {
  const { faults, data } = client.service
  const message = 'This title is taken.'
  const body = { code: 'invalid_argument' as const, message, field_errors: { title: [message] } }
  faults.add('createRecording', { error: { status: 422, body } })
  await uploadFile(page, 'Taken')
  // Retrying brings the dialog back with the entered title, because the refusal names a field that
  // the user has to correct.
  await button('Retry').click()
  const dialog = page.getByRole('dialog')
  await dialog.getByText(message).waitFor()
  expect(await dialog.getByLabel('Title').inputValue()).toBe('Taken')

  // Counted after the refusal, when the file has already arrived. An equal count at the end shows
  // that just the recording was submitted again.
  const sent = data.uploads.length
  await dialog.getByLabel('Title').fill('Free')
  await button('Upload').click()
  await button('Open').waitFor()
  expect(data.recordings.map(({ title }) => title)).toContain('Free')
  expect(data.uploads).toHaveLength(sent)
  // Leaves no job behind, since the next test counts the jobs.
  await button('Dismiss upload').click()
})

test('an upload goes on when its user signs in again, and ends when somebody else does', async () => {
  const signIn = async (userId: string) => {
    // Not awaited here: the result comes after the browser has been redirected, which takes the
    // click below.
    const result = page.evaluate(() => desktop.auth.signIn({ provider: 'google', language: 'en' }))
    const browser = await client.browserPage(client.service.url)
    await browser.locator(`button[value="${userId}"]`).click()
    expect(await result).toEqual({ type: 'success' })
    await browser.close()
    return page.evaluate(() => desktop.uploads.getJobs())
  }
  const transfer = client.service.faults.hold('/storage')
  await uploadFile(page, 'Confidential')
  await transfer.arrived
  // The session compares the users of the old and the new tokens. The same user keeps the job,
  // while another one gets an empty list although the transfer is still held.
  expect(await signIn('linh')).toHaveLength(1)
  expect(await signIn('marcus')).toEqual([])
  transfer.release()
})

test('quitting asks about all that it would interrupt, in the language of the moment, and the user may stay', async () => {
  const transfer = client.service.faults.hold('/storage')
  await uploadFile(page, 'Long talk')
  await transfer.arrived
  // Not awaited, so that the test is free to answer the question that quitting raises.
  void client.run(({ app }) => app.quit())
  const question = await client.question()
  expect(question).toMatchObject({ message: 'Quit Tavrin?', buttons: ['Quit', 'Keep uploading'] })
  question.answer('Keep uploading')

  await page.evaluate(async () => {
    await desktop.preferences.setLanguage('vi')
    await desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Standup', calendarEvent: null })
  })
  // The transfer is still held and a recording has begun, so the second question has to cover
  // both, now in the language set a moment ago.
  const quitting = client.quit()
  const again = await client.question()
  expect(again).toMatchObject({
    message: 'Dừng ghi âm và thoát?',
    detail: [
      'Bạn có thể tiếp tục ghi âm khi mở lại Tavrin.',
      'Các tệp đang tải lên sẽ bị hủy, và bạn sẽ cần tải lại các tệp đó.',
    ].join('\n'),
    buttons: ['Thoát', 'Tiếp tục ghi âm'],
  })
  again.answer('Thoát')
  expect(await quitting).toBe(0)
})
