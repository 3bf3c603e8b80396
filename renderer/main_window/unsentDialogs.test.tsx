import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { api } from '~/api/index.ts'
import { renderApp } from './testApp.tsx'
import { createDemoService, type DemoService } from './testService.ts'

let service: DemoService
beforeEach(async () => {
  await page.viewport(1280, 800)
  service = createDemoService()
})

const rowOf = (name: string) => page.getByRole('table').getByRole('row', { name })
const choose = async (name: string) => {
  await rowOf(name).getByRole('button', { name: 'Contact actions' }).click()
  await page.getByRole('menuitem', { name: 'Edit' }).click()
}

test('what is typed in a dialog outlives its row, Escape, a press beside it and a way to another page', async () => {
  const { host, router } = await renderApp({ client: service.client, path: '/senna/companies' })
  await expect.poll(() => page.getByRole('table').elements().length).toBe(1)
  host.emit('app', 'onNavigate', '/senna/contacts')
  await expect.element(page.getByRole('button', { name: 'New contact' })).toBeVisible()
  const contact = service.data.contacts[0]!
  await expect.element(rowOf(contact.name)).toBeVisible()
  const dialog = page.getByRole('dialog', { name: 'Edit contact' })

  await choose(contact.name)
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog).not.toBeInTheDocument()

  await choose(contact.name)
  const title = dialog.getByRole('textbox', { name: 'Job title' })
  await userEvent.fill(title, 'Head of claims')
  await api.deleteContact({
    client: service.clientOf('marcus'),
    path: { workspace_id: contact.workspace_id, contact_id: contact.id },
  })
  window.dispatchEvent(new Event('focus'))
  await expect.poll(() => rowOf(contact.name).elements()).toEqual([])
  await userEvent.keyboard('{Escape}')
  await userEvent.click(document.body, { position: { x: 5, y: 400 } })
  host.emit('app', 'onNavigate', '/senna/projects')
  host.emit('app', 'onOpenSettings')
  history.back()
  await expect.element(title).toHaveValue('Head of claims')
  expect(router.state.location.pathname).toBe('/senna/contacts')

  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/settings/preferences')
})

test('a question goes with the page of its record, instead of over to another one', async () => {
  const [first, second] = [service.data.contacts[0]!, service.data.contacts[1]!]
  const { host, router } = await renderApp({ client: service.client, path: `/senna/contacts/${first.id}` })
  host.emit('app', 'onNavigate', `/senna/contacts/${second.id}`)
  await page.getByRole('button', { name: `More options for ${second.name}` }).click()
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  const question = page.getByRole('alertdialog')
  await expect.element(question).toHaveTextContent(second.name)
  await expect.poll(() => router.state.location.pathname).toBe(`/senna/contacts/${second.id}`)
  router.history.back()
  await expect.element(question).not.toBeInTheDocument()
})
