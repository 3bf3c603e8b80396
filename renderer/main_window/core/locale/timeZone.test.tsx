/*
 * Moves the browser between time zones through the DevTools protocol and checks two things that
 * depend on the zone: times on the screen, and the dates of a project that is dragged. The
 * instants are written in UTC, so a journey changes only how they are read.
 */
import { i18n } from '@lingui/core'
import { I18nProvider, useLingui } from '@lingui/react'
import { onTestFinished, expect, test } from 'vitest'
import { cdp, page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { formatTime } from '~/ui/format/format.ts'
import { changedDates } from '../../projects/screens/timeline/timelineDrag.ts'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { PreferencesStore } from '../desktop/PreferencesStore.ts'
import { followLanguage } from './locale.ts'

const { send } = cdp() as { send: (method: string, parameters: object) => Promise<void> }
/**
 * The override outlasts the call, so each test registers its closing call before its first
 * journey; that one runs even if the test fails.
 */
const goTo = (timezoneId: string) => send('Emulation.setTimezoneOverride', { timezoneId })

/**
 * In January 08:00 UTC is 15:00 in Ho Chi Minh City and 9:00 in Berlin, hence the 3:00 and 9:00
 * below. `useLingui` makes the text follow when the locale is activated again.
 */
const Clock = () => <p>{formatTime(useLingui().i18n, '2027-01-04T08:00:00Z')}</p>

test('after a journey times are those of the place once the window is looked at', async () => {
  onTestFinished(() => goTo(''))
  await goTo('Asia/Ho_Chi_Minh')
  followLanguage({ en: {}, vi: {} }, new PreferencesStore(createFakeDesktop().desktop.preferences))
  // Focus triggers the zone check at once, without waiting up to a minute for the timer.
  window.dispatchEvent(new Event('focus'))
  await render(
    <I18nProvider i18n={i18n}>
      <Clock />
    </I18nProvider>,
  )
  await expect.element(page.getByText(/^3:00/)).toBeVisible()
  await goTo('Europe/Berlin')
  window.dispatchEvent(new Event('focus'))
  await expect.element(page.getByText(/^9:00/)).toBeVisible()
})

test('a project that people of two zones move by turns keeps its length', async () => {
  onTestFinished(() => goTo(''))
  // Four whole days in Ho Chi Minh City, from midnight on 4 January to the last millisecond of 7
  // January.
  const stored = { startDate: new Date('2027-01-03T17:00:00Z'), endDate: new Date('2027-01-07T16:59:59.999Z') }
  const length = stored.endDate.getTime() - stored.startDate.getTime()
  for (const zone of ['Europe/Berlin', 'Asia/Ho_Chi_Minh', 'America/New_York', 'Asia/Ho_Chi_Minh']) {
    await goTo(zone)
    // A day later in the calendar of the current zone, at the same hour. Minutes and smaller parts
    // are dropped, so the end's 59:59.999 has to survive by way of `stored`.
    const nextDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1, date.getHours())
    const range = { startDate: nextDay(stored.startDate), endDate: nextDay(stored.endDate) }
    const { start, end } = changedDates({ kind: 'move', range }, stored)
    // Each move starts from the result of the one before, so a shift in any zone would show at the
    // end.
    Object.assign(stored, { startDate: new Date(start!), endDate: new Date(end!) })
  }
  // Four moves of one day each take the start from 3 to 7 January, still at 17:00 UTC.
  expect(stored.startDate.toISOString()).toBe('2027-01-07T17:00:00.000Z')
  expect(stored.endDate.getTime() - stored.startDate.getTime()).toBe(length)
})
