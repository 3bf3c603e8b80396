/*
 * Checks in a browser that a badge keeps its full width when a truncated text competes for 200 px.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Row } from '../layout/Row.tsx'
import { Text } from '../text/Text.tsx'
import { Badge } from './Badge.tsx'

test('a badge stays whole beside a long text', async () => {
  await render(
    <div style={{ width: 200 }}>
      <Row>
        <Text truncate>A title that is much longer than the row in which it stands</Text>
        <Badge>Owner</Badge>
      </Row>
    </div>,
  )
  const badge = page.getByText('Owner').element()
  // The badge hides its overflow, so a scrollWidth above the clientWidth would mean a clipped
  // label.
  expect(badge.scrollWidth).toBe(badge.clientWidth)
})
