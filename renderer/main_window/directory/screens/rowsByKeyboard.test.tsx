/*
 * Works the contacts table with key presses in a real browser, against a demo service whose
 * answers can be held back. The tests hold a listContacts request, press keys while it waits,
 * release it and look at where the focus is. A hold is set before the step that sends the request,
 * and awaiting arrived makes sure that the keys fall into the waiting time.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from '../../testApp.tsx'
import { createDemoService } from '../../testService.ts'

test('a table can be sorted again while its rows in the last order are on their way', async () => {
  await page.viewport(1400, 900)
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/contacts?sort=created_at' })
  const header = page.getByRole('columnheader', { name: 'Name' }).getByRole('button')
  await expect.element(header).toBeVisible()
  ;(header.element() as HTMLElement).focus()
  const ascending = service.faults.hold('listContacts')
  await userEvent.keyboard('{Enter}')
  await ascending.arrived
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => service.requestsOf('listContacts').at(-1)?.query.sort_direction).toBe('desc')
  ascending.release()
  await expect.element(header).toHaveFocus()
  // One goes down to the rows in their new order, not to those that are still there.
  const updated = service.faults.hold('listContacts')
  page.getByRole('columnheader', { name: 'Updated' }).getByRole('button').element().focus()
  await userEvent.keyboard('{Enter}')
  await updated.arrived
  await userEvent.keyboard('{ArrowDown}{ArrowDown}')
  updated.release()
  // The header is row 1, so two presses down from it end on row 3.
  await expect.poll(() => document.activeElement!.ariaRowIndex).toBe('3')
})

test('who waits for rows goes on with the first of them, at the beginning of a table and at its end', async () => {
  // Only the interval functions are faked: timeouts still run in real time, while the test moves
  // the periodic reads forward by hand.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  await page.viewport(1400, 900)
  const service = createDemoService()
  /** The header counts as the first. */
  const focusedRow = () => Number(document.activeElement!.ariaRowIndex)
  const first = service.faults.hold('listContacts')
  const { router } = await renderApp({ client: service.client, path: '/senna/contacts' })
  await first.arrived
  page.getByRole('main').element().focus()
  // Both keys are pressed before there are rows. The focus then lands on row 2, the first contact,
  // and the path checked further down shows that Enter opened nothing.
  await userEvent.keyboard('{ArrowDown}{Enter}')
  first.release()
  await expect.poll(focusedRow).toBe(2)
  const next = service.faults.hold('listContacts')
  // This count includes the header. With 50 contacts to a page it would be 51, the second page
  // would begin at row 52 (count + 1) and the third at row 102 (2 * count).
  const count = Number(document.querySelector('[role=table]')!.ariaRowCount)
  await userEvent.keyboard('{ArrowDown}'.repeat(count))
  await next.arrived
  await expect.element(page.getByRole('button', { name: 'Load more' })).toHaveFocus()
  next.release()
  await expect.poll(focusedRow).toBe(count + 1)
  page.getByRole('button', { name: 'Load more' }).element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.poll(focusedRow).toBe(2 * count)
  expect(router.state.location.pathname).toBe('/senna/contacts')

  // Who leaves a long list open all day doesn't ask for all of its pages twice a minute.
  const reads = (id: 'listContacts' | 'listEntityTree') => service.requestsOf(id).length
  const [contacts, roots] = [reads('listContacts'), reads('listEntityTree')]
  vi.advanceTimersByTime(60_000)
  await expect.poll(() => reads('listEntityTree')).toBeGreaterThan(roots)
  expect(reads('listContacts')).toBe(contacts)
  vi.advanceTimersByTime(30_000)
  // Three pages are loaded by now, and 90 seconds after the start each is read again once.
  await expect.poll(() => reads('listContacts')).toBe(contacts + 3)
})
