import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { WorkspaceProviders } from '../../core/testing/WorkspaceProviders.tsx'
import { createDemoService } from '../../testService.ts'
import type { DriveFilePick } from './driveItems.ts'
import { WorkspaceDrivePickerDialog } from './DrivePickerDialog.tsx'

async function openPicker(accountId: string) {
  const service = createDemoService()
  const row = service.data.driveAccounts.find(({ id }) => id === accountId)!
  const calls = {
    onPick: vi.fn<(pick: DriveFilePick) => void>(),
    onClose: vi.fn<() => void>(),
    onReconnect: vi.fn<() => void>(),
  }
  await render(
    <WorkspaceProviders client={service.client}>
      <WorkspaceDrivePickerDialog account={{ ...row, integration_id: row.id }} reconnecting={false} {...calls} />
    </WorkspaceProviders>,
  )
  return { service, ...calls }
}

const button = (name: string) => page.getByRole('button', { name, exact: true })
const names = () =>
  page
    .getByRole('row')
    .elements()
    .slice(1)
    .map((row) => row.querySelector('button')!.textContent)

test('a file is found in its folder and added', async () => {
  const { onPick, onClose } = await openPicker('drive-linh')
  await expect.element(page.getByRole('searchbox')).toHaveFocus()
  for (const name of ['My Drive', 'Patient portal', 'Research', 'Interviews 2026', 'Praxis Nord']) {
    await button(name).click()
  }
  await expect.poll(names).toEqual(['Transcripts', 'Consent forms.pdf'])
  // The longer path keeps its first folders in a menu.
  await button('Parent folders').click()
  await expect
    .poll(() =>
      page
        .getByRole('menuitem')
        .elements()
        .map((item) => item.textContent),
    )
    .toEqual(['My Drive', 'Patient portal', 'Research'])
  await page.getByRole('menuitem', { name: 'Patient portal' }).click()
  await expect.element(button('Add file')).toBeDisabled()
  await button('Release plan').click()
  await button('Add file').click()
  expect(onPick).toHaveBeenCalledExactlyOnceWith({
    input: { integration_id: 'drive-linh', reference: 'my_drive/Patient portal/Release plan.gsheet' },
    name: 'Release plan',
    mime_type: 'application/vnd.google-apps.spreadsheet',
    web_url: expect.stringContaining('https://drive.example/'),
  })
  expect(onClose).toHaveBeenCalledTimes(1)
})

test('a search looks through the whole drive, and a folder in it becomes the path', async () => {
  const { service } = await openPicker('drive-linh')
  await userEvent.keyboard('interview')
  expect(service.requestsOf('listDriveItems')).toHaveLength(1)
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('Search results')).toBeVisible()
  await button('Sort files').click()
  await page.getByRole('menuitemradio', { name: 'Relevance' }).click()
  await button('Interviews 2026').click()
  await expect.element(page.getByRole('navigation')).toHaveTextContent(/^LocationsInterviews 2026$/)
  // Without a search there is no relevance to sort by.
  await expect.element(page.getByRole('columnheader', { name: 'Name' })).toHaveAttribute('aria-sort', 'ascending')
  await expect
    .poll(() => names().slice(0, 4))
    .toEqual(['Praxis Nord', 'Interview 1.m4a', 'Interview 2.m4a', 'Interview 3.m4a'])
})

test('the arrow key leads from the search to the files', async () => {
  await openPicker('drive-linh')
  await button('My Drive').click()
  await button('Patient portal').click()
  await expect.element(button('Release plan')).toBeVisible()
  await page.getByRole('searchbox').click()
  await userEvent.keyboard('{ArrowDown}{ArrowDown}')
  await expect.element(page.getByRole('row').nth(2).getByRole('button').first()).toHaveFocus()
})

test('what can’t be added says why, and a filter that leaves nothing can be cleared', async () => {
  await openPicker('drive-linh')
  await button('My Drive').click()
  const locked = button('Payroll (restricted).xlsx')
  await expect.element(locked).toHaveAccessibleDescription('File unavailable')
  await locked.click({ force: true })
  await expect.element(button('Add file')).toBeDisabled()
  await button('Drafts').click()
  await expect.element(page.getByText('No files here')).toBeVisible()
  await button('Filter files').click()
  await page.getByRole('menuitemradio', { name: 'PDF' }).click()
  await expect.element(page.getByText('Choose another file type or clear the filter.')).toBeVisible()
  await button('Clear filter').click()
  await expect.element(page.getByText('No files here')).toBeVisible()
})

test('a file’s actions stand behind its button and at the pointer, in both views', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  await openPicker('drive-linh')
  await button('My Drive').click()
  await button('Payroll (restricted).xlsx').click({ button: 'right', force: true })
  await expect.element(page.getByRole('menuitem')).toHaveTextContent('Open in Google Drive')
  await page.getByRole('menuitem').click()
  expect(open.mock.lastCall).toEqual([expect.stringMatching(/^https:/), '_blank', 'noopener,noreferrer'])

  await button('Grid view').click()
  await button('Actions for Logo.png').click()
  await page.getByRole('menuitem', { name: 'Select file' }).click()
  await expect.element(button('Logo.png')).toHaveAttribute('aria-pressed', 'true')
  await expect.element(button('Add file')).toBeEnabled()
})

test('a double click on a folder opens it and does nothing to what is in it', async () => {
  await openPicker('drive-senna-archive')
  await button('Shared drives').click()
  await button('Clinics').click()
  await expect.element(button('Clinic 1')).toBeVisible()
  await button('Shared drives').click()
  // Its files are there at once.
  await button('Clinics').dblClick()
  await expect.element(button('Clinic 1')).toHaveAttribute('aria-pressed', 'false')
  await expect.element(button('Add file')).toBeDisabled()
})

test('when the drive has to be connected again halfway, its files stay but none can be added', async () => {
  const { onReconnect } = await openPicker('drive-senna-archive')
  await button('Shared drives').click()
  await button('Clinics').click()
  await button('Clinic 1').click()
  await expect.element(button('Add file')).toBeEnabled()
  await button('Load more').click()
  await expect.element(page.getByText('This integration needs to be reconnected.')).toBeVisible()
  // The long list draws only what is in view, and that is its end now.
  page.getByRole('columnheader').first().element().scrollIntoView()
  await expect.element(button('Clinic 1')).toBeVisible()
  await expect.element(button('Add file')).toBeDisabled()
  await button('Reconnect').click()
  expect(onReconnect).toHaveBeenCalledTimes(1)
})
