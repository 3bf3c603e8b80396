/*
 * Tests the rating buttons of a summary in a browser against the demo service. The rating shown
 * comes from the summary query, so a press is followed to the service and back to the button. The
 * tests cover giving and withdrawing a rating, changing it with a reason, and a form that outlasts
 * the summary it is about.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { DialogHost } from '~/ui/dialog/DialogHost.tsx'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { session, user, workspace } from '../core/testing/records.ts'
import { TestProviders } from '../core/testing/TestProviders.tsx'
import { SessionContext } from '../core/session/session.ts'
import { useEntitySummary } from '../entities/entitySummary.ts'
import { createDemoService } from '../testService.ts'
import { AiFeedbackButtons } from './AiFeedbackButtons.tsx'

/**
 * Renders nothing once the query has no summary, which the last test uses to take the buttons away
 * while the form is open.
 */
function Summary() {
  const { data } = useEntitySummary('senna', 'portal-kickoff')
  return (
    data?.summary && (
      <AiFeedbackButtons feedback={data.summary.feedback} target={{ type: 'summary', summary_id: data.summary.id }} />
    )
  )
}

/**
 * Returns the service so that a test can read and change its data. DialogHost stands around the
 * summary and not inside it, so it remains when the buttons go.
 */
async function show() {
  const service = createDemoService()
  const shown = { session: session(user('linh'), workspace('senna', { id: 'senna' })) }
  await render(
    <TestProviders host={createFakeDesktop()} client={service.client}>
      <SessionContext value={shown}>
        <DialogHost>
          <Summary />
        </DialogHost>
      </SessionContext>
    </TestProviders>,
  )
  return service
}

const helpful = page.getByRole('button', { name: 'Helpful', exact: true })
const unhelpful = page.getByRole('button', { name: 'Not helpful' })

test('the same press again withdraws a rating', async () => {
  const service = await show()
  await helpful.click()
  await expect.element(helpful).toHaveAttribute('aria-pressed', 'true')
  await expect.poll(() => service.data.feedback).toMatchObject([{ rating: 'up' }])
  // Waits until the button can be pressed again, so that the second press counts as a new one and
  // doesn't fall into the update still running.
  await expect.element(helpful).toBeEnabled()
  await helpful.click()
  await expect.element(helpful).toHaveAttribute('aria-pressed', 'false')
  await expect.poll(() => service.data.feedback).toEqual([])
})

test('who finds it unhelpful after all may say why', async () => {
  const service = await show()
  await helpful.click()
  await expect.element(helpful).toBeEnabled()
  await unhelpful.click()
  const send = page.getByRole('button', { name: 'Send feedback' })
  await expect.element(send).toBeDisabled()
  await page.getByRole('radio', { name: 'Incomplete' }).click()
  // Details made up of spaces count as no comment and arrive as null below.
  await page.getByLabelText('Details').fill('  ')
  await send.click()
  await expect.element(page.getByText('Feedback sent').first()).toBeVisible()
  // The array must match in length too, so this also shows that the earlier 'up' was replaced and
  // not kept beside the new rating.
  expect(service.data.feedback).toMatchObject([
    {
      rating: 'down',
      reasons: ['incomplete'],
      comment: null,
      allow_content_review: false,
      consent_notice_version: null,
    },
  ])
  // Focus is back on the button that opened the form, so Enter presses it again. That press
  // withdraws the rating and must not open the form a second time.
  await expect.element(unhelpful).toHaveFocus()
  await expect.element(unhelpful).toHaveAttribute('aria-pressed', 'true')
  await userEvent.keyboard('{Enter}')
  await expect.element(unhelpful).toHaveAttribute('aria-pressed', 'false')
  await expect.element(send).not.toBeInTheDocument()
})

test('what one writes about a summary stays when that is written anew, and can be sent', async () => {
  const service = await show()
  await unhelpful.click()
  await page.getByRole('radio', { name: 'Incomplete' }).click()
  await page.getByLabelText('Details').fill('No dates')
  // Takes the summary away at the service, so that the next read finds none and the buttons
  // disappear.
  service.data.recordings.find(({ id }) => id === 'portal-kickoff')!.summary = []
  // TanStack Query listens for this event on the window and reads stale queries again while the
  // page is visible.
  window.dispatchEvent(new Event('visibilitychange'))
  await expect.element(unhelpful).not.toBeInTheDocument()
  // The buttons are gone, yet the form is still open with its text and can send it.
  await page.getByRole('button', { name: 'Send feedback' }).click()
  await expect.element(page.getByLabelText('Details')).not.toBeInTheDocument()
  expect(service.data.feedback).toMatchObject([{ comment: 'No dates' }])
})
