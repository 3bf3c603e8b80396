/*
 * Runs the update and activity sections of a project in a browser against a demo service, and
 * checks both what the user sees and what the service has stored. showUpdates renders the page and
 * returns the service, extended with comeBack for leaving and returning. Faults put on the service
 * make a call fail, wait or lose its answer, so they have to be set before the step that should
 * meet them.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { api } from '~/api/index.ts'
import { UserMemory, UserMemoryContext } from '../../../core/auth/userMemory.ts'
import { WorkspaceProviders } from '../../../core/testing/WorkspaceProviders.tsx'
import { createDemoService, type DemoService } from '../../../testService.ts'
import { useProjectQuery } from '../../projectQueries.ts'
import { ProjectActivitySection } from '../ProjectActivitySection.tsx'
import { LatestUpdateSection } from './LatestUpdateSection.tsx'

/**
 * Renders nothing until the project has loaded, so the tests wait for elements and don't expect
 * them at once. The text of one update may show in both sections, hence the use of first() in many
 * lookups.
 */
function Updates() {
  const { data: project } = useProjectQuery('senna', 'portal')
  return (
    project && (
      <>
        <LatestUpdateSection project={project} />
        <ProjectActivitySection project={project} focused={false} />
      </>
    )
  )
}

/**
 * A test that needs other data changes a service first and passes it in; otherwise it gets a fresh
 * one.
 */
async function showUpdates(service = createDemoService(), memory = new UserMemory()) {
  const { unmount } = await render(
    <UserMemoryContext value={memory}>
      <WorkspaceProviders client={service.client}>
        <Updates />
      </WorkspaceProviders>
    </UserMemoryContext>,
  )
  return Object.assign(service, {
    // Mounts the page anew with the same service and the same UserMemory. What lived only in React
    // state is gone, so whatever is still there came from one of those two.
    async comeBack() {
      await unmount()
      await showUpdates(service, memory)
    },
  })
}

/**
 * Several updates may each have such a button, and the first is taken. Without `exact`, 'Comment'
 * would also match longer names that contain the word.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true }).first()
const choose = async (action: string) => {
  await button('Update actions').click()
  await page.getByRole('menuitem', { name: action }).click()
}
/** A colleague reports, and the page hears of it. */
async function publish(service: DemoService, body: string) {
  // The call goes through another user's client, so nothing on the page itself learns of the new
  // update.
  await api.createProjectUpdate({
    client: service.clientOf('marcus'),
    path: { workspace_id: 'senna', project_id: 'portal' },
    body: { content: { body, attachments: [] }, health: 'on_track' },
  })
  // Without this event nothing here would prompt the page to fetch again.
  window.dispatchEvent(new Event('focus'))
}

test('a new update takes the place of the one before, which returns when it is deleted', async () => {
  const service = await showUpdates()
  const earlier = page.getByText('Booking works end to end on staging.')
  await expect.element(earlier).toBeVisible()
  await button('New update').click()
  await expect.element(page.getByRole('textbox', { name: 'Write an update…' })).toHaveFocus()
  await userEvent.keyboard('Nearly there')
  await button('Post update').click()
  await expect.element(button('New update')).toBeVisible()
  // No health was picked in this test, so 'on_track' is what a post gets without a choice.
  expect(service.data.projectUpdates.at(-1)).toMatchObject({ project_id: 'portal', health: 'on_track' })

  await choose('Delete')
  // Holds back the activity list until release(), to look at the page while its history is still
  // the one from before the deletion. It has to be set before Delete is confirmed, or the reload
  // could slip through.
  const { release } = service.faults.hold('listProjectActivities')
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  // Not even in the history, which is still the old one.
  await expect.element(page.getByText('Nearly there')).not.toBeInTheDocument()
  await expect.element(earlier).toBeVisible()
  // Lets the held request finish, so that it doesn't hang on after the test.
  release()
})

test('an image in an update that the assistant has written is only a link, also while one edits it', async () => {
  const service = createDemoService()
  const update = service.data.projectUpdates.find(({ id }) => id === 'portal-week-5')!
  // The demo data is edited in place, which has to happen before the page is rendered and reads
  // it.
  update.is_ai = true
  const comment = service.data.projectComments.find(({ id }) => id === update.comment_id)!
  comment.body = '![Chart](https://images.invalid/?secret=1)'
  await showUpdates(service)
  const chart = page.getByRole('link', { name: 'Chart' })
  await expect.element(chart.first()).toBeVisible()
  await choose('Edit')
  await expect.element(page.getByRole('textbox', { name: 'Write an update…' }).getByText('Chart')).toBeVisible()
  // Searches the whole document, since by now the editor is open as well and could have made an
  // image of its own from the address.
  expect(document.querySelector('img[src*=secret]')).toBeNull()
})

test('a refused change stays in the editor, and is sent again', async () => {
  const service = await showUpdates()
  await choose('Edit')
  await page.getByRole('combobox', { name: 'Set health' }).click()
  await page.getByRole('option', { name: 'At risk' }).click()
  // Nothing has been sent yet, so the chosen health can only come back out of the UserMemory that
  // comeBack passes on.
  await service.comeBack()
  await choose('Edit')
  await expect.element(page.getByRole('combobox', { name: 'Set health' })).toHaveTextContent('At risk')
  // Meets one call: the first Save gets the 500, and the second is answered as usual.
  service.faults.add('updateProjectUpdate', { error: { status: 500 } })
  await button('Save').click()
  await expect.element(page.getByText("Couldn't save project update").first()).toBeVisible()
  await button('Save').click()
  await expect.element(button('Save')).not.toBeInTheDocument()
  const sent = service.requestsOf('updateProjectUpdate').map(({ body }) => body)
  // Both bodies hold health alone, so an edit sends just what was changed, and the repeat equals
  // the refused request.
  expect(sent).toEqual([{ health: 'at_risk' }, { health: 'at_risk' }])
  expect(service.data.projectUpdates.find(({ id }) => id === 'portal-week-5')?.health).toBe('at_risk')
})

test('an update that is being edited stays when a newer one comes, and never takes the place of another', async () => {
  const service = await showUpdates()
  const { projectUpdates } = service.data
  const field = page.getByRole('textbox', { name: 'Write an update…' })
  await choose('Edit')
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('Mine: ')
  await publish(service, 'Newer')
  await expect.element(page.getByText('Newer').first()).toBeVisible()
  await expect.element(field).toHaveTextContent('Mine:')

  // Takes the edited update out of the service without the page knowing, so that saving has no
  // target. The save has to fail then, and not fall on the newer update.
  projectUpdates.splice(
    projectUpdates.findIndex(({ id }) => id === 'portal-week-5'),
    1,
  )
  await button('Save').click()
  await expect.element(page.getByText("Couldn't save project update").first()).toBeVisible()
  await expect.element(field).toHaveTextContent('Mine:')
  // Looks through every stored comment, so it would notice the text on the newer update as well as
  // on the edited one.
  expect(service.data.projectComments.some(({ body }) => body.includes('Mine'))).toBe(false)
  await button('Cancel').click()
  await expect.element(field).not.toBeInTheDocument()
})

test('an update that is being answered stays when a newer one comes, until its replies are closed', async () => {
  const service = await showUpdates()
  // The name holds a count, as in '2 replies', so it is matched by a pattern and not by a fixed
  // text.
  const replies = page.getByRole('button', { name: /^\d+ replies$/ }).first()
  await replies.click()
  const reply = page.getByRole('textbox', { name: 'Leave a comment…' })
  await expect.element(reply).toHaveFocus()
  // The sentence is typed in two halves around the arrival of the newer update. Were the field
  // mounted anew in between, the first half or the focus would be lost and the full text would not
  // be there.
  await userEvent.keyboard('Will the ')
  await publish(service, 'Newer')
  await expect.element(page.getByText('Newer').first()).toBeVisible()
  await userEvent.keyboard('clinics')
  await expect.element(reply).toHaveTextContent('Will the clinics')
  // Once open, the toggle is found by its expanded state, whatever count its name shows.
  await page.getByRole('button', { expanded: true }).click()
  await expect.element(reply).not.toBeInTheDocument()
})

test('an update or a reply whose answer was lost is not stored twice', async () => {
  const service = await showUpdates()
  // Picks up both 'Once' and 'Once more'; anything stored twice would make the list longer than
  // the two expected entries.
  const stored = () => service.data.projectComments.map(({ body }) => body).filter((body) => body.startsWith('Once'))
  const failures = page.getByText(/^Couldn't save/)
  await button('New update').click()
  await expect.element(page.getByRole('textbox', { name: 'Write an update…' })).toHaveFocus()
  await userEvent.keyboard('Once')
  // The service stores the update, but the page gets no answer and can't tell this from a failure.
  service.faults.add('createProjectUpdate', { loseAnswer: true })
  // Reading the updates fails too, so the page can't find out that the post was stored. It has to
  // report a failure, and the second Post update must still not make a duplicate.
  service.faults.add('listProjectUpdates', { close: true })
  await button('Post update').click()
  await expect.element(failures.first()).toBeVisible()
  await button('Post update').click()
  await expect.element(button('New update')).toBeVisible()

  await button('Comment').click()
  await expect.element(page.getByRole('textbox', { name: 'Leave a comment…' })).toHaveFocus()
  await userEvent.keyboard('Once more')
  // No read is disturbed this time, and the reply has to appear without the user sending it again.
  service.faults.add('createProjectUpdateComment', { loseAnswer: true })
  await userEvent.keyboard('{Control>}{Enter}{/Control}')
  await expect.element(page.getByRole('paragraph').filter({ hasText: 'Once more' })).toBeVisible()
  expect(stored()).toEqual(['Once', 'Once more'])
})
