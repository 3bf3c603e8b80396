/*
 * Runs the whole app in a browser against a demo service, to check how a chat begins, keeps its
 * draft and is deleted. The first test follows one thread from the landing to its deletion; its
 * steps build on each other, down to the letters left in the box. The second holds back answers of
 * the service, so that the user can leave while a request is under way.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from '../testApp.tsx'
import { createDemoService } from '../testService.ts'

test('a question on the landing begins a thread, whose answer really changes the workspace', async () => {
  const service = createDemoService()
  const { router } = await renderApp({ client: service.client, path: '/senna/chat' })
  await expect.element(page.getByRole('textbox', { name: 'Message' })).toHaveFocus()
  // The keys typed below go to whatever has the focus, so they reach the box only if the click
  // between the buttons puts it there or keeps it.
  await page.getByText('How can I help?').click()
  // Between the buttons below the text.
  await userEvent.click(page.getByRole('button', { name: 'Options', exact: true }).element().parentElement!)
  // Whoever goes on writing while the chat begins loses no letter.
  await userEvent.keyboard('Create a task to call Bo{Enter}And')
  // Screen readers are told the answer elsewhere, too.
  await expect.element(page.getByRole('main').getByText(/Tell me when it's due/)).toBeVisible()
  // Looks into the service's data, since the words of the answer alone wouldn't prove that there
  // is a task.
  expect(service.data.tasks.at(-1)).toMatchObject({ title: 'Call Bo', assignee_id: 'linh' })
  const thread = service.data.threads.at(-1)!
  await expect.poll(() => router.state.location.pathname).toBe(`/senna/chat/${thread.id}`)
  // The service named it after the question.
  await expect.element(page.getByRole('navigation', { name: 'Breadcrumb' })).toHaveTextContent('to call Bo')
  // Going from the landing to the new thread must not load the thread or its messages again.
  expect(service.requestsOf('listThreadMessages')).toEqual([])
  expect(service.requestsOf('getThread')).toEqual([])

  // What is unsent outlives a visit to the settings, and a deleted chat is left for the landing.
  await userEvent.keyboard(' Bo')
  await router.navigate({ href: '/senna/settings/preferences' })
  await router.navigate({ href: `/senna/chat/${thread.id}` })
  // "And" was typed right after Enter on the landing and " Bo" on the thread's page, so both have
  // to end up in one draft.
  await expect.element(page.getByRole('textbox', { name: 'Message' })).toHaveValue('And Bo')
  await page.getByRole('navigation', { name: 'Breadcrumb' }).getByRole('link').click()
  await expect.element(page.getByText('How can I help?')).toBeVisible()
  router.history.back()
  await expect.element(page.getByRole('textbox', { name: 'Message' })).toHaveValue('And Bo')
  await expect.element(page.getByRole('textbox', { name: 'Message' })).toHaveFocus()
  // The name of the button contains the title of the thread, here the whole question.
  const options = page.getByRole('button', { name: 'More options for Create a task to call Bo' })
  ;(options.element() as HTMLElement).focus()
  await userEvent.keyboard('{Tab}')
  // Not at the beginning of a long conversation.
  expect([...document.querySelectorAll('[data-message]')].at(-1)).toContainElement(
    document.activeElement as HTMLElement,
  )
  await options.click()
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await expect.element(page.getByText('How can I help?')).toBeVisible()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/chat')
})

test('whoever goes elsewhere while a chat begins, or is deleted, stays there', async () => {
  const service = createDemoService()
  const { router } = await renderApp({ client: service.client, path: '/senna/chat' })
  await expect.element(page.getByRole('textbox', { name: 'Message' })).toHaveFocus()
  // The hold has to be in place before Enter, or the request could be answered before the user has
  // left.
  const creation = service.faults.hold('createThread')
  await userEvent.keyboard('Overdue?{Enter}')
  await creation.arrived
  await router.navigate({ href: '/senna/companies' })
  creation.release()
  // The question is still sent after its author has gone elsewhere; only the move to the new
  // thread is dropped.
  await expect.poll(() => service.requestsOf('createThreadMessage')).toHaveLength(1)
  await expect.poll(() => router.latestLocation.pathname).toBe('/senna/companies')

  await router.navigate({ href: '/senna/chat/thread-sources' })
  await page
    .getByRole('main')
    .getByRole('button', { name: /^More options for/ })
    .click()
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  const deletion = service.faults.hold('deleteThread')
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await deletion.arrived
  await router.navigate({ href: '/senna/companies' })
  deletion.release()
  // The path is looked at after the answer. Any earlier, the check would pass before the deletion
  // had a chance to lead anywhere.
  await service.answered()
  expect(router.latestLocation.pathname).toBe('/senna/companies')
})
