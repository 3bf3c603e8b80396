/*
 * Drives the menus in a real browser by keyboard and pointer, and checks what a user would notice:
 * where the focus is, what is open, where the popup stands. Each test renders its own menu, and
 * the locators at the top are shared because they look up their element anew at each use. The
 * steps within a test build on each other, since a menu left open or closed by one step is where
 * the next begins. Checks that wait are used where the popup needs time to open, filter or close.
 */
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button } from '../button/Button.tsx'
import { Item } from '../item/Item.tsx'
import { compose, endComposition } from '../kit/compose.ts'
import { ContextMenu, ContextMenuContent, ContextMenuItem, ContextMenuTrigger } from './ContextMenu.tsx'
import {
  DropdownMenu,
  DropdownMenuCheckboxItem,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSearch,
  DropdownMenuSub,
  DropdownMenuSubContent,
  DropdownMenuSubTrigger,
  DropdownMenuTrigger,
} from './DropdownMenu.tsx'

/**
 * Matches a submenu as well as its parent, so its absence means that both are gone.
 */
const menus = page.getByRole('menu')
/**
 * Every menu tested through this locator has to label its button "Options".
 */
const trigger = page.getByRole('button', { name: 'Options' })

test('a menu is used by keyboard, its submenu included, and closes after a choice unless it is told to stay', async () => {
  const onMove = vi.fn()
  await render(
    <DropdownMenu>
      <DropdownMenuTrigger render={<Button>Options</Button>} />
      <DropdownMenuContent>
        <DropdownMenuCheckboxItem closeOnClick={false}>Web search</DropdownMenuCheckboxItem>
        <DropdownMenuCheckboxItem>Pinned</DropdownMenuCheckboxItem>
        <DropdownMenuRadioGroup defaultValue="name">
          <DropdownMenuRadioItem value="name">Name</DropdownMenuRadioItem>
          <DropdownMenuRadioItem value="date">Date</DropdownMenuRadioItem>
        </DropdownMenuRadioGroup>
        <DropdownMenuSub>
          <DropdownMenuSubTrigger>Move to</DropdownMenuSubTrigger>
          <DropdownMenuSubContent>
            <DropdownMenuItem onClick={onMove}>Archive</DropdownMenuItem>
          </DropdownMenuSubContent>
        </DropdownMenuSub>
      </DropdownMenuContent>
    </DropdownMenu>,
  )
  // The trigger is the first thing on the page that can take the focus.
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  const web = page.getByRole('menuitemcheckbox', { name: 'Web search' })
  await expect.element(web).toHaveFocus()
  // This entry has closeOnClick set to false, so the menu is still open for the arrow key further
  // down.
  await userEvent.keyboard('{Enter}')
  await expect.element(web).toBeChecked()
  // Moves on to "Pinned", which keeps the default and closes the menu when it is chosen. The focus
  // then returns to the trigger.
  await userEvent.keyboard('{ArrowDown}{Enter}')
  await expect.element(trigger).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(web).toHaveFocus()
  // The next key isn't lost in a menu that fades away.
  await userEvent.keyboard('{Escape}')
  // Checked at once, without waiting: the focus has to be back as soon as Escape is handled, even
  // if the popup is still on the page.
  expect(document.activeElement).toBe(trigger.element())

  await userEvent.keyboard('{Enter}')
  // A radio entry closes the menu too, this time by pointer.
  await page.getByRole('menuitemradio', { name: 'Date' }).click()
  await expect.element(menus).not.toBeInTheDocument()
  await expect.element(trigger).toHaveFocus()

  // The arrow opens the closed menu from its trigger, "mo" jumps to "Move to" by its first
  // letters, and the right arrow opens the submenu with the focus on its entry.
  await userEvent.keyboard('{ArrowDown}mo{ArrowRight}')
  await expect.element(page.getByRole('menuitem', { name: 'Archive' })).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  expect(onMove).toHaveBeenCalledOnce()
  // A choice in the submenu closes the parent menu along with it.
  await expect.element(menus).not.toBeInTheDocument()
})

/**
 * A menu with a search that filters its own list, as a caller would write it. It reports a choice
 * through onChoose and keeps nothing but the text.
 */
function Folders({ onChoose }: { onChoose: (name: string) => void }) {
  const [search, setSearch] = useState('')
  // Only the names are lower-cased, so the text has to be typed in lower case: "s" finds Design
  // and Sales, "S" would find nothing.
  const found = ['Họp tuần', 'Design', 'Sales'].filter((name) => name.toLowerCase().includes(search))
  return (
    <DropdownMenu>
      <DropdownMenuTrigger render={<Button>Options</Button>} />
      <DropdownMenuContent>
        <DropdownMenuSearch value={search} onValueChange={setSearch} placeholder="Search folders" />
        {found.map((name) => (
          <DropdownMenuItem key={name} onClick={() => onChoose(name)}>
            {name}
          </DropdownMenuItem>
        ))}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

test('a search in a menu keeps the focus while its items are moved through', async () => {
  const onChoose = vi.fn()
  await render(<Folders onChoose={onChoose} />)
  await trigger.click()
  const search = page.getByPlaceholder('Search folders')
  await expect.element(search).toHaveFocus()
  // The text is still being composed, as with a Vietnamese input method, yet the list already
  // follows it: "họ" leaves one entry.
  await compose('họ')
  await expect.element(page.getByRole('menuitem')).toHaveTextContent('Họp tuần')
  // During a composition Enter belongs to the input method, so it must not choose the highlighted
  // entry.
  await userEvent.keyboard('{Enter}')
  expect(onChoose).not.toHaveBeenCalled()
  await endComposition('họ')
  // Leaves Design and Sales, in this order. The first is highlighted by itself, so one arrow down
  // reaches Sales.
  await userEvent.fill(search, 's')
  await userEvent.keyboard('{ArrowDown}')
  // Just the highlight moves through the entries. If the focus went along, further typing would
  // miss the field.
  await expect.element(search).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  expect(onChoose).toHaveBeenCalledExactlyOnceWith('Sales')

  // The second opening shows that the text was emptied by the close, although its state lives
  // outside the popup.
  await trigger.click()
  await expect.element(search).toHaveValue('')
})

// The button stands at the bottom edge of the window, so the popup has no room below and opens
// above. A popup held by its lower edge would move its search down as entries go.
test('a search above its button stays where it is while its list shrinks', async () => {
  await render(
    <div style={{ position: 'fixed', bottom: 0 }}>
      <Folders onChoose={vi.fn()} />
    </div>,
  )
  await trigger.click()
  const search = page.getByPlaceholder('Search folders')
  await expect.element(search).toHaveFocus()
  // A function, so that each call measures the current place.
  const top = () => search.element().getBoundingClientRect().top
  // It grows while it opens.
  await expect.poll(() => document.getAnimations().length).toBe(0)
  const before = top()
  await userEvent.fill(search, 'sal')
  // Waits until "sal" has cut the three entries down to one. Measured earlier, the place could be
  // unchanged merely because the list was.
  await expect.poll(() => menus.getByRole('menuitem').elements().length).toBe(1)
  await expect.poll(top).toBe(before)
})

// The name is 160 letters with no place to break, which would push the check mark out of the entry
// if the text could not wrap.
test('a long name without a blank leaves the check mark in sight', async () => {
  await render(
    <DropdownMenu defaultOpen>
      <DropdownMenuTrigger render={<Button>Options</Button>} />
      <DropdownMenuContent>
        <DropdownMenuCheckboxItem checked>{'unbroken'.repeat(20)}</DropdownMenuCheckboxItem>
      </DropdownMenuContent>
    </DropdownMenu>,
  )
  const item = page.getByRole('menuitemcheckbox').element()
  // The two widths are equal when nothing sticks out sideways.
  expect(item.scrollWidth).toBe(item.clientWidth)
})

test('a context menu opens at the pointer and leaves the look of its area alone', async () => {
  await render(
    <ContextMenu>
      <ContextMenuTrigger render={<Item variant="card">Weekly meeting</Item>} />
      <ContextMenuContent>
        <ContextMenuItem>Rename</ContextMenuItem>
      </ContextMenuContent>
    </ContextMenu>,
  )
  const card = page.getByText('Weekly meeting')
  // Read before any press: turning the card into a trigger must not put inline styles on it.
  expect(card.element().getAttribute('style')).toBeNull()
  await card.click({ button: 'right', position: { x: 60, y: 10 } })
  await expect.element(page.getByRole('menuitem', { name: 'Rename' })).toBeVisible()
  const area = card.element().getBoundingClientRect()
  // With a precision of -1 the difference may be up to 5 pixels, so the left edge has to lie
  // between 55 and 65 pixels from that of the card.
  expect(menus.element().getBoundingClientRect().left - area.left).toBeCloseTo(60, -1)
})
