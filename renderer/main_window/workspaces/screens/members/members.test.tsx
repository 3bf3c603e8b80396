/*
 * Drives the whole app in a browser against a demo service and checks the members page: inviting,
 * removing, changing roles, join requests and join settings. Each test creates a service of its
 * own and opens the page by its path. Besides what is on the screen, several tests check the
 * requests that the service has received, and two hold an answer back to look at the state in
 * between.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { compose, endComposition } from '~/ui/kit/compose.ts'
import { paste } from '~/ui/kit/paste.ts'
import { renderApp } from '../../../testApp.tsx'
import { createDemoService } from '../../../testService.ts'

beforeEach(() => page.viewport(1280, 1000))

/**
 * Looks for the text anywhere on the page, so it serves for the empty table as well as for toasts.
 */
const toast = (text: string) => page.getByText(text).first()

/**
 * Waits until the header and one match are left, so that a test doesn't act on a list that is
 * about to change. The locator returned is looked up anew on each use.
 */
async function findMember(name: string) {
  await page.getByRole('searchbox', { name: 'Search members' }).fill(name)
  // The header is a row too.
  await expect.poll(() => page.getByRole('row').elements().length).toBe(2)
  return page.getByRole('row').filter({ hasText: name })
}

test('people are invited by typed and pasted addresses, each once, and a wrong one keeps them from being sent', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/members' })
  await page.getByRole('button', { name: 'Invite members' }).click()
  const field = page.getByRole('combobox', { name: 'Email addresses' })
  await userEvent.type(field, 'a@b.vn, c@d.vn A@b.vn nobody')
  await page.getByRole('button', { name: 'Send invites' }).click()
  expect(service.requestsOf('addWorkspaceMembersHandler')).toEqual([])
  await userEvent.keyboard('{Delete}')
  await expect.element(page.getByRole('button', { name: 'Remove nobody' })).not.toBeInTheDocument()
  // An input method hands over the blank with the word that it ends.
  await field.click()
  await compose('e@f.vn ')
  await endComposition('e@f.vn ')
  await expect.element(page.getByRole('button', { name: 'Remove e@f.vn' })).toBeVisible()
  await userEvent.keyboard('{Escape}')
  paste('"Vo, Kim" <k@l.vn>, C <c@d.vn>\r\nNam Tran <n@t.vn>')
  await expect.element(page.getByRole('button', { name: 'Remove n@t.vn' })).toBeVisible()
  paste('Le, An <a@l.vn>; b@l.vn, Binh <c@l.vn>; g@l.vn')
  await page.getByRole('button', { name: 'Remove Binh' }).click()
  await page.getByRole('button', { name: 'Send invites' }).click()
  await expect.element(toast('Invites sent')).toBeVisible()
  expect(service.requestsOf('addWorkspaceMembersHandler').map(({ body }) => body)).toEqual([
    {
      inviting_user_emails: 'a@b.vn c@d.vn e@f.vn k@l.vn n@t.vn a@l.vn b@l.vn c@l.vn g@l.vn'.split(' '),
    },
  ])
})

test('an address that keeps the others from being invited is marked, and they are once it is removed', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/members' })
  await page.getByRole('button', { name: 'Invite members' }).click()
  const field = page.getByRole('combobox', { name: 'Email addresses' })
  await userEvent.type(field, 'a@b.vn Marcus@senna.example c@d.vn ')
  await page.getByRole('button', { name: 'Send invites' }).click()
  await expect.element(toast('This person is already a workspace member.')).toBeVisible()
  const marked = () => [...document.querySelectorAll('[data-invalid]')].map((chip) => chip.textContent)
  // Only the one at fault is marked, though it kept the other two from being invited.
  await expect.poll(marked).toEqual(['Marcus@senna.example'])
  await page.getByRole('button', { name: 'Remove Marcus@senna.example' }).click()
  await page.getByRole('button', { name: 'Send invites' }).click()
  await expect.element(toast('Invites sent')).toBeVisible()
})

test('a member with shared items is removed once somebody gets them', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/members' })
  const row = await findMember('Marcus Feld')
  await row.getByRole('button', { name: 'Member actions' }).click()
  await page.getByRole('menuitem', { name: 'Remove member' }).click()
  // exact, because names otherwise match by part, and 'Remove member' would do as well.
  const confirm = page.getByRole('button', { name: 'Remove', exact: true })
  await expect.element(page.getByRole('combobox', { name: 'New owner for shared items' })).toBeVisible()
  await expect.element(confirm).toBeDisabled()
  await page.getByRole('combobox', { name: 'New owner for shared items' }).click()
  await userEvent.keyboard('Aisha')
  // Enter chooses nothing until the answer belongs to the whole name, which then is highlighted.
  const found = page.getByRole('option', { name: 'Aisha Okafor' })
  await expect.element(found).toHaveAttribute('data-highlighted')
  await userEvent.keyboard('{Enter}')
  await confirm.click()
  await expect.element(toast('Member removed')).toBeVisible()
  expect(service.requestsOf('removeWorkspaceMembers')[0]?.body).toEqual({
    user_ids: ['marcus'],
    successor_user_id: 'aisha',
  })
  // The search still holds the removed name, so the table ends up empty.
  await expect.element(toast('No members found')).toBeVisible()
})

test('what is asked about a member stays while the search for them is answered', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/members' })
  const row = page.getByRole('row').filter({ hasText: 'Ed Li' })
  await expect.element(row).toBeVisible()
  // Held before the search is typed, so that the rows of the old list are still shown when the
  // menu is opened; arrived tells that the request has been made.
  const { arrived, release } = service.faults.hold('listWorkspaceMembers')
  await page.getByRole('searchbox', { name: 'Search members' }).fill('Ed Li')
  await arrived
  await row.getByRole('button', { name: 'Member actions' }).click()
  await page.getByRole('menuitem', { name: 'Make admin' }).click()
  release()
  // Counted by selector, as getByRole leaves out what is hidden from the accessibility tree, which
  // an open dialog may do to the table.
  await expect.poll(() => document.querySelectorAll('[role=row]').length).toBe(2)
  await expect.element(page.getByRole('alertdialog', { name: 'Make Ed Li an admin?' })).toBeVisible()
})

test('the arrow key leads from the search to the member whom it has found, not to the first one before', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/members' })
  await expect.element(page.getByRole('row').filter({ hasText: 'Aisha' })).toBeVisible()
  page.getByRole('searchbox', { name: 'Search members' }).element().focus()
  // The arrow is pressed right after the last letter, when the list is still the old one: the
  // focus has to stay where it is.
  await userEvent.keyboard('aisha{ArrowDown}')
  await expect.element(page.getByRole('searchbox', { name: 'Search members' })).toHaveFocus()
  await expect.element(page.getByRole('searchbox', { name: 'Search members' })).toHaveAttribute('aria-busy', 'false')
  // ArrowDown now reaches the found row's menu button, Enter opens the menu, and the focus lands
  // on its first entry.
  await userEvent.keyboard('{ArrowDown}{Enter}')
  await expect.element(page.getByRole('menuitem', { name: 'Make admin' })).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Make Aisha Okafor an admin?')
})

test('a change of role asks for a new sign-in first, and then once more', async () => {
  const service = createDemoService()
  const { host } = await renderApp({ client: service.client, path: '/senna/settings/members' })
  // Takes the place of the host's sign-in: it enters the password at the service, so that the next
  // attempt is accepted.
  host.request('auth', 'signIn').mockImplementation(async () => {
    service.enterPassword()
    return { type: 'success' }
  })
  const row = await findMember('Priya Raman')
  await row.getByRole('button', { name: 'Member actions' }).click()
  await page.getByRole('menuitem', { name: 'Make admin' }).click()
  const confirm = page.getByRole('button', { name: 'Make admin' })
  await confirm.click()
  await expect.poll(() => host.request('auth', 'signIn').mock.calls.length).toBe(1)
  // The sign-in doesn't send the change by itself; it takes a second confirmation.
  await confirm.click()
  await expect.element(toast('Priya Raman is now an admin.')).toBeVisible()
  await expect.element(row).toHaveTextContent('Admin')
})

test('who may not manage the workspace sees its members alone', async () => {
  const service = createDemoService({ user: 'bao' })
  await renderApp({ client: service.client, path: '/senna/settings/members' })
  // Row 0 is the header, so this waits for a first member; only then do the checks for what is
  // absent mean something.
  await expect.element(page.getByRole('row').nth(1)).toBeVisible()
  await expect.element(page.getByRole('tab', { name: 'Invites' })).toBeDisabled()
  expect(page.getByRole('button', { name: /Member actions|Invite members/ }).elements()).toEqual([])
  expect(service.requestsOf('listWorkspaceJoinRequests')).toEqual([])
})

test('who loses the right to manage while looking at the invites is led back to the members', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/members' })
  await page.getByRole('tab', { name: 'Invites' }).click()
  await expect.element(page.getByText('Invited by')).toBeVisible()
  service.data.members.find(({ id }) => id === 'senna-linh')!.is_admin = false
  // The right was taken away in the service's data alone; the focus event makes the page read it
  // again.
  window.dispatchEvent(new Event('focus'))
  await expect.element(page.getByRole('searchbox', { name: 'Search members' })).toBeVisible()
  // exact rules out a label with a number behind it: the count has to go along with the right.
  await expect.element(page.getByRole('tab', { name: 'Requests', exact: true })).toBeVisible()
})

test('Enter pressed three times on one request lets one person in', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/members' })
  await page.getByRole('tab', { name: /Requests/ }).click()
  const rows = page.getByRole('row').filter({ hasText: 'Approve' })
  await expect.element(rows.first()).toBeVisible()
  const count = rows.elements().length
  const approve = rows.first().getByRole('button', { name: 'Approve' })
  // Keeps the answered row on the screen, so the buttons are checked after the approval has
  // succeeded and before the new list is there.
  const { arrived, release } = service.faults.hold('listWorkspaceJoinRequests')
  approve.element().focus()
  await userEvent.keyboard('{Enter}{Enter}')
  await arrived
  await expect.element(approve).toBeDisabled()
  await expect.element(rows.first().getByRole('button', { name: 'Decline' })).toBeDisabled()
  release()
  await expect.poll(() => rows.elements().length).toBe(count - 1)
  // The focus moves into the next request's row, where the third Enter falls; it mustn't approve
  // that one as well.
  await expect.poll(() => rows.first().element().contains(document.activeElement)).toBe(true)
  await userEvent.keyboard('{Enter}')
  expect(service.requestsOf('resolveWorkspaceJoinRequest')).toHaveLength(1)
})

test('an approved domain is added to those that a colleague has added meanwhile', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/members' })
  const domains = page.getByRole('combobox', { name: 'Approved email domains' })
  await domains.fill('vela.example')
  await userEvent.keyboard('{Enter}')
  const settings = service.data.workspaces.find(({ id }) => id === 'senna')!.join_settings
  // Copied, since the push below changes the same array: known stays what was stored before the
  // colleague's addition.
  const known = [...settings.domains]
  settings.domains.push('clinic.example')
  await page.getByRole('button', { name: 'Save changes' }).click()
  await expect.element(toast('Join settings updated')).toBeVisible()
  // The colleague's domain comes before the user's own addition, and neither is lost.
  expect(service.requestsOf('updateWorkspaceJoinSettings').at(-1)?.body).toEqual({
    policy: settings.policy,
    domains: [...known, 'clinic.example', 'vela.example'],
  })
  await expect.element(page.getByText('clinic.example')).toBeVisible()
  // The form was reset to the answer, so no change is left to save.
  await expect.element(page.getByRole('button', { name: 'Save changes' })).toBeDisabled()
})
