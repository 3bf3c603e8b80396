/*
 * Checks that a header takes a second Enter while the rows for the first are held back, and that
 * it still has the focus after they arrive.
 */
import { expect, test } from 'vitest'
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
  // This has to come true before the release: the descending request can't depend on the ascending
  // answer.
  await expect.poll(() => service.requestsOf('listContacts').at(-1)?.query.sort_direction).toBe('desc')
  ascending.release()
  await expect.element(header).toHaveFocus()
})
