/*
 * Drives a real timeline in a browser with mouse and keyboard input, and checks the pure date and
 * drag functions directly. The items are placed in days relative to today, and positions are
 * compared in multiples of the day width, so results don't depend on the date of the run. The
 * callbacks are shared mocks that `openTimeline` resets, so each test that renders must start with
 * it. They change no data: after a drop a bar returns to its old dates.
 */
import { setupI18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { addDays, addYears, differenceInCalendarDays, format, startOfDay, startOfYear } from 'date-fns'
import { MESSAGE_CATALOGS } from 'virtual:catalogues/pages'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { at, mouse, type Point } from '~/ui/kit/mouse.ts'
import { TimelineBar } from './TimelineBar.tsx'
import type { RelationCandidate, TimelineRelation } from './relationGeometry.ts'
import { draggedDays, type TimelineChange } from './timelineDrag.ts'
import { TimelineRelationLayer } from './TimelineRelationLayer.tsx'
import { DAY_WIDTH, placeOfRange, timelineDays, type TimelineItem } from './timelineScale.ts'
import { TimelineView } from './TimelineView.tsx'

/**
 * Read once, at midnight, so that offsets in whole days are exact.
 */
const today = startOfDay(new Date())
/**
 * Offsets count from today, and null leaves that date out. The id doubles as the title, so tests
 * find an item by one name.
 */
const item = (id: string, start: number | null, end: number | null): TimelineItem => ({
  id,
  title: id,
  startDate: start === null ? null : addDays(today, start),
  endDate: end === null ? null : addDays(today, end),
})
/**
 * Two items with both dates, one with an end only and one with none. Their order is also the order
 * of the rows, on which the keyboard test relies.
 */
const ITEMS = [item('Plan', -4, 1), item('Build', 3, 8), item('Test', null, 6), item('Some day', null, null)]

const onChange = vi.fn<(change: TimelineChange) => void>()
const onCreate = vi.fn<(candidate: RelationCandidate) => void>()

interface Shown {
  items?: TimelineItem[]
  relations?: TimelineRelation[]
  canUpdate?: boolean
  isLoadingMore?: boolean
}

/**
 * Only relations between opposite sides are allowed, which gives the tests a pair to be refused.
 */
function Timeline({ items = ITEMS, relations = [], canUpdate = true, isLoadingMore }: Shown) {
  return (
    <I18nProvider i18n={setupI18n({ locale: 'en', messages: MESSAGE_CATALOGS })}>
      <div style={{ display: 'flex', flexDirection: 'column', height: 500 }}>
        <TimelineView
          status="success"
          errorTitle=""
          items={items}
          isLoadingMore={isLoadingMore}
          renderItemCard={({ title }) => `Card of ${title}`}
          renderItemBar={(one) => <TimelineBar item={one} canUpdate={canUpdate} onChange={onChange} />}
          renderRelationLayer={(layer) => (
            <TimelineRelationLayer
              {...layer}
              relations={relations}
              canCreateRelation={({ sourceSide, targetSide }) => sourceSide !== targetSide}
              onCreateRelation={onCreate}
              renderRelationDialog={({ relation, open }) => open && <p key={relation.id}>Dialog of {relation.id}</p>}
            />
          )}
        />
      </div>
    </I18nProvider>
  )
}

/**
 * The viewport is fixed because the tests work with positions on screen.
 */
async function openTimeline(shown?: Shown) {
  onChange.mockReset()
  onCreate.mockReset()
  await page.viewport(1000, 600)
  return render(<Timeline {...shown} />)
}

/**
 * Exact matching keeps the card's text, such as "Card of Plan", from being found instead of the
 * bar.
 */
const barOf = (title: string) => page.getByText(title, { exact: true }).element().parentElement!
/**
 * Climbs from the bar to the nearest ancestor that scrolls sideways.
 */
const scrollerOf = (title: string): Element => {
  let element: Element = barOf(title)
  while (getComputedStyle(element).overflowX !== 'scroll') element = element.parentElement!
  return element
}
const partOf = (title: string, part: string) => barOf(title).querySelector(`[data-part="${part}"]`)!
const widthOf = (title: string) => Math.round(barOf(title).getBoundingClientRect().width) / DAY_WIDTH
const days = (by: number) => ({ x: by * DAY_WIDTH, y: 0 })
const shift = (point: Point, by: Point) => ({ x: point.x + by.x, y: point.y + by.y })

/**
 * Leaves the mouse button down, so that a test can look at the bar midway. The caller ends the
 * drag with a release or Escape.
 */
async function drag(title: string, part: string, by: number) {
  const from = at(partOf(title, part))
  await mouse('mousePressed', from)
  await mouse('mouseMoved', shift(from, days(by)))
}

/**
 * Turns the reported changes into offsets from today, in the same terms as `ITEMS`.
 */
const changedDays = () =>
  onChange.mock.calls.map(([{ kind, range }]) => [
    kind,
    differenceInCalendarDays(range.startDate, today),
    differenceInCalendarDays(range.endDate, today),
  ])

test('bars are as long as their items, and those without dates stand around today', async () => {
  await openTimeline()
  // Both the first and the last day count: from -4 to 1 is 6 days.
  expect(['Plan', 'Build', 'Test', 'Some day'].map(widthOf)).toEqual([6, 6, 8, 8])
  const line = (title: string) => barOf(title).getBoundingClientRect()
  // Plan starts at -4 and Build at 3, which is 7 days apart.
  expect(line('Build').left - line('Plan').left).toBe(7 * DAY_WIDTH)
  // The view has opened at today.
  await expect.element(page.getByText('Some day', { exact: true })).toBeInViewport()
})

// An item 100 days back adds days on the left, which would push the bars to the right if the
// scroll position weren't corrected. Rows that arrive after loading more bring the view back to
// today instead.
test('what widens the days leaves the place where it is, but for more rows, which lead back to today', async () => {
  const { rerender } = await openTimeline()
  const place = () => Math.round(barOf('Build').getBoundingClientRect().left)
  const atToday = place()
  scrollerOf('Build').scrollBy({ left: 20 * DAY_WIDTH })
  expect(place()).toBe(atToday - 20 * DAY_WIDTH)
  const earlier = [...ITEMS, item('Earlier', -100, -90)]
  await rerender(<Timeline items={earlier} />)
  await expect.element(page.getByText('Card of Earlier')).toBeVisible()
  expect(place()).toBe(atToday - 20 * DAY_WIDTH)

  // Turning loading on must not move anything yet; only the rows that follow it do.
  await rerender(<Timeline items={earlier} isLoadingMore />)
  expect(place()).toBe(atToday - 20 * DAY_WIDTH)
  await rerender(<Timeline items={[...earlier, item('Loaded', -200, -190)]} />)
  await expect.poll(place).toBe(atToday)
})

// Build runs from 3 to 8. Moved by 3 it runs from 6 to 11. Its start dragged by 20 stops at its
// end, 8. A drag of 0.4 days rounds to none, so no change is reported.
test.each([
  ['move', 3, [['move', 6, 11]]],
  ['resize-end', 2, [['resize-end', 3, 10]]],
  ['resize-start', 20, [['resize-start', 8, 8]]],
  ['move', 0.4, []],
])('dragging a bar by its %s part for %f days', async (part, by, changes) => {
  await openTimeline()
  await drag('Build', part, by)
  // Released far from the bar, since the store listens for the release on the window.
  await mouse('mouseReleased', { x: 0, y: 0 })
  expect(changedDays()).toEqual(changes)
})

test('a bar that may not be changed stays where it is', async () => {
  await openTimeline({ canUpdate: false })
  await drag('Build', 'move', 3)
  await mouse('mouseReleased', { x: 0, y: 0 })
  expect(changedDays()).toEqual([])
})

test('Escape puts a dragged bar back', async () => {
  await openTimeline()
  const before = barOf('Plan').getBoundingClientRect().left
  await drag('Plan', 'move', 5)
  await expect.poll(() => barOf('Plan').getBoundingClientRect().left).toBe(before + 5 * DAY_WIDTH)
  // The store takes keys in the capture phase and stops them there, so neither the letter nor
  // Escape may reach the body during a drag.
  const onKeyDown = vi.fn()
  document.body.addEventListener('keydown', onKeyDown, { once: true })
  await userEvent.keyboard('c{Escape}')
  await expect.poll(() => barOf('Plan').getBoundingClientRect().left).toBe(before)
  // The drag has ended already, so this release must report nothing.
  await mouse('mouseReleased', { x: 300, y: 300 })
  expect(changedDays()).toEqual([])
  expect(onKeyDown).not.toHaveBeenCalled()
})

test('the keyboard reaches a row’s bar, and picks it up to change its dates', async () => {
  await openTimeline()
  await userEvent.tab()
  await expect.element(page.getByRole('button', { name: 'Start date' }).first()).toHaveFocus()
  // Down goes to the next row's bar and Right to the next part in it, from the start handle to the
  // one that moves the bar.
  await userEvent.keyboard('{ArrowDown}{ArrowRight}')
  await expect.element(page.getByRole('button', { name: 'Move Build' })).toHaveFocus()
  // Space picks the bar up and puts it down. The steps between are 1 + 7 - 1 - 1 = 6 days, so 3 to
  // 8 becomes 9 to 14.
  await userEvent.keyboard(' {ArrowRight}{ArrowDown}{ArrowLeft}{ArrowLeft} ')
  expect(changedDays()).toEqual([['move', 9, 14]])
  // Right now reaches the end handle, Enter picks it up, and one more step makes the bar 7 days
  // long until Escape restores it.
  await userEvent.keyboard('{ArrowRight}{Enter}{ArrowRight}')
  await expect.poll(() => widthOf('Build')).toBe(7)
  await userEvent.keyboard('{Escape}')
  await expect.poll(() => widthOf('Build')).toBe(6)
  // Up asks for 7 days less, but the end can go back only 5 before it meets the start, which
  // leaves 3 to 3.
  await userEvent.keyboard('{Enter}{ArrowUp}{Enter}')
  expect(changedDays().slice(1)).toEqual([['resize-end', 3, 3]])
})

test('a mistyped year draws no more than a hundred years, and its bar ends there', () => {
  const range = { startDate: today, endDate: new Date(9999, 0, 1) }
  const drawn = timelineDays({ startDate: null, endDate: null, ranges: [range], now: today })
  // 101 years of 366 days leave room for leap days and some margin around the hundred years.
  expect(drawn.count).toBeLessThan(101 * 366)
  const { left, width } = placeOfRange(drawn, range)
  // The bar is cut where the drawn days end, so it can't reach beyond the grid.
  expect(left + width).toBe(drawn.count * DAY_WIDTH)
})

// A hundred years hold some 1200 months, so fewer than 80 labels shows that most are left out. The
// second count, after scrolling fifty years on, shows that earlier labels are removed as new ones
// come.
test('however long a timeline is, only the months in view are drawn', async () => {
  await openTimeline({ items: [...ITEMS, { ...item('Mistyped', 0, 0), endDate: new Date(9999, 0, 1) }] })
  const year = (date: Date) => page.getByText(`Jan ${date.getFullYear()}`, { exact: true })
  const { parentElement: labels } = page.getByText(format(today, 'MMM'), { exact: false }).first().element()
  expect(labels!.childElementCount).toBeLessThan(80)
  const inFiftyYears = addYears(startOfYear(today), 50)
  const scroller = scrollerOf('Mistyped')
  scroller.scrollTo({ left: scroller.scrollLeft + differenceInCalendarDays(inFiftyYears, today) * DAY_WIDTH })
  await expect.element(year(inFiftyYears)).toBeInViewport()
  expect(labels!.childElementCount).toBeLessThan(80)
})

// An end may come as far as the other one, 3 days here, which leaves a bar of one day. A move has
// no such stop, so its pixels are just turned into whole days.
test('no end is dragged past the other', () => {
  const range = { startDate: today, endDate: addDays(today, 3) }
  expect(draggedDays({ kind: 'resize-end', ...range }, -900)).toBe(-3)
  expect(draggedDays({ kind: 'resize-start', ...range }, 900)).toBe(3)
  expect(draggedDays({ kind: 'move', ...range }, -900)).toBe(-64)
})

test('a relation is drawn by a drag or by two clicks, and dropped beside the bars', async () => {
  await openTimeline()
  // The start button comes before the end button, so 0 is start and 1 is end. Hidden ones are
  // included because the buttons show only on the active row until a line is pending.
  const button = (title: string, side: 0 | 1) =>
    page.getByRole('button', { name: `Create relation from ${title}`, includeHidden: true }).nth(side)
  const hover = async (title: string) => {
    await mouse('mouseMoved', at(partOf(title, 'move')))
    await expect.element(button(title, 1)).toBeVisible()
  }
  await hover('Plan')
  const start = at(button('Plan', 1).element())
  // About 10.3px off the button, since the root of 25 + 81 is 10.3. That is within the snap radius
  // of 16, so the release still connects.
  const near = shift(at(button('Build', 0).element()), { x: 5, y: 9 })
  await mouse('mousePressed', start)
  await mouse('mouseMoved', near)
  await mouse('mouseReleased', near)
  expect(onCreate.mock.calls.map(([{ sourceItem, targetItem }]) => [sourceItem.id, targetItem.id])).toEqual([
    ['Plan', 'Build'],
  ])

  await hover('Build')
  await button('Build', 1).click()
  // From an end to another end is a pair that `canCreateRelation` refuses.
  await expect.element(button('Test', 1)).toBeDisabled()
  await button('Test', 0).click()
  expect(onCreate).toHaveBeenCalledTimes(2)

  await hover('Test')
  await button('Test', 1).click()
  // Plan isn't the active row, so its button showing tells that a line is pending.
  await expect.element(button('Plan', 0)).toBeVisible()
  // A point on the layer beside the bar. Press and release must both fall there for the line to be
  // dropped.
  const free = shift(at(barOf('Some day'), 0.5, 1), { x: 60, y: 20 })
  await mouse('mousePressed', free)
  await mouse('mouseReleased', free)
  await expect.element(button('Plan', 0)).not.toBeVisible()
  expect(onCreate).toHaveBeenCalledTimes(2)
})

// The second relation leads to an item that isn't shown, so one line is expected.
test('a line between two bars opens its dialog', async () => {
  const ends = { sourceSide: 'end', targetSide: 'start', invalid: false } as const
  await openTimeline({
    relations: [
      { id: 'one', sourceItemId: 'Plan', targetItemId: 'Build', ...ends },
      { id: 'two', sourceItemId: 'Plan', targetItemId: 'Elsewhere', ...ends },
    ],
  })
  const lines = page.getByRole('button', { name: /→/ })
  expect(lines.elements()).toHaveLength(1)
  ;(lines.element() as SVGElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('Dialog of one')).toBeVisible()
})
