/*
 * Drives the template settings in a real browser, with the whole app running on a demo service.
 * The tests act through labels and buttons, and several then compare the screen with what the
 * service holds. Templates save without a save button, so stored results are polled for instead of
 * being read at once.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { api } from '~/api/endpoints.ts'
import { crashPage, renderApp } from '../../testApp.tsx'
import { createDemoService } from '../../testService.ts'

/**
 * Locators search the page anew at each use, so these can be shared by the tests and still match
 * after another template has been opened.
 */
const title = page.getByLabelText('Template title')
const sectionTitle = page.getByLabelText('Section title')
const prompt = page.getByLabelText('Section prompt')
/**
 * Looks inside list items only, so a button of the same name elsewhere on the page doesn't match.
 */
const row = (name: string) => page.getByRole('listitem').getByRole('button', { name })

async function openSettings() {
  const service = createDemoService()
  const { router } = await renderApp({ client: service.client, path: '/senna/settings/summary-templates' })
  // With no template in the path, this one opens first. Waiting for it keeps the tests from typing
  // into an editor that isn't there yet.
  await expect.element(title).toHaveValue('Clinic feedback round')
  // Searches by the title as stored now: after a rename only the new title finds the template.
  const find = (name: string) => service.data.summaryTemplates.find((template) => template.title === name)
  return { service, router, find }
}

test('a new template saves by itself, and keeps what is half typed', async () => {
  const { service, find } = await openSettings()
  await page.getByRole('button', { name: 'New template' }).click()
  await title.fill('Board call')
  await sectionTitle.fill('Votes')
  await prompt.fill('Who voted how')
  await page.getByRole('button', { name: 'Add section' }).click()
  // A title without a prompt can't be saved, so from here on this section lives only in the draft.
  await sectionTitle.last().fill('Half')
  await expect.element(row('Board call')).toBeVisible()
  await expect.element(sectionTitle.last()).toHaveValue('Half')
  await row('Product review').click()
  await expect.element(title).toHaveValue('Product review')
  await row('Board call').click()
  await expect.element(sectionTitle.last()).toHaveValue('Half')
  // The draft must have reached storage before the crash, or there would be nothing to restore.
  await expect.poll(() => JSON.stringify(localStorage)).toContain('Half')
  await crashPage()
  const { router } = await renderApp({ client: service.client, path: '/senna/settings/summary-templates' })
  await row('Board call').click()
  await expect.element(sectionTitle.last()).toHaveValue('Half')
  // The prompt completes the section, so the template can be saved again, now with both sections.
  await prompt.last().fill('and whole')
  // The page is left without a blur.
  await router.navigate({ to: '/senna/settings/preferences' as string })
  await expect.poll(() => find('Board call')?.sections.length).toBe(2)
  // Switching templates, the crash and the second start must not create the template again.
  expect(service.requestsOf('createSummaryTemplate')).toHaveLength(1)
})

test('Enter leads from a title to what stands below it', async () => {
  const { find } = await openSettings()
  await page.getByRole('button', { name: 'Add section' }).click()
  // Nothing is clicked in between: this works only if the new title has the focus and Enter moves
  // on to the prompt.
  await userEvent.keyboard('Next steps{Enter}Who does what')
  await row('Product review').click()
  await expect
    .poll(() => find('Clinic feedback round')?.sections.at(-1))
    .toEqual({ title: 'Next steps', prompt: 'Who does what' })
})

test('a template opens as it is by now, and saving it keeps what a colleague adds meanwhile', async () => {
  const { service, find } = await openSettings()
  // Another template is opened first, so that the change below happens while this one is closed.
  await row('Notes to myself').click()
  await expect.element(title).toHaveValue('Notes to myself')
  const mine = find('Clinic feedback round')!
  const { sections, visibility, category, language } = mine
  // Calls the endpoint directly instead of using the editor, so the page has to fetch the new
  // title and the two sections that are left.
  await api.updateSummaryTemplate({
    client: service.client,
    path: { workspace_id: 'senna', template_id: mine.id },
    body: { title: 'Clinic round', visibility, category, language, sections: sections.slice(0, 2) },
    throwOnError: true,
  })
  await row('Clinic feedback round').click()
  await expect.element(title).toHaveValue('Clinic round')
  expect(sectionTitle.elements()).toHaveLength(2)
  // The open editor knows of two sections. Sending just those would drop this one, so the three
  // expected below show that the save merged them.
  find('Clinic round')!.sections.push({ title: 'Risks', prompt: 'What could go wrong' })
  await title.fill('Clinics')
  await row('Product review').click()
  await expect.poll(() => find('Clinics')?.sections.length).toBe(3)
})

test('what is written in a template that a colleague deletes can still be copied, also on return', async () => {
  const { service, router, find } = await openSettings()
  await prompt.first().fill('What the clinics said of the new calendar')
  const path = { workspace_id: 'senna', template_id: find('Clinic feedback round')!.id }
  // Deleted under another user while the prompt is still unsaved, so the save on leaving the page
  // has nowhere to go.
  await api.deleteSummaryTemplate({ client: service.clientOf('linh'), path, throwOnError: true })
  await router.navigate({ to: '/senna/settings/preferences' as string })
  await expect.element(page.getByText("Couldn't save template").first()).toBeVisible()
  router.history.back()
  await expect.element(page.getByText('What the clinics said of the new calendar')).toBeVisible()
  await page.getByRole('button', { name: 'Discard draft' }).click()
  await expect.element(page.getByText('What the clinics said of the new calendar')).not.toBeInTheDocument()
})

test('from its search the arrow key leads to what it finds, and nowhere before that is there', async () => {
  await openSettings()
  const search = page.getByLabelText('Search templates')
  search.element().focus()
  // The keys follow the text at once, before the search has its results, so they must neither move
  // the focus nor open a template.
  await userEvent.keyboard('stand{ArrowDown}{Enter}')
  await expect.element(search).toHaveAttribute('aria-busy', 'false')
  await expect.element(search).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}{Enter}')
  await expect.element(title).toHaveValue('Stand-up')
})

test('a failed search leaves the editor alone', async () => {
  const { service } = await openSettings()
  service.faults.add('listWorkspaceSummaryTemplates', { error: { status: 400 }, times: 9 })
  await title.fill('Half a title')
  await page.getByLabelText('Search templates').fill('stand')
  await expect.element(page.getByText("Couldn't load templates")).toBeVisible()
  // The list has failed by now, yet the editor beside it must still be mounted with its text.
  await expect.element(title).toHaveValue('Half a title')
})

test('a colleague’s template is read, copied and then one’s own', async () => {
  // This user doesn't own the template, so it opens read-only and has to be copied before it can
  // be edited.
  const service = createDemoService({ user: 'nam' })
  await renderApp({ client: service.client, path: '/senna/settings/summary-templates' })
  await row('Stand-up').click()
  await expect.element(page.getByText('View only')).toBeVisible()
  await expect.element(title).toHaveAttribute('readonly')
  await page.getByRole('button', { name: 'Edit a copy' }).click()
  await expect.element(title).toHaveValue('Stand-up (Copy)')
  expect(service.data.summaryTemplates.at(-1)).toMatchObject({ user_id: 'nam', visibility: 'private' })
  await page.getByRole('button', { name: 'Template actions' }).click()
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Delete template' }).click()
  await expect.element(page.getByText('Template deleted').first()).toBeVisible()
  // Waits until the editor has moved on from the deleted copy before the service's data is
  // checked.
  await expect.element(title).not.toHaveValue('Stand-up (Copy)')
  await userEvent.keyboard('{Escape}')
  expect(service.data.summaryTemplates.some((template) => template.title.includes('Copy'))).toBe(false)
})
