/*
 * Drives the whole app in a real browser against a demo service, and checks both what the user
 * sees and what the service has stored. Each test starts from a fresh service with a small set of
 * docs, opens a path and then works by mouse or keyboard. The `faults.hold` calls keep a request
 * waiting until `release`, which makes the states in between observable. Moves need an answer to
 * `question` before the stored location may change.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { page, userEvent, type Locator } from 'vitest/browser'
import { forEveryone } from '~/service/rows.ts'
import { at, mouse } from '~/ui/kit/mouse.ts'
import { renderApp } from '../testApp.tsx'
import { createDemoService, type DemoService } from '../testService.ts'

/**
 * Ids without their `doc-` prefix: 'doc-handbook' is compared as 'handbook'.
 */
const DOCS = [
  'handbook',
  'first-week',
  'on-call',
  'on-call-vn',
  'portal-brief',
  'portal-research',
  'tone',
  'one-on-one',
]

let service: DemoService
beforeEach(async () => {
  // Tall enough for the rows to be in view, as `drag` works with points on the screen.
  await page.viewport(1280, 2400)
  service = createDemoService()
  const { data } = service
  // Few enough to all stand in the sidebar.
  data.files = data.files.filter(({ id }) => DOCS.includes(id.slice('doc-'.length)))
  // Keeps the recordings out of the workspace section, where the tests look for docs.
  for (const recording of data.recordings) recording.location = { type: 'personal' }
})

const open = (path: string) => renderApp({ client: service.client, path: `/senna/${path}` })
/**
 * Looks the record up anew at each call, so that a poll sees the current location.
 */
const doc = (id: string) => service.data.files.find((file) => file.id === `doc-${id}`)!
const below = (id: string) => ({ type: 'parent', parent_id: `doc-${id}` })
const sidebar = page.getByRole('navigation', { name: 'Workspace' })
/**
 * Exact, so that a name which is part of a longer one finds a single row.
 */
const link = (name: string) => sidebar.getByRole('link', { name, exact: true })
/**
 * The role tells the question apart from the move dialog below it, which is a plain `dialog`.
 */
const question = page.getByRole('alertdialog')
const confirm = () => question.getByRole('button', { name: 'Move', exact: true }).click()

/**
 * Lets the page render a few times, so that it has reacted to one mouse event before the next one
 * comes.
 */
const frames = async (count = 4) => {
  for (let frame = 0; frame < count; frame += 1) await new Promise(requestAnimationFrame)
}

async function drag(item: Locator, target: Locator) {
  const from = at(item.element())
  await mouse('mousePressed', from)
  // Small steps of 2, 4 and 6 pixels start the drag while the pointer is still near the row.
  for (const by of [2, 4, 6]) await mouse('mouseMoved', { x: from.x + by, y: from.y + by })
  await frames()
  // Measured only after the drag has begun, since the layout may have shifted by then.
  const to = at(target.element())
  await mouse('mouseMoved', to)
  await frames()
  await mouse('mouseReleased', to)
  await frames()
  // The next drag or check must not begin while this one is still settling.
  await expect.poll(() => document.querySelector('[data-dnd-dragging]'), { timeout: 5000 }).toBe(null)
}

test('a doc is dragged onto another one of the sidebar, and stands below it once that is confirmed', async () => {
  await open('booking-pages')
  await expect.element(link('Patient portal brief')).toBeVisible()
  await drag(link('Patient portal brief'), link('Handbook'))
  await expect.element(question).toHaveAccessibleName('Move Patient portal brief?')
  // Dropping alone changes nothing in the service; the move waits for the answer.
  expect(doc('portal-brief').location).toEqual({ type: 'workspace' })
  // Keeps the first move under way, so that its faded row can be seen.
  const { release } = service.faults.hold('moveEntity')
  await confirm()
  const row = link('Patient portal brief').element().closest('li')!
  await expect.poll(() => getComputedStyle(row).opacity).toBe('0.5')
  // The next one can be moved meanwhile.
  await expect.element(link('How we write')).toBeVisible()
  await drag(link('How we write'), link('Handbook'))
  await expect.element(question).toHaveAccessibleName('Move How we write?')
  await confirm()
  // Arrives before `release`, which shows that the second move doesn't wait for the held one.
  await expect.poll(() => doc('tone').location).toEqual(below('handbook'))
  release()
  await expect.poll(() => doc('portal-brief').location).toEqual(below('handbook'))
  // The doc that took it unfolds.
  await expect.element(link('Your first week')).toBeVisible()
  // Climbs from the link to the list around it, and from there to the row that holds this list:
  // its link has to be that of the new parent.
  await expect
    .poll(() => link('Patient portal brief').element().closest('ul')!.closest('li')!.querySelector('a')!.textContent)
    .toContain('Handbook')

  await drag(link('Your first week'), sidebar.getByRole('button', { name: 'Teamspace', exact: true }))
  await expect.element(question).toHaveAccessibleName('Move Your first week?')
  // A cancelled question leaves the doc below the handbook.
  await question.getByRole('button', { name: 'Cancel' }).click()
  expect(doc('first-week').location).toEqual(below('handbook'))
})

test('what is dropped on a read-only doc or on its own parent stays where it is', async () => {
  // Viewers can't edit, so this doc, titled 'How we write', can't take another one.
  doc('tone').permissions = [forEveryone('senna', 'viewer')]
  await open('booking-pages')
  await sidebar.getByRole('button', { name: 'Expand Handbook' }).click()
  await expect.element(link('Your first week')).toBeVisible()
  for (const target of ['How we write', 'Handbook']) {
    await drag(link('Your first week'), link(target))
    await expect.element(question).not.toBeInTheDocument()
  }
  // Checks the requests too: a move to the same parent would leave the location looking untouched.
  expect(service.requestsOf('moveEntity')).toEqual([])
})

test('a new place is found by browsing or by its name', async () => {
  await open('files/doc-first-week')
  await sidebar.getByRole('button', { name: 'More options for Your first week' }).click()
  await page.getByRole('menuitem', { name: 'Move to' }).click()
  const dialog = page.getByRole('dialog', { name: 'Move Your first week' })
  const place = (name: string) => dialog.getByRole('listitem').filter({ hasText: name }).getByRole('button')
  const moveHere = dialog.getByRole('button', { name: 'Move here' })
  await expect.element(place('On call')).toBeVisible()
  // The dialog opens at the level the doc is already in, so there is nothing to move yet.
  await expect.element(moveHere).toBeDisabled()
  await dialog.getByRole('button', { name: 'Back' }).click()
  await place('Patient portal brief').click()
  await expect.element(place('What patients look for first')).toBeVisible()
  await expect.element(moveHere).toBeEnabled()

  // The keyboard is in the search again, and chooses the first match as soon as there is one.
  await userEvent.keyboard('trực{Enter}')
  // Enter was pressed right after the last letter, before the results were there. The question
  // opening shows that the key press was kept for them.
  await expect.element(question).toBeVisible()
  await question.getByRole('button', { name: 'Cancel' }).click()
  await dialog.getByRole('button', { name: 'Clear search' }).click()
  // The search didn't lose the level that was browsed to before.
  await expect.element(place('What patients look for first')).toBeVisible()

  // The first arrow key comes while the list is still that of the text before.
  const { release } = service.faults.hold('searchMoveDestinations')
  // Runs even if a check below fails, so that no request is left hanging.
  onTestFinished(release)
  await userEvent.keyboard('t{ArrowDown}{Backspace}{ArrowDown}')
  // The results for "t" are held back, so the first arrow finds none of them. Once the text is
  // deleted the level is back, and the second arrow reaches its first row.
  await expect.element(place('What patients look for first')).toHaveFocus()

  await moveHere.click()
  await confirm()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(doc('first-week').location).toEqual(below('portal-brief'))
})

test('a row of the sidebar opens its own menu, and none of those it is nested in', async () => {
  await open('booking-pages')
  await sidebar.getByRole('button', { name: 'Expand Handbook' }).click()
  await link('Your first week').click({ button: 'right' })
  await expect.element(page.getByRole('menuitem', { name: 'Rename' })).toBeVisible()
  // The row lies inside that of the handbook, so a right click that bubbled up would open a second
  // menu.
  expect(page.getByRole('menu').elements()).toHaveLength(1)
  await page.getByRole('menuitem', { name: 'Rename' }).click()
  // The name in the field proves that the menu belongs to the nested row.
  await expect.element(page.getByRole('textbox', { name: 'Name' })).toHaveValue('Your first week')
})

test('the library is folded and walked through by keyboard', async () => {
  await open('library')
  const item = (name: string) => page.getByRole('tree').getByRole('treeitem', { name })
  await expect.element(item('Handbook')).toBeVisible()
  await userEvent.keyboard('{ArrowDown}')
  // Nothing was clicked before: the first arrow key alone brings the focus into the tree.
  await expect.element(item('Handbook')).toHaveFocus()
  await userEvent.keyboard('{ArrowRight}')
  await expect.element(item('Your first week')).toBeVisible()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(item('Your first week')).toHaveFocus()
  // This row has nothing to fold, so the key leads to its parent. Pressed again there, it folds
  // the parent.
  await userEvent.keyboard('{ArrowLeft}')
  await expect.element(item('Handbook')).toHaveFocus()
  await userEvent.keyboard('{ArrowLeft}')
  await expect.element(item('Your first week')).not.toBeInTheDocument()
  await expect.element(item('Handbook')).toHaveAttribute('aria-expanded', 'false')
})

test('a doc lists what is nested in it, and takes another one', async () => {
  const { router } = await open('files/doc-handbook')
  const nested = page.getByRole('region', { name: 'Nested items' })
  await expect.element(nested.getByRole('link', { name: 'Your first week' })).toBeVisible()
  const create = nested.getByRole('button', { name: 'New doc' })
  const { arrived, release } = service.faults.hold('createDoc')
  await create.click()
  await arrived
  // Who writes elsewhere by the time that it is there goes on there.
  await page.getByRole('textbox', { name: 'Handbook' }).click()
  release()
  // Waits for the creation to end. Checked any earlier, the path would be unchanged in any case.
  await expect.element(create).not.toHaveAttribute('aria-disabled')
  expect(router.state.location.pathname).toBe('/senna/files/doc-handbook')

  await create.dblClick()
  // Only after the path has changed is the last file sure to be the new doc.
  await expect.poll(() => router.state.location.pathname).not.toBe('/senna/files/doc-handbook')
  const created = service.data.files.at(-1)!
  await expect.poll(() => router.state.location.pathname).toBe(`/senna/files/${created.id}`)
  expect(created.location).toEqual(below('handbook'))
  // One from the first click and one from the double click, whose second press is ignored.
  expect(service.requestsOf('createDoc')).toHaveLength(2)
})

test('a new doc is made once, however often one asks for it, and has the keyboard in its title', async () => {
  await open('library')
  const create = page.getByRole('main').getByRole('button', { name: 'New doc' })
  await expect.element(create).toBeVisible()
  const { arrived, release } = service.faults.hold('createDoc')
  create.element().focus()
  // The second Enter comes while the first request is still held.
  await userEvent.keyboard('{Enter}{Enter}')
  await arrived
  release()
  const title = page.getByRole('textbox', { name: 'Title', exact: true })
  await expect.element(title).toHaveFocus()
  await userEvent.keyboard('Weekly plan{Enter}Call An')
  // Enter in the title leads on to the text, and the title has become the name of the text field.
  await expect.element(page.getByRole('textbox', { name: 'Weekly plan' })).toHaveTextContent('Call An')
  expect(service.requestsOf('createDoc')).toHaveLength(1)
})
