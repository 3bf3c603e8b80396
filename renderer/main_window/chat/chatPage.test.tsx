import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from '../testApp.tsx'
import { createDemoService } from '../testService.ts'

beforeEach(() => page.viewport(1280, 800))

const composer = page.getByRole('combobox', { name: 'Message' })
const text = (value: string | RegExp) => page.getByText(value)
/** The conversation as it reads from top to bottom. */
const shown = () => [...document.querySelectorAll('[data-message]')].map((element) => element.textContent)

async function write(value: string) {
  await composer.click()
  await userEvent.keyboard(value)
}

test('a question on the landing begins a thread, whose answer really changes the workspace', async () => {
  const service = createDemoService()
  const { router } = await renderApp({ client: service.client, path: '/senna/chat' })
  await write('Create a task to call Greta{Enter}')
  await expect.element(text('Create a task to call Greta')).toBeVisible()
  await expect.element(text(/Tell me when it's due/)).toBeVisible()
  expect(service.data.tasks.at(-1)).toMatchObject({ title: 'Call Greta', assignee_id: 'linh' })
  const thread = service.data.threads.at(-1)!
  expect(router.state.location.pathname).toBe(`/senna/chat/${thread.id}`)
  // The service named it after the question.
  await expect.element(page.getByRole('navigation', { name: 'Breadcrumb' })).toHaveTextContent('to call Greta')
  expect(service.requestsOf('listThreadMessages')).toEqual([])
  expect(service.requestsOf('getThread')).toHaveLength(1)
})

test('questions that are sent while an answer arrives follow it, and a refused one comes back to be sent again', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/chat/thread-1' })
  const answer = service.faults.hold('createThreadMessage', 'delta')
  await write('And who talks to them in Vietnamese?{Enter}')
  await answer.arrived
  await write('What is due this week?{Enter}')
  await expect.element(text('Queued')).toBeVisible()
  service.faults.add('createThreadMessage', { error: { status: 503, body: { code: 'pool', message: 'Busy' } } })
  await write('What is overdue right now?{Enter}')
  await expect.element(text("Couldn't send message")).toBeVisible()
  await expect.element(composer).toHaveValue('What is overdue right now?')
  expect(shown().slice(-3)).toEqual(['And who talks to them in Vietnamese?', 'Thinking', 'What is due this week?'])

  answer.release()
  await expect.element(page.getByRole('button', { name: 'Send' })).toBeVisible()
  await userEvent.keyboard('{Enter}')
  await expect
    .poll(() => service.data.chatMessages.filter(({ thread_id }) => thread_id === 'thread-1'))
    .toHaveLength(10)
  // One path from the first message to the last: nothing has forked.
  const parents = service.data.chatMessages
    .filter(({ thread_id }) => thread_id === 'thread-1')
    .map(({ parent_id }) => parent_id)
  expect(new Set(parents).size).toBe(10)
  await expect.poll(() => shown().length).toBe(10)
})
