/*
 * Tests the recording summary in a real browser page against a demo service. `show` prepares a
 * stored recording, renders the view with its providers and returns the service and the row. The
 * tests then act through the page, inject faults or change the row, and check what is visible and
 * which requests were made. The last test needs no page and checks the section ids alone.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { Recording } from '~/api/index.ts'
import { WorkspaceProviders } from '../../core/testing/WorkspaceProviders.tsx'
import { RecordingPlayerProvider } from '../../recordings/player/RecordingPlayerProvider.tsx'
import { useRecordingPlayer } from '../../recordings/player/useRecordingPlayer.ts'
import { createDemoService } from '../../testService.ts'
import { EntityNotesProvider } from './EntityNotesProvider.tsx'
import { RecordingSummaryView } from './RecordingSummaryView.tsx'
import { toSectionNavItem } from './summarySections.ts'

/**
 * Just a few fields are given; the cast lets them pass as a whole recording.
 */
const recording = { title: 'Kick-off', workspace: { name: 'Senna' }, thumbnail_url: null } as Recording

/**
 * A real video element, registered with the player, so that a test can read its `currentTime`.
 */
function Player() {
  const registerElement = useRecordingPlayer((player) => player.registerElement)
  return (
    <video ref={registerElement}>
      <track kind="captions" />
    </video>
  )
}

/**
 * `change` edits the stored row before anything is rendered, so the first fetch already returns
 * the edited data. The returned row is the service's own object: a test can read the written
 * summary from it, or alter it later.
 */
async function show(id = 'portal-kickoff', change: (row: { summary: object[] }) => void = () => undefined) {
  const service = createDemoService()
  const row = service.data.recordings.find((candidate) => candidate.id === id)!
  change(row)
  await render(
    <WorkspaceProviders client={service.client}>
      <RecordingPlayerProvider recording={recording}>
        <Player />
        <EntityNotesProvider workspaceId="senna" entityId={id} canUpdate>
          <RecordingSummaryView />
        </EntityNotesProvider>
      </RecordingPlayerProvider>
    </WorkspaceProviders>,
  )
  return { service, row }
}

/**
 * `exact` is needed because names match by substring and regardless of case, so "Not helpful"
 * would be found as well.
 */
const helpful = page.getByRole('button', { name: 'Helpful', exact: true })

test('another template asks first, and then the summary is written anew in its form', async () => {
  const { service, row } = await show()
  await page.getByRole('button', { name: 'Default template' }).click()
  await page.getByRole('menuitemradio', { name: 'Renewal call' }).click()
  await expect.element(page.getByText(/with the template "Renewal call"/)).toBeVisible()
  // The double click checks that a second press doesn't start a second generation; the request
  // count at the end must be one.
  await page.getByRole('button', { name: 'Regenerate', exact: true }).dblClick()
  await expect.element(page.getByText('Generating summary')).toBeVisible()
  // The rating buttons have to go while the text is being written, and come back when it is done.
  await expect.element(helpful).not.toBeInTheDocument()
  await expect.element(page.getByRole('heading', { name: 'Mood' })).toBeVisible()
  await expect.element(helpful).toBeVisible()
  expect(row.summary.map(({ title }) => title)).toEqual(['Contract', 'Mood', 'Wishes', 'Next steps'])
  expect(service.requestsOf('generateEntitySummary')).toHaveLength(1)
})

test('Enter chooses the template that was searched for, and none that an earlier search has found', async () => {
  await show()
  await page.getByRole('button', { name: 'Default template' }).click()
  await page.getByPlaceholder('Search templates').fill('renewal')
  const found = page.getByRole('menuitemradio', { name: 'Renewal call' })
  await expect.element(found).toHaveAttribute('data-highlighted')
  // The `x` makes the search `renewalx`, which finds nothing, so the first Enter must not choose
  // the earlier match. Backspace restores `renewal`, and its match is highlighted again.
  await userEvent.keyboard('x{Enter}{Backspace}')
  await expect.element(found).toHaveAttribute('data-highlighted')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText(/with the template "Renewal call"/)).toBeVisible()
})

test('a generation that breaks off leaves the summary that was there', async () => {
  const { service } = await show()
  // The fault waits for this promise, so the connection breaks when the test calls `cut`, after
  // the menu click has gone through.
  const { promise: line, resolve: cut } = Promise.withResolvers<void>()
  service.faults.add('generateEntitySummary', { at: 'delta', delay: line, close: true })
  await page.getByRole('button', { name: 'Default template' }).click()
  await page.getByRole('menuitem', { name: 'Regenerate summary' }).click()
  // On a busy machine the click would else take longer than the failure is shown.
  cut()
  await expect
    .element(page.getByRole('region', { name: 'Notifications' }))
    .toHaveTextContent(/Couldn't generate summary.*Check your internet connection, then try again\./)
  // The old sections must be back, though part of a new summary had already begun to arrive.
  await expect.element(page.getByRole('heading', { name: 'Decisions' })).toBeVisible()
})

test('a summary that was written shows, though its line was cut at the end', async () => {
  const { service } = await show()
  service.faults.add('generateEntitySummary', { at: 'response', close: true })
  await page.getByRole('button', { name: 'Default template' }).click()
  await page.getByRole('menuitem', { name: 'Regenerate summary' }).click()
  // The first request is the page's own load. A further one shows that the page looked again after
  // the cut and didn't take it for a failure.
  await expect.poll(() => service.requestsOf('fetchEntitySummary').length).toBeGreaterThan(1)
  await expect.element(helpful).toBeVisible()
  // `elements()` reads the page once without waiting, so it comes after the rating buttons have
  // shown that the outcome is settled.
  expect(page.getByText("Couldn't generate summary").elements()).toEqual([])
})

test('what follows from a meeting is read again once its summary is there', async () => {
  const { service, row } = await show('portal-kickoff', (stored) =>
    Object.assign(stored, { summary_status: 'processing' }),
  )
  await expect.element(page.getByText('Generating summary')).toBeVisible()
  // Changes the stored row behind the page's back. The page learns of it at the next fetch.
  Object.assign(row, { summary_status: 'processed' })
  // TanStack Query listens for this event on the window and refetches stale queries. The first
  // load of the suggestions is the remaining one of the three requests expected below.
  window.dispatchEvent(new Event('visibilitychange'))
  await expect.element(helpful).toBeVisible()
  // Once for coming back, and once for the summary.
  await expect.poll(() => service.requestsOf('fetchEntitySuggestions').length).toBe(3)
})

test('times in the text move the player, but not those in code and links', async () => {
  await show('portal-kickoff', (row) => {
    // The same kind of time in plain text, in code and in a link. Just the first may become a
    // player link, to 1 × 60 + 5 = 65 seconds.
    row.summary = [{ title: 'When', content: 'At 1:05, `2:05` and [3:05](https://tavrin.example).' }]
  })
  const link = page.getByRole('link', { name: '1:05' })
  await expect.element(link).toHaveAttribute('href', expect.stringContaining('t=65'))
  await expect.element(page.getByRole('link', { name: '3:05' })).toHaveAttribute('href', 'https://tavrin.example')
  // The plain time and the given link make two; a third would mean that the time in code was
  // turned into a link.
  expect(page.getByRole('link').elements()).toHaveLength(2)
  await link.click()
  expect(document.querySelector('video')!.currentTime).toBe(65)
  // The click has to move the player without navigating, so the address stays free of the time.
  expect(location.search).not.toContain('t=65')
})

test('each section can be found, whatever its title is written in', () => {
  const idOf = (title: string, index: number) => toSectionNavItem({ title, content: '' }, index).id
  // Characters outside the plain alphabet turn into hyphens, as in `t-ng-quan`. A title with none
  // left is told apart by its position counted from one: `決定` has index 2 and ends in 3.
  expect(['Next steps:', 'Tổng quan', '決定', '概要'].map(idOf)).toEqual([
    'summary-next-steps-',
    'summary-t-ng-quan',
    'summary--3',
    'summary--4',
  ])
})
