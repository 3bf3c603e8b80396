/*
 * Drives the sharing settings page in a browser against a demo service. One list is edited in the
 * form while another changes on the service, and the first save fails, so the test covers the
 * merge, the retry and the state of the save button in one run.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { PermissionRequest } from '~/api/index.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService } from '../../testService.ts'

const everyone = (role: 'editor' | 'viewer'): PermissionRequest => ({
  grantee: { type: 'workspace', workspace_id: 'senna' },
  role,
})

test('all lists are saved, and those that nobody touched as a colleague has left them', async () => {
  const service = createDemoService()
  const workspace = service.data.workspaces.find(({ id }) => id === 'senna')!
  workspace.default_recording_permissions = [everyone('viewer')]
  await renderApp({ client: service.client, path: '/senna/settings/sharing' })
  const save = page.getByRole('button', { name: 'Save changes' })
  const access = page.getByRole('button', { name: 'Everyone at Senna Health' }).first()
  const choose = async (name: string) => page.getByRole('menuitemradio', { name }).click()

  await expect.element(save).toBeDisabled()
  await access.click()
  await choose('Restricted')
  await expect.element(save).toBeEnabled()

  // Changed after the form has read the workspace, so the form still holds the older file list.
  workspace.default_file_permissions = [everyone('viewer')]
  service.faults.add('updateWorkspace', { error: { status: 503 } })
  await save.click()
  await expect.element(page.getByText("Couldn't update workspace").first()).toBeVisible()
  // The edit has to survive the failed request, as nothing is chosen again before this click.
  await save.click()
  await expect.element(page.getByText('Workspace updated').first()).toBeVisible()
  // The recordings carry the edit, an empty list, while the docs carry the colleague's viewer
  // grant instead of the value the form started with.
  expect(service.requestsOf('updateWorkspace').at(-1)!.body).toEqual({
    default_recording_permissions: [],
    default_directory_permissions: workspace.default_directory_permissions,
    default_file_permissions: [everyone('viewer')],
  })
  await expect.element(save).toBeDisabled()
})
