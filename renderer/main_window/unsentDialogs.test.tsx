/*
 * Runs the app in a browser against a demo service and checks what becomes of unsent text and open
 * dialogs when the page changes, crashes or loses its session. Each test gets a fresh service,
 * while localStorage carries text from one render to the next, so the crash tests render the same
 * path again and read the field. Events from outside the page go in through the host that
 * renderApp returns. Where a crash follows typing or sending, the test first waits for
 * localStorage to show it.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { crashPage, renderApp } from './testApp.tsx'
import { createDemoService, type DemoService } from './testService.ts'
// Loaded with the test, and not while it waits for them.
import './directory/screens/CompaniesScreen.tsx'
import './directory/screens/ContactPage.tsx'
import './directory/screens/ContactsScreen.tsx'
import './tasks/screens/TaskPage.tsx'

let service: DemoService
// The tests change the service's data and hold its operations, so none may inherit it from the one
// before.
beforeEach(async () => {
  service = createDemoService()
})

/**
 * A locator is resolved anew at each use, so this one follows the table as it changes. nth counts
 * from 0, which makes this the table's second row.
 */
const firstRow = page.getByRole('table').getByRole('row').nth(1)
const edit = async () => {
  await firstRow.getByRole('button', { name: 'Contact actions' }).click()
  await page.getByRole('menuitem', { name: 'Edit' }).click()
}

test('what is typed in a dialog outlives its row, Escape, a press beside it and a way to another page', async () => {
  // With one owner for all, it makes no difference which contact is listed first.
  for (const contact of service.data.contacts) contact.owner_id = 'linh'
  const { host, router } = await renderApp({ client: service.client, path: '/senna/companies' })
  await expect.element(firstRow).toBeVisible()
  // With nothing unsent, this event does change the page. The same event is sent again below,
  // while the dialog holds text.
  host.emit('app', 'onNavigate', '/senna/contacts')
  await expect.element(page.getByRole('button', { name: 'New contact' })).toBeVisible()
  await expect.element(firstRow).toBeVisible()
  // The order of the rows is not assumed: the name shown in the row finds the record that is
  // removed later.
  const shown = firstRow.element().textContent
  const contact = service.data.contacts.find(({ name }) => shown.includes(name))!
  const dialog = page.getByRole('dialog', { name: 'Edit contact' })

  // With nothing typed, Escape is enough to close the dialog.
  await edit()
  await expect.element(dialog).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog).not.toBeInTheDocument()

  await edit()
  const title = dialog.getByRole('textbox', { name: 'Job title' })
  await userEvent.fill(title, 'Head of claims')
  // The contact goes from the service, and the focus event prompts the page to notice. The poll
  // makes sure that the row which opened the dialog is gone before the dialog is put to the test.
  service.data.contacts.splice(service.data.contacts.indexOf(contact), 1)
  window.dispatchEvent(new Event('focus'))
  await expect.poll(() => document.querySelector('table, [role=table]')!.textContent).not.toContain(contact.name)
  // Escape, a press near the left edge and two requests to go elsewhere: none may close the dialog
  // or change the title.
  await userEvent.keyboard('{Escape}')
  await userEvent.click(document.body, { position: { x: 5, y: 400 } })
  host.emit('app', 'onNavigate', '/senna/projects')
  host.emit('app', 'onOpenSettings')
  await expect.element(title).toHaveValue('Head of claims')
  expect(router.state.location.pathname).toBe('/senna/contacts')

  // Cancel gives the text up, and only then does the waiting navigation happen. The last request
  // wins: the page is the settings, not the projects asked for before them.
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/settings/preferences')
})

test('a question goes with the page of its record, instead of over to another one', async () => {
  const greta = service.data.contacts.find(({ id }) => id === 'greta')!
  greta.owner_id = 'linh'
  // Starting at another contact gives the history an entry to go back to.
  const { host, router } = await renderApp({ client: service.client, path: '/senna/contacts/vela-1' })
  await expect.element(page.getByRole('textbox', { name: 'Contact name' })).toBeVisible()
  host.emit('app', 'onNavigate', '/senna/contacts/greta')
  await page.getByRole('button', { name: `More options for ${greta.name}` }).click()
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  const question = page.getByRole('alertdialog')
  await expect.element(question).toBeVisible()
  // The question asks about greta, so it must not stay open over vela-1.
  router.history.back()
  await expect.element(question).not.toBeInTheDocument()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/contacts/vela-1')
})

test('what was being written when the page crashed is there again, for nobody else and in no second window', async () => {
  const path = '/senna/tasks/pd-5'
  const comment = page.getByRole('textbox', { name: 'Leave a comment…' })
  await renderApp({ client: service.client, path })
  await comment.click()
  await userEvent.keyboard('Half a thought')
  // Saving follows the typing with a delay, and a crash before it would leave nothing to find.
  await expect.poll(() => JSON.stringify(localStorage)).toContain('Half a thought')
  await crashPage()
  const close = Promise.withResolvers<void>()
  const key = Object.keys(localStorage).find((name) => name.startsWith('unsent'))!
  // Plays a second window: the lock named like the saved entry stays held until close is resolved.
  // Meanwhile the render below must show an empty field, and once the lock is free the next one
  // gets the text.
  void navigator.locks.request(key, () => close.promise)
  await renderApp({ client: service.client, path })
  await expect.element(comment).toHaveTextContent(/^$/)
  await crashPage()
  close.resolve()
  await renderApp({ client: service.client, path })
  await expect.element(comment).toHaveTextContent('Half a thought')
  await crashPage()
  // Another user finds the field empty, and the first user's text is gone from storage as well,
  // not just hidden.
  await renderApp({ client: service.clientOf('marcus'), path })
  await expect.element(comment).toHaveTextContent(/^$/)
  expect(JSON.stringify(localStorage)).not.toContain('Half a thought')
})

test('who quits after the sign-in has run out finds what was being written, and who signs out leaves none of it', async () => {
  const path = '/senna/tasks/pd-5'
  const comment = page.getByRole('textbox', { name: 'Leave a comment…' })
  const { host } = await renderApp({ client: service.client, path })
  // Keys pressed before the editor can be edited would be lost.
  await expect.element(comment).toHaveAttribute('contenteditable', 'true')
  await comment.click()
  await userEvent.keyboard('Half a thought')
  await expect.element(comment).toHaveTextContent('Half a thought')
  // Without onSigningOut before it, this status means that the session ended by itself, so the
  // text has to be kept.
  host.emit('auth', 'onStatusChange', 'signedOut')
  await expect.element(comment).not.toBeInTheDocument()
  // A closing window sends pagehide. It is sent by hand here, after the field is already gone, so
  // the text must survive from somewhere other than the field.
  window.dispatchEvent(new PageTransitionEvent('pagehide'))
  await crashPage()

  const next = await renderApp({ client: service.client, path })
  await expect.element(comment).toHaveTextContent('Half a thought')
  // The order tells the two cases apart: onSigningOut first makes it the user's own choice, and
  // the pagehide that follows must not write the text back.
  next.host.emit('auth', 'onSigningOut')
  next.host.emit('auth', 'onStatusChange', 'signedOut')
  await expect.element(comment).not.toBeInTheDocument()
  window.dispatchEvent(new PageTransitionEvent('pagehide'))
  expect(JSON.stringify(localStorage)).not.toContain('Half a thought')
})

test.each([
  ['comment', '/senna/tasks/pd-5', 'Leave a comment…', 'Comment', 'createTaskComment'],
  ['question', '/senna/chat/thread-task', 'Message', 'Send', 'createThreadMessage'],
] as const)('a %s that was on its way when the page crashed comes back', async (...row) => {
  // The first entry of the row serves only the test's title.
  const [, path, field, button, operation] = row
  const composer = page.getByRole('textbox', { name: field })
  // The operation is held so that the crash comes after the request has arrived and before it is
  // answered.
  const { arrived } = service.faults.hold(operation)
  await renderApp({ client: service.client, path })
  await composer.click()
  await userEvent.keyboard('Only once')
  await page.getByRole('button', { name: button, exact: true }).first().click()
  await arrived
  // The stored JSON is stringified a second time, which puts a backslash before its quotes. An
  // entry {"sent":[{ therefore reads \"sent\":[{ here, and the three characters between sent and
  // the bracket are backslash, quote and colon. An empty list would not match.
  await expect.poll(() => JSON.stringify(localStorage)).toMatch(/"sent.{3}\[\{/)
  await crashPage()
  await renderApp({ client: service.client, path })
  // One composer may be a textarea and the other an editable element. Where value is missing or
  // empty, the text content is read instead.
  const text = () => (composer.element() as HTMLTextAreaElement).value || composer.element().textContent
  await expect.poll(text).toBe('Only once')
})

test('a task that was being written when the sign-in ran out is there again, and goes with Cancel', async () => {
  const { host } = await renderApp({ client: service.client, path: '/senna/tasks' })
  const dialog = page.getByRole('dialog', { name: 'New task' })
  const title = dialog.getByRole('textbox', { name: 'Task title' })
  const description = dialog.getByRole('textbox', { name: 'Description' })
  const open = () => page.getByRole('button', { name: 'New task' }).first().click()
  await open()
  await title.fill('Call the clinics')
  await dialog.getByRole('combobox', { name: 'Priority' }).click()
  await page.getByRole('option', { name: 'High' }).click()
  await description.click()
  await userEvent.keyboard('All but the one in Huế')
  await expect.poll(() => JSON.stringify(localStorage)).toContain('Huế')
  host.emit('auth', 'onStatusChange', 'signedOut')
  await expect.element(dialog).not.toBeInTheDocument()
  // The app is not rendered again: the dialog was taken down with the session and has to fill
  // itself when it is next opened.
  host.emit('auth', 'onStatusChange', 'signedIn')

  await open()
  await expect.element(title).toHaveValue('Call the clinics')
  await expect.element(dialog.getByRole('combobox', { name: 'Priority' })).toHaveTextContent('High')
  await expect.element(description).toHaveTextContent('All but the one in Huế')
  // Escape must leave the filled dialog open, or there would be no Cancel left to press. Cancel
  // then clears both the fields and what was stored.
  await userEvent.keyboard('{Escape}')
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await open()
  await expect.element(title).toHaveValue('')
  await expect.poll(() => JSON.stringify(localStorage)).not.toContain('Huế')
})
