/*
 * Measures in a real browser that a filling row shrinks to the space beside its neighbour instead
 * of pushing it out.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Text } from '../text/Text.tsx'
import { Row } from './Row.tsx'

test('a filling row takes what is left and lets its text be cut', async () => {
  await render(
    <div style={{ width: 300 }}>
      <Row gap="md">
        <Row fill="horizontal" paddingInline="md" paddingInlineEnd="xs" data-testid="filling">
          <Text truncate>{'A text that is much longer than its row is wide '.repeat(2)}</Text>
        </Row>
        <Text>End</Text>
      </Row>
    </div>,
  )
  const filling = page.getByTestId('filling').element()
  const end = page.getByText('End').element().getBoundingClientRect()
  // What is left of 300px after the 8px `md` gap and the end text; zero digits of precision allow
  // for less than half a pixel of rounding.
  expect(filling.getBoundingClientRect().width).toBeCloseTo(300 - 8 - end.width, 0)
  expect(getComputedStyle(filling).padding).toBe('0px 4px 0px 8px')
  const text = page.getByText('A text').element()
  // Content wider than its box shows that the text is cut there.
  expect(text.scrollWidth).toBeGreaterThan(text.clientWidth)
  expect(text.getBoundingClientRect().right).toBeLessThanOrEqual(end.left - 8)
})
