/*
 * Drives the switch and the checkbox with real key presses and clicks, and reads their state from
 * roles and ARIA attributes.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Checkbox } from '../checkbox/Checkbox.tsx'
import { Switch, type SwitchProps } from './Switch.tsx'

// One mounted switch goes through three phases: ready, saving, then saving while disabled.
test('a switch that is saving says so and ignores presses, unless it is disabled', async () => {
  const onCheckedChange = vi.fn()
  const notify = (props: SwitchProps) => <Switch aria-label="Notify" onCheckedChange={onCheckedChange} {...props} />
  const screen = await render(notify({}))
  const control = page.getByRole('switch', { name: 'Notify' })
  await userEvent.tab()
  await userEvent.keyboard(' ')
  await expect.element(control).toBeChecked()
  // The switch is uncontrolled, so it stays checked across the rerender, and the focus stays on it
  // for the next space key.
  await screen.rerender(notify({ loading: true }))
  await expect.element(control).toHaveAttribute('aria-busy', 'true')
  await control.click()
  await userEvent.keyboard(' ')
  // The one call is from the first space key; the click and the second space came while loading.
  expect(onCheckedChange).toHaveBeenCalledOnce()
  // Disabled wins over loading, so the busy mark has to go.
  await screen.rerender(notify({ loading: true, disabled: true }))
  await expect.element(control).not.toHaveAttribute('aria-busy')
  await expect.element(control).toHaveAttribute('aria-disabled', 'true')
})

test('a checkbox is toggled by keyboard, and is mixed while only some are chosen', async () => {
  const screen = await render(<Checkbox aria-label="All" />)
  const control = page.getByRole('checkbox', { name: 'All' })
  await userEvent.tab()
  await userEvent.keyboard(' ')
  await expect.element(control).toBeChecked()
  // `indeterminate` shows as mixed even though the box was checked just before.
  await screen.rerender(<Checkbox aria-label="All" indeterminate />)
  await expect.element(control).toBePartiallyChecked()
})
