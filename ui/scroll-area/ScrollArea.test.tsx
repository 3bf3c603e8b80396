/*
 * Checks in a real browser what depends on layout: which element scrolls, how high the area gets,
 * where focused content comes to stand and what counts as near. Most tests use an area of 200 by
 * 120 pixels and measure its content against these numbers.
 */
import * as stylex from '@stylexjs/stylex'
import { createRef, useState, type UIEvent } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Text } from '../text/Text.tsx'
import { useIsNear } from '../useIsNear.ts'
import { ScrollArea } from './ScrollArea.tsx'

test('callers reach what scrolls, and long lines in it can be cut', async () => {
  const viewport = createRef<HTMLDivElement>()
  const onScroll = vi.fn<(event: UIEvent<HTMLDivElement>) => void>()
  await render(
    <ScrollArea style={styles.area} viewportRef={viewport} onViewportScroll={onScroll}>
      {Array.from({ length: 30 }, (_, index) => (
        <Text key={index} as="p" truncate>
          Line {index + 1} is much longer than the area in which it stands
        </Text>
      ))}
    </ScrollArea>,
  )
  const element = viewport.current!
  // Equal widths mean that the lines were cut: a line at its full length would make the content
  // wider than the viewport.
  expect(element.scrollWidth).toBe(element.clientWidth)
  expect(element.scrollHeight).toBeGreaterThan(element.clientHeight)
  element.scrollTo({ top: 200 })
  // The browser sends scroll events with a later frame, so the call has to be waited for.
  await expect.poll(() => onScroll.mock.calls.length).toBeGreaterThan(0)
  expect(element.scrollTop).toBe(200)
  // Nothing in the area can take the focus, so Tab stops at the viewport itself, and arrow keys
  // can scroll it.
  await userEvent.tab()
  expect(document.activeElement).toBe(element)
})

test('an area without a height of its own scrolls once it is as high as it may be', async () => {
  const viewport = createRef<HTMLDivElement>()
  const view = (lines: number) => (
    <ScrollArea style={styles.growing} viewportRef={viewport}>
      <div style={{ height: lines * 20 }} />
    </ScrollArea>
  )
  const { rerender } = await render(view(2))
  // Two lines of 20px stay under the limit, so the area is as high as its content.
  expect(viewport.current!.clientHeight).toBe(40)
  await rerender(view(20))
  // Twenty lines make 400px of content, of which the limit of 120 stays visible.
  expect([viewport.current!.clientHeight, viewport.current!.scrollHeight]).toEqual([120, 400])
})

test('what gets the focus stands clear of the faded edges', async () => {
  await render(
    <ScrollArea style={styles.area} fadeY>
      {Array.from({ length: 20 }, (_, index) => (
        <button key={index} type="button" style={{ display: 'block', height: 20 }}>
          {index}
        </button>
      ))}
    </ScrollArea>,
  )
  // Taken before anything scrolls, when the first button still stands at the upper edge; its top
  // serves as that of the area.
  const area = page.getByText('0', { exact: true }).element().getBoundingClientRect()
  // Ten presses have to end on the tenth button, so the viewport must not be a stop of its own
  // here.
  for (let stop = 0; stop < 10; stop += 1) await userEvent.tab()
  expect(document.activeElement).toBe(page.getByText('9', { exact: true }).element())
  const focused = document.activeElement!.getBoundingClientRect()
  // The button begins at 180px and ends at 200. To end above 120 - 32 = 88 the content has to
  // scroll by at least 112px, more than merely showing it would take.
  expect(focused.top).toBeGreaterThanOrEqual(area.top + 32)
  expect(focused.bottom).toBeLessThanOrEqual(area.top + 120 - 32)
})

test('nothing but the viewport scrolls, whatever gets the focus', async () => {
  await render(
    <ScrollArea data-testid="area" style={styles.area}>
      <div style={{ height: 400 }} />
      <input aria-label="Hidden" style={{ position: 'absolute' }} />
    </ScrollArea>,
  )
  ;(page.getByLabelText('Hidden').element() as HTMLElement).focus()
  // The input stands 400px down and is positioned absolutely. Focusing it makes the browser scroll
  // whatever can bring it into view, and the outer element must not be moved by that.
  expect(page.getByTestId('area').element().scrollTop).toBe(0)
})

test('what stands a little below the visible part counts as near', async () => {
  function Part() {
    // The setter serves as the ref, so the part renders again with its element and the hook gets
    // it.
    const [element, ref] = useState<HTMLElement | null>(null)
    return <div ref={ref}>{useIsNear(element) ? 'Near' : 'Far'}</div>
  }
  await render(
    <ScrollArea style={styles.area}>
      <div style={{ height: 300 }} />
      <Part />
    </ScrollArea>,
  )
  // The first answer doesn't come from the browser's observer.
  await new Promise((resolve) => new IntersectionObserver(resolve).observe(document.body))
  // The part begins at 300px and the visible area ends at 120, so it is 180px away and still near.
  await expect.element(page.getByText('Near')).toBeInTheDocument()
})

test('content fills the visible part when it is asked to', async () => {
  await render(
    <ScrollArea style={styles.area} fillViewport>
      <div style={{ height: '100%' }}>Alone</div>
    </ScrollArea>,
  )
  // A height in percent only counts if the parent's height is definite, so 120 shows that the
  // content's wrapper passes the viewport's height on.
  expect(page.getByText('Alone').element().getBoundingClientRect().height).toBe(120)
})

/**
 * Only `area` has a fixed height; `growing` has just a limit, for the test in which the content
 * decides.
 */
const styles = stylex.create({ area: { width: 200, height: 120 }, growing: { maxHeight: 120 } })
