/*
 * Runs the whole app in the browser against a demo service and follows recordings through their
 * list and their page. The tests type and click as a user would, then compare what is shown, what
 * the address says and what the service was asked or now holds. Rows in `service.data` are changed
 * directly where somebody else's change is needed, and `service.faults` holds answers back or cuts
 * them off. The app answers in its own time, so results are mostly polled, and a plain `expect`
 * comes after a wait that has settled what it reads.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { paste } from '~/ui/kit/paste.ts'
import { lineTexts, placeCaret } from '../../intelligence/transcript/testTranscript.tsx'
import { crashPage, renderApp } from '../../testApp.tsx'
import { createDemoService } from '../../testService.ts'
// Loaded with the test, and not while it waits for them.
import './RecordingPage.tsx'
import './RecordingsPage.tsx'

/**
 * A name given as a string also matches as part of a longer one, so several buttons may fit.
 * Without `first()` a click would fail as ambiguous.
 */
const button = (name: string) => page.getByRole('button', { name }).first()
/**
 * Only the beginning of the name is matched, and it is looked up anew at each click. So it still
 * finds the button after the recording has been renamed.
 */
const menu = page.getByRole('main').getByRole('button', { name: /^More options for/ })

test('the list is filtered as its address says, and clearing leaves scope and order alone', async () => {
  const service = createDemoService()
  // The 30th of February doesn't exist, so `from` has to be dropped and not sent on as another
  // day. `under_15` has to arrive as 900, which is 15 times 60.
  const address =
    '/senna/recordings?scope=shared_with_me&dir=asc&duration=under_15&from=2020-02-30&participants=nobody@else.example'
  await renderApp({ client: service.client, path: address })
  await expect.element(page.getByText('No shared recordings')).toBeVisible()
  // The first request is the one compared: the filters must be read from the address before
  // anything is asked for. A `from` sent along would make the comparison fail.
  expect(service.requestsOf('listRecordings')[0]!.query).toEqual({
    scope: 'shared_with_me',
    sort_direction: 'asc',
    duration_max: '900',
    participant_emails: 'nobody@else.example',
    page: '1',
  })
  // A heading with a year shows that the scope does have recordings once the filters are gone. The
  // unreadable `from` has to leave the address too.
  await button('Clear filters').click()
  await expect.element(page.getByRole('heading', { name: /2024|2025|2026/ }).first()).toBeVisible()
  await expect.poll(() => location.search).toBe('?scope=shared_with_me&dir=asc')

  await button('Filter').click()
  await page.getByRole('combobox', { name: 'Participants' }).click()
  await userEvent.keyboard('marcus')
  await expect.element(page.getByRole('option', { name: /Marcus Feld/ })).toHaveAttribute('data-highlighted')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => location.search).toContain('participants=marcus@senna.example')
  // Holding the members back means that both Enter and Tab are pressed before there is an answer
  // to choose from. The choice must still be made when it comes, added after the first one, and
  // the typed text must be gone.
  const answer = service.faults.hold('listWorkspaceMembers')
  await userEvent.keyboard('aisha{Enter}{Tab}')
  await answer.arrived
  answer.release()
  // The key is repeated in the address, once for each participant, so `getAll` is needed to see
  // both and their order.
  await expect
    .poll(() => new URLSearchParams(location.search).getAll('participants'))
    .toEqual(['marcus@senna.example', 'aisha@senna.example'])
  await expect.element(page.getByRole('combobox', { name: 'Participants' })).toHaveValue('')
})

test('who was added meanwhile stays when someone else is removed', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/recordings/portal-kickoff' })
  await button('Participants').click()
  const row = service.data.recordings.find(({ id }) => id === 'portal-kickoff')!
  // The guest is added in the service only, after the page has loaded its own list. A removal that
  // sent that list back without Marcus would also drop the guest.
  row.participants.push({ id: 'guest', name: 'Guest', email: 'guest@else.example', user_id: null })
  await page.getByRole('listitem').filter({ hasText: 'Marcus Feld' }).getByLabelText('Remove participant').click()
  await expect.poll(() => row.participants.map(({ name }) => name)).not.toContain('Marcus Feld')
  expect(row.participants.at(-1)).toMatchObject({ id: 'guest', name: 'Guest' })
  await expect.element(page.getByText('Guest', { exact: true })).toBeVisible()
  // The button that had the focus is gone with its row. Focus has to land on a list item,
  // recognised by its role or, where no role is set, by its tag.
  await expect.poll(() => document.activeElement?.role ?? document.activeElement?.tagName).toMatch(/listitem|LI/)
})

test('the next participant can be typed while the one before is being added, or several pasted at once', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/recordings/portal-kickoff' })
  await button('Participants').click()
  const row = service.data.recordings.find(({ id }) => id === 'portal-kickoff')!
  await userEvent.click(page.getByRole('combobox', { name: 'Add participant…' }))
  // With the first update unanswered, the second address is typed while the first is still being
  // added. Neither may be lost, and their order must hold after the release.
  const { release } = service.faults.hold('updateRecording')
  for (const address of ['one@else.example', 'two@else.example']) {
    await userEvent.keyboard(address)
    await expect.element(page.getByRole('option', { name: address })).toHaveAttribute('data-highlighted')
    await userEvent.keyboard('{Enter}')
  }
  release()
  await expect
    .poll(() => row.participants.map(({ email }) => email).slice(-2))
    .toEqual(['one@else.example', 'two@else.example'])
  paste('"Kim, Jo" <jo@senna.example>; one@else.example; three@else.example')
  await expect
    .poll(() => row.participants.map(({ user_id, email }) => user_id ?? email).slice(-3))
    .toEqual(['two@else.example', 'jo', 'three@else.example'])
  // This is neither a member nor an address. Enter adds nothing and takes the hint away, but
  // leaves the text to be corrected.
  await userEvent.keyboard('nobody')
  await expect.element(page.getByText('Search members or enter an email')).toBeVisible()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('Search members or enter an email')).not.toBeInTheDocument()
  await expect.element(page.getByRole('combobox', { name: 'Add participant…' })).toHaveValue('nobody')
})

test('the list is gone through with arrow keys, which go on after a deletion with the next recording', async () => {
  await renderApp({ client: createDemoService().client, path: '/senna/recordings' })
  const menus = page.getByRole('button', { name: 'Recording actions' })
  await expect.element(menus.nth(1)).toBeVisible()
  const links = page.getByRole('main').getByRole('listitem').getByRole('link')
  // The element itself is kept and not the locator, because after the deletion `nth(1)` would
  // point to a different row.
  const next = links.nth(1).element()
  ;(links.nth(1).element() as HTMLElement).focus()
  // From the second row, up leads to the first and right to that row's menu, so it is the first
  // recording that gets deleted.
  await userEvent.keyboard('{ArrowUp}{ArrowRight}')
  await expect.element(menus.first()).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await button('Delete').click()
  await expect.element(next).toHaveFocus()
})

test('media is asked for once there is some, and a deleted recording leads to where it lay', async () => {
  const service = createDemoService({ user: 'marcus' })
  // The recording has to lie in a parent, as the end of the test expects to be led there.
  const row = service.data.recordings.find(
    ({ location, owner_id }) => location.type === 'parent' && owner_id === 'marcus',
  )!
  Object.assign(row, { status: 'processing' })
  const { router } = await renderApp({ client: service.client, path: `/senna/recordings/${row.id}` })
  await expect.element(page.getByText('Processing recording')).toBeVisible()
  expect(service.requestsOf('fetchRecordingMediaUrls')).toEqual([])

  // Only the service knows of the new status. The rename gives the page an occasion to learn of
  // it, and the media must then be asked for exactly once.
  row.status = 'processed'
  await menu.click()
  await page.getByRole('menuitem', { name: 'Rename' }).click()
  await userEvent.keyboard('!{Enter}')
  await expect.poll(() => service.requestsOf('fetchRecordingMediaUrls')).toHaveLength(1)

  await menu.click()
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await button('Delete').click()
  const parent = row.location.type === 'parent' ? row.location.parent_id : ''
  await expect.poll(() => router.state.location.pathname).toBe(`/senna/files/${parent}`)
  // The page of the deleted recording must not end up showing a failed load on the way out.
  await expect.element(page.getByText("Couldn't load recording")).not.toBeInTheDocument()
})

test('with the transcript the summary is made anew', async () => {
  const { client } = createDemoService()
  await renderApp({ client, path: '/senna/recordings/interview' })
  await expect.element(page.getByText("Couldn't generate summary")).toBeVisible()
  // Only the transcript is asked for anew, yet the failure of the summary has to go with it.
  await button('Regenerate transcript').click()
  await expect.element(page.getByText("Couldn't generate summary")).not.toBeInTheDocument()
})

test('after a cut line the player comes by itself, and the other parts at one press', async () => {
  // Just the intervals are faked, so the test can skip thirty seconds while timeouts elsewhere
  // keep running.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const { client, faults, requestsOf } = createDemoService()
  faults.add('fetchRecordingMediaUrls', { close: true })
  faults.add('fetchRecordingTranscript', { close: true })
  faults.add('fetchEntitySummary', { close: true })
  await renderApp({ client, path: '/senna/recordings/portal-kickoff' })
  await expect.element(page.getByText('Media is unavailable for this recording.')).toBeVisible()
  // The second request for media has to come from the passing of time alone, with nothing pressed.
  vi.advanceTimersByTime(30_000)
  await expect.poll(() => requestsOf('fetchRecordingMediaUrls')).toHaveLength(2)
  await expect.element(page.getByText("Couldn't load transcript")).toBeVisible()
  // The button belongs to the summary's alert, but afterwards no alert may be left at all: one
  // press has to bring back the transcript as well.
  await page.getByRole('alert').filter({ hasText: "Couldn't load summary" }).getByRole('button').click()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('an unsaved transcript is still there when its page is opened again, and can be copied when that is gone', async () => {
  const service = createDemoService()
  const { router } = await renderApp({ client: service.client, path: '/senna/recordings/portal-kickoff' })
  await button('Edit transcript').click()
  placeCaret(0, 0)
  await userEvent.keyboard('Unsaved. ')
  await expect.poll(() => lineTexts()[0]).toMatch(/^Unsaved\. /)
  await router.navigate({ href: '/senna/tasks' })
  await expect.poll(lineTexts).toEqual([])
  router.history.back()
  await expect.poll(() => lineTexts()[0]).toMatch(/^Unsaved\. /)
  // `Unsaved.` has eight characters, so the line is split right after the full stop and the first
  // line is exactly that word.
  placeCaret(0, 8)
  await userEvent.keyboard('{Enter}')
  const lines = lineTexts()
  expect(lines[0]).toBe('Unsaved.')
  // The crash must wait until the split has been stored. Turning the storage into JSON escapes the
  // quotes inside it, so the full stop followed by an escaped quote shows a text that ends there,
  // which the draft before the split did not.
  await expect.poll(() => JSON.stringify(localStorage)).toContain('Unsaved.\\"')
  await crashPage()
  await renderApp({ client: service.client, path: '/senna/recordings/portal-kickoff' })
  await expect.poll(lineTexts).toEqual(lines)
  await page.getByRole('button', { name: 'Cancel', exact: true }).click()
  await expect.poll(() => lineTexts()[0]).not.toMatch(/^Unsaved/)

  await button('Edit transcript').click()
  placeCaret(0, 0)
  await userEvent.keyboard('Left. ')
  await expect.poll(() => lineTexts()[0]).toMatch(/^Left\. /)
  const { recordings } = service.data
  // The recording disappears from the service while its transcript has unsaved changes. The focus
  // event makes the page notice, and the typed text must stay readable beside the error.
  recordings.splice(
    recordings.findIndex(({ id }) => id === 'portal-kickoff'),
    1,
  )
  window.dispatchEvent(new Event('focus'))
  await expect.element(page.getByRole('heading', { level: 1, name: "Couldn't load recording" })).toBeVisible()
  await expect.element(page.getByText(/^Left\. /)).toBeVisible()
})
