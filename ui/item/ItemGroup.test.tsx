/*
 * Checks which presses on an item of an `ItemGroup` open it. The address tells the result: the
 * first item's link sets the hash to `#praxis`, and a press that must not open anything leaves it
 * empty. A last test covers an item that opens its menu instead.
 */
import { useEffect } from 'react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Item } from './Item.tsx'
import { ItemGroup } from './ItemGroup.tsx'
import { at, mouse } from '../kit/mouse.ts'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '../menu/DropdownMenu.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '../popover/Popover.tsx'
import { openOther } from '../popover/openOther.ts'

/**
 * The three items differ in their controls: a link to a page before a button, a link to a new tab
 * beside a menu, and a button that comes before the link.
 */
function Rows() {
  useEffect(openOther, [])
  return (
    <>
      <Popover>
        <PopoverTrigger>Filter</PopoverTrigger>
        <PopoverContent aria-label="Filter">Nothing</PopoverContent>
      </Popover>
      <ItemGroup>
        <Item>
          <a href="#praxis">Praxis Nord</a>
          <span>Hamburg and its surroundings</span>
          <button>Copy</button>
        </Item>
        <Item tabIndex={0}>
          <a href="https://example.com" target="_blank" rel="noreferrer">
            Public page
          </a>
          <span>Intro call</span>
          <DropdownMenu>
            <DropdownMenuTrigger>More</DropdownMenuTrigger>
            <DropdownMenuContent>
              <DropdownMenuItem>Edit</DropdownMenuItem>
            </DropdownMenuContent>
          </DropdownMenu>
        </Item>
        <Item>
          <button>Show</button>
          <span>See the </span>
          <a href="#notes">notes</a>
        </Item>
      </ItemGroup>
    </>
  )
}

const city = () => page.getByText('Hamburg')

/**
 * Drags with the left button along the middle of the text, from 30 to 70 per cent of its width.
 * The release ends in the same item, so it could be taken for a press.
 */
async function selectText() {
  await mouse('mousePressed', at(city().element(), 0.5, 0.3))
  await mouse('mouseMoved', at(city().element(), 0.5, 0.7))
  await mouse('mouseReleased', at(city().element(), 0.5, 0.7))
}

/**
 * A `detail` of 2 marks the second click of a double click; here it comes without the first.
 */
const secondClick = async () =>
  void city()
    .element()
    .dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 2 }))

/**
 * The press that closes the popover lands on the item. Waiting until the dialog is gone keeps it
 * from disturbing the press that follows.
 */
async function leavePopover() {
  await page.getByRole('button', { name: 'Filter' }).click()
  await expect.element(page.getByRole('dialog')).toBeVisible()
  await city().click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
}

test.each([
  ['a button in it', () => page.getByText('Copy').click()],
  ['it with the Control key', () => city().click({ modifiers: ['Control'] })],
  ['it with the middle button', () => city().click({ button: 'middle' })],
  ['one that shows something by a button', () => page.getByText('See the').click()],
  ['its text, to select that', selectText],
  ['it for the second time, when it has come with the first', secondClick],
  ['it beside an open popover', leavePopover],
])('an item opens by a press beside its controls, but not if one presses %s', async (_, press) => {
  // The case before ends at `#praxis`, which would otherwise still stand here.
  location.hash = ''
  await render(<Rows />)
  await press()
  // That nothing happens can't be polled for, so an opening that comes late gets 50 ms to show.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(location.hash).toBe('')
  // An ordinary press must still open the item; otherwise the check above would also pass in a
  // list that never reacts.
  await city().click({ position: { x: 2, y: 8 } })
  await expect.poll(() => location.hash).toBe('#praxis')
})

// The only link in this item leads to a new tab, and the press goes to the menu.
test('an item without a page opens its menu', async () => {
  await render(<Rows />)
  await page.getByText('Intro call').click()
  await expect.element(page.getByRole('menuitem', { name: 'Edit' })).toBeVisible()
})
