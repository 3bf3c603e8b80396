/*
 * Presses real menus, selects, dialogs and popovers in a browser while `openOther` listens on the
 * window, and checks what each press opens, closes or follows. Each test installs the listeners
 * before it renders and removes them when it finishes, so none of them hears a press twice. What
 * is open is read from `aria-expanded` or the popup itself, what was followed from a spy or the
 * address.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Dialog, DialogPopup, DialogTrigger } from '../dialog/Dialog.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '../menu/DropdownMenu.tsx'
import { OptionSelect } from '../select/OptionSelect.tsx'
import { SearchPicker } from '../select/SearchPicker.tsx'
import { Popover, PopoverContent, PopoverTrigger } from './Popover.tsx'
import { openOther } from './openOther.ts'

const ITEMS = [{ value: 'one', label: 'One' }]

test('with a menu or list open, a press on the button of another one opens that, and elsewhere does nothing more', async () => {
  // `openOther` listens from this call on; what it returns, and what runs at the end, is the
  // removal.
  onTestFinished(openOther())
  const follow = vi.fn<() => void>()
  await render(
    <div style={{ display: 'flex', flexWrap: 'wrap', gap: 200 }}>
      <OptionSelect aria-label="Status" fullWidth={false} items={ITEMS} value="one" onValueChange={() => {}} />
      <OptionSelect aria-label="Priority" fullWidth={false} items={ITEMS} value="one" onValueChange={() => {}} />
      <SearchPicker
        value="one"
        onValueChange={() => {}}
        options={ITEMS}
        search={{ text: '', onTextChange: () => {}, placeholder: 'Search members' }}
        trigger={{ 'aria-label': 'Assignee', fullWidth: false }}
      />
      <DropdownMenu>
        <DropdownMenuTrigger>More</DropdownMenuTrigger>
        <DropdownMenuContent>
          <DropdownMenuItem>Delete</DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <Popover>
        <PopoverTrigger>Filter</PopoverTrigger>
        <PopoverContent aria-label="Filter">Nothing</PopoverContent>
      </Popover>
      <button onClick={follow}>Follow</button>
    </div>,
  )
  const status = page.getByRole('combobox', { name: 'Status' })
  const priority = page.getByRole('combobox', { name: 'Priority' })
  const assignee = page.getByRole('combobox', { name: 'Assignee' })
  const more = page.getByRole('button', { name: 'More' })
  const filter = page.getByRole('button', { name: 'Filter' })
  // The order leads from select to select, to a menu, to a picker and back, then into the popover
  // and out of it. Status and others come up again, so a button must also work after its list has
  // been closed. `force` is needed because an open list covers the page, and the click would
  // otherwise wait for the button to be free.
  for (const button of [status, priority, more, assignee, status, filter, assignee, priority]) {
    await button.click({ force: true })
    await expect.element(button).toHaveAttribute('aria-expanded', 'true')
    // Polled, since the earlier list may still be closing when the new one already counts as open.
    await expect.poll(() => document.querySelectorAll('button[aria-expanded=true]').length).toBe(1)
    // It stays so when the last one has gone.
    for (let frame = 0; frame < 10; frame += 1) await new Promise(requestAnimationFrame)
    await expect.element(button).toHaveAttribute('aria-expanded', 'true')
  }
  // Priority is still open here. Under its cover lies a button without `aria-haspopup`, so nothing
  // is remembered to be pressed later, and the cover has taken the click itself.
  await page.getByRole('button', { name: 'Follow' }).click({ force: true })
  await expect.poll(() => document.querySelectorAll('button[aria-expanded=true]').length).toBe(0)
  expect(follow).not.toHaveBeenCalled()
})

test('a press beside a dialog closes that, and opens nothing that lies under it', async () => {
  onTestFinished(openOther())
  await render(
    <>
      <OptionSelect aria-label="Status" fullWidth={false} items={ITEMS} value="one" onValueChange={() => {}} />
      <Dialog>
        <DialogTrigger>New task</DialogTrigger>
        <DialogPopup aria-label="New task" />
      </Dialog>
    </>,
  )
  // An open dialog hides the rest of the page from the accessibility tree, where a search by role
  // wouldn't find the select without `includeHidden`.
  const status = page.getByRole('combobox', { name: 'Status', includeHidden: true })
  // The second press of a double click comes when the first may already have sent the dialog away,
  // and it mustn't open the select either. Each round has to end with the dialog gone, as the next
  // one opens it anew.
  for (const press of ['click', 'dblClick'] as const) {
    await page.getByRole('button', { name: 'New task' }).click()
    await expect.element(page.getByRole('dialog')).toBeVisible()
    await userEvent[press](status, { force: true, delay: 50 })
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
    await expect.element(status).toHaveAttribute('aria-expanded', 'false')
  }
})

test('beside an open popover a press on a row only closes that, and a button works at once', async () => {
  onTestFinished(openOther())
  const edit = vi.fn<() => void>()
  await render(
    <>
      <Popover>
        <PopoverTrigger>Filter</PopoverTrigger>
        <PopoverContent aria-label="Filter">Nothing</PopoverContent>
      </Popover>
      <ul style={{ marginTop: 100 }}>
        <li>
          <a href="#task">Task</a>
          <button onClick={edit}>Edit</button>
        </li>
      </ul>
    </>,
  )
  // Following the link changes the address of the page the tests run in. Left there, the hash
  // would break a later check for an empty one.
  onTestFinished(() => history.replaceState(null, '', location.pathname + location.search))
  const filter = page.getByRole('button', { name: 'Filter' })
  // Leaves the popover closed again, so that the next call's click on Filter opens it instead of
  // closing it.
  const press = async (target: string) => {
    await filter.click()
    await expect.element(page.getByText('Nothing')).toBeVisible()
    await page.getByText(target).click()
    await expect.element(page.getByText('Nothing')).not.toBeInTheDocument()
  }
  // The button lies inside the row, but the search upwards from the pressed element meets the
  // button first, so its click isn't prevented.
  await press('Edit')
  expect(edit).toHaveBeenCalledOnce()
  await press('Task')
  expect(location.hash).toBe('')
  // The same link with nothing open: it works, so the empty hash before came from the popover and
  // not from a dead link.
  await page.getByText('Task').click()
  expect(location.hash).toBe('#task')
})

test('beside a hint that stays open a press on a row opens it', async () => {
  onTestFinished(openOther())
  onTestFinished(() => history.replaceState(null, '', location.pathname + location.search))
  // `open` is fixed and no handler changes it, so the hint outlasts the press. Its role of
  // `status` is what sets it apart from the popover in the test before, beside which the same link
  // wasn't followed.
  await render(
    <>
      <Popover open>
        <PopoverTrigger>Help</PopoverTrigger>
        <PopoverContent role="status">Ask about this page</PopoverContent>
      </Popover>
      <ul style={{ marginTop: 100 }}>
        <li>
          <a href="#task">Task</a>
        </li>
      </ul>
    </>,
  )
  await expect.element(page.getByText('Ask about')).toBeVisible()
  await page.getByText('Task').click()
  expect(location.hash).toBe('#task')
})
