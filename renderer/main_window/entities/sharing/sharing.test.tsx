/*
 * Drives the sharing dialog in a browser against a demo service, from the button to the
 * permissions the service holds afterwards. Each test starts with a new service, puts permissions
 * on the company 'vela' and opens the dialog through its button. Results are read from the
 * service's data and its request log as well as from the page, which covers what is sent and not
 * just what is shown.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { PermissionRequest } from '~/api/index.ts'
import { paste } from '~/ui/kit/paste.ts'
import { WorkspaceProviders } from '../../core/testing/WorkspaceProviders.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'
import { ShareEntityButton } from './ShareEntityButton.tsx'

let service: DemoService
beforeEach(() => void (service = createDemoService()))
/**
 * Looked up anew on each call, so a test sees the company as the service has it at that moment,
 * also after a save.
 */
const vela = () => service.data.companies.find(({ id }) => id === 'vela')!
const saves = () => service.requestsOf('replaceEntityPermissions')
const everyone = { grantee: { type: 'workspace', workspace_id: 'senna' }, role: 'viewer' } as const

/**
 * The permissions are set before rendering, so the first read already finds them. The dialog is
 * left open, and the returned function unmounts the tree for a test that renders twice.
 */
async function open({ canManage = true, permissions = [everyone] as PermissionRequest[] } = {}) {
  vela().permissions = permissions
  const { unmount } = await render(
    <WorkspaceProviders client={service.client}>
      <ShareEntityButton
        entity={{ id: 'vela', workspace: { id: 'senna' }, capabilities: { can_manage_access: canManage } }}
        generalAccess="workspace"
        name="Vela Insurance"
        link="/senna/companies/vela"
      />
    </WorkspaceProviders>,
  )
  await page.getByRole('button', { name: 'Share' }).click()
  return unmount
}
const search = () => page.getByRole('combobox', { name: 'Add people, teams, or emails…' })
const row = (name: string) => page.getByRole('listitem').filter({ hasText: name })
/**
 * Names match by substring unless exact is set.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
const dialog = () => page.getByRole('dialog')

test('people, teams and addresses get access, and whoever a colleague has added meanwhile keeps it', async () => {
  await open()
  await expect.element(search()).toHaveFocus()
  await search().fill('marcus')
  await page.getByRole('option', { name: 'Marcus Feld' }).click()
  await expect.element(row('Marcus Feld')).toHaveTextContent('Can view')
  await expect.element(search()).toHaveValue('')
  // The paste helper is given no element, so the field takes the focus first.
  search().element().focus()
  // Marcus is in the list already and isn't added twice, Priya's address turns into her user, and
  // the third belongs to no member and stays an address.
  paste('marcus@senna.example, priya@senna.example, someone@else.example')
  await expect.element(row('Priya Raman')).toBeVisible()
  await row('Marcus Feld').getByRole('combobox', { name: 'Role' }).click()
  await page.getByRole('option', { name: 'Can edit' }).click()

  // Marcus has access by now, and writing his address in another case must not offer him again.
  await search().fill('Marcus@Senna.example')
  await expect.element(page.getByText('No people, teams, or emails found')).toBeVisible()
  await search().fill('Nora@Vela.example')
  await page.getByRole('option', { name: '"nora@vela.example"' }).click()

  // Stands for a colleague's save while the dialog is open. The expected result begins with chau
  // and appends the four picks, so saving has to build on the permissions as they are at 'Done',
  // not on those read at opening.
  const chau: PermissionRequest = { grantee: { type: 'user', user_id: 'chau' }, role: 'editor' }
  vela().permissions = [chau, everyone]
  await press('Done')
  await expect.element(dialog()).not.toBeInTheDocument()
  expect(vela().permissions).toEqual([
    chau,
    everyone,
    { grantee: { type: 'user', user_id: 'marcus' }, role: 'editor' },
    { grantee: { type: 'user', user_id: 'priya' }, role: 'viewer' },
    { grantee: { type: 'email', email: 'someone@else.example' }, role: 'viewer' },
    { grantee: { type: 'email', email: 'nora@vela.example' }, role: 'viewer' },
  ])
})

// Going to 'Restricted' and back doesn't bring the earlier grant back: the workspace starts as
// 'viewer' and ends as 'editor'. Access for anyone is then added beside it instead of replacing
// it.
test('the workspace and everyone with the link may both have access, or neither', async () => {
  await open()
  await press('Everyone at Workspace senna')
  await page.getByRole('menuitemradio', { name: 'Restricted' }).click()
  await press('Restricted')
  await page.getByRole('menuitemradio', { name: 'Everyone at Workspace senna' }).click()
  await press('Everyone at Workspace senna')
  await page.getByRole('menuitemradio', { name: 'Anyone with the link' }).click()
  await press('Can view')
  // Polled, because the menu appears some time after the press. A single role remains to choose
  // from for anyone with the link.
  await expect.poll(() => page.getByRole('menuitemradio').elements().length).toBe(1)
  await userEvent.keyboard('{Escape}')
  await press('Done')
  await expect.element(dialog()).not.toBeInTheDocument()
  expect(vela().permissions).toEqual([
    { ...everyone, role: 'editor' },
    { grantee: { type: 'anyone' }, role: 'viewer' },
  ])
})

// An address that was typed but never picked must still count. Nora's belongs to no member and
// becomes a lowercased email grant, while Marcus's resolves to his user id despite the capital
// letter.
test.each([
  ['Nora@Vela.example', { type: 'email', email: 'nora@vela.example' }],
  ['Marcus@senna.example', { type: 'user', user_id: 'marcus' }],
])('“Done” gives access to %s, which still stands in the field', async (address, grantee) => {
  await open()
  // The keyboard types into whatever has the focus, so the test waits until that is the search
  // field.
  await expect.element(search()).toHaveFocus()
  await userEvent.keyboard(address)
  // The list that is still open hides it from screen readers.
  await page.getByRole('button', { name: 'Done', includeHidden: true }).click()
  await expect.element(dialog()).not.toBeInTheDocument()
  expect(vela().permissions).toEqual([everyone, { grantee, role: 'viewer' }])
})

test('Escape closes the dialog only while nobody was picked', async () => {
  await open()
  await search().fill('marcus')
  await page.getByRole('option', { name: 'Marcus Feld' }).click()
  await expect.element(row('Marcus Feld')).toBeVisible()
  // Marcus is picked but not saved, so neither Escape may close the dialog. 'Done' can still be
  // pressed afterwards and saves two permissions, his and the workspace's.
  await userEvent.keyboard('{Escape}{Escape}')
  await press('Done')
  await expect.poll(() => vela().permissions).toHaveLength(2)
  await expect.element(dialog()).not.toBeInTheDocument()
  await press('Share')
  await expect.element(row('Marcus Feld')).toBeVisible()
  // After reopening, Marcus comes from the service and nothing is pending, so one Escape is
  // enough.
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog()).not.toBeInTheDocument()
})

test('the dialog stays until it is known whether the change was accepted', async () => {
  await open()
  await search().fill('marcus')
  await page.getByRole('option', { name: 'Marcus Feld' }).click()
  // The promise holds back the answer, so that Escape is pressed while the save is under way. Only
  // refuse() lets the 400 through, and the dialog must then still show the row that was picked.
  const { promise: delay, resolve: refuse } = Promise.withResolvers<void>()
  service.faults.add('replaceEntityPermissions', { delay, error: { status: 400 } })
  await press('Done')
  await userEvent.keyboard('{Escape}')
  await expect.element(row('Marcus Feld')).toBeVisible()
  refuse()
  await expect.element(page.getByText("Couldn't update access").first()).toBeVisible()
  await expect.element(row('Marcus Feld')).toBeVisible()
})

test('nothing is sent without a change, and who may not manage access only copies the link', async () => {
  const close = await open()
  await press('Done')
  await expect.element(dialog()).not.toBeInTheDocument()
  expect(saves()).toEqual([])
  // Unmounts the first tree, since a second one beside it would put two 'Share' buttons on the
  // page.
  await close()
  // Taken after the first dialog has done its reading, so an equal count at the end proves that
  // the second one read no permissions.
  const reads = service.requestsOf('listEntityPermissions').length

  await open({ canManage: false })
  await expect.element(page.getByText('Copy a link to share.')).toBeVisible()
  expect(service.requestsOf('listEntityPermissions')).toHaveLength(reads)
})
