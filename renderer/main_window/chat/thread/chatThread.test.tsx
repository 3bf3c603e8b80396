/*
 * Runs the chat in a real browser against a demo service and checks what its reader sees, what the
 * service has stored and where the focus is. Most tests open a thread, type with the keyboard and
 * steer the service through its faults: a held request waits until it is released, an added fault
 * spoils a request. Waiting for a held request to arrive before the next step fixes the order of
 * events. The last test draws only the Markdown view.
 */
import { StrictMode } from 'react'
import { createMemoryHistory, createRootRoute, createRouter, RouterProvider } from '@tanstack/react-router'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { MarkdownView } from '~/ui/markdown/MarkdownView.tsx'
import { UserMemory, UserMemoryContext } from '../../core/auth/userMemory.ts'
import { compose, endComposition } from '~/ui/kit/compose.ts'
import { pasteFile } from '~/ui/kit/paste.ts'
import { createFakeStorage } from '../../core/testing/fakeStorage.ts'
import { WorkspaceProviders } from '../../core/testing/WorkspaceProviders.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'
import { ChatSessionProvider } from '../session/ChatSessionProvider.tsx'
import { ChatThreadLoader } from './ChatThreadLoader.tsx'
import { CHAT_MARKDOWN } from '../sources/ChatMarkdownRun.tsx'

beforeEach(() => page.viewport(700, 700))

/**
 * A locator looks the element up on each use, so it can be shared by tests that each render anew.
 */
const composer = page.getByRole('textbox', { name: 'Message' })
const text = (value: string | RegExp) => page.getByText(value)
/** The conversation as it reads from top to bottom, without the steps. */
const shown = () =>
  [...document.querySelectorAll('[data-message]')].map(({ textContent }) => textContent.replace(/^\d steps?/, ''))
/**
 * What the service holds, in the order of its data and over all branches, unlike the list on the
 * screen.
 */
const storedIn = ({ data }: DemoService, thread: string) =>
  data.chatMessages.filter(({ thread_id }) => thread_id === thread)

/**
 * Draws the thread without waiting for it, so a test can act while it loads. The extra input
 * stands for another place to write, and the fixed height makes the conversation scroll. Strict
 * mode runs effects twice in development, which also exercises their cleanup.
 */
async function show(thread: string, service: DemoService) {
  const memory = new UserMemory()
  const component = () => (
    <ChatSessionProvider>
      <input aria-label="Title" />
      <div style={{ display: 'flex', flexDirection: 'column', height: 640 }}>
        <ChatThreadLoader threadId={thread} />
      </div>
    </ChatSessionProvider>
  )
  const router = createRouter({ routeTree: createRootRoute({ component }), history: createMemoryHistory() })
  await render(
    <StrictMode>
      <WorkspaceProviders client={service.client}>
        <UserMemoryContext value={memory}>
          <RouterProvider router={router} />
        </UserMemoryContext>
      </WorkspaceProviders>
    </StrictMode>,
  )
}

/**
 * The composer takes the focus once the thread is there. Waiting for that lets the tests type
 * straight away.
 */
async function open(thread: string) {
  const service = createDemoService()
  await show(thread, service)
  await expect.element(composer).toHaveFocus()
  return service
}

test('a chat that arrives late leaves who writes beside it by then where they are', async () => {
  const service = createDemoService()
  const read = service.faults.hold('listThreadMessages')
  await show('thread-task', service)
  // The thread's messages are being read now, and the composer isn't there yet.
  await read.arrived
  const title = page.getByRole('textbox', { name: 'Title' })
  await title.click()
  await userEvent.keyboard('An')
  read.release()
  await expect.element(composer).toBeVisible()
  // Typed after the composer has appeared: had it taken the focus, this letter would be missing
  // from the title.
  await userEvent.keyboard('h')
  await expect.element(title).toHaveValue('Anh')
})

test('questions asked one after another keep their order, and a refused one comes back to be sent again', async () => {
  const service = await open('thread-1')
  // All of the conversation is one stop of the Tab key. Its buttons are drawn after the texts.
  const retry = page.getByRole('button', { name: 'Retry' }).last()
  await expect.element(retry).toBeInTheDocument()
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}')
  await expect.element(retry).toHaveFocus()
  // Inside the conversation the arrow keys move from button to button, and Tab leaves it for the
  // composer.
  await userEvent.keyboard('{ArrowUp}{ArrowUp}')
  await expect.element(page.getByRole('button', { name: '3 steps' })).toHaveFocus()
  await userEvent.keyboard('{Tab}')
  await expect.element(composer).toHaveFocus()

  // Holds the first answer partway, so the second question is asked while it is unfinished.
  const answer = service.faults.hold('createThreadMessage', 'delta')
  await userEvent.keyboard('Overdue?{Enter}')
  await answer.arrived
  await userEvent.keyboard('On time?{Enter}')
  await expect.element(text(/which is \d+%/)).toBeVisible()
  // Added only after the second answer is visible, so the refusal hits the third question.
  service.faults.add('createThreadMessage', { error: { status: 503, body: { code: 'pool', message: 'Busy' } } })
  await userEvent.keyboard('Thanks{Enter}')
  await expect.element(text("Couldn't send message").first()).toBeVisible()
  await expect.element(composer).toHaveValue('Thanks')
  answer.release()
  await expect.element(text(/tasks are overdue/)).toBeVisible()
  // The refused text is back in the composer with the caret behind it, so this makes "Thanks a
  // lot".
  await userEvent.keyboard(' a lot{Enter}')
  await expect.element(text('Thanks a lot')).toBeVisible()

  // Four messages were there before, and three questions with an answer each make ten. The refused
  // attempt leaves nothing behind.
  await expect.poll(() => storedIn(service, 'thread-1')).toHaveLength(10)
  // Nothing has forked: no two messages follow the same one.
  expect(new Set(storedIn(service, 'thread-1').map(({ parent_id }) => parent_id)).size).toBe(10)
  // Questions stand at the even indexes, so the new ones are at 4, 6 and 8.
  await expect
    .poll(() => shown().filter((_, index) => index >= 4 && index % 2 === 0))
    .toEqual(['Overdue?', 'On time?', 'Thanks a lot'])
})

test('nothing that was typed is lost, whatever the line does', async () => {
  const service = await open('thread-task')
  // Kept to check further down that the same element is still in the document after all the
  // failures.
  const first = document.querySelector('[data-message]')!
  service.faults.add('createThreadMessage', { close: true })
  // After the cut the thread is read again to find out whether the question arrived. Holding that
  // read keeps the matter open.
  const read = service.faults.hold('listThreadMessages')
  await userEvent.keyboard('One{Shift>}{Enter}{/Shift}two{Enter}')
  await read.arrived
  // It stays in sight until it is safe.
  expect(shown().at(-1)).toContain('One')
  // Written while the fate of the first question is unknown. The returned text must go behind it,
  // with a blank line between.
  await userEvent.keyboard('Wai')
  read.release()
  await expect.element(composer).toHaveValue('Wai\n\nOne\ntwo')
  // The letter lands after "Wai" and not at the end, so the caret has kept its place.
  await userEvent.keyboard('t')
  await expect.element(composer).toHaveValue('Wait\n\nOne\ntwo')

  await userEvent.clear(composer)
  service.faults.add('createThreadMessage', { close: true })
  const search = service.faults.hold('listThreadMessages')
  await userEvent.keyboard('Nhé?{Enter}')
  await search.arrived
  // An input method is composing when the question comes back. Changing the field now could break
  // the composition.
  await compose('khá')
  search.release()
  // Gives the returned text time to come in while the composition is still open; there is nothing
  // visible to wait for.
  await new Promise((resolve) => setTimeout(resolve, 200))
  await compose('khám')
  await endComposition('khám')
  await expect.element(composer).toHaveValue('khám\n\nNhé?')

  // The answer is lost, and so is every reading of the thread but the one that finds the question there.
  await userEvent.clear(composer)
  service.faults.add('createThreadMessage', { loseAnswer: true })
  const check = service.faults.hold('listThreadMessages')
  await userEvent.keyboard('Hello?{Enter}')
  await check.arrived
  // Every read after the held one fails until the function returned here is called.
  const repair = service.faults.add('listThreadMessages', { close: true, times: 99 })
  await userEvent.keyboard('Still there?{Enter}')
  check.release()
  const isAnswered = () => storedIn(service, 'thread-task').filter(({ status }) => status !== 'completed').length === 0
  // Counts all attempts so far: the two that were cut, "Hello?" and "Still there?". A question
  // sent twice would make it more.
  await expect.poll(() => service.requestsOf('createThreadMessage')).toHaveLength(4)
  await expect.poll(isAnswered).toBe(true)
  // Picks the short questions asked here by their ending and length; "Still there?" has 12
  // characters.
  const asked = () => shown().filter((message) => message.endsWith('?') && message.length < 15)
  await expect.poll(asked).toEqual(['Hello?', 'Still there?'])
  await expect.element(composer).toHaveValue('')

  // Nobody can say what has arrived until the line is back.
  service.faults.add('createThreadMessage', { loseAnswer: true })
  await userEvent.keyboard('Anyone?{Enter}')
  // The service has the question, but no read can confirm it, so the text is given back rather
  // than lost.
  await expect.element(composer).toHaveValue('Anyone?')
  repair()
  // With reads working again the stored question shows up in the conversation, although its text
  // was returned before.
  await expect.poll(asked).toEqual(['Hello?', 'Still there?', 'Anyone?'])
  await userEvent.clear(composer)
  // The conversation was never gone, or its reader would have lost their place in it.
  expect(first.isConnected).toBe(true)

  // Here the line breaks after the answer has begun. The question has arrived, so it isn't
  // returned, and reading again brings the rest of the answer.
  service.faults.add('createThreadMessage', { at: 'delta', close: true })
  await userEvent.keyboard('Well?{Enter}')
  await expect.element(text(/The answer appears here once it is complete/).first()).toBeVisible()
  await expect.element(composer).toHaveValue('')
  await expect.poll(() => storedIn(service, 'thread-task').at(-1)!.status).toBe('completed')
  await expect.element(page.getByRole('button', { name: 'Send' })).toBeVisible()
  await expect.poll(() => shown().at(-1)).toContain('Shall I turn this into a task?')
})

test('a question that is sent before its file has arrived goes with that', async () => {
  const service = await open('thread-1')
  const storage = createFakeStorage()
  // Undoes the stubbed globals even if the test fails, so the later tests don't upload to the fake
  // storage.
  onTestFinished(() => void vi.unstubAllGlobals())
  pasteFile(new File(['picture'], 'portal.png', { type: 'image/png' }))
  // The upload has begun and stays unanswered until the test answers it.
  await expect.poll(() => storage).toHaveLength(1)
  // Enter doesn't empty the composer yet, since the file is still on its way. What follows is
  // therefore appended to the question.
  await userEvent.keyboard('What is this?{Enter}And')
  await expect.element(composer).toHaveValue('What is this?And')
  // A composition is open while the upload completes, so sending has to take the question out
  // without disturbing it.
  await compose(' khá')
  storage[0]!.answer(200)
  await new Promise((resolve) => setTimeout(resolve, 200))
  await compose(' khám')
  await endComposition(' khám')
  // Only the question has left; what was typed after it remains, including the composed word.
  await expect.element(composer).toHaveValue('And khám')
  // The array has to match in length too, so exactly one request was made, and it carries the
  // file.
  await expect
    .poll(() => service.requestsOf('createThreadMessage').map(({ body }) => body))
    .toMatchObject([{ attachments: [{ name: 'portal.png' }] }])
})

test('a thread that has grown elsewhere stays in view until its new messages are here', async () => {
  const { data, faults } = await open('thread-task')
  const before = shown()
  const thread = data.threads.find(({ id }) => id === 'thread-task')!
  const last = data.chatMessages.find(({ id }) => id === thread.current_message_id)!
  // A copy of the last message that follows it, as if written in another window. The thread then
  // names it as its current message.
  data.chatMessages.push({ ...last, id: 'later', parent_id: last.id })
  thread.current_message_id = 'later'
  // The new title is the sign that the thread has been read again, while its messages are still
  // held.
  data.tasks.find(({ id }) => id === thread.task_id)!.title = 'Renamed'
  const read = faults.hold('listThreadMessages')
  // Makes the queries read again, as on a return to the window.
  window.dispatchEvent(new Event('visibilitychange'))
  await expect.element(text('Renamed')).toBeVisible()
  // The thread names a message that isn't here yet, so the path still ends at the former one.
  expect(shown()).toEqual(before)
  read.release()
  await expect.poll(shown).toHaveLength(before.length + 1)
})

test('an edited question becomes another version, between which one can choose', async () => {
  const service = await open('thread-versions')
  await expect.element(text('3/3')).toBeVisible()
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}{ArrowUp}{ArrowRight}{ArrowRight}')
  await expect.element(page.getByRole('button', { name: 'Edit', exact: true })).toHaveFocus()
  // Opens the question for editing and adds a first mark. The draft has to outlive the reads that
  // follow.
  await userEvent.keyboard('{Enter}!')
  // Another window makes a version of its own, which takes nobody away from theirs.
  const [question, answer] = storedIn(service, 'thread-versions').slice(-2)
  // Takes the parent of the question and so counts as a fourth version of it.
  service.data.chatMessages.unshift({ ...question!, id: 'elsewhere' })
  service.data.threads.find(({ id }) => id === 'thread-versions')!.current_message_id = 'elsewhere'
  // Its new text shows when the messages have been read again, and that the reader is still on the
  // branch they had.
  answer!.content = [{ type: 'text', text: 'Read again' }]
  window.dispatchEvent(new Event('visibilitychange'))
  await expect.element(text('Read again')).toBeVisible()
  // The second mark joins the first in the same draft, hence the ending with two. Sending it makes
  // the fifth version.
  await userEvent.keyboard('!{Enter}')
  await expect.element(text(/!!$/)).toBeVisible()
  await expect.element(text('5/5')).toBeVisible()
  await expect.element(composer).toHaveFocus()
  await expect.poll(() => storedIn(service, 'thread-versions').at(-1)?.status).toBe('completed')
  const previous = page.getByRole('button', { name: 'Previous version' })
  // Branches can't be changed while an answer is pending, so this waits for the end of it.
  await expect.element(previous).toBeEnabled()
  ;(previous.element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(text('4/5')).toBeVisible()
  // It is another message's by now.
  await expect.element(previous).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(text(/looking forward to seeing you/)).toBeVisible()
  // The next message goes on from there.
  await composer.click()
  await userEvent.keyboard('Shorter{Enter}')
  // The new question has to follow the end of the branch chosen with the buttons, not the thread's
  // latest message.
  await expect
    .poll(
      () =>
        storedIn(service, 'thread-versions').find(({ content }) => JSON.stringify(content).includes('Shorter'))
          ?.parent_id,
    )
    .toBe('thread-versions-4')

  // The chat is deleted in another window.
  await expect.element(page.getByRole('button', { name: 'Send' })).toBeVisible()
  await page.getByRole('button', { name: 'Edit', exact: true }).last().click()
  // Makes the draft "Shorter still", which must remain readable and copyable when its thread is
  // gone.
  await userEvent.keyboard(' still')
  service.data.threads = service.data.threads.filter(({ id }) => id !== 'thread-versions')
  window.dispatchEvent(new Event('visibilitychange'))
  await expect.element(page.getByRole('button', { name: 'Copy draft' })).toBeVisible()
  await expect.element(text('Shorter still')).toBeVisible()
})

test('whoever sends a question by its button writes the next one at once', async () => {
  const service = await open('thread-project')
  await userEvent.keyboard('By assignee')
  await page.getByRole('button', { name: 'Send' }).click()
  // The spaces in this text would press a button that still had the focus. The full text in the
  // composer and the absence of stop requests show that none did.
  await userEvent.keyboard('And who is late?')
  await expect.element(composer).toHaveValue('And who is late?')
  expect(service.requestsOf('stopMessage')).toEqual([])
})

test('an answer can be stopped, also before it has begun, and keeps what it has', async () => {
  const service = await open('thread-project')
  // Two holds on the same request: one before the answer begins, the other before it ends. Between
  // them the stop has to take effect.
  const begin = service.faults.hold('createThreadMessage')
  const end = service.faults.hold('createThreadMessage', 'response')
  // Releases the answer even when the test fails before it gets there.
  onTestFinished(end.release)
  // Sends the question, then goes by Tab to the stop button and presses it while no answer has an
  // id yet.
  await userEvent.keyboard('Hm?{Enter}{Tab}{Tab}{Enter}')
  // The focus returns at once, without waiting for the request to stop.
  await expect.element(composer).toHaveFocus()
  // Now the answer gets its id, and the waiting stop can be sent.
  begin.release()
  await expect.element(text('Response stopped')).toBeVisible()
  end.release()
  await expect.element(page.getByRole('button', { name: 'Send' })).toBeVisible()
  expect(storedIn(service, 'thread-project').at(-1)!.status).toBe('completed')
  // This sentence ends a full answer, so its absence shows that the text was cut.
  expect(shown().at(-1)).not.toContain('Shall I turn this into a task?')
})

test('a question comes to the top with room for its answer, which leaves the reader in place', async () => {
  await open('thread-attachments')
  const viewport = document.querySelector('[data-message]')!.closest('[data-id$="viewport"]')!
  // How far the view is from its end: a height of 2000 scrolled to 1360 in a viewport of 640 gives
  // 0.
  const end = () => viewport.scrollHeight - viewport.scrollTop - viewport.clientHeight
  // The thread opens at its end. Less than 2 leaves room for fractions of a pixel.
  await expect.poll(end).toBeLessThan(2)
  await userEvent.keyboard('By assignee{Enter}')
  // Measured against the viewport and not the window, so what stands above the list doesn't count.
  const top = () =>
    text('By assignee').element().closest('[data-message]')!.getBoundingClientRect().top -
    viewport.getBoundingClientRect().top
  await expect.poll(() => Math.round(top())).toBe(64)
  await expect.element(text(/Who has how much/)).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Scroll to latest' })).toBeVisible()
  // The same place as before the answer came: its text has grown below without moving the
  // question.
  expect(Math.round(top())).toBe(64)
})

test('an image from elsewhere is only a link, since its address may carry data away', async () => {
  // Built on the address of the API, which sets this image apart from the one on another host.
  const own = new URL('/media/plan.png', import.meta.env.API_URL).href
  const text = `![Plan](https://elsewhere.test/?secret) ![Own](${own})`
  await render(<MarkdownView components={CHAT_MARKDOWN}>{text}</MarkdownView>)
  await expect.element(page.getByRole('link', { name: 'Plan' })).toHaveAttribute('target', '_blank')
  // Lists all image elements of the document. The foreign one has none, so the browser has no
  // reason to load it.
  expect([...document.images].map(({ src }) => src)).toEqual([own])
})
