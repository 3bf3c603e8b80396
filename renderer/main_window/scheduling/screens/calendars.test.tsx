/*
 * Tests the calendar settings against a demo service: which calendars are in use, and which one is
 * the default. Both tests make a change fail on purpose, then check that the controls return to
 * what the service holds. The service is made anew for each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderApp } from '../../testApp.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'

let service: DemoService
beforeEach(async () => {
  await page.viewport(1280, 900)
  service = createDemoService()
})
const open = () => renderApp({ client: service.client, path: '/senna/settings/calendars' })
const use = (name: string) => page.getByRole('switch', { name: `Use ${name} in Tavrin` })
const makeDefault = (name: string) => page.getByRole('radio', { name: `Set ${name} as the default calendar` })
const WORK = { integration_id: 'google-linh', external_calendar_id: 'work' }
const HOLIDAYS = { integration_id: 'google-linh', external_calendar_id: 'holidays' }

test('a calendar that a booking page uses goes back on, and others are still to be chosen', async () => {
  await open()
  // Holds back the answer to the first change, so that more changes can be made while it is under
  // way.
  const refused = service.faults.hold('updateCalendarSettings')
  await use('Work').click()
  // Without this wait the next click could come before the first request has been sent.
  await refused.arrived
  await use('Work').click()
  await use('Ngày lễ Việt Nam').click()
  // The later changes reach the service while the first one still waits for its answer.
  await expect.poll(() => service.data.calendarSettings[0]!.selected_calendars).toEqual([WORK, HOLIDAYS])
  // The refusal now arrives last. It must undo neither calendar, as the checks below show.
  refused.release()
  await expect
    .element(page.getByText('A booking page uses this calendar. It must stay selected.').first())
    .toBeVisible()
  await expect.element(page.getByText("Couldn't update calendars").first()).toBeVisible()
  await expect.element(use('Work')).toBeChecked()
  await expect.element(use('Ngày lễ Việt Nam')).toBeChecked()
  await expect.element(makeDefault('Work')).toBeChecked()
  // Being in use doesn't make this calendar fit to be the default.
  await expect.element(makeDefault('Ngày lễ Việt Nam')).toBeDisabled()
})

test('a click anywhere on a row makes its calendar the default one', async () => {
  const [account] = service.data.calendarAccounts
  const home = { ...account!.calendars[0]!, external_calendar_id: 'home', name: 'Home', timezone: 'Europe/Berlin' }
  // Added before the page opens, so that it is there when the calendars load.
  account!.calendars.push(home)
  await open()
  // Clicks the time zone's text and not the radio button, since the whole row should respond.
  await page.getByText('Europe/Berlin').last().click()
  await expect.element(makeDefault('Home')).toBeChecked()
  await expect
    .poll(() => service.data.calendarSettings[0]!.primary_calendar)
    .toEqual({
      integration_id: 'google-linh',
      external_calendar_id: 'home',
    })
  service.faults.add('updateCalendarSettings', { error: { status: 503 } })
  await makeDefault('Work').click()
  await expect.element(page.getByText("Couldn't update default calendar").first()).toBeVisible()
  // The choice of Work failed, so the default goes back to Home, which was saved before.
  await expect.element(makeDefault('Home')).toBeChecked()
})
