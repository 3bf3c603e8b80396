/*
 * Runs the activity section in a real browser against a demo service that lives in memory. The
 * tests type and click as a user would, then compare the page with the requests the service
 * received and the data it holds. Faults set on the service hold, refuse or lose answers, which
 * gives control over what happens while a request is under way. A fault has to be in place before
 * the action it is meant to hit.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { pasteFile } from '~/ui/kit/paste.ts'
import { api } from '~/api/index.ts'
import { UserMemory, UserMemoryContext } from '../../../core/auth/userMemory.ts'
import { createFakeStorage } from '../../../core/testing/fakeStorage.ts'
import { WorkspaceProviders } from '../../../core/testing/WorkspaceProviders.tsx'
import { createDemoService, type DemoService } from '../../../testService.ts'
import { TaskActivitySection } from './TaskActivitySection.tsx'

/**
 * Made anew for each test, so faults, recorded requests and changed data don't carry over to the
 * next.
 */
let service: DemoService
beforeEach(() => {
  service = createDemoService()
})

/**
 * Renders the section in the workspace senna, with a UserMemory of its own for each call so that
 * nothing remembered is shared between tests.
 */
const show = (taskId: string) =>
  render(
    <WorkspaceProviders client={service.client}>
      <UserMemoryContext value={new UserMemory()}>
        <TaskActivitySection workspaceId="senna" taskId={taskId} />
      </UserMemoryContext>
    </WorkspaceProviders>,
  )
/**
 * Without exact, a string name matches any part of a label regardless of case: Subscribe would
 * find Unsubscribe too, and Comment would find Comment actions.
 */
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const field = (name: string) => page.getByRole('textbox', { name })
/** Its text stands in the page twice, once to be read out. */
const toast = (text: string) => page.getByText(text, { exact: true }).first()
/** The editor of a comment is loaded when it first shows. */
const write = async (name: string, text: string) => {
  // Typing goes to whatever has focus, so the editor has to be there and be clicked before the
  // first key.
  await expect.element(field(name)).toBeVisible()
  await field(name).click()
  await userEvent.keyboard(text)
}
/**
 * Gives the bodies in the order the requests came, those that were refused included.
 */
const bodiesOf = (id: 'createTaskComment' | 'updateTaskComment' | 'updateTaskSubscribers') =>
  service.requestsOf(id).map(({ body }) => body)

test('a comment is sent once, with the last letters, and the next can be typed meanwhile', async () => {
  await show('pd-5')
  // arrived settles once the request has reached the service, and release lets the answer go.
  // Between the two the comment is on its way.
  const { arrived, release } = service.faults.hold('createTaskComment')
  await write('Leave a comment…', 'Xin chào')
  await userEvent.keyboard('!')
  // The click follows the last key at once, and twice: the body must already hold the exclamation
  // mark, and the second click must not send another request.
  await userEvent.dblClick(button('Comment'))
  await arrived
  await userEvent.keyboard('The')
  expect(bodiesOf('createTaskComment')).toEqual([{ body: 'Xin chào!', parent_comment_id: null, attachments: [] }])
  release()
  await expect.element(page.getByRole('paragraph').filter({ hasText: 'Xin chào!' })).toBeVisible()
  // Only what was sent leaves the editor. The letters typed while the request was held stay, and
  // so does the focus, as the next keys are typed without a click.
  await expect.element(field('Leave a comment…')).toHaveTextContent(/^The$/)
  await expect.element(field('Leave a comment…')).toHaveFocus()

  const next = service.faults.hold('createTaskComment')
  // Completes the waiting text to "The first" and sends it with the keyboard. What is typed next
  // ends in the same words, so clearing the editor by looking for the sent text anywhere would
  // damage it.
  await userEvent.keyboard(' first{Control>}{Enter}{/Control}')
  await next.arrived
  await userEvent.keyboard('Second after The first')
  next.release()
  await expect.element(page.getByRole('paragraph').filter({ hasText: /^The first$/ })).toBeVisible()
  await expect.element(field('Leave a comment…')).toHaveTextContent(/^Second after The first$/)
  await userEvent.keyboard('!{Control>}{Enter}{/Control}')
  // slice(1) leaves out "Xin chào!", which was checked above.
  await expect
    .poll(() => bodiesOf('createTaskComment').slice(1))
    .toMatchObject([{ body: 'The first' }, { body: 'Second after The first!' }])
})

test('the next comment can be typed behind a list', async () => {
  await show('pd-5')
  const { arrived, release } = service.faults.hold('createTaskComment')
  // The text is sent from the second item of a list, so the editor's content has more structure
  // than a single paragraph when the next letters arrive.
  await write('Leave a comment…', '- One{Enter}Two{Control>}{Enter}{/Control}')
  await arrived
  await userEvent.keyboard('Then ')
  release()
  // toHaveTextContent evens out white space, so the space after Then can't be seen here. It shows
  // in the next check, where a lost space would give "Thenthree".
  await expect.element(field('Leave a comment…')).toHaveTextContent(/^Then$/)
  await userEvent.keyboard('three')
  await expect.element(field('Leave a comment…')).toHaveTextContent(/^Then three$/)
})

test('a pasted file goes with a comment that was sent before it had arrived', async () => {
  const storage = createFakeStorage()
  // Puts the globals back however the test ends, so a failure here doesn't leave stubs for the
  // tests after it.
  onTestFinished(() => void vi.unstubAllGlobals())
  await show('pd-5')
  await write('Leave a comment…', 'See this')
  pasteFile(new File(['12'], 'Plan.txt'))
  // The upload has to have begun before storage[0] can be answered below.
  await expect.poll(() => storage).toHaveLength(1)
  await userEvent.keyboard('{Control>}{Enter}{/Control} Next')
  // The comment has been submitted, but its request waits for the file. Only the answer to the
  // upload lets it go, and by then Next is in the editor and must not be sent along.
  expect(bodiesOf('createTaskComment')).toEqual([])
  storage[0]!.answer(200)
  await expect
    .poll(() => bodiesOf('createTaskComment'))
    .toMatchObject([{ body: 'See this', attachments: [{ name: 'Plan.txt' }] }])
  await expect.element(field('Leave a comment…')).toHaveTextContent(/^Next$/)
})

test('one goes on writing a comment once a file is chosen', async () => {
  createFakeStorage()
  onTestFinished(() => void vi.unstubAllGlobals())
  await show('pd-5')
  await write('Leave a comment…', 'See this')
  await button('Add attachment').click()
  const chooser = document.querySelector<HTMLInputElement>('input[type=file]')!
  // Keeps the browser from opening its own file dialog, which a test can't operate. The file is
  // put into the input by userEvent.upload instead.
  chooser.addEventListener('click', (event) => event.preventDefault())
  await page.getByRole('menuitem', { name: 'Upload from computer' }).click()
  await expect.element(button('Add attachment')).toHaveFocus()
  await userEvent.upload(chooser, new File(['12'], 'Plan.txt'))
  // No click on the editor comes before this: the words arrive only if focus has gone back there
  // after the file was chosen.
  await userEvent.keyboard(' and tell me')
  await expect.element(field('Leave a comment…')).toHaveTextContent(/^See this and tell me$/)
})

test('a comment whose answer was lost is not stored twice', async () => {
  await show('pd-5')
  // Reads what the service holds rather than what was requested, since a repeated request is fine
  // as long as the comment isn't stored again.
  const stored = () => service.data.taskComments.filter(({ task_id }) => task_id === 'pd-5').map(({ body }) => body)
  const known = stored()
  await write('Leave a comment…', 'Once')
  service.faults.add('createTaskComment', { loseAnswer: true })
  // The comment is stored but its answer is lost, and with the history unreadable as well the
  // client can't find out. So the error shows and the text stays. The returned function takes this
  // fault away again.
  const repair = service.faults.add('listTaskActivities', { close: true, times: 9 })
  await button('Comment').click()
  await expect.element(toast("Couldn't save comment")).toBeVisible()
  await expect.element(field('Leave a comment…')).toHaveTextContent('Once')
  // With the history readable, pressing the button again must end with an empty editor and still
  // only one stored comment.
  repair()
  await button('Comment').click()
  await expect.element(field('Leave a comment…')).toHaveTextContent('')
  await expect.element(page.getByRole('paragraph').filter({ hasText: 'Once' })).toBeVisible()

  await write('Leave a comment…', 'Once')
  // This time only the answer is lost while the history can be read, so one press is enough and no
  // second attempt by the user is needed.
  service.faults.add('createTaskComment', { loseAnswer: true })
  await button('Comment').click()
  await expect.element(field('Leave a comment…')).toHaveTextContent('')
  // Two comments were meant and two are stored: the retry of the first added none, and the second
  // wasn't mistaken for the first although the text is equal.
  expect(stored()).toEqual([...known, 'Once', 'Once'])

  // The same again, which never arrives: what was sent before isn't taken for it.
  await write('Leave a comment…', 'Once')
  // Here the request itself fails and nothing is stored. Two equal comments are already in the
  // history, and taking either for this one would empty the editor and lose the text.
  service.faults.add('createTaskComment', { close: true })
  await button('Comment').click()
  await expect.element(button('Comment')).toBeEnabled()
  await expect.element(field('Leave a comment…')).toHaveTextContent('Once')
  await button('Comment').click()
  await expect.element(field('Leave a comment…')).toHaveTextContent('')
  expect(stored()).toEqual([...known, 'Once', 'Once', 'Once'])
})

test('a refused change stays in the editor and is sent again', async () => {
  await show('pd-1')
  await button('Comment actions').first().click()
  await page.getByRole('menuitem', { name: 'Edit' }).click()
  // The composer at the top of the section has the same name and comes first, so the editor opened
  // for the change is the second.
  const editor = page.getByRole('textbox', { name: 'Leave a comment…' }).nth(1)
  await expect.element(editor).toHaveFocus()
  // Moves the caret to the end of the existing text, so that the addition follows it.
  await userEvent.keyboard('{Control>}{End}{/Control} Soon.')
  service.faults.add('updateTaskComment', { error: { status: 500 } })
  await userEvent.keyboard('{Control>}{Enter}{/Control}')
  await expect.element(toast("Couldn't save comment")).toBeVisible()
  await expect.element(editor).toHaveTextContent(/Soon\.$/)
  await expect.element(editor).toHaveFocus()
  await userEvent.keyboard('{Control>}{Enter}{/Control}')
  await expect.element(button('Save')).not.toBeInTheDocument()
  await expect.element(button('Comment actions').first()).toHaveFocus()
  const [refused, accepted] = bodiesOf('updateTaskComment')
  // Sending again repeats the refused request unchanged, and the body names only the text, as no
  // attachments were touched.
  expect(accepted).toEqual(refused)
  expect(Object.keys(accepted as object)).toEqual(['body'])
})

test('an edit that only takes a file away says nothing else, and one without changes nothing at all', async () => {
  const comment = service.data.taskComments.find(({ id }) => id === 'pd-1-comment-1')!
  // linh is the user these tests act as, the id that subscribing adds further down. Making this
  // comment linh's own lets the test edit it.
  comment.user_id = 'linh'
  await show('pd-1')
  const edit = async () => {
    await button('Comment actions').last().click()
    await page.getByRole('menuitem', { name: 'Edit' }).click()
    // The top composer has a Bold button too, so the second one shows that the editor of the
    // comment has loaded.
    await expect.element(button('Bold').nth(1)).toBeVisible()
  }
  await edit()
  await button('Save').click()
  await expect.element(button('Save')).not.toBeInTheDocument()
  expect(bodiesOf('updateTaskComment')).toEqual([])
  await edit()
  await button(/^Remove/).click()
  await button('Save').click()
  // The text wasn't changed, so the body holds only the id of the removed file.
  await expect.poll(() => bodiesOf('updateTaskComment')).toEqual([{ unlinking_attachment_ids: ['file-languages'] }])
})

test('of 45 replies the newest stand last, and the earlier ones are loaded above them', async () => {
  await show('pd-1')
  await button('45 replies').click()
  const replies = service.data.taskComments.filter((comment) => comment.parent_comment_id === 'pd-1-comment-1')
  // Sorted from oldest to newest, the order in which the page is expected to show them.
  const written = replies.toSorted((a, b) => a.created_at.localeCompare(b.created_at)).map(({ body }) => body)
  // Reads the page afresh on each poll, and keeps only paragraphs that are replies, as other
  // comments are paragraphs too.
  const shown = () =>
    page
      .getByRole('paragraph')
      .elements()
      .map(({ textContent }) => textContent)
      .filter((text) => written.includes(text))
  // With pages of 20, the 45 replies appear as the last 20, then the last 40, then all of them.
  // After that nothing is left to load and the button goes.
  await expect.poll(shown).toEqual(written.slice(-20))
  await button('Load earlier replies').click()
  await expect.poll(shown).toEqual(written.slice(-40))
  await button('Load earlier replies').click()
  await expect.poll(shown).toEqual(written)
  await expect.element(button('Load earlier replies')).not.toBeInTheDocument()
})

test('reactions show at once, and one that is refused goes away again', async () => {
  // Two spellings of the same emoji and one unknown name. The first two are expected to count
  // together, giving 👍 2 for jo and marcus, while han's is not part of that button.
  service.data.taskComments.find(({ id }) => id === 'pd-1-comment-3')!.reactions = ['jo', 'marcus', 'han'].map(
    (user_id, index) => ({ user_id, emoji: ['+1', 'thumbsup', 'no-such-emoji'][index]!, created_at: '' }),
  )
  await show('pd-1')
  const others = button('Jo Kim and Marcus Feld reacted with :+1:')
  const all = button('You, Jo Kim, and Marcus Feld reacted with :+1:')
  await expect.element(others).toHaveTextContent('👍 2')
  // Holds back the refusal, so the reaction can be seen pressed before the service has answered.
  const refused = Promise.withResolvers<void>()
  service.faults.add('addTaskCommentReaction', { delay: refused.promise, error: { status: 500 } })
  await others.click()
  await expect.element(all).toHaveAttribute('aria-pressed', 'true')
  refused.resolve()
  await expect.element(toast("Couldn't update reaction")).toBeVisible()
  await expect.element(others).toHaveTextContent('👍 2')

  // Nobody knows whether it has arrived: said twice, it is there once.
  service.faults.add('addTaskCommentReaction', { loseAnswer: true })
  await others.click()
  // One request was the refused one. The second click made two: the one whose answer was lost, and
  // its repetition. The count of 3 is jo, marcus and the user, so the repetition added nothing.
  await expect.poll(() => service.requestsOf('addTaskCommentReaction')).toHaveLength(3)
  await expect.element(all).toHaveTextContent('👍 3')
})

test('subscribing keeps who has joined since the list was read', async () => {
  await show('eng-1')
  // An enabled toggle means the list has been read, so the change made next is one the page
  // doesn't know of yet.
  await expect.element(button('Subscribe')).toBeEnabled()
  const path = { workspace_id: 'senna', task_id: 'eng-1' }
  await api.updateTaskSubscribers({ client: service.clientOf('bao'), path, body: { user_ids: ['bao', 'priya'] } })
  await button('Subscribe').click()
  await expect.element(toast('Subscribed')).toBeVisible()
  // bao and priya were not in the list the page had loaded, yet the saved list keeps them and adds
  // linh at the end.
  expect(bodiesOf('updateTaskSubscribers')).toEqual([{ user_ids: ['bao', 'priya', 'linh'] }])
  // Focus is still on the toggle from the click, so Enter presses it again and unsubscribes.
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Subscribe')).toHaveFocus()
  await expect.poll(() => bodiesOf('updateTaskSubscribers').at(-1)).toEqual({ user_ids: ['bao', 'priya'] })
  await page.getByRole('combobox', { name: 'Manage subscribers' }).click()
  for (const name of ['Aisha', 'Marcus']) {
    const option = page.getByRole('option', { name })
    await userEvent.keyboard(name)
    await expect.element(page.getByRole('option').last()).toHaveTextContent(name)
    // Enter chooses nothing until the answer belongs to the whole name.
    await expect.element(option).toHaveAttribute('data-highlighted')
    await userEvent.keyboard('{Enter}')
    await expect.element(option).toHaveAttribute('aria-selected', 'true')
  }
  // The second choice builds on the first, even though they follow closely. linh is absent because
  // of the unsubscribing above.
  expect(bodiesOf('updateTaskSubscribers').at(-1)).toEqual({ user_ids: ['bao', 'priya', 'aisha', 'marcus'] })
})

test('a colleague’s reply counts on a closed thread, and arrives in an open one', async () => {
  // Only intervals are faked, so repeated reading can be moved on by hand, while timeouts and the
  // waiting of the assertions run in real time.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  await show('pd-5')
  await write('Leave a comment…', 'Xin chào')
  await button('Comment').click()
  await expect.element(button('Reply')).toBeVisible()
  // The comment just written is the last one stored.
  const parent_comment_id = service.data.taskComments.at(-1)!.id
  // Writes as another user directly to the service, so the page can learn of it only by reading
  // again. throwOnError makes a failed request end the test here rather than at a later check.
  const reply = (body: string) =>
    api.createTaskComment({
      client: service.clientOf('marcus'),
      path: { workspace_id: 'senna', task_id: 'pd-5' },
      body: { body, parent_comment_id, attachments: [] },
      throwOnError: true,
    })
  await reply('First')
  // Moves the clock 30 seconds on, which is enough for the next regular read. The closed thread
  // then shows the count, and further down the open one shows the reply itself.
  vi.advanceTimersByTime(30_000)
  await button('1 reply').click()
  await expect.element(page.getByText('First')).toBeVisible()
  await reply('Second')
  vi.advanceTimersByTime(30_000)
  await expect.element(page.getByText('Second')).toBeVisible()
})

test('what is written into a comment, or in answer to it, can still be copied when that is deleted elsewhere', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  await show('pd-5')
  await write('Leave a comment…', 'Xin chào')
  await button('Comment').click()
  await button('Reply').click()
  // Two unsent texts come about under the same comment: a reply begun here, and a change to the
  // comment itself below.
  await write('Leave a reply…', 'Half an answer')
  await button('Comment actions').click()
  await page.getByRole('menuitem', { name: 'Edit' }).click()
  await expect.element(field('Leave a comment…').nth(1)).toHaveFocus()
  await userEvent.keyboard('{Control>}{End}{/Control} everybody')
  const path = { workspace_id: 'senna', task_id: 'pd-5', comment_id: service.data.taskComments.at(-1)!.id }
  // Deletes through another client of the same user, as if on another device, so the page still
  // shows the comment with both editors open.
  await api.deleteTaskComment({ client: service.clientOf('linh'), path, throwOnError: true })
  // The next regular read finds the comment gone and takes its thread away; both texts must then
  // turn up among the ones left here.
  vi.advanceTimersByTime(30_000)
  await expect.element(page.getByText("You wrote this here and haven't sent it").first()).toBeVisible()
  await expect.element(page.getByText('Xin chào everybody')).toBeVisible()
  await expect.element(page.getByText('Half an answer')).toBeVisible()
  // There are two such buttons, hence first(). Once one draft is discarded, the plain locator
  // finds the remaining one.
  await button('Discard draft').first().click()
  await button('Discard draft').click()
  await expect.element(button('Discard draft')).not.toBeInTheDocument()
})

test('replies that could not be read say so, and are read on demand', async () => {
  // Applies to up to nine requests, so that repeated attempts fail too until the faults are
  // cleared below.
  service.faults.add('listTaskCommentReplies', {
    error: { status: 403, body: { code: 'forbidden_action', message: '' } },
    times: 9,
  })
  await show('pd-1')
  // The thread opened here has more than one page of replies, as the last check shows, but its
  // button reads Reply because the count couldn't be read.
  await button('Reply').last().click()
  await expect.element(page.getByText("Couldn't load replies")).toBeVisible()
  service.faults.clear()
  await button('Try again').click()
  await expect.element(button('Load earlier replies')).toBeVisible()
})

test('a history that could not be read says so', async () => {
  // Set before the section is rendered, so the very first read fails and there are no items to
  // show beside the error.
  service.faults.add('listTaskActivities', { error: { status: 400 }, times: 9 })
  await show('pd-5')
  await expect.element(page.getByText("Couldn't load activity")).toBeVisible()
})
