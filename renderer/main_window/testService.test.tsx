/*
 * Tests the demo service that other tests build on. Two tests go through the whole page with
 * renderApp, and the last calls the API directly, to see what a client gets when an answer is cut,
 * lost, held or aborted.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { api } from '~/api/index.ts'
import { renderApp } from './testApp.tsx'
import { createDemoService } from './testService.ts'

test('a whole screen shows the demo workspace, by the service’s own rules', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/tasks' })
  await expect.element(page.getByLabelText('Breadcrumb').getByText('Tasks')).toBeVisible()
  await expect.element(page.getByRole('link', { name: 'Patient portal 2.0' }).first()).toBeVisible()
  // The workspace key comes from the first part of the path.
  expect(service.requestsOf('getCurrentSession')[0]).toMatchObject({ query: { workspace_key: 'senna' } })
})

test('a page that couldn’t load says so until it can, and can be asked for again', async () => {
  await page.viewport(1200, 900)
  const service = createDemoService()
  service.faults.add('listContacts', { close: true })
  await renderApp({ client: service.client, path: '/senna/contacts' })
  const again = page.getByRole('alert').getByRole('button', { name: 'Try again' })
  await expect.element(again).toBeVisible()
  const { promise: held, resolve: release } = Promise.withResolvers<void>()
  // The second read is held first and cut afterwards, so the page can be looked at while it is
  // under way.
  service.faults.add('listContacts', { delay: held, close: true })
  window.dispatchEvent(new Event('focus'))
  await expect.poll(() => service.requestsOf('listContacts')).toHaveLength(2)
  // A read in the background leaves the message and its button in place until it succeeds.
  await expect.element(again).toBeVisible()
  release()
  const { arrived, release: answer } = service.faults.hold('listContacts')
  await again.click()
  await arrived
  // Asked for by the button, the read takes the message away at once, though its answer is still
  // held.
  await expect.element(again).not.toBeInTheDocument()
  answer()
  await expect.element(page.getByRole('row', { name: /@/ }).first()).toBeVisible()
})

test('requests are refused, held, cut and served without an answer as a test orders', async () => {
  const { client, clientOf, faults, data } = createDemoService()
  const path = { workspace_id: 'senna', task_id: 'pd-1' }
  faults.add('fetchTask', { close: true })
  // The client doesn't throw: a cut connection arrives as a TypeError in `error`.
  expect((await api.fetchTask({ client, path })).error).toBeInstanceOf(TypeError)

  faults.add('updateTask', { loseAnswer: true })
  const lost = await api.updateTask({ client, path, body: { title: 'Served' } })
  expect(lost.error).toBeInstanceOf(TypeError)
  // The caller saw a failure, yet the change was made. This counts on pd-1 being the first task of
  // the demo data.
  expect(data.tasks[0]!.title).toBe('Served')

  const { arrived, release } = faults.hold('fetchTask')
  const held = api.fetchTask({ client: clientOf('aisha'), path })
  await arrived
  // Changed after the request has arrived but before it is released: the answer holds the new
  // title, so it is made only on release.
  data.tasks[0]!.title = 'Changed meanwhile'
  release()
  expect((await held).data?.title).toBe('Changed meanwhile')

  const leaving = new AbortController()
  // This request gets no answer by itself; only the abort ends it.
  faults.add('fetchTask', { hang: true })
  const hanging = api.fetchTask({ client, path, signal: leaving.signal })
  leaving.abort()
  expect((await hanging).error).toMatchObject({ name: 'AbortError' })
})
