/*
 * Drives the slider in a real browser, first by key and then by dragging, and counts the calls of
 * both callbacks.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Slider } from './Slider.tsx'

test('a slider reports each value while it is dragged, and commits the one where it is let go', async () => {
  const onValueChange = vi.fn()
  const onValueCommitted = vi.fn()
  await render(<Slider aria-label="Seek" max={100} defaultValue={10} {...{ onValueChange, onValueCommitted }} />)
  const slider = page.getByRole('slider', { name: 'Seek' })
  await userEvent.tab()
  await userEvent.keyboard('{ArrowRight}')
  // One step up from 10; a key press changes and commits at once.
  expect(onValueChange.mock.lastCall![0]).toBe(11)
  expect(onValueCommitted.mock.lastCall![0]).toBe(11)

  const track = slider.element().closest('[data-orientation]')!.parentElement!
  const at = (share: number) => ({ x: track.getBoundingClientRect().width * share, y: 2 })
  await userEvent.dragAndDrop(track, track, { sourcePosition: at(0.2), targetPosition: at(0.8) })
  // One call came from the key, so the drag made at least two.
  expect(onValueChange.mock.calls.length).toBeGreaterThan(2)
  // One commit for the key, one for the whole drag.
  expect(onValueCommitted).toHaveBeenCalledTimes(2)
  // The drop at 80% of the width should give about 80; the bound leaves some slack.
  expect(onValueCommitted.mock.lastCall![0]).toBeGreaterThan(70)
})
