/*
 * Checks in a real browser what only layout and computed styles can tell about an item: that a
 * long title is cut without pushing the actions out, and that selection outlasts hovering.
 */
import * as stylex from '@stylexjs/stylex'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button } from '../button/Button.tsx'
import { Item } from './Item.tsx'
import { ItemActions } from './ItemActions.tsx'
import { ItemContent } from './ItemContent.tsx'
import { ItemGroup } from './ItemGroup.tsx'
import { ItemTitle } from './ItemTitle.tsx'

/**
 * The repeated text ends in a space, which is trimmed again for the query below.
 */
const LONG = 'Quarterly planning with the design, research and platform teams '.repeat(3)
const fill = (element: Element) => getComputedStyle(element).backgroundColor

// A line is 18 pixels high, so two lines make 36. Without `numberOfLines` the title has one line.
test.each([
  { numberOfLines: undefined, height: 18 },
  { numberOfLines: 2, height: 36 },
])('a long title takes its lines ($numberOfLines) and leaves the actions in the row', async (row) => {
  await render(
    <ItemGroup style={styles.narrow}>
      <Item>
        <ItemContent>
          <ItemTitle numberOfLines={row.numberOfLines}>{LONG}</ItemTitle>
        </ItemContent>
        <ItemActions>
          <Button size="xs" variant="ghost">
            Open
          </Button>
        </ItemActions>
      </Item>
    </ItemGroup>,
  )
  const title = page.getByText(LONG.trim()).element()
  expect(Math.round(title.getBoundingClientRect().height)).toBe(row.height)
  // Text cut on one line overflows sideways, clamped text downwards; either shows that something
  // was really cut.
  expect(title.scrollWidth > title.clientWidth || title.scrollHeight > title.clientHeight).toBe(true)
  const action = page.getByRole('button').element().getBoundingClientRect()
  expect(action.right).toBeLessThanOrEqual(page.getByRole('listitem').element().getBoundingClientRect().right)
})

test('a selected row stays selected under the pointer, another one answers to it', async () => {
  await render(
    <ItemGroup>
      <Item selected>Chosen</Item>
      <Item render={<a href="#other" />}>Other</Item>
    </ItemGroup>,
  )
  const [chosen, other] = [page.getByText('Chosen'), page.getByText('Other')]
  // Both fills are read before the pointer moves, to compare with later.
  const atRest = [fill(chosen.element()), fill(other.element())]
  await chosen.hover()
  expect(fill(chosen.element())).toBe(atRest[0])
  await other.hover()
  // The background changes in a transition, so the new colour may not be there at once.
  await expect.poll(() => fill(other.element())).not.toBe(atRest[1])
  // The link given as `render` stays an `a` element and still gets the item's role.
  await expect.element(other).toHaveRole('listitem')
  expect(other.element().tagName).toBe('A')
})

const styles = stylex.create({ narrow: { width: 320 } })
