/*
 * Drives the settings screens through the whole app in a browser, with the service and the desktop
 * host replaced by fakes. The first two tests go through `open`, which signs in a fixed user; the
 * others run on the demo service, whose records they can change and whose requests they can read
 * back. What the page shows is compared with what reached the fakes, so several tests depend on
 * the exact order of presses and answers.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createFakeDesktop, PREFERENCES } from '../../core/testing/fakeDesktop.ts'
import { createFakeService } from '../../core/testing/fakeService.ts'
import { session, user, workspace } from '../../core/testing/records.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService } from '../../testService.ts'

const sales = workspace('sales')
/**
 * The default host is made anew on each call, so the calls recorded by one test don't show up in
 * another.
 */
const open = (path: string, host = createFakeDesktop()) =>
  renderApp({
    client: createFakeService({ listWorkspaces: [sales], getCurrentSession: session(user('an'), sales) }).client,
    path,
    host,
  })

const navigation = page.getByRole('navigation', { name: 'Settings' })
const link = (name: string) => navigation.getByRole('link', { name, exact: true })
/**
 * Reads the page at the moment of the call and doesn't wait, so a caller has to poll it after a
 * navigation.
 */
const marked = () => [...navigation.element().querySelectorAll('[data-active]')].map(({ textContent }) => textContent)

beforeEach(() => page.viewport(1200, 900))

test('the settings open with the preferences, and mark where the user is', async () => {
  const { router } = await open('/sales/settings')
  await expect.element(page.getByRole('heading', { name: 'Interface and theme' })).toBeVisible()
  await expect.poll(() => router.state.location.pathname).toBe('/sales/settings/preferences')
  // Asked only once the preferences are drawn, since before that the heading would be absent
  // anyway.
  await expect.element(page.getByRole('heading', { name: 'Desktop' })).not.toBeInTheDocument()
  await link('Members').click()
  await expect.poll(marked).toEqual(['Members'])
  // This entry leaves the router's own paths: its address is absolute, built on WORKSPACE_APP_URL.
  expect(link('Integrations').element().getAttribute('href')).toBe(
    `${import.meta.env.WORKSPACE_APP_URL}/sales/settings/integrations`,
  )
  await link('Back to app').click()
  await expect.poll(() => router.state.location.pathname).toBe('/sales')
})

test('the host keeps every preference, and the page shows what it announces', async () => {
  const host = createFakeDesktop({ platform: 'darwin', recorder: true })
  await open('/sales/settings/preferences', host)
  const login = page.getByRole('switch', { name: 'Open at login' })
  await login.click()
  expect(host.request('preferences', 'setOpenAtLogin').mock.calls).toEqual([[true]])
  // The switch stays off after the press, because the fake host has announced nothing yet. It
  // turns on below, once onChange carries openAtLogin: true.
  await expect.element(login).not.toBeChecked()
  await page.getByRole('switch', { name: 'Suggest recording meetings' }).click()
  expect(host.request('preferences', 'setMeetingDetection').mock.calls).toEqual([[false]])
  // Two quick presses end where they began, although the host hasn't answered the first.
  host
    .request('preferences', 'setMeetingDetection')
    .mockReset()
    .mockReturnValue(new Promise(() => {}))
  // The click above left the focus on this switch, so two spaces are two presses. The host never
  // announced the earlier change, so the switch counts from on again: the first press sends false
  // and the second true. Were both counted from the announced value, both would send false.
  await userEvent.keyboard('  ')
  expect(host.request('preferences', 'setMeetingDetection').mock.calls).toEqual([[false], [true]])

  await page.getByRole('combobox', { name: 'Language' }).click()
  await page.getByRole('option', { name: 'Tiếng Việt' }).click()
  expect(host.request('preferences', 'setLanguage').mock.calls).toEqual([['vi']])
  // One announcement carries both values, so from here on the controls are looked up by their
  // Vietnamese names.
  host.emit('preferences', 'onChange', { ...PREFERENCES, language: 'vi', openAtLogin: true })
  await expect.element(page.getByRole('switch', { name: 'Mở khi đăng nhập' })).toBeChecked()
  await expect.element(page.getByRole('combobox', { name: 'Ngôn ngữ' })).toHaveTextContent('Tiếng Việt')
})

test('the profile sends what was changed here, and leaves the rest as others made it', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/profile' })
  const name = page.getByRole('textbox', { name: 'Name' })
  const save = page.getByRole('button', { name: 'Save changes' })
  // Three characters as typed but one once trimmed, which falls short of the 2 required.
  await name.fill(' L ')
  await save.click()
  await expect.element(page.getByText('Use at least 2 characters.')).toBeVisible()
  await name.fill('Nguyễn Thùy Linh')
  await page.getByRole('textbox', { name: 'Job title' }).fill('Head of product')
  // Acts as an edit made elsewhere after the form was loaded. The first body below has no bio, so
  // the save doesn't put the form's older text over it.
  service.data.users[0]!.bio = 'Written in the web app'

  // Has to be set before the press. Holding the answer leaves time to type into the bio while the
  // save is under way, and `arrived` makes sure that the request has gone out first.
  const { arrived, release } = service.faults.hold('updateCurrentUser')
  await save.click()
  await arrived
  const bio = page.getByRole('textbox', { name: 'Bio' })
  await bio.fill('Typed meanwhile')
  release()
  await expect.element(page.getByText('Profile updated')).toBeVisible()
  // Going to another page unmounts the form; the unsaved bio must be there again on the way back.
  await page.getByRole('link', { name: 'Support' }).click()
  await expect.element(bio).not.toBeInTheDocument()
  await page.getByRole('link', { name: 'Profile' }).click()
  await expect.element(bio).toHaveValue('Typed meanwhile')
  await save.click()
  await expect.element(save).toBeDisabled()
  // The refused name sent nothing. Each later save holds only what differs from the record: first
  // the job title, as the name was set back to the recorded one, then the bio.
  await expect
    .poll(() => service.requestsOf('updateCurrentUser').map(({ body }) => body))
    .toEqual([{ job_title: 'Head of product' }, { bio: 'Typed meanwhile' }])
})

test('deleting the account is refused a way out of a workspace without another admin', async () => {
  const service = createDemoService({ user: 'wilhelmina' })
  const { router } = await renderApp({ client: service.client, path: '/senna/settings/profile' })
  await page.getByRole('button', { name: 'Delete account' }).click()
  const question = page.getByRole('alertdialog')
  await expect.element(question.getByText('Senna Labs')).toBeVisible()
  await expect.element(question.getByRole('combobox', { name: /in Senna Health/ })).toBeVisible()
  await expect.element(question.getByLabelText('Type your email to confirm')).toBeDisabled()
  await userEvent.click(question.getByRole('link', { name: 'Manage members' }))
  await expect.element(question).not.toBeInTheDocument()
  // The link leads into another workspace than the one whose settings are open: advisory_board,
  // not senna.
  await expect.poll(() => router.state.location.pathname).toBe('/advisory_board/settings/members')
})

test('each of three quick presses of a switch counts', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/notifications' })
  const email = page.getByRole('switch', { name: 'Email notifications for Assignments and comments' })
  await expect.element(email).toBeChecked()
  // Focused directly, as a click would already turn the switch once before the three presses.
  email.element().focus()
  await userEvent.keyboard('   ')
  await expect.element(email).not.toBeChecked()
  // Starting from on, the presses give off, on, off. Polling allows for requests that leave after
  // the switch has turned, and toMatchObject ignores further fields of a body but not further
  // requests.
  await expect
    .poll(() => service.requestsOf('setNotificationPreference').map(({ body }) => body))
    .toMatchObject([{ enabled: false }, { enabled: true }, { enabled: false }])
})
