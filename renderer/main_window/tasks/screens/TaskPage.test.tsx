/*
 * Runs the app in a browser against a demo service and checks how the task page saves, merges,
 * restores and refuses what people do. A test usually opens a task with show, works through roles
 * and the keyboard, then compares the stored records and the recorded requests. Colleagues are
 * played by a second client or by changing a record directly, after which a focus event or a timer
 * makes the page read again. Faults hold, refuse or lose answers, to fix the order of events.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { api } from '~/api/index.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'
// Loaded with the test, and not while it waits for it.
import '~/ui/markdown/editor/MarkdownEditorCore.tsx'
import './TaskPage.tsx'
import './TasksPage.tsx'

/**
 * Made anew for each test, as tests change its records. The helpers below read this variable when
 * they are called, so they follow a test that replaces the service.
 */
let service: DemoService
beforeEach(async () => {
  await page.viewport(1280, 900)
  service = createDemoService()
})

const show = (id: string) => renderApp({ client: service.client, path: `/senna/tasks/${id}` })
/**
 * Gives the stored object itself and no copy, so tests also write through it. Once the task is
 * deleted it gives undefined.
 */
const row = (id: string) => service.data.tasks.find((task) => task.id === id)
/**
 * A name given as a string also matches longer names that contain it, hence the first match.
 */
const button = (name: string | RegExp) => page.getByRole('button', { name }).first()
/**
 * A locator looks its element up again at each use, so this one outlives navigation and serves all
 * tests.
 */
const title = page.getByRole('textbox', { name: 'Task title' })
/**
 * Joins the task a request was addressed to with what it sent: task_id 'eng-1' with the body {
 * title: 'Drift' } becomes { id: 'eng-1', title: 'Drift' }.
 */
const bodies = (id: 'updateTask' | 'createTaskRelation') =>
  service.requestsOf(id).map(({ path, body }) => ({ id: path.task_id, ...(body as object) }))

test('a title is saved once, and never into the next task', async () => {
  const { router } = await show('eng-1')
  await expect.element(title).toHaveValue(row('eng-1')!.title)
  await title.fill('  Drift is gone ')
  // Nothing has confirmed the title yet, so leaving the page has to save it, without the
  // surrounding spaces.
  await router.navigate({ href: '/senna/tasks/eng-2' })
  await expect.element(title).toHaveValue(row('eng-2')!.title)
  // Enter in the untouched title of eng-2 must send nothing. The whole list of updates is compared
  // below, so a stray one would show.
  await title.click()
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => bodies('updateTask')).toEqual([{ id: 'eng-1', title: 'Drift is gone' }])
})

test('who goes on writing after the title writes the description', async () => {
  // Set before the page opens, so that it is part of the first read.
  row('eng-1')!.description = 'Find the cause'
  await show('eng-1')
  const description = page.getByRole('textbox', { name: 'Description' })
  await expect.element(description).toHaveAttribute('contenteditable', 'true')
  // Leaves a selection within the description. Enter in the title has to move the caret to the end
  // of the text, or ' now' would land in the middle or replace a word.
  await description.dblClick()
  await title.fill('Drift')
  await userEvent.keyboard('{Enter} now')
  await title.click()
  await expect.poll(() => row('eng-1')!.description).toBe('Find the cause now')
  // One update for the title and one for the description.
  expect(bodies('updateTask')).toHaveLength(2)
})

test('of two new titles the later one stays, and whoever wrote it is told of the other', async () => {
  await show('eng-1')
  await expect.element(title).toHaveValue(row('eng-1')!.title)
  await title.fill('Drift is gone')
  const path = { workspace_id: 'senna', task_id: 'eng-1' }
  // Marcus saves while the other title is typed but not yet confirmed, which makes the Enter below
  // the later write.
  await api.updateTask({ client: service.clientOf('marcus'), path, body: { title: 'Watch the pumps' } })
  await title.click()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('Somebody else wrote “Watch the pumps” here meanwhile').first()).toBeVisible()
  expect(row('eng-1')!.title).toBe('Drift is gone')
})

test('what two people write into one description at the same time stays, and what is refused is offered again', async () => {
  row('eng-1')!.description = 'Find the cause\n\nWrite a test'
  const { router } = await show('eng-1')
  const description = page.getByRole('textbox', { name: 'Description' })
  await expect.element(description).toHaveAttribute('contenteditable', 'true')
  await description.click()
  await userEvent.keyboard('{Control>}{End}{/Control} first')
  // Marcus adds to the first paragraph while the page has added to the second. Neither text
  // contains the other's change, so only a merge can give 'Find the cause today' followed by
  // 'Write a test first'.
  const body = { description: 'Find the cause today\n\nWrite a test' }
  await api.updateTask({ client: service.clientOf('marcus'), path: { workspace_id: 'senna', task_id: 'eng-1' }, body })
  await title.click()
  await expect.poll(() => row('eng-1')!.description).toBe('Find the cause today\n\nWrite a test first')
  await expect.element(description).toHaveTextContent('today')

  // Refused once the page is left, whose copies still have it when it is opened again.
  const refusal = { code: 'forbidden_action', action: 'update', message: '' } as const
  // Nine times, so that repeated attempts are refused as well and the text stays unsaved.
  service.faults.add('updateTask', { error: { status: 403, body: refusal }, times: 9 })
  await description.click()
  await userEvent.keyboard(' and then')
  await router.navigate({ href: '/senna/tasks' })
  await expect.element(page.getByText("Couldn't update task").first()).toBeVisible()
  await router.navigate({ href: '/senna/tasks/eng-1' })
  await expect.element(page.getByText('Unsaved changes')).toBeVisible()
})

test('texts whose answers were lost count as saved, and give way to what a colleague writes next', async () => {
  await show('eng-1')
  const description = page.getByRole('textbox', { name: 'Description' })
  await expect.element(description).toHaveAttribute('contenteditable', 'true')
  // Two, for the title and the description. The service stores both texts, but the page gets no
  // answer that says so.
  service.faults.add('updateTask', { loseAnswer: true, times: 2 })
  await title.fill('Drift')
  await description.click()
  await userEvent.keyboard('Cause found')
  await title.click()
  await expect.poll(() => row('eng-1')).toMatchObject({ title: 'Drift', description: 'Cause found' })
  // Waits for at least four reads of the task, so that the page has asked again before Marcus
  // writes.
  await expect.poll(() => service.requestsOf('fetchTask').length).toBeGreaterThan(3)
  const body = { title: 'Drift is gone', description: 'Cause found today' }
  await api.updateTask({ client: service.clientOf('marcus'), path: { workspace_id: 'senna', task_id: 'eng-1' }, body })
  await expect
    .poll(() => {
      // Sent at each poll, as one focus event could come too early to bring in the new texts.
      window.dispatchEvent(new Event('focus'))
      return [title.element().getAttribute('value'), description.element().textContent]
    })
    .toEqual([body.title, body.description])
  // A lost answer must not be reported as a failed update.
  expect(page.getByText("Couldn't update task").elements()).toEqual([])
})

test('what stands below a task’s files shows where it will stay, or after a second', async () => {
  // Keeps the attachments from being answered until files.release() is called.
  const files = service.faults.hold('listTaskAttachments')
  await show('eng-1')
  await expect.element(page.getByText('Loading files and related items')).toBeVisible()
  // A busy machine takes longer than the page waits.
  const waits = document.getAnimations().filter(({ effect }) => effect!.getTiming().delay === 1000)
  // Stopping the animations at zero keeps their one-second delay from running out, however long
  // the checks take. finish() later jumps to the end, as if the second had passed.
  for (const wait of waits) {
    wait.pause()
    wait.currentTime = 0
  }
  // A role query skips hidden elements unless told otherwise, and this heading has to be found
  // while it is hidden.
  const activity = page.getByRole('heading', { name: 'Activity', includeHidden: true })
  await expect.element(activity).not.toBeVisible()
  // The files are still held here, so it is the end of the wait that brings the activity into
  // view.
  for (const wait of waits) wait.finish()
  await expect.element(activity).toBeVisible()
  files.release()
  await expect.element(page.getByRole('heading', { name: 'Resources' })).toBeVisible()
})

test('a status that a colleague has just made is named and offered', async () => {
  await show('eng-1')
  const status = page.getByRole('combobox', { name: 'Set status' }).first()
  await expect.element(status).toHaveTextContent('In progress')
  // With throwOnError a failed request ends the test here, and data is typed as present.
  const options = { client: service.clientOf('marcus'), throwOnError: true } as const
  const { data: made } = await api.createTeamTaskStatus({
    ...options,
    path: { workspace_id: 'senna', team_id: row('eng-1')!.team_id },
    body: { name: 'On trial', category: 'started', description: null },
  })
  row('eng-1')!.status_id = made.id
  // The task is read again, but its statuses aren't yet.
  const { release } = service.faults.hold('listTaskStatuses')
  window.dispatchEvent(new Event('focus'))
  await expect.element(status).toHaveTextContent('On trial')
  release()
  await status.click()
  await expect.element(page.getByRole('option', { name: 'On trial' })).toBeVisible()
})

test('what is being written outlives a lost sign-in of the same user, and can be copied when the task is gone', async () => {
  const { host } = await show('eng-1')
  const field = page.getByRole('textbox', { name: 'Leave a comment…' })
  await expect.element(field).toHaveAttribute('contenteditable', 'true')
  await field.click()
  await userEvent.keyboard('Half a sentence')
  const description = page.getByRole('textbox', { name: 'Description' })
  await description.click()
  await userEvent.keyboard('Cause found')
  // Set before the status changes, so that a read of the task around the sign-out is turned away
  // too.
  service.faults.add('fetchTask', { error: { status: 401 } })
  host.emit('auth', 'onStatusChange', 'signedOut')
  await expect.element(page.getByRole('button', { name: 'Continue with Google' })).toBeVisible()
  // Nothing has been stored so far, so what arrives after signing in again must come from what the
  // page kept.
  expect(row('eng-1')!.description).toBe(null)
  host.emit('auth', 'onStatusChange', 'signedIn')
  await expect.element(field).toHaveTextContent('Half a sentence')
  await expect.poll(() => row('eng-1')!.description).toContain('Cause found')

  await expect.element(description).toHaveTextContent('Cause found')
  await description.click()
  await userEvent.keyboard('{Control>}{End}{/Control} today')
  // indexOf compares by identity, which works because row returns the stored object. With the
  // record gone, the next read fails and both unsent texts have to appear beside the error.
  service.data.tasks.splice(service.data.tasks.indexOf(row('eng-1')!), 1)
  window.dispatchEvent(new Event('focus'))
  await expect.element(page.getByRole('heading', { level: 1, name: "Couldn't load task" })).toBeVisible()
  await expect.element(page.getByText('Half a sentence')).toBeVisible()
  await expect.element(page.getByText('Cause found today')).toBeVisible()
  await expect.element(button('Copy draft')).toBeVisible()
})

test('a task shows what others link with it, and what is gone', async () => {
  // Only intervals are faked, so timeouts go on working for the app and for the retrying checks.
  // This has to come before show, or the page would start its intervals on the real clock.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  // Runs even when the test fails, so that the fake clock doesn't leak into the next one.
  onTestFinished(() => void vi.useRealTimers())
  await show('eng-3')
  await expect.element(page.getByText('No related items')).toBeVisible()
  const related = page.getByRole('main').getByRole('link', { name: 'Patient portal kick-off' })
  row('eng-3')!.context_ids = ['portal-kickoff']
  // No event announces the change to the record; half a minute on the fake clock is what makes the
  // page read it again.
  vi.advanceTimersByTime(30_000)
  await expect.element(related).toBeVisible()
  row('eng-3')!.context_ids = []
  vi.advanceTimersByTime(30_000)
  await expect.element(related).not.toBeInTheDocument()
})

test('an unsent comment waits for whoever comes back, until it is sent, and one that is refused comes back', async () => {
  const { router } = await show('eng-1')
  const comment = page.getByRole('textbox', { name: 'Leave a comment…' })
  // Waits for the title of the visited task and for an editable field, since keys pressed earlier
  // could go to the page being left.
  const visit = async (id: string) => {
    await router.navigate({ href: `/senna/tasks/${id}` })
    await expect.element(title).toHaveValue(row(id)!.title)
    await expect.element(comment).toHaveAttribute('contenteditable', 'true')
  }
  await visit('eng-1')
  await comment.click()
  await userEvent.keyboard('It drifts')
  await visit('eng-2')
  await expect.element(comment).toHaveTextContent('')
  await visit('eng-1')
  await expect.element(comment).toHaveTextContent('It drifts')
  await comment.click()
  await userEvent.keyboard('{Control>}{End}{/Control} again{Control>}{Enter}{/Control}')
  await expect.element(page.getByRole('paragraph').filter({ hasText: 'It drifts again' })).toBeVisible()
  await expect.element(comment).toHaveTextContent('')
  // Keeps the second comment on its way through two page changes. The refusal with status 500
  // comes only when this promise is resolved.
  const refused = Promise.withResolvers<void>()
  service.faults.add('createTaskComment', { delay: refused.promise, error: { status: 500 } })
  await comment.click()
  await userEvent.keyboard('Since May{Control>}{Enter}{/Control}')
  await visit('eng-2')
  await visit('eng-1')
  // It is on its way, and isn't sent twice.
  await expect.element(comment).toHaveTextContent('Since May')
  await comment.click()
  await userEvent.keyboard('{Control>}{Enter}{/Control}')
  refused.resolve()
  await expect.element(button('Comment')).toBeEnabled()
  // One request for 'It drifts again' and one for 'Since May'. The second Control+Enter came while
  // the latter was still pending and must have added none.
  expect(service.requestsOf('createTaskComment')).toHaveLength(2)
  await expect.element(comment).toHaveTextContent('Since May')
})

test('that a task blocks another is stored with the one that waits, and taken from there', async () => {
  await show('eng-6')
  // exact is needed because 'Add' would otherwise match each button whose name contains it.
  await page.getByRole('button', { name: 'Add', exact: true }).click()
  await expect.element(page.getByRole('listbox', { name: 'Add relation' })).toHaveFocus()
  await userEvent.keyboard('blocki{Enter}')
  await page.getByPlaceholder('Search tasks').fill('Flaky')
  await page.getByRole('option', { name: /Flaky test/ }).click()
  await expect.element(page.getByRole('link', { name: /Flaky test/ })).toBeVisible()
  // The relation was made on the page of eng-6, yet the request goes to eng-7 and says that it is
  // blocked by eng-6. Removing it below has to address eng-7 as well.
  expect(bodies('createTaskRelation')).toEqual([{ id: 'eng-7', related_task_id: 'eng-6', relation_type: 'blocked_by' }])
  await button('Remove relation').click()
  await expect.element(page.getByText('No relations')).toBeVisible()
  // The button that had the focus went away with the relation, so the focus has to land on
  // something that still exists.
  await expect.element(page.getByRole('button', { name: 'Add', exact: true })).toHaveFocus()
  expect(service.requestsOf('deleteTaskRelation')[0]!.path.task_id).toBe('eng-7')
})

test('removed files go at once, one after the other, and pass the focus on', async () => {
  await show('pd-1')
  await expect.element(button(/^Remove .*csv/)).toBeVisible()
  // Held until both files are gone from the page, which shows that rows disappear without waiting
  // for an answer.
  const { release } = service.faults.hold('updateTask')
  ;(button(/^Remove .*csv/).element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}{Tab}{Enter}')
  await expect.element(button(/^Remove .*csv/)).not.toBeInTheDocument()
  const next = button(/^Remove .*svg/)
  // The focus may be on the row itself or on something in it, so the nearest list item is
  // compared.
  await expect.poll(() => document.activeElement!.closest('[role=listitem], li')?.contains(next.element())).toBe(true)
  await userEvent.keyboard('{ArrowRight}{Enter}{Tab}{Enter}')
  await expect.element(page.getByText('No attachments')).toBeVisible()
  await expect.element(button('Add attachment')).toHaveFocus()
  release()
  // Both removals have to reach the stored list. If the second were worked out from the old ids,
  // it would put the first file back.
  await expect.poll(() => row('pd-1')!.attachment_ids).toEqual([])
})

test('a task gets a parent and loses it, and only others are offered', async () => {
  await show('eng-6')
  await button('More options for ENG-6').click()
  await page.getByRole('menuitem', { name: 'Set parent task' }).click()
  const search = page.getByPlaceholder('Search tasks')
  // The empty result checks that the picker doesn't offer the open task as its own parent.
  await search.fill('Upgrade the queue')
  await expect.element(page.getByText('No tasks found')).toBeVisible()
  await search.fill('Flaky')
  await page.getByRole('option', { name: /Flaky test/ }).click()
  await expect.element(page.getByText('Subtask of')).toBeVisible()
  await button('More options for ENG-6').click()
  await page.getByRole('menuitem', { name: 'Change parent' }).click()
  await button('Remove parent').click()
  // Both changes send parent_task_id alone, first with the chosen id and then with null.
  await expect
    .poll(() => bodies('updateTask'))
    .toEqual([
      { id: 'eng-6', parent_task_id: 'eng-7' },
      { id: 'eng-6', parent_task_id: null },
    ])
})

test('a deleted task leads to the list, and is asked for no more; who has gone on meanwhile stays there', async () => {
  const { router } = await show('eng-6')
  const remove = async (key: string) => {
    await button(`More options for ${key}`).click()
    await page.getByRole('menuitem', { name: 'Delete task' }).click()
    await button('Delete').click()
  }
  await remove('ENG-6')
  await expect.poll(() => router.state.location.pathname).toBe('/senna/tasks')
  await expect.element(page.getByRole('listitem', { name: /Moved instances/ })).toBeVisible()
  expect(row('eng-6')).toBeUndefined()
  // The one read is that of opening the page; a deleted task must not be fetched again.
  expect(service.requestsOf('fetchTask')).toHaveLength(1)

  await router.navigate({ href: '/senna/tasks/eng-5' })
  // arrived settles when the delete request has reached the service, so the user moves on while it
  // is under way.
  const { arrived, release } = service.faults.hold('deleteTask')
  await remove('ENG-5')
  await arrived
  await router.navigate({ href: '/senna/projects' })
  release()
  // Waits for the answers, because the path would be unchanged in any case before the deletion has
  // been answered.
  await service.answered()
  expect(row('eng-5')).toBeUndefined()
  expect(router.state.location.pathname).toBe('/senna/projects')
})

test('who may not change a task reads it', async () => {
  // Replaces the service from beforeEach. It has to happen before show, which takes its client
  // from this variable.
  service = createDemoService({ user: 'aisha' })
  await show('eng-6')
  await expect.element(title).toHaveAttribute('readonly')
  await expect.element(page.getByText('No relations')).toBeVisible()
  await expect.element(page.getByRole('combobox', { name: 'Set status' })).toBeDisabled()
  // Read at once and without retrying, so it proves something only after the checks above have
  // waited for the relations to load.
  expect(page.getByText(/Add subtask|Resources|Related/).elements()).toEqual([])
})
