/*
 * Runs the booking pages and bookings screens in a browser against a demo service. The helpers
 * find buttons, menu items, fields and rows by role and name. Each test acts as a user would, then
 * checks both what the screen shows and which request bodies reached the service. Tests also read
 * or change the service's data directly, so a new service is made before each one.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from '../../testApp.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'

let service: DemoService
beforeEach(async () => {
  await page.viewport(1280, 900)
  service = createDemoService()
})
const open = (path: string) => renderApp({ client: service.client, path: `/senna/${path}` })
const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
const choose = (name: string) => page.getByRole('menuitem', { name, exact: true }).click()
const field = (name: string) => page.getByRole('textbox', { name })
/**
 * Looks within the content area alone and matches part of a row's text, so a row can be found by
 * its address or its title.
 */
const row = (text: string) => page.getByTestId('content').getByRole('listitem').filter({ hasText: text })
const WORK = { integration_id: 'google-linh', external_calendar_id: 'work' }

// Follows one page through its whole life, with the later steps relying on the address set in the
// earlier ones.
test('a booking page is created from its title alone, changed and deleted', async () => {
  await open('booking-pages')
  await expect.element(row('Intro call')).toBeVisible()
  await press('New booking page')
  await expect.element(field('Title')).toHaveFocus()
  await userEvent.keyboard('Đào tạo: Q&A for clinics')
  // The accented letters count as gaps here, and each run of gaps becomes one underscore. "Đào
  // tạo" gives "o_t_o", and the end is cut, so "clinics" leaves "clini".
  await expect.element(field('URL')).toHaveValue('o_t_o_q_a_for_clini')
  // An address entered by hand is brought into form as well, "Clinic Q" to "clinic_q". From then
  // on it no longer follows the title, which the next change of title proves.
  await field('URL').fill('Clinic Q')
  await field('Title').fill('Clinic questions')
  await expect.element(field('URL')).toHaveValue('clinic_q')
  // Waits until the calendar is filled in, as the request checked below must carry it.
  await expect.element(page.getByRole('combobox', { name: 'Calendar' })).toHaveTextContent('Work')
  await press('Create booking page')
  await expect.element(row('/book/clinic_q')).toHaveTextContent(/Clinic questions.*30m.*Google Meet/)
  expect(service.requestsOf('createBookingPage').map(({ body }) => body)).toEqual([
    expect.objectContaining({
      title: 'Clinic questions',
      slug: 'clinic_q',
      description: null,
      scheduling: { type: 'personal', target_calendar: WORK },
    }),
  ])

  // A locator is looked up anew at each use. This one still works after the title changes because
  // it goes by the address, which stays.
  const menu = row('/book/clinic_q').getByRole('button', { name: 'Booking page actions' })
  await menu.click()
  await choose('Edit')
  await page.getByRole('combobox', { name: 'Duration' }).click()
  await page.getByRole('option', { name: '45 min' }).click()
  await press('Advanced')
  await page.getByRole('combobox', { name: 'Time zone' }).click()
  await userEvent.keyboard('ho chi')
  // No name is given, so this also requires that the search leaves a single option.
  await expect.element(page.getByRole('option')).toHaveTextContent('Asia/Ho_Chi_Minh')
  await userEvent.clear(page.getByPlaceholder('Search time zones'))
  await userEvent.keyboard('kolkata')
  await expect.element(page.getByRole('option')).toHaveTextContent('Asia/Kolkata')
  await userEvent.keyboard('{Enter}')
  // A colleague's title isn't taken back by it.
  service.data.bookingPages.find(({ slug }) => slug === 'clinic_q')!.title = 'Questions of clinics'
  await press('Save changes')
  await expect.element(row('/book/clinic_q')).toHaveTextContent(/Questions of clinics.*45m/)
  // Only the two changed fields are sent. Were the title sent too, it would overwrite the one set
  // in the service meanwhile.
  expect(service.requestsOf('updateBookingPage').map(({ body }) => body)).toEqual([
    { duration_minutes: 45, timezone: 'Asia/Kolkata' },
  ])

  await menu.click()
  await choose('Delete')
  await expect.element(page.getByRole('alertdialog', { name: 'Delete Questions of clinics?' })).toBeVisible()
  await press('Delete booking page')
  await expect.element(row('/book/clinic_q')).not.toBeInTheDocument()
  await expect.element(row('Intro call')).toBeVisible()
})

test('a taken or too short address is refused at its field, and the form keeps what was entered', async () => {
  await open('booking-pages')
  await press('New booking page')
  await field('Title').fill('VIP')
  // The calendar has to be there before the form is sent, so that the address is what gets
  // refused.
  await expect.element(page.getByRole('combobox', { name: 'Calendar' })).toHaveTextContent('Work')
  await press('Create booking page')
  await expect.element(page.getByText('Use at least 4 characters.')).toBeVisible()
  // "VIP" gives an address of three characters, one too few, and the form stops it before any
  // request is made.
  expect(service.requestsOf('createBookingPage')).toEqual([])
  await field('URL').fill('intro_call')
  await press('Create booking page')
  await expect.element(page.getByText('This URL is taken.')).toBeVisible()
  await expect.element(field('Title')).toHaveValue('VIP')
})

test('a booking is moved, then canceled with a reason', async () => {
  // High enough for no toast to lie over the last row's menu.
  await page.viewport(1280, 1600)
  await open('bookings')
  // This is the service's own record, so its times can be read again after the move.
  const booking = service.data.bookings.find(({ invitee_name }) => invitee_name === 'Bo')!
  // A separate Date taken before the move, from which the expected start is worked out below.
  const start = new Date(booking.start_at)
  const menu = row('Bo').filter({ hasText: 'Intro call' }).last().getByRole('button', { name: 'Booking actions' })
  await menu.click()
  await choose('Reschedule')
  // Focus begins on the start time, so Enter opens its picker without a click.
  await expect.element(page.getByRole('dialog').getByRole('button', { name: 'Start time' })).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await page.getByRole('spinbutton').first().click()
  // The digits run on from the hour into the minutes: 5, then 15.
  await userEvent.keyboard('515')
  // Closes the picker, so that the dialog's own button can be pressed.
  await userEvent.keyboard('{Escape}')
  await press('Reschedule')
  await expect.element(page.getByText('Booking rescheduled')).toBeVisible()
  // Sets 5:15 in local time and keeps the day, as only the time was typed.
  start.setHours(5, 15)
  expect(booking.start_at).toBe(start.toISOString())
  // The end has moved along with the start, so the booking still lasts 30 minutes.
  expect(Date.parse(booking.end_at) - Date.parse(booking.start_at)).toBe(30 * 60_000)

  await menu.click()
  await choose('Cancel booking')
  await field('Reason (optional)').fill('  We are closed that day. ')
  // Escape must not lose the reason: the button is pressed right after it, and the request still
  // carries the text, with its outer spaces trimmed.
  await userEvent.keyboard('{Escape}')
  await press('Cancel booking')
  await expect.element(page.getByText('Booking canceled')).toBeVisible()
  expect(service.requestsOf('cancelPublicBooking').map(({ body }) => body)).toEqual([
    { cancellation_reason: 'We are closed that day.' },
  ])
  // The booking leaves the list it was in and turns up under the canceled ones.
  await expect.element(page.getByText('Bo', { exact: true })).not.toBeInTheDocument()
  await page.getByRole('tab', { name: 'Canceled' }).click()
  await expect.element(page.getByText('Bo', { exact: true })).toBeVisible()
})
