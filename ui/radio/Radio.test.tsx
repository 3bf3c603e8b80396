/*
 * Follows one group of cards through choices by keyboard and by pointer, and compares the reported
 * values at the end.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { RadioGroup } from './Radio.tsx'
import { RadioCard } from './RadioCard.tsx'

test('cards are radios with a name and a description, chosen by keyboard and by a press anywhere on them', async () => {
  const onValueChange = vi.fn()
  await render(
    <RadioGroup aria-label="Access" orientation="horizontal" defaultValue="team" onValueChange={onValueChange}>
      <RadioCard value="team" title="Everyone" description="All members can open it." />
      <RadioCard value="me" title="Only you" description="Nobody else finds it." />
      <RadioCard value="link" title="Anyone" disabled />
    </RadioGroup>,
  )
  const team = page.getByRole('radio', { name: 'Everyone' })
  const me = page.getByRole('radio', { name: 'Only you' })
  await expect.element(team).toHaveAccessibleDescription('All members can open it.')
  // The card is built on `Item`, whose role it has to drop; a list item here would mean that the
  // role came back.
  await expect.element(page.getByRole('listitem')).not.toBeInTheDocument()
  await userEvent.tab()
  // In a radio group the arrow key moves the focus and chooses at once, without Space.
  await userEvent.keyboard('{ArrowRight}')
  await expect.element(me).toBeChecked()
  await page.getByText('All members can open it.').click()
  await expect.element(team).toBeChecked()
  // `force` presses without first waiting for the card to be enabled.
  await page.getByText('Anyone').click({ force: true })
  // The value at the start isn't reported, and the press on the disabled card adds nothing.
  expect(onValueChange.mock.calls.map(([value]) => value)).toEqual(['me', 'team'])
})
