/*
 * Runs the directory's lists and detail pages in a browser against a demo service, and checks both
 * what the page shows and what the service was sent. `open` renders the app with the service's
 * client at a path under `/senna/`, and the tests then drive it by roles and labels. They read and
 * change the service's data directly, count its recorded requests, and use its `faults` to hold,
 * delay or refuse a request. That way typing, saving and leaving can be made to overlap at a
 * chosen moment.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { api } from '~/api/index.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'

let service: DemoService
// The helpers below share `service`, so it is replaced before each test. Otherwise the faults,
// changed rows and recorded requests of one test would count in the next, and checks such as
// "exactly one request" would fail.
beforeEach(async () => {
  service = createDemoService()
})
const open = (path: string) => renderApp({ client: service.client, path: `/senna/${path}` })
/**
 * `exact` keeps a label from matching buttons that merely contain it.
 */
const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click()
/** The sidebar is one too, in a narrow window. */
const dialog = () => page.getByRole('dialog').filter({ has: page.getByRole('heading') })
/**
 * The row of column headers counts too, so `nth(1)` is the first row with data.
 */
const rows = () => page.getByRole('table').getByRole('row')
/**
 * Hands out the service's own row. Assigning to it changes the stored data without any request,
 * and reading it shows what has been saved.
 */
const contact = (id: string) => service.data.contacts.find((row) => row.id === id)!
const company = (id: string) => service.data.companies.find((row) => row.id === id)!

test('a list is filtered and sorted by its address, and an unknown value counts as none', async () => {
  const { router } = await open('companies?industry=insurance&employees=everyone&sort=updated_at')
  // Only `industry` counts. `everyone` is no known employee range, so the number is 1 and not 2.
  await expect.element(page.getByRole('button', { name: 'Filter (1)' })).toBeVisible()
  // The address names the sorted column but no direction, so pressing that column's header adds
  // `dir=desc` and leaves `sort` alone.
  await page.getByRole('columnheader', { name: 'Updated' }).getByRole('button').click()
  await expect.poll(() => router.state.location.searchStr).toContain('dir=desc')
  // The query is compared as a whole: a parameter sent for `everyone` would fail here.
  expect(service.requestsOf('listCompanies').at(-1)!.query).toEqual({
    industry: 'insurance',
    sort_by: 'updated_at',
    sort_direction: 'desc',
    page: '1',
  })
  // Clearing takes both filters out of the address, the unknown one included, and keeps the
  // sorting.
  await press('Clear filters')
  await expect.poll(() => router.state.location.searchStr).toBe('?sort=updated_at&dir=desc')
})

test('a new contact belongs to the company that was searched for', async () => {
  await open('contacts')
  await press('New contact')
  // No field is clicked first, so this relies on the dialog having put the keyboard into the name.
  // The spaces around it must be gone from the request.
  await userEvent.keyboard('  Nora Feld  ')
  await page.getByRole('combobox', { name: 'Company' }).click()
  await expect.element(page.getByRole('option', { name: 'Vela Insurance' })).toBeVisible()
  // The hold is set once the options of the empty search are there, so that it catches the search
  // for `vela` and not the first one.
  const search = service.faults.hold('searchCompanies')
  await userEvent.keyboard('vela')
  // What is listed still belongs to the empty search: Enter waits for the match.
  await userEvent.keyboard('{Enter}')
  search.release()
  await expect.element(page.getByRole('combobox', { name: 'Company' })).toHaveTextContent('Vela Insurance')
  // A wrong number must stop the dialog before it sends anything, which the single body at the end
  // confirms.
  await page.getByRole('textbox', { name: 'Phone' }).fill('call me')
  await press('Create contact')
  await expect.element(page.getByText('Enter a valid phone number.')).toBeVisible()
  await page.getByRole('textbox', { name: 'Phone' }).fill('')
  await press('Create contact')
  await expect.element(dialog()).not.toBeInTheDocument()
  // The emptied phone arrives as null, not as an empty string, and the chosen company as a linked
  // id.
  expect(service.requestsOf('createContact').map(({ body }) => body)).toEqual([
    expect.objectContaining({ name: 'Nora Feld', phone: null, job_title: null, linked_entity_ids: ['vela'] }),
  ])
})

test('no list, menu or popover of a new contact opens while it is being sent, and each once it was refused', async () => {
  // The creation stays under way until the test resolves this. Only then does the service refuse
  // it, with an error for the name field.
  const answer = Promise.withResolvers<void>()
  service.faults.add('createContact', {
    delay: answer.promise,
    error: { status: 400, body: { code: 'invalid_argument', message: '', field_errors: { name: ['Taken.'] } } },
  })
  await open('contacts')
  await press('New contact')
  await userEvent.keyboard('Nora Feld{Enter}')
  await expect.poll(() => service.requestsOf('createContact')).toHaveLength(1)
  // The elements are fetched so that their own `click()` can be called. It acts at once, whereas a
  // locator's click may wait until the control can be used.
  const controls = [
    dialog().getByRole('combobox', { name: 'Company' }),
    dialog().getByRole('button', { name: 'Job title' }),
    dialog().getByRole('button', { name: 'Can edit' }),
  ].map((control) => control.element() as HTMLElement)
  const opened = () => controls.filter((control) => control.ariaExpanded === 'true').length
  controls.forEach((control) => control.click())
  answer.resolve()
  await expect.element(page.getByText('Taken.')).toBeVisible()
  // Counted after the refusal is on screen, so a click that was merely put off until then would be
  // noticed too.
  expect(opened()).toBe(0)
  controls.forEach((control) => control.click())
  await expect.poll(opened).toBe(3)
})

test('saving a dialog sends all fields, and those that nobody touched as a colleague has left them', async () => {
  await open('companies/vela')
  await press('More options for Vela Insurance')
  await page.getByRole('menuitem', { name: 'Edit' }).click()
  await page.getByRole('textbox', { name: 'Name' }).fill('Vela')
  await page.getByRole('textbox', { name: 'Description' }).fill(`${company('vela').description} Ask Omar.`)
  // The colleague's change comes while the dialog is open and still holds the older values. It
  // hits one field that nobody touched here, `domain`, and one that was edited, `description`.
  Object.assign(company('vela'), { domain: 'vela.test', description: `New: ${company('vela').description}` })
  await press('Save')
  await expect.element(dialog()).not.toBeInTheDocument()
  // `name` is the one typed here and `domain` the colleague's. The description has both edits:
  // "New: " in front from the colleague and " Ask Omar." at the end from the dialog.
  expect(service.requestsOf('updateCompany').map(({ body }) => body)).toEqual([
    {
      name: 'Vela',
      domain: 'vela.test',
      industry: 'insurance',
      employee_range: 'one_thousand_one_to_five_thousand',
      description: 'New: Pays for twelve sessions a year when the clinic reports them on time. Ask Omar.',
    },
  ])
})

test('details are edited in place: refused when they are wrong, dropped by Escape, saved when the page is left', async () => {
  const { router } = await open('contacts/vela-1')
  await press('Edit Email')
  await page.getByRole('textbox', { name: 'Email' }).fill('nora at vela')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('Enter a valid email address.').first()).toBeVisible()
  await expect.element(page.getByRole('textbox', { name: 'Email' })).toHaveValue('nora at vela')
  // Clearing the field is a valid entry and is stored as null.
  await page.getByRole('textbox', { name: 'Email' }).fill('')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('Add email')).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Edit Email' })).toHaveFocus()
  expect(contact('vela-1').email).toBe(null)
  await page.getByText('Add email').click()
  await expect.element(page.getByRole('textbox', { name: 'Email' })).toHaveFocus()
  // Escape puts the keyboard back on the edit button, and the Enter that opens the next step
  // relies on it.
  await userEvent.keyboard('{Escape}')

  service.faults.add('updateContact', { error: { status: 503 } })
  // The first Enter presses the focused edit button, the text goes into the field that opens, and
  // the second Enter saves it.
  await userEvent.keyboard('{Enter}nora@vela.example{Enter}')
  await expect.element(page.getByText("Couldn't update contact").first()).toBeVisible()
  // Opening the field again after the failure must bring back the typed address, not the stored
  // empty value.
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('textbox', { name: 'Email' })).toHaveValue('nora@vela.example')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => contact('vela-1').email).toBe('nora@vela.example')

  const name = page.getByRole('textbox', { name: 'Contact name' })
  const known = contact('vela-1').name
  await name.fill('Someone else')
  await userEvent.keyboard('{Escape}')
  await expect.element(name).toHaveValue(known)
  await name.fill('Nora Feld')
  // Neither Enter nor a click elsewhere comes before this, so leaving the page is what has to save
  // the name.
  await router.navigate({ href: '/senna/contacts/vela-2' })
  await expect.poll(() => contact('vela-1').name).toBe('Nora Feld')
  // The four are the cleared email, the failed address, its repetition, and the name. "nora at
  // vela" and "Someone else" were never sent.
  expect(service.requestsOf('updateContact')).toHaveLength(4)
})

test('of two quick choices the later one counts, and shows from the start', async () => {
  await open('companies/vela')
  const industry = page.getByRole('combobox', { name: 'Industry' })
  const choose = async (name: string) => {
    await industry.click()
    await page.getByRole('option', { name, exact: true }).click()
    // The first update is still held when this is checked for Healthcare, so the choice has to
    // show before the service answers.
    await expect.element(industry).toHaveTextContent(name)
  }
  const first = service.faults.hold('updateCompany')
  await choose('Healthcare')
  // Waits until the first update has reached the service, so that the second choice surely falls
  // into its time.
  await first.arrived
  await choose('Education')
  // The second choice waits for the first update to be answered instead of overtaking it.
  expect(service.requestsOf('updateCompany')).toHaveLength(1)
  first.release()
  await expect.poll(() => company('vela').industry).toBe('education')
  await expect.element(industry).toHaveTextContent('Education')
})

test('two people write a description at the same time', async () => {
  await open('contacts/greta')
  await press('Edit Description')
  const field = page.getByRole('textbox', { name: 'Description' })
  await field.fill(`${contact('greta').description}\nSpeaks Swedish.`)
  // Marcus saves through a client of his own after the text was typed here, so both edits start
  // from the same stored description.
  await api.updateContact({
    client: service.clientOf('marcus'),
    path: { workspace_id: 'senna', contact_id: 'greta' },
    body: { description: `Likes tea.\n${contact('greta').description}` },
  })
  // Added after Marcus's update, which would otherwise have met the fault itself.
  service.faults.add('updateContact', { error: { status: 503 } })
  await press('Save')
  await expect.element(page.getByText("Couldn't update contact").first()).toBeVisible()
  await expect.element(field).toBeVisible()
  await field.click()
  await press('Save')
  // The merged text keeps Marcus's line on top, the old text in the middle and the line typed here
  // at the end. The failed first attempt must not have doubled any of them.
  await expect
    .poll(() => contact('greta').description)
    .toBe('Likes tea.\nPrefers a call before nine. Decides on the renewal herself.\nSpeaks Swedish.')
  await expect.element(field).not.toBeInTheDocument()
})

test('a description that can’t be saved is offered when the contact is opened again', async () => {
  const { router } = await open('contacts/greta')
  const description = contact('greta').description!
  const body = { code: 'forbidden_action', action: 'update', message: 'Only for admins.' } as const
  // The refusal lasts for nine updates, so that a further attempt, such as one made on leaving the
  // page, is refused as well.
  service.faults.add('updateContact', { error: { status: 403, body }, times: 9 })
  await press('Edit Description')
  const field = page.getByRole('textbox', { name: 'Description' })
  await field.fill(`${description}\n\nSpeaks Swedish.`)
  await press('Save')
  await expect.element(page.getByText("Couldn't update contact").first()).toBeVisible()
  const draft = page.getByText('Unsaved changes')
  // While the editor is still open with the text in it, no draft is offered.
  expect(draft.elements()).toEqual([])

  await router.navigate({ href: '/senna/contacts' })
  await expect.element(field).not.toBeInTheDocument()
  await router.navigate({ href: '/senna/contacts/greta' })
  await expect.element(draft).toBeVisible()
  await press('Discard draft')
  await expect.element(draft).not.toBeInTheDocument()
  // Drafts lie in `localStorage` under keys that contain the contact's id, and discarding one must
  // leave no such key behind.
  expect(Object.keys(localStorage).filter((key) => key.includes('greta'))).toEqual([])

  // Refusals may be left of the nine, and they would hit the save below.
  service.faults.clear()
  await press('Edit Description')
  await field.fill('Speaks Swedish.')
  await press('Save')
  await expect.poll(() => contact('greta').description).toBe('Speaks Swedish.')
  await expect.element(field).not.toBeInTheDocument()
  expect(Object.keys(localStorage).filter((key) => key.includes('greta'))).toEqual([])
})

test('the keyboard begins anew on a page that one comes back to, and not beside what one left there', async () => {
  const { router } = await open('contacts/greta')
  const edit = page.getByRole('button', { name: 'Edit Description' })
  await expect.element(edit).toBeVisible()
  ;(edit.element() as HTMLElement).focus()
  await router.navigate({ href: '/senna/companies' })
  await expect.element(page.getByRole('row').nth(1)).toBeVisible()
  router.history.back()
  await expect.element(edit).toBeVisible()
  await expect.element(page.getByRole('main')).toHaveFocus()
})

test('the company of a contact goes with its link, and comes with another', async () => {
  await open('contacts/greta')
  // Searches the content area only, so links in the sidebar don't count. `elements()` doesn't
  // wait, which is why the counts are polled.
  const links = (name: string) => page.getByTestId('content').getByRole('link', { name }).elements().length
  await page.getByRole('tab', { name: 'Companies' }).click()
  await expect.poll(() => links('Praxis Nord')).toBe(2)
  await press('Company actions')
  await page.getByRole('menuitem', { name: 'Remove link' }).click()
  await expect.element(page.getByText('Link a company to see it here.')).toBeVisible()
  // Its history still tells of it.
  await expect.poll(() => links('Praxis Nord')).toBe(1)
  await press('Link company')
  await userEvent.keyboard('k7')
  await page.getByRole('option', { name: 'K7' }).click()
  await expect.poll(() => links('K7')).toBe(3)
})

test('a contact follows what others do with its company', async () => {
  // Only intervals are faked. Timeouts stay real, so that waiting for elements goes on working.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  await open('contacts/greta')
  const link = (name: string) => page.getByTestId('content').getByRole('link', { name }).first()
  await expect.element(link('Praxis Nord')).toBeVisible()
  // No request makes this change, so the page can learn of it only by asking again.
  company('praxis-nord').name = 'Praxis Süd'
  vi.advanceTimersByTime(30_000)
  await expect.element(link('Praxis Süd')).toBeVisible()
})

test('deleting a company leaves its page, reads nothing of it again, and takes it from its contacts', async () => {
  const { router } = await open('contacts/vela-1')
  const ofContact = page.getByTestId('content').getByRole('link', { name: 'Vela Insurance' })
  await ofContact.first().click()
  // Once the activity is visible, the page's first reads lie before the count taken below.
  await expect.element(page.getByText('Nguyễn Thùy Linh updated the notes')).toBeVisible()
  await press('More options for Vela Insurance')
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  const before = service.requests.length
  await press('Delete')
  await expect.poll(() => router.state.location.pathname).toBe('/senna/companies')
  await expect.element(rows().nth(1)).toBeVisible()
  // Picks the requests since the confirmation that name the company in their path. A reload of the
  // deleted company would show up beside `deleteCompany`.
  const asked = service.requests.slice(before).filter(({ path }) => Object.values(path).includes('vela'))
  expect(asked.map(({ id }) => id)).toEqual(['deleteCompany'])

  // The way back leads past it.
  router.history.back()
  await expect.element(page.getByRole('textbox', { name: 'Contact name' })).toBeVisible()
  await expect.element(ofContact).not.toBeInTheDocument()
})

test('a double press on “Autofill” asks once', async () => {
  await open('contacts/greta')
  const autofill = page.getByRole('button', { name: 'Autofill' })
  await autofill.dblClick()
  await expect.poll(() => service.requestsOf('createThreadMessage')).toHaveLength(1)
  // An enabled button means that the first request is over. Counting again after it catches a
  // second one that came late.
  await expect.element(autofill).toBeEnabled()
  expect(service.requestsOf('createThreadMessage')).toHaveLength(1)
})
