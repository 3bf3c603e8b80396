/*
 * Checks that leaving a workspace and deleting an account both demand the password again, and that
 * nothing of the user stays behind: memberships, files, drafts or recorded audio. Both actions are
 * tried once, which leads to the sign-in in the browser, and then repeated with the fresh sign-in.
 * The service's data is read directly to confirm the result, and its faults make answers or
 * streams fail.
 */
import { readdir } from 'node:fs/promises'
import path from 'node:path'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startClient, type Client } from './harness/index.ts'

/** The browser asks for the password, although the user is signed in. */
async function enterPassword(client: Client, email: string): Promise<void> {
  const { service } = client
  const browser = await client.browserPage(service.url)
  await browser.getByLabel('Email').fill(email)
  await browser.getByLabel('Password').fill(service.data.password)
  await browser.getByRole('button', { name: 'Sign in' }).click()
  await browser.waitForURL('**/open-app?*')
  // `browserPage` takes the first page that matches, so one left open could be found in place of
  // the next sign-in.
  await browser.close()
}

async function leaveWorkspace(page: Page, client: Client, email: string): Promise<void> {
  await page.locator('nav:visible').getByRole('button', { name: 'Vườn chung Bình Thạnh' }).click()
  await page.getByRole('menuitem', { name: 'Leave workspace…' }).click()
  const question = page.getByRole('alertdialog')
  // This first click only leads to the password; the same button has to be clicked again after it
  // to leave.
  await question.getByRole('button', { name: 'Leave', exact: true }).click()
  await enterPassword(client, email)
  await question.getByRole('button', { name: 'Leave', exact: true }).click()
}

/** Returns the last step of deleting the account, after the fresh sign-in that it takes. */
async function prepareDeletion(page: Page, client: Client, email: string): Promise<() => Promise<void>> {
  await client.openLink('com.tavrinhq.desktop://senna/settings/profile')
  await page.getByRole('button', { name: 'Delete account' }).click()
  const question = page.getByRole('alertdialog')
  await question.getByRole('combobox', { name: 'New owner for shared items in Senna Health' }).click()
  await page.getByRole('option', { name: 'Nguyễn Thùy Linh' }).click()
  const address = question.getByLabel('Type your email to confirm')
  // The address is typed in capitals with a space on either side, so the comparison has to ignore
  // both. Used twice: here it brings up the sign-in, and the caller's call deletes the account.
  const confirm = async () => {
    await address.fill(` ${email.toUpperCase()} `)
    await question.getByRole('button', { name: 'Delete account' }).click()
  }
  await confirm()
  await enterPassword(client, email)
  // The field is enabled again once the sign-in has come through. It is empty by then, so the
  // returned step has to type the address anew.
  await expect.poll(() => address.isEnabled()).toBe(true)
  expect(await address.inputValue()).toBe('')
  return confirm
}

test('a workspace is left and an account deleted, each after a fresh sign-in', async () => {
  const client = await startClient()
  const { data, notifications } = client.service
  const emailOf = (userId: string) => data.users.find(({ id }) => id === userId)!.email
  const workspacesOf = (userId: string) =>
    data.members.filter(({ user_id }) => user_id === userId).map(({ workspace_id }) => workspace_id)
  const page = await client.signIn()
  await page.waitForURL('**/senna')
  await client.openLink('com.tavrinhq.desktop://vuon_chung')
  await page.waitForURL('**/vuon_chung')
  // Without a connection seen here, the count of 0 after leaving would prove nothing.
  await expect.poll(() => notifications.connectionsTo('garden')).toHaveLength(1)
  await leaveWorkspace(page, client, emailOf('linh'))
  await page.getByText('You left the workspace').waitFor()
  await page.waitForURL('**/senna')
  expect(workspacesOf('linh')).toEqual(['senna'])
  await expect.poll(() => notifications.connectionsTo('garden')).toHaveLength(0)

  await page.getByRole('button', { name: 'Account menu' }).click()
  await page.getByRole('menuitem', { name: 'Log out' }).click()
  await client.signIn('marcus')
  await page.waitForURL('**/senna')
  const confirm = await prepareDeletion(page, client, emailOf('marcus'))
  // The account is deleted although the client never hears so, and it still has to finish as after
  // a success.
  client.service.faults.add('deleteCurrentUser', { loseAnswer: true })
  await page.evaluate(() => {
    // Of the two drafts only the one of marcus may go; the one of linh belongs to another account
    // on the same computer.
    for (const user of ['linh', 'marcus']) localStorage.setItem(`doc-draft:["${user}","senna","plan"]:1`, '{}')
  })
  await confirm()
  await page.getByText('Account deleted').waitFor()
  await page.getByRole('button', { name: 'Google' }).waitFor()
  await expect
    .poll(() => page.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('doc-draft'))))
    .toEqual(['doc-draft:["linh","senna","plan"]:1'])
  expect(workspacesOf('marcus')).toEqual([])
  expect(data.files.some(({ owner_id }) => owner_id === 'marcus')).toBe(false)
})

test('an account leaves no audio behind whose deletion got no answer', async () => {
  const client = await startClient({ platform: 'darwin', env: { TAVRIN_CAPTURE: 'counter' } })
  const { service } = client
  const page = await client.signIn('marcus')
  await page.waitForURL('**/senna')
  // With its stream closed over and over, the recording can't be delivered, so its audio stays in
  // a folder on disk. That folder is what the deletion has to remove.
  service.faults.add('recordingStream', { close: true, times: 1000 })
  await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Interview', calendarEvent: null }),
  )
  const userData = await client.run(({ app }) => app.getPath('userData'))
  const folders = () => readdir(path.join(userData, 'recordings'))
  expect(await folders()).toHaveLength(1)

  const { email } = service.data.users.find(({ id }) => id === 'marcus')!
  const confirm = await prepareDeletion(page, client, email)
  service.faults.add('deleteCurrentUser', { loseAnswer: true, times: 3 })
  await confirm()
  await page.getByRole('button', { name: 'Google' }).waitFor()
  await expect.poll(folders).toEqual([])
})
