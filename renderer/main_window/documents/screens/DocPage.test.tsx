/*
 * Runs the document page in a real browser against a demo service that lives in memory. A test
 * types and clicks as the user, lets a second user edit through the API, and compares the page
 * with what the service has stored. Faults make chosen requests fail, hang or wait, which fixes
 * the order in which saves, answers and foreign edits meet. A fault must therefore be set before
 * the typing that causes the request, and foreign edits are made while a held save is on its way.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { api, type DocEditOperation } from '~/api/index.ts'
// Loaded here, before any test's time runs.
import { pasteFile } from '~/ui/kit/paste.ts'
import '~/ui/markdown/editor/MarkdownEditorCore.tsx'
import { createFakeStorage } from '../../core/testing/fakeStorage.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'
import './DocRoute.tsx'

// Some tests press at fixed coordinates, such as 1100 by 780, which must lie on the empty part of
// the page.
beforeEach(() => page.viewport(1400, 900))

const { keyboard } = userEvent
const path = { workspace_id: 'senna', file_id: 'doc-handbook' }

const title = page.getByRole('textbox', { name: 'Title' })
/**
 * The text is named after the document's title, so this finds nothing once a test has renamed it;
 * such a test has to look it up by the new title.
 */
const text = page.getByRole('textbox', { name: 'Handbook' })
const failure = page.getByText("Couldn't save changes")
const draft = page.getByText('Unsaved changes')

/**
 * Looked up anew on each call, because tests poll it while saves come in, and one of them replaces
 * the array of files.
 */
const blocksOf = (service: DemoService) => service.data.files.find(({ id }) => id === path.file_id)!.blocks
/**
 * As JSON, a run of text stands in quotes. Searching for "And more" with its quotes thus asks for
 * the whole run, without them for any part of it.
 */
const storedText = (service: DemoService) => JSON.stringify(blocksOf(service))
/**
 * Counts attempts, not successes: a save that failed and was sent again is listed twice.
 */
const saves = (service: DemoService) => service.requestsOf('submitDocEdits')

async function openHandbook(service = createDemoService()) {
  const { router } = await renderApp({ client: service.client, path: '/senna/files/doc-handbook' })
  await expect.element(text).toBeVisible()
  await expect.element(text.getByText('How we work at Senna')).toBeVisible()
  return { service, router }
}

/** Puts the caret behind some words. The editor sets its own selection shortly after it has got the focus. */
async function clickBehind(words: string) {
  const element = text.getByText(words)
  const { width, height } = element.element().getBoundingClientRect()
  // One pixel inside the lower right corner is on the last line of a paragraph that wraps. End
  // then moves the caret from wherever the click put it to the end of that line.
  await element.click({ position: { x: width - 1, y: height - 1 } })
  await new Promise((done) => setTimeout(done, 250))
  await keyboard('{End}')
}

/** Somebody else edits the document. */
const edit = (service: DemoService, operation: DocEditOperation) =>
  api.submitDocEdits({
    client: service.clientOf('marcus'),
    path,
    body: { operations: [operation], save: { client_id: crypto.randomUUID(), sequence: 1 } },
    throwOnError: true,
  })
const replaceBlock = (service: DemoService, index: number, markdown: string) => {
  // Id and hash are read at the moment of the call, so `seen` names the state of the block that
  // the other user's edit replaces, with all saves that the service has taken in until then.
  const { id, hash } = blocksOf(service)[index]!
  return edit(service, { type: 'replace_block', block_id: id, seen: hash, markdown })
}

test('what is typed is saved, and what others write appears without moving the caret', async () => {
  const { service } = await openHandbook()
  await clickBehind('How we work at Senna')
  await keyboard('!')
  await expect.poll(() => storedText(service)).toContain('has to ask.!')
  expect(saves(service)).toHaveLength(1)
  await keyboard(' Really.')
  await expect.poll(() => storedText(service)).toContain('has to ask.! Really.')

  // The caret now stands in a new empty paragraph while the others' edits arrive below it. If they
  // moved it, the words typed next would end up elsewhere.
  await keyboard('{Enter}')
  await edit(service, { type: 'insert', anchor: { type: 'end' }, side: 'after', markdown: 'Below' })
  await replaceBlock(service, 2, '* We answer clinics soon')
  await expect.element(text.getByText('We answer clinics soon')).toBeVisible()
  await keyboard('And more')
  await expect.poll(() => storedText(service)).toContain('"And more"')
  await expect.element(text.getByText('Below', { exact: true })).toBeVisible()
  // The new paragraph has to lie between the first one and the heading, where Enter was pressed,
  // and not beside the block that was inserted at the end.
  expect(
    blocksOf(service)
      .map(({ type }) => type)
      .slice(0, 3),
  ).toEqual(['paragraph', 'paragraph', 'heading'])
})

test('the carets of others are shown, and not one’s own', async () => {
  const { service } = await openHandbook()
  await clickBehind('How we work at Senna')
  // Waits until the own caret has been sent; before that, its absence from the page would prove
  // nothing.
  await expect.poll(() => service.requestsOf('updateFileCursor')).not.toEqual([])
  const client = service.clientOf('marcus')
  await api.streamFileEvents({ client, path, parseAs: 'stream' })
  const body = { client_id: 'his', block_id: blocksOf(service)[0]!.id, anchor: 1, head: 1 }
  await api.updateFileCursor({ client, path, body })
  await expect.element(text.getByText('Marcus Feld')).toBeInTheDocument()
  await expect.element(text.getByText('Nguyễn Thùy Linh')).not.toBeInTheDocument()
})

test('what others write appears also when the line of the events has gone silent', async () => {
  const service = createDemoService()
  service.faults.add('streamFileEvents', { hang: true, times: 9 })
  await openHandbook(service)
  await clickBehind('How we work at Senna')
  await keyboard('!')
  await replaceBlock(service, 2, '* We answer clinics soon')
  // No event can tell the page of the foreign edit here, so the return of the focus has to make it
  // read the document again.
  window.dispatchEvent(new Event('focus'))
  await expect.element(text.getByText('We answer clinics soon')).toBeVisible()
  await expect.poll(() => storedText(service)).toContain('has to ask.!')
})

const sequences = (service: DemoService) =>
  saves(service).map(({ body }) => (body as { save: { sequence: number } }).save.sequence)

test('a save that fails is told, and sent again before anything newer', async () => {
  const { service } = await openHandbook()
  const mend = service.faults.add('submitDocEdits', { error: { status: 503 }, times: 99 })
  await clickBehind('How we work at Senna')
  await keyboard(' One.')
  await expect.element(failure).toBeVisible()
  await keyboard(' Two.')
  // The second attempt repeats number 1. The words typed since then wait for a save of their own,
  // as the service has not yet confirmed the first.
  await expect.poll(() => sequences(service)).toEqual([1, 1])
  mend()
  // The next save gets no answer, so the page can't know whether it was stored and has to repeat
  // it under the same number.
  service.faults.add('submitDocEdits', { loseAnswer: true })
  await page.getByRole('button', { name: 'Retry' }).click()
  await expect.poll(() => storedText(service)).toContain('One. Two.')
  // Two attempts are refused, the third loses its answer, and the fourth is confirmed. Only then
  // does number 2 go out with the later words.
  expect(sequences(service)).toEqual([1, 1, 1, 1, 2])
  await expect.element(failure).not.toBeInTheDocument()
  const connect = service.faults.add('submitDocEdits', { close: true, times: 99 })
  await keyboard(' Three.')
  await expect.element(failure).toBeVisible()
  connect()
  // This time nobody presses Retry: the browser's report that it is online again sets off the next
  // attempt.
  window.dispatchEvent(new Event('online'))
  await expect.poll(() => storedText(service)).toContain('Two. Three.')
})

test('a save whose answer never comes is given up in time, and sent again', async () => {
  const { service } = await openHandbook()
  // The original is taken before the spy replaces it, or the mock would call itself without end.
  // It is bound because a static method of the platform needs its class as `this`.
  const startTimeout = AbortSignal.timeout.bind(AbortSignal)
  const timeout = vi.spyOn(AbortSignal, 'timeout').mockImplementation(() => startTimeout(500))
  service.faults.add('submitDocEdits', { hang: true })
  await clickBehind('How we work at Senna')
  await keyboard(' One.')
  await expect.element(failure).toBeVisible()
  // The next attempt gets the usual time again, so that a slow test run doesn't cut it off after
  // 500 ms.
  timeout.mockRestore()
  await keyboard(' Two.')
  await expect.poll(() => storedText(service)).toContain('One. Two.')
  expect(sequences(service)).toEqual([1, 1, 2])
})

test('two who write in one paragraph both go on in it', async () => {
  const { service } = await openHandbook()
  // A held save has reached the service but stays unanswered until `release`. The other user's
  // edit in between is thus certain to meet words that are not yet stored.
  const save = service.faults.hold('submitDocEdits')
  await clickBehind('How we work at Senna')
  await keyboard(' Min')
  await save.arrived
  await replaceBlock(service, 0, 'Theirs: How we work at Senna, in one place. Nobody has to ask.')
  save.release()
  await expect.element(text.getByText('Theirs: How we')).toBeVisible()
  // The word is finished only after the merge. "Min" and "e." join to "Mine." only if the caret
  // stayed right behind the letters already typed.
  await keyboard('e.')
  await expect
    .poll(() => storedText(service))
    .toContain('Theirs: How we work at Senna, in one place. Nobody has to ask. Mine.')
  // The other one divides it.
  const next = service.faults.hold('submitDocEdits')
  await keyboard(' Mo')
  await next.arrived
  await replaceBlock(service, 0, 'Theirs: How we work at Senna, in one place.\n\nNobody has to ask. Mine.')
  next.release()
  await expect.element(text.getByText(/^Nobody has to ask/)).toBeVisible()
  // The paragraph was divided in front of the caret, so the rest of the word must follow into the
  // second half: " Mo" and "re." become "More." there.
  await keyboard('re.')
  await expect.poll(() => storedText(service)).toContain('"Nobody has to ask. Mine. More."')
  expect(draft.elements()).toEqual([])
})

test('text that another change leaves no place for is offered as a draft', async () => {
  const { service } = await openHandbook()
  const save = service.faults.hold('submitDocEdits')
  await clickBehind('How we work at Senna')
  // Deletes the "k." of "ask." and writes in its place. As the other user replaces the whole
  // paragraph with "Theirs.", nothing around this change is left to which it could be attached.
  await keyboard('{Backspace}{Backspace}Mine.')
  await save.arrived
  await replaceBlock(service, 0, 'Theirs.')
  save.release()
  await expect.element(draft).toBeVisible()
  await expect.element(text.getByText('Theirs.')).toBeVisible()
  await expect.element(text.getByText('Mine.')).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'Copy draft' }).click()
  await page.getByRole('button', { name: 'Discard draft' }).click()
  await expect.element(draft).not.toBeInTheDocument()
  // The keys of the journal contain the file's id, so an empty list shows that discarding removes
  // the draft from the device and not just from the screen.
  expect(Object.keys(localStorage).filter((key) => key.includes(path.file_id))).toEqual([])

  await clickBehind('Theirs.')
  const { id, hash } = blocksOf(service)[0]!
  await edit(service, { type: 'delete', block_id: id, seen: hash })
  await expect.element(text.getByText('Theirs.')).not.toBeInTheDocument()
  // The paragraph that held the caret is gone, yet typing must still find a place in the document
  // and be stored.
  await keyboard('Next.')
  await expect.poll(() => storedText(service)).toContain('"Next."')
})

test('whoever leaves during a save finds the text again, saved or as a draft', async () => {
  const { service, router } = await openHandbook()
  const leaveAndReturn = async () => {
    await router.navigate({ href: '/senna/projects' })
    await expect.element(title).not.toBeInTheDocument()
    await router.navigate({ href: '/senna/files/doc-handbook' })
    await expect.element(text.getByText('How we work at Senna')).toBeVisible()
  }
  const first = service.faults.hold('submitDocEdits')
  await clickBehind('How we work at Senna')
  await keyboard(' Kept.')
  await leaveAndReturn()
  await first.arrived
  // The save is still on its way and may succeed, so its text must not be offered as a draft yet.
  expect(draft.elements()).toEqual([])
  first.release()
  await expect.element(text.getByText('Kept.')).toBeVisible()
  expect(draft.elements()).toEqual([])

  const { promise: line, resolve: cut } = Promise.withResolvers<void>()
  // The connection is closed only when `cut` is called, which is after the return to the page. The
  // failure thus reaches a page other than the one on which the words were typed.
  service.faults.add('submitDocEdits', { delay: line, close: true })
  await clickBehind('How we work at Senna')
  await keyboard(' Lost.')
  await leaveAndReturn()
  cut()
  await expect.element(draft).toBeVisible()
})

test('whoever comes back to a document sees at once what was written last', async () => {
  const service = createDemoService()
  // The event of a save that is made on leaving comes too late.
  service.faults.add('streamFileEvents', { hang: true, times: 9 })
  const { router } = await openHandbook(service)
  await clickBehind('How we work at Senna')
  await keyboard(' Written last.')
  await router.navigate({ href: '/senna/projects' })
  await expect.poll(() => storedText(service)).toContain('Written last.')
  await new Promise((done) => setTimeout(done, 500))
  // From here on the service gives no answer to a reading, so the words can only come from what
  // the client already holds.
  service.faults.add('getDoc', { hang: true, times: 9 })
  await router.navigate({ href: '/senna/files/doc-handbook' })
  await expect.element(text.getByText('Written last.')).toBeVisible()
})

test('the title is renamed when it is left, and Enter goes on in the text', async () => {
  const { service } = await openHandbook()
  await text.getByText('Working hours').dblClick()
  await title.click()
  await title.fill('Our handbook')
  await keyboard('{Enter}')
  await expect.poll(() => service.requestsOf('renameFile').map(({ body }) => body)).toEqual([{ title: 'Our handbook' }])
  await expect.element(page.getByRole('textbox', { name: 'Our handbook' })).toHaveFocus()
  await keyboard('!')
  // The double click falls near the middle of the two words, so the mark may land behind either of
  // them.
  await expect.poll(() => storedText(service)).toMatch(/Working ?hours!|Working! hours/)
  await expect.poll(() => document.title).toBe('Our handbook | Tavrin')
  await title.click()
  // A title of blanks counts as none: the page falls back to "Untitled", and a second renaming is
  // still sent.
  await title.fill('  ')
  await page.getByRole('textbox', { name: 'Our handbook' }).click()
  await expect.poll(() => document.title).toBe('Untitled | Tavrin')
  expect(service.requestsOf('renameFile')).toHaveLength(2)
})

test('a press on the empty page goes on writing at the end', async () => {
  const service = createDemoService()
  const file = service.data.files.find(({ id }) => id === path.file_id)!
  // A table at the end leaves no line to go on in, so the press has to add a paragraph behind it.
  // The text is set before the page first reads the document.
  file.text = '| a | b |\n| - | - |\n| c | d |'
  await renderApp({ client: service.client, path: '/senna/files/doc-handbook' })
  await expect.element(text.getByText('d', { exact: true })).toBeVisible()
  await page.getByRole('main').click({ position: { x: 1100, y: 780 } })
  await expect.element(text).toHaveFocus()
  await keyboard('below')
  await expect.poll(() => file.blocks.map(({ type }) => type)).toEqual(['table', 'paragraph'])
})

test('the handle of a block leaves its first letters free, also on a narrow page', async () => {
  // At this width the column is narrower than 832 px, so its padding shrinks to the fixed 56 px,
  // in which the handle must fit.
  await page.viewport(760, 800)
  await openHandbook()
  const line = text.getByText('How we work at Senna')
  await line.hover()
  const handle = page.getByRole('button', { name: 'Block actions' })
  await expect.element(handle).toBeVisible()
  const { right } = handle.element().getBoundingClientRect()
  expect(right).toBeLessThanOrEqual(line.element().getBoundingClientRect().left)
})

test('files that are dropped below a text go to its end', async () => {
  const storage = createFakeStorage()
  onTestFinished(() => void vi.unstubAllGlobals())
  const service = createDemoService()
  service.data.files.find(({ id }) => id === path.file_id)!.text = 'One'
  await renderApp({ client: service.client, path: '/senna/files/doc-handbook' })
  await expect.element(text.getByText('One')).toBeVisible()
  const dataTransfer = new DataTransfer()
  for (const name of ['Plan.txt', 'Plan.png']) dataTransfer.items.add(new File(['12'], name))
  const below = document.elementFromPoint(700, 780)!
  for (const type of ['dragover', 'drop']) {
    const event = new DragEvent(type, { dataTransfer, clientY: 780, bubbles: true, cancelable: true })
    // `dispatchEvent` gives false when a listener has prevented the default. A prevented
    // `dragover` is what lets the browser drop here at all, and a prevented `drop` keeps it from
    // opening the file.
    expect(below.dispatchEvent(event)).toBe(false)
  }
  await expect.poll(() => storage).toHaveLength(2)
  for (const file of storage) file.answer(200)
  // The files must be the last two blocks, in the order in which they were dropped.
  await expect.poll(() => blocksOf(service).slice(-2)).toMatchObject([{ name: 'Plan.txt' }, { name: 'Plan.png' }])
})

test('a file that takes its time is told of until it is in the text, or that it isn’t', async () => {
  const storage = createFakeStorage()
  onTestFinished(() => void vi.unstubAllGlobals())
  const { router } = await openHandbook()
  await clickBehind('How we work at Senna')
  pasteFile(new File(['12'], 'Plan.txt'))
  const notice = page.getByText('Uploading Plan.txt…')
  await expect.element(notice).toBeVisible()
  storage[0]!.answer(200)
  await expect.element(text.getByText('Plan.txt')).toBeVisible()
  await expect.element(notice).not.toBeInTheDocument()

  pasteFile(new File(['12'], 'Late.txt'))
  await expect.poll(() => storage).toHaveLength(2)
  await router.navigate({ href: '/senna/tasks' })
  await expect.element(page.getByText('Late.txt: The doc was closed').first()).toBeVisible()
  // Leaving must also stop the upload itself, not just report that the file has no place to go.
  expect(storage[1]!.aborted).toBe(true)
})

test('who may no longer write sees what is stored, and is offered what isn’t', async () => {
  const { service } = await openHandbook()
  await clickBehind('How we work at Senna')
  const file = service.data.files.find(({ id }) => id === path.file_id)!
  // The rights are changed right in the service's data, so the page learns of it from the save
  // that is refused.
  file.owner_id = 'bao'
  for (const permission of file.permissions) permission.role = 'viewer'
  await keyboard(' Mine')
  await expect.element(failure).toBeVisible()
  // Makes the page ask for the document again, which brings the stored text and the lesser role.
  window.dispatchEvent(new Event('visibilitychange'))
  await expect.element(draft).toBeVisible()
  await expect.element(text).not.toHaveTextContent('Mine')
  await expect.element(failure).not.toBeInTheDocument()
  // When the editor gives way to a text that is only read, the focus must not fall back to the
  // body, where the keyboard user would lose their place.
  expect(document.activeElement).not.toBe(document.body)
})

test('a document that someone deletes stays readable', async () => {
  const { service } = await openHandbook(createDemoService({ user: 'marcus' }))
  // The page must be listening before the file is deleted, or it could miss the event.
  await expect.poll(() => service.events.countOf('file/doc-handbook')).toBe(1)
  service.data.files = service.data.files.filter(({ location }) => location.type !== 'parent')
  await api.deleteFile({ client: service.clientOf('linh'), path, throwOnError: true })
  await expect.element(page.getByText(/^Deleted by .*Linh/)).toBeVisible()
  await expect.element(title).toHaveAttribute('readonly')
  await expect.element(text).toHaveAttribute('contenteditable', 'false')
  // Provokes another reading of a document that no longer exists. After a short wait the text must
  // still be there, not replaced by an error.
  window.dispatchEvent(new Event('focus'))
  await new Promise((done) => setTimeout(done, 300))
  await expect.element(text.getByText('How we work at Senna')).toBeVisible()
})

test.each(['page', 'sidebar'])('once a document is deleted in the %s, the way back leads past it', async (place) => {
  const { client } = createDemoService()
  const { router } = await renderApp({ client, path: '/senna/contacts' })
  await router.navigate({ href: '/senna/files/doc-one-on-one' })
  await expect.element(title).toHaveValue('One-on-ones')
  if (place === 'page') await page.getByRole('main').getByRole('button', { name: 'More options' }).click()
  else await page.getByRole('link', { name: 'One-on-ones' }).click({ button: 'right' })
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await expect.poll(() => router.state.location.pathname).toBe('/senna')
  // The history was contacts, then the document. Deleting has to replace the last entry with the
  // workspace's start page, so that one step back leads to the contacts.
  router.history.back()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/contacts')
})

test('an earlier version is read and brought back', async () => {
  const { service } = await openHandbook()
  await replaceBlock(service, 0, 'All new.')
  await expect.element(text.getByText('All new.')).toBeVisible()
  const body = { code: 'invalid_argument', message: 'Not now' } as const
  const mend = service.faults.add('listFileRevisions', { error: { status: 400, body }, times: 99 })
  await page.getByRole('main').getByRole('button', { name: 'More options for Handbook' }).click()
  await page.getByRole('menuitem', { name: 'Version history' }).click()
  await expect.element(page.getByText("Couldn't load version history")).toBeVisible()
  mend()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.element(page.getByText('Current version')).toBeVisible()
  const versions = page.getByRole('complementary').getByRole('listitem')
  await expect.poll(() => versions.elements().length).toBe(3)
  // Counted from 0, this is the version before the current one, which still has the paragraph that
  // was replaced above.
  await versions.nth(1).click()
  await expect.element(page.getByText('How we work at Senna').last()).toBeVisible()
  await page.getByRole('button', { name: 'Restore this version' }).click()
  await expect.element(text.getByText('How we work at Senna')).toBeVisible()
  // Three versions become four: bringing one back adds a new version on top and removes none of
  // the later ones.
  expect(service.data.files.find(({ id }) => id === path.file_id)!.revisions).toHaveLength(4)
})

test('blocks that are new to this version or would hold up the page are read as text, and stay as they are', async () => {
  const service = createDemoService()
  // A demo document gets its blocks when it is first read.
  await api.getDoc({ client: service.client, path, throwOnError: true })
  const blocks = blocksOf(service)
  const cell = { text: [{ t: 'cell' }] }
  let quote: object = { type: 'paragraph', text: [{ t: 'Deep inside' }] }
  // Each round wraps the quote in another one, so the paragraph lies 300 levels deep.
  for (let depth = 0; depth < 300; depth += 1) quote = { type: 'quote', children: [quote] }
  const odd = [
    { type: 'poll', text: [{ t: 'Where do we eat?' }] },
    { type: 'table', rows: [Array.from({ length: 1500 }, () => cell), ...Array.from({ length: 500 }, () => [cell])] },
    quote,
  ].map((block, index) => ({ id: `odd-${index}`, hash: `${index}`, ...block }))
  // Inserted behind the first block, which stays an ordinary paragraph that the test can write in.
  blocks.splice(1, 0, ...(odd as typeof blocks))
  await openHandbook(service)
  await expect.element(text.getByText('Where do we eat?')).toBeVisible()
  await expect.element(text.getByText('Deep inside')).toBeInTheDocument()
  await clickBehind('How we work at Senna')
  await keyboard('!')
  await expect.poll(() => JSON.stringify(blocksOf(service)[0])).toContain('has to ask.!')
  // The save of the first paragraph must leave its neighbours exactly as they were, including
  // types and nesting that the editor can't show as such.
  expect(blocksOf(service).slice(1, 4)).toEqual(odd)
})
