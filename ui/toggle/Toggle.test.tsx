/*
 * Renders a group of two toggles in the browser and checks that the keyboard can move the single
 * pressed state from one to the other.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Toggle, ToggleGroup } from './Toggle.tsx'

test('one toggle of a group is pressed, and the arrow keys move between them', async () => {
  const onValueChange = vi.fn()
  await render(
    <ToggleGroup aria-label="View" defaultValue={['list']} onValueChange={onValueChange}>
      <Toggle value="list" aria-label="List view" />
      <Toggle value="board" aria-label="Board view" />
    </ToggleGroup>,
  )
  const list = page.getByRole('button', { name: 'List view' })
  const board = page.getByRole('button', { name: 'Board view' })
  await expect.element(list).toHaveAttribute('aria-pressed', 'true')
  await userEvent.tab()
  // The arrow moves the focus alone; Enter does the pressing.
  await userEvent.keyboard('{ArrowRight}{Enter}')
  await expect.element(board).toHaveAttribute('aria-pressed', 'true')
  await expect.element(list).toHaveAttribute('aria-pressed', 'false')
  // The group reports its whole new value, an array even when one toggle is pressed.
  expect(onValueChange.mock.lastCall![0]).toEqual(['board'])
})
