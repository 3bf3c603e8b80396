/*
 * Runs the search pages in a browser against a demo service and checks what reaches the address,
 * when requests go out and where the focus goes. Each test opens the app at a path below `/senna`.
 * The service is made anew before each one, so counted requests and held answers don't carry over.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from '../testApp.tsx'
import { createDemoService, type DemoService } from '../testService.ts'

/**
 * `open` reads this when it is called, so it gets the service of the running test.
 */
let service: DemoService
beforeEach(async () => {
  await page.viewport(1280, 900)
  service = createDemoService()
})
const open = (path: string) => renderApp({ client: service.client, path: `/senna/${path}` })
const tab = (name: string) => page.getByRole('tab', { name, exact: true })

test('typing searches for nothing until Enter, and a section leads to all of its hits', async () => {
  const { router, events } = await open('search')
  const field = page.getByRole('searchbox', { name: 'Search' })
  await expect.element(field).toHaveFocus()
  await expect.element(page.getByRole('region', { name: 'Tasks' })).toBeVisible()
  // Counted once results are visible, so that the request made by opening the page is already
  // included.
  const before = service.requestsOf('searchWorkspace').length
  await userEvent.keyboard(' clinic ')
  // Eight characters were typed, blanks included, and the address still has no text. Enter then
  // drops the blanks.
  await expect.poll(() => router.state.location.searchStr).toBe('')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => router.state.location.searchStr).toBe('?q=clinic')
  expect(events).toContainEqual(['capture', 'search:query_submit', { search_scope: 'all', query_length: 6 }])
  // Exactly one more: Enter asked once, and the typing before it asked nothing.
  await expect.poll(() => service.requestsOf('searchWorkspace').length).toBe(before + 1)

  const tasks = page.getByRole('region', { name: 'Tasks' })
  await expect.element(tasks.getByText('clinic', { exact: false }).first()).toBeVisible()
  const found = tasks.getByRole('listitem')
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(found.first()).toHaveFocus()
  // The first hit already has the focus, so as many presses as there are hits go one past the
  // last: with 3 hits, the third press lands in the next section.
  await userEvent.keyboard('{ArrowDown}'.repeat(found.elements().length))
  expect(page.getByRole('region', { name: 'Projects' }).element().contains(document.activeElement)).toBe(true)
  await userEvent.keyboard('{ArrowUp}')
  await expect.element(found.last()).toHaveFocus()
  // What is listed when the arrow key is pressed belongs to another text.
  const answer = service.faults.hold('searchWorkspace')
  // The answer is held back, so the list still shows hits for `clinic`. The first press of the
  // arrow key sends the search for `portal`, and the focus mustn't enter the old list.
  await field.fill('portal')
  await userEvent.keyboard('{ArrowDown}')
  await answer.arrived
  await expect.element(field).toHaveFocus()
  answer.release()
  await expect.element(found.nth(1)).toHaveTextContent(/portal/)
  // By now the field and the address agree, so the same key moves into the list.
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(found.first()).toHaveFocus()
  await field.fill('clinic')
  await userEvent.keyboard('{Enter}')
  await tasks.getByText('View all').click()
  await expect.poll(() => router.state.location.href).toBe('/senna/search/tasks?q=clinic')
  await expect.element(tab('Tasks')).toHaveAttribute('aria-selected', 'true')

  await field.fill('no such words')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('No results')).toBeVisible()
  // Clearing empties the address at once, without Enter.
  await page.getByRole('button', { name: 'Clear', exact: true }).click()
  await expect.poll(() => router.state.location.searchStr).toBe('')
})

test('filters are counted and cleared, and another kind of results keeps only the text', async () => {
  // `assignee=` is there but empty, which is a filter of its own; together with `team=eng` that
  // makes 2.
  const { router } = await open('search/tasks?q=port&assignee=&team=eng')
  await page.getByRole('searchbox', { name: 'Search' }).fill('portal')
  // The click also reaches the toolbar around the button, which submits the draft. That is how
  // `portal` replaces `port` without Enter.
  await page.getByRole('button', { name: 'Filter (2)' }).click()
  await page.getByRole('dialog', { name: 'Filter' }).getByRole('button', { name: 'Clear filters' }).click()
  await expect.poll(() => router.state.location.searchStr).toBe('?q=portal')
  await router.navigate({ href: '/senna/search/tasks?q=portal&assignee=linh' })
  await expect.element(page.getByRole('button', { name: 'Filter (1)' })).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await page.getByRole('searchbox', { name: 'Search' }).fill('brief')
  // `brief` was never submitted: the tab takes it from the field, and `assignee=linh` stays
  // behind.
  await tab('Files').click()
  await expect.poll(() => router.state.location.href).toBe('/senna/search/files?q=brief')
  await expect.element(page.getByRole('link', { name: /Patient portal brief/ }).last()).toBeVisible()
  await expect.element(page.getByRole('button', { name: /^Filter/ })).not.toBeInTheDocument()
})

test.each(['contacts', 'companies', 'projects', 'recordings', 'files'])(
  'found %s are one stop of the Tab key, with arrow keys inside',
  async (kind) => {
    await open(`search/${kind}?q=a`)
    const panel = page.getByRole('tabpanel')
    const hits = panel.getByRole('listitem')
    await expect.element(hits.nth(1)).toBeVisible()
    const link = (index: number) => hits.nth(index).getByRole('link').first()
    link(0).element().focus()
    await userEvent.keyboard('{ArrowDown}')
    await expect.element(link(1)).toHaveFocus()
    // This goes to something else within the same hit, and Shift+Tab from there returns to the
    // link of the hit.
    await userEvent.keyboard('{ArrowRight}')
    expect(hits.nth(1).element().contains(document.activeElement)).toBe(true)
    await expect.element(link(1)).not.toHaveFocus()
    await userEvent.keyboard('{Shift>}{Tab}{/Shift}')
    await expect.element(link(1)).toHaveFocus()
    // From the link, Tab leaves the list altogether, past the hits that follow.
    await userEvent.tab()
    expect(panel.getByRole('list').element().contains(document.activeElement)).toBe(false)
  },
)

test('words without their accents find a doc by its text, after those that are named so', async () => {
  // A plus sign in the address is a blank, so the text is `le tan`.
  await open('search/files?q=le+tan')
  const hits = page.getByRole('tabpanel').getByRole('listitem')
  await expect.element(hits.first()).toHaveTextContent('Câu hỏi thường gặp của lễ tân')
  // `exact` matches an element whose whole text is `lễ`, so the found word has to stand in an
  // element of its own.
  await expect.element(hits.nth(1).getByText('lễ', { exact: true }).first()).toBeVisible()
})
