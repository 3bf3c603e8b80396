/*
 * Drives `DndList` in a browser with mouse and keyboard input and checks what it reports to
 * `onDrop`. The helpers split a drag into picking up, carrying and releasing, with animation
 * frames in between for the drag code and React to catch up. All tests share one `onDrop` mock,
 * which is reset before each of them. The lists never change their data after a drop, so the
 * expected events always speak of the original order. Where time matters, only the timeout
 * functions are faked, and the frames go on running.
 */
import { useState, type ReactNode } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { at, mouse, type Point } from '../kit/mouse.ts'
import { DndList, useDndListDragItem, type DndListDropEvent, type DndListProps } from './DndList.tsx'
import { DndListContainer } from './DndListContainer.tsx'
import { DndListDropTarget } from './DndListDropTarget.tsx'
import { DndListItem, DndListItemHandle } from './DndListItem.tsx'

type Card = { id: string; status: string }

/**
 * Waits for the given number of animation frames, one after the other.
 */
const frames = async (count = 2) => {
  for (let frame = 0; frame < count; frame += 1) await new Promise(requestAnimationFrame)
}

/**
 * Presses and then moves in small steps, which are offsets from the press and don't add up: the
 * last one is 6 pixels away in both directions. The button is still down afterwards, so the caller
 * has to release it.
 */
async function pickUp(element: Element) {
  const from = at(element)
  await mouse('mousePressed', from)
  for (const by of [2, 4, 6]) await mouse('mouseMoved', { x: from.x + by, y: from.y + by })
  await frames()
}

async function carryTo(point: Point) {
  await mouse('mouseMoved', point)
  await frames(4)
}

/**
 * The whole gesture. It waits after the release too, as the drop is reported later than the mouse
 * event.
 */
async function drag(element: Element, to: Point) {
  await pickUp(element)
  await carryTo(to)
  await mouse('mouseReleased', to)
  await frames(4)
}

const onDrop = vi.fn<(event: DndListDropEvent<Card>) => void>()
// `void` matters here: `mockReset` returns the mock, and Vitest would take a function returned
// from `beforeEach` for a cleanup and call it after the test.
beforeEach(() => void onDrop.mockReset())
// Also after a failure halfway through a test, so that the next one doesn't start with a stopped
// clock.
afterEach(() => void vi.useRealTimers())
// What was dropped may still be on its way to its place.
afterEach(() => vi.waitUntil(() => !document.querySelector('[data-dnd-dragging]'), 10_000))

const cards = (...ids: string[]): Card[] => ids.map((id) => ({ id, status: '' }))
/**
 * Matches the beginning of the name only, and looks the element up anew on each call.
 */
const card = (id: string) => page.getByRole('group', { name: new RegExp(`^${id}`) }).element() as HTMLElement

/**
 * A list of three cards beside an empty one. The given props come after the defaults and can
 * replace them, `onDrop` and `axis` included.
 */
function Board({ children, ...props }: Partial<DndListProps<Card>> & { children?: ReactNode }) {
  const [lists] = useState(() => ({ todo: cards('A', 'B', 'C'), done: cards() }))
  return (
    <DndList<Card> axis="free" getItemId={({ id }) => id} onDrop={onDrop} {...props}>
      <div style={{ display: 'grid', gridTemplateColumns: '200px 200px', gap: 20 }}>
        {Object.entries(lists).map(([id, items]) => (
          <DndListContainer key={id} containerId={id} groupId={`${id} group`} items={items} data-testid={id}>
            {items.map((item) => (
              <DndListItem key={item.id} item={item}>
                <div style={{ width: 200, height: 40 }}>
                  {item.id}
                  <button type="button">Menu of {item.id}</button>
                </div>
              </DndListItem>
            ))}
          </DndListContainer>
        ))}
      </div>
      {children}
    </DndList>
  )
}

/**
 * The line between items has no content of its own and is drawn inside an open popover; that is
 * all it is recognized by.
 */
const lineShown = () => document.querySelector(':popover-open [class]:empty') !== null

test('an item lands between two others', async () => {
  await render(<Board />)
  await pickUp(card('A'))
  // 0.9 is near the lower edge of B, so the place is the one after it, between B and C.
  await carryTo(at(card('B'), 0.9))
  await expect.poll(lineShown).toBe(true)
  await expect.element(card('A')).toHaveAttribute('data-dragging')
  await mouse('mouseReleased', at(card('B'), 0.9))
  // `targetItems` still has A first: the event describes the list as it was, and moving the item
  // is left to the page.
  await expect
    .poll(() => onDrop.mock.calls)
    .toEqual([
      [
        {
          item: { id: 'A', status: '' },
          itemId: 'A',
          previousItemId: 'B',
          nextItemId: 'C',
          sourceContainerId: 'todo',
          targetContainerId: 'todo',
          targetGroupId: 'todo group',
          targetItems: cards('A', 'B', 'C'),
        },
      ],
    ])
})

/**
 * The one event expected when C is dropped; only the fields given here are compared. An empty
 * array in its place means that nothing was dropped.
 */
const landing = (event: object) => [expect.objectContaining({ itemId: 'C', ...event })]

// `to` is a function because the cards it measures exist only once the board is rendered. `line`
// tells whether a place between items is shown: an empty or sorted list takes the drop as a whole,
// so there is none, and both neighbours are null.
test.each<[name: string, props: Partial<DndListProps<Card>>, to: () => Point, line: boolean, events: unknown[]]>([
  ['first in its list', {}, () => at(card('A'), 0.1), true, landing({ previousItemId: null, nextItemId: 'A' })],
  [
    'into an empty list',
    {},
    () => at(page.getByTestId('done').element(), 0.5, 0),
    false,
    landing({ previousItemId: null, nextItemId: null, targetContainerId: 'done', targetItems: [] }),
  ],
  ['where its group is refused', { canDrop: (_, group) => group !== 'todo group' }, () => at(card('A')), false, []],
  [
    'without a place, in a sorted list',
    { sortActive: true },
    () => at(card('A'), 0.1),
    false,
    landing({ previousItemId: null, nextItemId: null, targetContainerId: 'todo' }),
  ],
  [
    'aside of a list that moves its items only up and down',
    { axis: 'vertical' },
    () => ({ ...at(card('A'), 0.1), x: 600 }),
    true,
    landing({ previousItemId: null, nextItemId: 'A' }),
  ],
  ['nowhere', {}, () => ({ x: 600, y: 300 }), false, []],
])('an item is dropped %s', async (_, props, to, line, events) => {
  await render(<Board {...props} />)
  await pickUp(card('C'))
  await carryTo(to())
  await expect.poll(lineShown).toBe(line)
  await mouse('mouseReleased', to())
  // A fixed wait instead of polling, since some rows expect no event and an empty list of calls
  // would pass at once.
  await frames(6)
  // Each call has one argument, so flattening the calls gives the events themselves.
  expect(onDrop.mock.calls.flat()).toEqual(events)
})

test('what a list has scrolled away takes nothing that is dropped below the list', async () => {
  const items = cards('A', 'B', 'C', 'D')
  await render(
    <DndList<Card> axis="free" getItemId={({ id }) => id} onDrop={onDrop}>
      <div data-testid="scroller" style={{ height: 100, overflow: 'auto' }}>
        <DndListContainer containerId="long" groupId="long" items={items}>
          {items.map((item) => (
            <DndListItem key={item.id} item={item}>
              <div style={{ width: 200, height: 60 }}>{item.id}</div>
            </DndListItem>
          ))}
        </DndListContainer>
      </div>
    </DndList>,
  )
  const { left, bottom } = page.getByTestId('scroller').element().getBoundingClientRect()
  // The four items are 240 pixels high in a box of 100. The point is 60 below the box, 160 from
  // its top, where C would be (120 to 180) if it weren't cut off.
  await drag(card('A'), { x: left + 50, y: bottom + 60 })
  expect(onDrop).not.toHaveBeenCalled()
})

test('a press on a button of an item, and Escape, move nothing', async () => {
  const onKeyDown = vi.fn()
  await render(
    <div role="presentation" onKeyDown={onKeyDown}>
      <Board />
    </div>,
  )
  // A press that starts on the inner button leaves its card where it is.
  await drag(page.getByRole('button', { name: 'Menu of C' }).element(), at(card('A')))
  await pickUp(card('C'))
  await carryTo(at(card('A'), 0.1))
  // With the focus on the card, the keys pass through the element around the board unless the drag
  // keeps them. Neither the letter nor Escape may arrive there, and the release after Escape drops
  // nothing.
  card('C').focus()
  await userEvent.keyboard('c{Escape}')
  await mouse('mouseReleased', at(card('A'), 0.1))
  await frames(6)
  expect(onDrop).not.toHaveBeenCalled()
  expect(onKeyDown).not.toHaveBeenCalled()
})

test('a long press is held before it moves anything', async () => {
  await render(<Board dragActivation="longPress" />)
  // Faked before the press, so that the hold is timed by the stopped clock.
  // `requestAnimationFrame` stays real, or `frames` would never end.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // No time passes during this drag, so the hold is never completed.
  await drag(card('C'), at(card('A'), 0.1))
  expect(onDrop).not.toHaveBeenCalled()
  await mouse('mousePressed', at(card('C')))
  // The hold is over after 250 milliseconds, and the drag begins without the mouse having moved.
  vi.advanceTimersByTime(250)
  vi.useRealTimers()
  await expect.poll(() => card('C').hasAttribute('data-dragging')).toBe(true)
  await carryTo(at(card('A'), 0.1))
  await mouse('mouseReleased', at(card('A'), 0.1))
  await expect.poll(() => onDrop.mock.calls.length).toBe(1)
})

test('who moves the mouse at once takes the item along all the same, and selects nothing', async () => {
  await render(<Board dragActivation="longPress" />)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const open = vi.fn()
  card('C').onclick = open
  // Press and release are on the same card, which would normally make a click. Once the mouse has
  // moved in between, the card must not open.
  await drag(card('C'), at(card('C'), 0.9))
  expect(open).not.toHaveBeenCalled()
  await pickUp(card('C'))
  await carryTo(at(card('A'), 0.1))
  expect(getSelection()!.toString()).toBe('')
  // The mouse has already arrived at A when the hold completes. The line has to appear there
  // without a further move.
  vi.advanceTimersByTime(250)
  vi.useRealTimers()
  await expect.poll(lineShown).toBe(true)
  await mouse('mouseReleased', at(card('A'), 0.1))
  await expect.poll(() => onDrop.mock.calls.flat()).toEqual(landing({ previousItemId: null, nextItemId: 'A' }))
})

test('resting on a folder opens it once, and dropping there names its group', async () => {
  const onDropHold = vi.fn()
  // Reads the dragged item from inside the list, and falls back to "nothing" when there is none.
  const Dragged = () => <p>Dragging {useDndListDragItem<Card>()?.id ?? 'nothing'}</p>
  await render(
    <DndList<Card> getItemId={({ id }) => id} sortActive onDrop={onDrop} renderOverlay={({ id }) => <b>{id}</b>}>
      <DndListDropTarget groupId="library" onDropHold={onDropHold}>
        Library
      </DndListDropTarget>
      <DndListContainer containerId="tree" items={cards('A', 'B')}>
        {cards('A', 'B').map((item) => (
          <DndListItem key={item.id} item={item} dropGroupId={`in ${item.id}`} onDropHold={onDropHold}>
            {item.id}
          </DndListItem>
        ))}
      </DndListContainer>
      <Dragged />
    </DndList>,
  )
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await pickUp(card('B'))
  await expect.element(page.getByText('Dragging B')).toBeVisible()
  await carryTo(at(card('A')))
  // The hold on a target lasts 500 milliseconds: nothing at 499, one call at 500, and no second
  // one however long the item rests there.
  vi.advanceTimersByTime(499)
  expect(onDropHold).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(onDropHold).toHaveBeenCalledOnce()
  vi.advanceTimersByTime(1000)
  expect(onDropHold).toHaveBeenCalledOnce()
  vi.useRealTimers()
  await mouse('mouseReleased', at(card('A')))
  const target = { targetContainerId: 'tree', targetGroupId: 'in A', previousItemId: null, nextItemId: null }
  await expect.poll(() => onDrop.mock.calls).toEqual([[expect.objectContaining(target)]])
  await expect.element(page.getByText('Dragging nothing')).toBeVisible()

  // A target outside any list gets a container id made from its group. No list is registered under
  // that id, hence no `targetItems`.
  await drag(card('B'), at(page.getByText('Library').element()))
  expect(onDrop).toHaveBeenLastCalledWith(
    expect.objectContaining({
      targetContainerId: 'dnd-list-drop-target:library',
      targetGroupId: 'library',
      targetItems: undefined,
    }),
  )
})

test('by keyboard, Enter follows a link and Space moves it', async () => {
  const items = cards('A', 'B')
  await render(
    <DndList<Card> getItemId={({ id }) => id} onDrop={onDrop}>
      <DndListContainer containerId="links" groupId="links" items={items}>
        {items.map((item) => (
          <DndListItem key={item.id} item={item} render={<a href={`#${item.id}`} style={{ display: 'block' }} />}>
            Open {item.id}
          </DndListItem>
        ))}
      </DndListContainer>
    </DndList>,
  )
  await userEvent.tab()
  // Enter must stay with the link and not begin a move, so the address changes and nothing is
  // marked as dragged.
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => location.hash).toBe('#A')
  expect(document.querySelector('[data-dragging]')).toBeNull()

  await userEvent.keyboard(' ')
  await expect.element(page.getByText('Moving Open A.')).toBeInTheDocument()
  // The first step leads past B, because the place between A and B is where A already is.
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(page.getByText('After Open B.')).toBeInTheDocument()
  await userEvent.keyboard(' ')
  await expect
    .poll(() => onDrop.mock.calls)
    .toEqual([[expect.objectContaining({ previousItemId: 'B', nextItemId: null })]])
})

test('by keyboard, each arrow key leads to the next place, whatever the heights', async () => {
  // 300.3 pixels in a box of 200, with one fractional height: some places are out of sight at
  // first, and steps of a fixed size would miss others.
  const heights = { A: 40.3, B: 150, C: 20, D: 90 }
  const lists = { todo: cards('A', 'B', 'C', 'D'), done: cards() }
  await render(
    <DndList<Card> axis="free" getItemId={({ id }) => id} onDrop={onDrop}>
      <div style={{ display: 'flex', gap: 20, height: 200 }}>
        {Object.entries(lists).map(([id, items]) => (
          <div key={id} style={{ width: 200, overflow: 'auto' }}>
            <DndListContainer containerId={id} groupId={id} items={items} aria-label={id}>
              {items.map((item) => (
                <DndListItem key={item.id} item={item}>
                  <div style={{ height: heights[item.id as keyof typeof heights] }}>{item.id}</div>
                </DndListItem>
              ))}
            </DndListContainer>
          </div>
        ))}
      </div>
    </DndList>,
  )
  await userEvent.tab()
  await userEvent.keyboard(' ')
  await expect.element(page.getByText('Moving A.')).toBeInTheDocument()
  // Down from D there is nothing further, so the place stays. The gap between C and D is called
  // "After C." on the way down and "Before D." on the way up. Back at its own place A is only
  // "Moving A." again, and the empty list is announced by its label.
  for (const [key, place] of [
    ['ArrowDown', 'After B.'],
    ['ArrowDown', 'After C.'],
    ['ArrowDown', 'After D.'],
    ['ArrowDown', 'After D.'],
    ['ArrowUp', 'Before D.'],
    ['ArrowUp', 'Before C.'],
    ['ArrowUp', 'Moving A.'],
    ['ArrowRight', 'Into done.'],
    ['ArrowLeft', 'Moving A.'],
    ['ArrowDown', 'After B.'],
  ] as const) {
    await userEvent.keyboard(`{${key}}`)
    await expect.element(page.getByText(place)).toBeInTheDocument()
  }
  // Without waiting in between: from "After B." two steps lead to the end, and Space must drop
  // there and not at an earlier place.
  await userEvent.keyboard('{ArrowDown}{ArrowDown} ')
  await expect
    .poll(() => onDrop.mock.calls)
    .toEqual([[expect.objectContaining({ previousItemId: 'D', nextItemId: null })]])
})

test('while an item is moved by keyboard all keys are for that, until one goes on elsewhere', async () => {
  const onKeyDown = vi.fn()
  await render(
    <div role="presentation" onKeyDown={onKeyDown}>
      <Board renderOverlay={({ id }) => id} />
      <input aria-label="Note" />
    </div>,
  )
  const item = card('A')
  item.focus()
  await userEvent.keyboard(' ')
  await expect.element(item).toHaveAttribute('data-dragging')
  // The Space that picked the card up is not part of what is checked.
  onKeyDown.mockClear()
  await userEvent.keyboard('c{ArrowDown}{Escape}')
  await expect.element(item).not.toHaveAttribute('data-dragging')
  expect(onKeyDown).not.toHaveBeenCalled()

  await userEvent.keyboard(' {ArrowDown}')
  await expect.element(item).toHaveAttribute('data-dragging')
  const note = page.getByRole('textbox', { name: 'Note' })
  // Going on in another field ends the claim on the keys: the space in "a b" has to be typed there
  // and not drop the card.
  await userEvent.click(note)
  await userEvent.keyboard('a b')
  await expect.element(note).toHaveValue('a b')
  expect(onDrop).not.toHaveBeenCalled()

  item.focus()
  // Pick up, put back, pick up again, one step down, drop. Only the second move counts, so there
  // is exactly one event.
  for (const key of [' ', '{Escape}', ' ', '{ArrowDown}', ' ']) {
    await userEvent.keyboard(key)
    await new Promise((resolve) => setTimeout(resolve, 50))
  }
  expect(onDrop).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ previousItemId: 'B' }))
})

test('only the handle moves an item that has one', async () => {
  const items = cards('A', 'B')
  await render(
    <DndList<Card> getItemId={({ id }) => id} onDrop={onDrop}>
      <DndListContainer containerId="rows" groupId="rows" items={items}>
        {items.map((item) => (
          <DndListItem key={item.id} item={item} dragHandle>
            <DndListItemHandle aria-label={`Move ${item.id}`} /> Row {item.id}
          </DndListItem>
        ))}
      </DndListContainer>
    </DndList>,
  )
  const row = (id: string) => page.getByText(`Row ${id}`).element()
  // The same gesture twice, first from the text of the row and then from its handle; only the
  // latter may be reported.
  await drag(row('B'), at(row('A'), 0.1))
  expect(onDrop).not.toHaveBeenCalled()
  await drag(page.getByRole('button', { name: 'Move B' }).element(), at(row('A'), 0.1))
  expect(onDrop).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ itemId: 'B', nextItemId: 'A' }))
})
