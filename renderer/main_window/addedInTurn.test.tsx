/*
 * Checks that choosing an entry in a recording's property popup doesn't block or lose what the
 * user types, even when the service is slow or refuses. `openProperty` opens the popup by keyboard
 * on a demo recording and returns it with the service. Each test then uses `service.faults` to
 * hold or refuse a request at a chosen moment.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from './testApp.tsx'
import { createDemoService } from './testService.ts'

const REFUSED = { error: { status: 403 } }
const option = (name: string | RegExp) => page.getByRole('option', { name }).first()
const press = (keys: string) => userEvent.keyboard(keys)

async function openProperty(name: string) {
  await page.viewport(1400, 900)
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/recordings/portal-kickoff' })
  // Matches only the start of the button's name, which may go on after the property's own name.
  const trigger = page.getByRole('main').getByRole('button', { name: new RegExp(`^${name}`) })
  await expect.element(trigger).toBeVisible()
  ;(trigger.element() as HTMLElement).focus()
  await press('{Enter}')
  const popup = page.getByRole('dialog', { name })
  await expect.element(popup).toBeVisible()
  return { service, popup }
}

test('the next contact can be typed while the last one is being linked', async () => {
  const { service, popup } = await openProperty('Account')
  const add = popup.getByRole('button', { name: 'Add' }).last()
  ;(add.element() as HTMLElement).focus()
  await press('greta')
  await expect.element(option('Greta Lindqvist')).toHaveAttribute('aria-selected', 'true')
  // The request stops at the service until `release()`, and `arrived` tells when it got there. The
  // next name is typed in the same go as Enter, so it falls into that gap.
  const answer = service.faults.hold('addEntityLinks')
  await press('{Enter}sophie')
  await answer.arrived
  await expect.element(page.getByRole('combobox')).toHaveValue('sophie')
  await expect.element(option('Sophie de Wit')).toHaveAttribute('aria-selected', 'true')
  // Added only after the first request has arrived, so the refusal meets Sophie's and not Greta's.
  // Her Enter also comes before the release, which makes the two overlap.
  service.faults.add('addEntityLinks', REFUSED)
  await press('{Enter}')
  answer.release()
  await expect.element(popup.getByRole('link', { name: 'Greta Lindqvist' })).toBeVisible()
  await expect.element(page.getByText(/^Sophie de Wit: /).first()).toBeVisible()
  await expect.element(add).toHaveFocus()
})

test('the name of an event that is refused comes back into its field', async () => {
  const { service } = await openProperty('Calendar event')
  const field = page.getByRole('combobox', { name: 'Search events' })
  await field.fill('roadmap')
  // Enter takes the highlighted option, so the list must first have shrunk to the one match.
  await expect.poll(() => page.getByRole('option').elements().length).toBe(1)
  await expect.element(option(/roadmap/)).toHaveAttribute('data-highlighted')
  service.faults.add('assignRecordingCalendarEvent', REFUSED)
  await press('{Enter}')
  await expect.element(page.getByText("Couldn't link event").first()).toBeVisible()
  await expect.element(field).not.toHaveValue('')
  await expect.element(field).toHaveFocus()
})
