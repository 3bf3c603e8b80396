/*
 * Runs the outcomes tab of a recording, and the suggestions settings, in a browser against a demo
 * service. showOutcomes renders the app and hands back the service, so a test acts through the
 * page and then checks both what is visible and what the service has received or stored. Faults
 * added to the service make a request fail or wait at a chosen moment. Where the page or the
 * stored data follows a click with a delay, checks wait with expect.element or expect.poll.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { api, type SuggestionKind } from '~/api/index.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService } from '../../testService.ts'
// Loaded with the test, and not while it waits for them.
import '../../recordings/screens/RecordingPage.tsx'
import '../screens/SuggestionsSettingsPage.tsx'

beforeEach(() => page.viewport(1280, 1600))

/**
 * The default is made anew on each call, so tests don't share data; a test that must change the
 * data before the first render passes its own service.
 */
async function showOutcomes(service = createDemoService()) {
  const { router } = await renderApp({
    client: service.client,
    path: '/senna/recordings/portal-kickoff?tab=outcomes',
  })
  // Waits for the outcomes to be there, so that what follows doesn't act on a page that is still
  // loading.
  await expect.element(page.getByText('Suggested', { exact: true }).first()).toBeVisible()
  // Looks among the stored rows of this one recording and returns the row itself, not a copy, so
  // its state can be read again later. The first match wins.
  const find = (kind: SuggestionKind, fits: (row: { name?: string | null; title?: string | null }) => boolean) =>
    service.data.suggestions.find(
      (row) => row.entity_id === 'portal-kickoff' && row.suggestion_type === kind && fits(row as { name?: string }),
    )!
  return { service, router, find }
}

/**
 * Button names repeat across rows, so the button is sought inside the list item that contains the
 * text.
 */
const actionOf = (text: string, name: string) =>
  page.getByRole('listitem').filter({ hasText: text }).getByRole('button', { name, exact: true })

/**
 * A locator is looked up at each use, so one constant serves the dialogs that open in different
 * tests.
 */
const dialog = page.getByRole('dialog')

test('a new task is created from its suggestion, and takes its place', async () => {
  const { service, find } = await showOutcomes()
  const title = 'Ask the clinics for their reminder texts'
  await actionOf(title, 'Create task').click()
  await expect.element(dialog.getByRole('textbox', { name: 'Task title' })).toHaveValue(title)
  await dialog.getByRole('button', { name: 'Create task' }).click()
  // The accepted suggestion is now a task's row, in which the title is a link.
  await expect.element(page.getByRole('link', { name: title })).toBeVisible()
  await expect.element(actionOf(title, 'Create task')).not.toBeInTheDocument()
  expect(find('task', (row) => row.title === title).state).toBe('accepted')
  // The exact count also catches a task that was created twice.
  expect(service.data.tasks.filter((task) => task.title === title)).toHaveLength(1)
})

test('a review sends only what differs', async () => {
  const { service } = await showOutcomes()
  await actionOf('Greta Lindqvist', 'Update contact').click()
  await expect.element(dialog.getByText('Managing partner')).toBeVisible()
  // The name is the same in the suggestion and the contact, so it has no row.
  await expect.element(dialog.getByText('Name', { exact: true })).not.toBeInTheDocument()
  await dialog.getByRole('button', { name: 'Update contact' }).click()
  await expect.element(page.getByText('Contact updated')).toBeVisible()
  await expect.element(actionOf('Greta Lindqvist', 'Update contact')).not.toBeInTheDocument()
  // toEqual makes this the whole body: an unchanged name sent along would fail here.
  expect(service.requestsOf('updateContact')[0]!.body).toEqual({
    job_title: 'Managing partner',
    phone: '+49 40 5550 0199',
    ref_contact_suggestion_id: expect.any(String),
  })
})

test('an update is published as it was corrected', async () => {
  const { service, find } = await showOutcomes()
  await page.getByRole('button', { name: 'Publish update' }).click()
  await dialog.getByRole('textbox', { name: 'Update' }).fill('Settled.')
  // Makes the first try fail; the corrected text has to survive this, as the second try sends it
  // without its being typed again.
  service.faults.add('createProjectUpdate', { error: { status: 503 } })
  await dialog.getByRole('button', { name: 'Publish update' }).click()
  await expect.element(page.getByText("Couldn't publish update").first()).toBeVisible()
  // Holds the second try open between arrived and release, which gives a moment to measure the
  // dialog while it is sending.
  const sending = service.faults.hold('createProjectUpdate')
  const { height } = dialog.element().getBoundingClientRect()
  await dialog.getByRole('button', { name: 'Publish update' }).click()
  await sending.arrived
  expect(dialog.element().getBoundingClientRect().height).toBe(height)
  sending.release()
  await expect.element(page.getByText('Update published')).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Publish update' })).not.toBeInTheDocument()
  // The last request is taken because the failed try came before it.
  expect(service.requestsOf('createProjectUpdate').at(-1)!.body).toMatchObject({
    content: { body: 'Settled.', attachments: [] },
    health: 'on_track',
  })
  expect(find('project_update', () => true).state).toBe('accepted')
})

test('what a colleague has created meanwhile isn’t created again, and shows once the dialog is closed', async () => {
  const { service, find } = await showOutcomes()
  const name = 'Zorg aan Zee'
  await actionOf(name, 'Create company').click()
  // Another user creates the company from the same suggestion while the dialog is still open, so
  // the submit that follows is about a suggestion that is already accepted.
  await api.createCompany({
    client: service.clientOf('marcus'),
    path: { workspace_id: 'senna' },
    body: { name, ref_company_suggestion_id: find('company', (row) => row.name === name).id },
  })
  await dialog.getByRole('button', { name: 'Create company' }).click()
  await expect.element(page.getByText('This suggestion was already updated', { exact: false }).first()).toBeVisible()
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await expect.element(page.getByRole('link', { name })).toBeVisible()
  // Still one company: the refused submit has added none.
  expect(service.data.companies.filter((company) => company.name === name)).toHaveLength(1)
})

test('a dismissed suggestion can be restored, and a refused dismissal is told', async () => {
  const { service, find } = await showOutcomes()
  const name = 'Jonas Keller'
  const stored = find('contact', (row) => row.name === name)
  await actionOf(name, 'Dismiss').click()
  await expect.element(actionOf(name, 'Restore')).toBeVisible()
  await expect.poll(() => document.activeElement?.textContent).toContain('Greta Lindqvist')
  // Polled because the page can show the new state before the service has stored it.
  await expect.poll(() => stored.state).toBe('dismissed')
  await actionOf(name, 'Restore').click()
  await expect.element(actionOf(name, 'Create contact')).toBeVisible()
  await expect.poll(() => stored.state).toBe('open')

  service.faults.add('dismissEntitySuggestion', { error: { status: 503 } })
  await actionOf(name, 'Dismiss').click()
  await expect.element(page.getByText("Couldn't dismiss suggestion").first()).toBeVisible()
  // After the refusal the row is open again, with its create button back.
  await expect.element(actionOf(name, 'Create contact')).toBeVisible()
})

test('accepted tasks are one stop of the Tab key, and Enter opens the one that the arrow key has led to', async () => {
  const service = createDemoService()
  // Changed before rendering, so that eng-1 shows as a task's row from the start.
  service.data.suggestions.find((row) => 'subject_id' in row && row.subject_id === 'eng-1')!.state = 'accepted'
  const { router } = await showOutcomes(service)
  const rowOf = (id: string) =>
    page.getByRole('group', { name: service.data.tasks.find((task) => task.id === id)!.title, exact: true })
  await expect.element(rowOf('eng-1')).toBeVisible()
  rowOf('eng-1').element().focus()
  // The right arrow moves focus on from the row itself, and Shift+Tab has to lead back to it.
  await userEvent.keyboard('{ArrowRight}{Shift>}{Tab}{/Shift}')
  await expect.element(rowOf('eng-1')).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(rowOf('eng-2')).toHaveFocus()
  await userEvent.keyboard('{Tab}')
  // One Tab leaves the whole list and doesn't stop at a further row.
  expect(rowOf('eng-2').element().closest('[role=list]')!.contains(document.activeElement)).toBe(false)
  // Coming back leads to eng-2 and not to the first row, since the list remembers where the arrow
  // key went; Enter then opens it.
  await userEvent.keyboard('{Shift>}{Tab}{Tab}{/Shift}{Enter}')
  await expect.poll(() => router.state.location.pathname).toMatch(/eng-2/i)
})

test('suggestions are applied by themselves once an admin says so', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/suggestions' })
  const control = page.getByRole('switch', { name: 'Auto-apply suggestions' })
  await control.click()
  await expect.element(control).toBeChecked()
  // Comparing the whole list also shows that one click sent one request.
  expect(service.requestsOf('updateWorkspace').map(({ body }) => body)).toEqual([{ auto_apply_suggestions: true }])

  service.faults.add('updateWorkspace', { error: { status: 503 } })
  await control.click()
  await expect.element(page.getByText("Couldn't update workspace").first()).toBeVisible()
  // This click was to turn the switch off; as that was refused, it has to show the stored value,
  // which is still on.
  await expect.element(control).toBeChecked()
})
