/*
 * Drives the create dialog in a real browser page against a demo service, from the button that
 * opens it to the request that is sent. Each test opens the dialog through one helper, which
 * leaves the focus in the title, and then looks at the page, at the recorded requests or at the
 * service's stored tasks. Faults added to the service stand for lost answers and refusals.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { Team } from '~/api/index.ts'
import { endOfDay } from 'date-fns'
import { session, user, workspace } from '../core/testing/records.ts'
import { WorkspaceProviders } from '../core/testing/WorkspaceProviders.tsx'
import { SessionContext } from '../core/session/session.ts'
import { createDemoService, type DemoService } from '../testService.ts'
import { CreateTaskDialog, type CreateTaskDialogProps } from './CreateTaskDialog.tsx'

let service: DemoService
beforeEach(() => {
  // A new service for each test, so that requests, faults and created tasks don't carry over.
  service = createDemoService()
})

/**
 * The order of teamIds matters: the form starts with the first team unless a default is given,
 * which is why the tests expect pd. An empty list gives a session without teams.
 */
async function open(props: CreateTaskDialogProps = {}, teamIds = ['pd', 'eng']) {
  const teams = teamIds.map((id) => service.data.teams.find((team) => team.id === id)!) as unknown as Team[]
  const current = { ...session(user('linh'), { ...workspace('senna'), id: 'senna' }), teams }
  await render(
    <WorkspaceProviders client={service.client}>
      <SessionContext value={{ session: current }}>
        <CreateTaskDialog {...props} />
      </SessionContext>
    </WorkspaceProviders>,
  )
  await page.getByRole('button', { name: 'New task' }).click()
  // Waits until the form is there and the title has the focus; the tests type with the bare
  // keyboard right after this.
  await expect.element(page.getByLabelText('Task title')).toHaveFocus()
}

/**
 * Locators look the element up at each use, so they can be made before anything is rendered.
 */
const submit = page.getByRole('button', { name: 'Create task' })
const chip = (name: string) => page.getByRole('combobox', { name })
const sent = () => service.requestsOf('createTask').map(({ body }) => body as Record<string, unknown>)

test('a task is created with what was typed up to the last moment', async () => {
  await open({ defaultProjectId: 'portal' })
  await expect.element(submit).toBeDisabled()
  await userEvent.keyboard('  Print the posters ')
  await page.getByRole('textbox', { name: 'Description' }).click()
  // Submits by key from within the description, right after typing, so the last characters must
  // already be in what is sent.
  await userEvent.keyboard('On A2{Control>}{Enter}{/Control}')
  await expect.element(page.getByText('Task created')).toBeVisible()
  expect(sent()).toEqual([
    expect.objectContaining({
      title: 'Print the posters',
      description: 'On A2',
      team_id: 'pd',
      status_id: 'pd-to-do',
      project_id: 'portal',
      priority: 'none',
      due_at: null,
      context: [],
    }),
  ])
  await expect.element(submit).not.toBeInTheDocument()
})

// The first attempt is reported as failed and the second as created, yet the store may hold one
// such task only. It counts stored tasks and not requests, since a repeated request alone would be
// no harm.
test('a task whose answer was lost is not created twice', async () => {
  await open({ defaultTitle: 'Print the posters' })
  service.faults.add('createTask', { loseAnswer: true })
  service.faults.add('listTasks', { close: true })
  await submit.click()
  await expect.element(page.getByText("Couldn't create task").first()).toBeVisible()
  await submit.click()
  await expect.element(page.getByText('Task created').first()).toBeVisible()
  expect(service.data.tasks.filter(({ title }) => title === 'Print the posters')).toHaveLength(1)
})

test('another team brings its own status, and a due day lasts until its end', async () => {
  await open({ defaultTitle: 'Plan', defaultStatusId: 'pd-done' })
  await expect.element(chip('Set status')).toHaveTextContent('Done')
  await chip('Team').click()
  await page.getByRole('option', { name: 'Engineering' }).click()
  await expect.element(chip('Set status')).toHaveTextContent('To do')
  await page.getByRole('button', { name: 'Due date' }).click()
  // Enter takes the day that has the focus, which the expectation below holds to be today, and
  // Escape closes the calendar.
  await userEvent.keyboard('{Enter}{Escape}')
  await submit.click()
  // The request leaves some time after the click, and reading the first one at once could find
  // nothing.
  await expect.poll(sent).toHaveLength(1)
  expect(sent()[0]).toMatchObject({
    team_id: 'eng',
    status_id: 'eng-to-do',
    due_at: endOfDay(new Date()).toISOString(),
  })
})

test('a refusal stands at the field that it names, or in a toast when there is none', async () => {
  await open({ defaultTitle: 'Plan', parentTaskId: 'gone' })
  await expect.element(page.getByText('New subtask')).toBeVisible()
  const refuse = (name: string) =>
    service.faults.add('createTask', {
      error: { status: 400, body: { code: 'invalid_argument', message: 'No', field_errors: { [name]: ['Is wrong'] } } },
    })
  // The estimate is among the form's fields, so its message is shown in the form. The parent task
  // further down has no field there, and only the general failure title appears.
  refuse('estimate')
  await submit.click()
  await expect.element(page.getByText('Is wrong')).toBeVisible()
  refuse('parent_task_id')
  await submit.click()
  await expect.element(page.getByText("Couldn't create task").first()).toBeVisible()
})

test('without a team nothing can be created', async () => {
  await open({}, [])
  await userEvent.keyboard('Plan')
  // The team is marked only because a title was typed; an untouched form would not complain yet.
  await expect.element(chip('Team')).toHaveAttribute('aria-invalid', 'true')
  await expect.element(submit).toBeDisabled()
})
