/*
 * Opens an entity from its list while its own read is held back, and checks that the name is there
 * but readonly until the answer comes.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderApp } from './testApp.tsx'
import { createDemoService } from './testService.ts'

test.each([
  ['contacts', 'fetchContact', 'Contact name'],
  ['companies', 'fetchCompany', 'Company name'],
  ['projects', 'fetchProject', 'Project name'],
  ['tasks', 'fetchTask', 'Task title'],
] as const)('one of the %s shows at once, and can be renamed once it has been read', async (list, read, label) => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: `/senna/${list}` })
  // Queried anew at each call, since the list fills in later. The slash at the end of the prefix
  // leaves out links to the list itself.
  const links = () => document.querySelectorAll<HTMLAnchorElement>(`main a[href^="/senna/${list}/"]`)
  await expect.poll(() => links().length).toBeGreaterThan(0)
  // Held before the click, or the answer could be there before the readonly state is looked at.
  const answer = service.faults.hold(read)
  links()[0]!.click()
  await answer.arrived
  const name = page.getByRole('textbox', { name: label })
  await expect.element(name).toHaveAttribute('readonly')
  answer.release()
  await expect.element(name).not.toHaveAttribute('readonly')
})
