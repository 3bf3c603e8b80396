/*
 * Tests the meeting prep pages against a demo service: opening a brief from the rail, moving
 * through the rail by keyboard, and asking again for a brief that failed. Focus is checked as
 * closely as content, since the rail is drawn again when the page changes. Some tests change the
 * service's data or add a fault midway to see how the open page follows.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from '../../testApp.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'
// Loaded with the test, and not while it waits for it.
import './preps/MeetingPrepPage.tsx'

let service: DemoService
beforeEach(async () => {
  await page.viewport(1280, 900)
  service = createDemoService()
})
const open = (path: string) => renderApp({ client: service.client, path: `/senna/${path}` })
/**
 * Another complementary region may be on the page, so the rail is told apart by a meeting it
 * contains.
 */
const rail = page.getByRole('complementary').filter({ hasText: 'Design review' })

test('a meeting of the rail opens its brief, and the rail keeps its place', async () => {
  const { router } = await open('meeting-preps')
  await expect.element(page.getByText('No meeting selected')).toBeVisible()
  await rail.getByRole('link', { name: 'Design review: appointment list' }).click()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/meeting-preps/prep-design-review')
  await expect.element(page.getByRole('heading', { level: 1, name: 'Design review: appointment list' })).toBeVisible()
  await expect
    .element(page.getByText('Decide what the appointment list shows when there is nothing in it.'))
    .toBeVisible()
  await expect.element(page.getByRole('heading', { level: 2, name: 'Open questions' })).toBeVisible()
  const chosen = rail.getByRole('link', { name: 'Design review: appointment list' })
  await expect.element(chosen).toHaveAttribute('aria-current', 'page')
  // The rail is drawn anew with the page.
  await expect.element(chosen).toHaveFocus()
  await expect.element(rail.getByText('Sprint planning')).not.toBeInTheDocument()

  const logo = rail.getByRole('link', { name: 'Zoom' }).element()
  // Brings the logo to the top edge of the rail, where the day's name stands.
  logo.scrollIntoView()
  // The middle of the logo, from its left and top edges plus half its size, is the point tested
  // next.
  const { x, y, width, height } = logo.getBoundingClientRect()
  // The topmost element there must be the day's name. A logo that showed through would be found
  // instead.
  expect(document.elementFromPoint(x + width / 2, y + height / 2)).toHaveTextContent('Tomorrow')
})

test('the keyboard comes to a meeting without a brief before its call, so that Enter joins none', async () => {
  await open('meeting-preps/prep-design-review')
  const brief = page.getByRole('complementary').getByRole('link', { name: 'Design review: appointment list' })
  await expect.element(brief).toBeVisible()
  // Focuses the link without a click, leaving the arrow keys to do the moving.
  brief.element().focus()
  await userEvent.keyboard('{ArrowDown}')
  const next = page.getByRole('listitem').filter({ hasText: 'Linh / Marcus' })
  // This meeting has no brief to link to, so the card itself takes the focus and not the call link
  // inside it.
  await expect.element(next).toHaveFocus()
  await expect.element(page.getByText('No brief for this meeting')).toBeVisible()
  await userEvent.keyboard('{ArrowUp}')

  // Changes only the service's data, which the open page doesn't know of yet.
  service.data.calendarEvents.find(({ title }) => title?.startsWith('Design review'))!.status = 'CANCELLED'
  // Acts as a return to the window, which prompts the page to fetch again.
  window.dispatchEvent(new Event('visibilitychange'))
  await expect.element(page.getByRole('main').getByText('Canceled')).toBeVisible()
  // ArrowUp had gone back to the meeting that is now canceled. The focus must end on its neighbour
  // and not be lost.
  await expect.element(next).toHaveFocus()
})

test('a brief that failed is prepared again on request', async () => {
  await open('meeting-preps/prep-support')
  const again = page.getByRole('button', { name: 'Try again' })
  // The fault is spent on the first click, so the second one gets through.
  service.faults.add('regenerateMeetingPrep', { error: { status: 503 } })
  await again.click()
  await expect.element(page.getByText("Couldn't regenerate meeting prep").first()).toBeVisible()
  // After the failed request the page still shows the failed brief, with its button ready for
  // another try.
  await expect.element(page.getByText("Couldn't prepare this brief")).toBeVisible()
  await again.click()
  await expect.element(page.getByText('Preparing this brief')).toBeVisible()
  await expect.element(again).not.toBeInTheDocument()
})
