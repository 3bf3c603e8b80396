/*
 * Drives the search panel in a real browser by typing, clicking and pressing keys. The first test
 * leads one rendered panel through stages that build on each other, and its two mocks count calls
 * over all of them. The second keeps the marked value in React state and reads which row the
 * search field names to screen readers.
 */
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { compose, endComposition } from '../kit/compose.ts'
import { Command, CommandEmpty, CommandGroup, CommandInput, CommandItem, CommandList } from './Command.tsx'

test('a result is marked and chosen from the search, but not while a word is composed or a button is pressed', async () => {
  const onSelect = vi.fn()
  const onMore = vi.fn()
  await render(
    <Command label="Items">
      <CommandInput />
      <CommandList
        label="Items"
        fixedHeight
        state={<CommandEmpty>No items found</CommandEmpty>}
        more={<button onClick={onMore}>Load more</button>}
      >
        <CommandGroup heading="Files">
          <CommandItem value="họp" onSelect={onSelect}>
            Họp
          </CommandItem>
          <CommandItem value="hợp đồng" onSelect={onSelect}>
            Hợp đồng
          </CommandItem>
        </CommandGroup>
      </CommandList>
    </Command>,
  )
  const search = page.getByPlaceholder('Search…')
  // The box that scrolls is the parent of the listbox, and `clientHeight` includes its padding.
  const height = () => page.getByRole('listbox').element().parentElement!.clientHeight
  await search.click()
  expect(height()).toBe(320)

  await compose('họ')
  await expect.element(page.getByRole('option')).toHaveTextContent('Họp')
  // The composition is still open, so this Enter belongs to the word. The same key after
  // `endComposition` chooses the row.
  await userEvent.keyboard('{Enter}')
  expect(onSelect).not.toHaveBeenCalled()
  await endComposition('họ')
  await userEvent.keyboard('{Enter}')
  expect(onSelect).toHaveBeenCalledExactlyOnceWith('họp')

  await userEvent.fill(search, 'zzz')
  await expect.element(page.getByText('No items found')).toBeVisible()
  expect(height()).toBe(320)
  await userEvent.fill(search, '')
  // Leads from the search to the button. If its Enter also reached the command, `onSelect` would
  // count a second call.
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  expect(onMore).toHaveBeenCalledOnce()
  expect(onSelect).toHaveBeenCalledOnce()
})

test('a screen reader is told of the marked result, also where its caller holds it', async () => {
  function Held() {
    const [value, setValue] = useState('a')
    return (
      <Command value={value} onValueChange={setValue}>
        <CommandInput />
        <CommandList label="Items">
          <CommandItem value="a">A</CommandItem>
          <CommandItem value="b">B</CommandItem>
          <CommandItem value="c">C</CommandItem>
        </CommandList>
      </Command>
    )
  }
  await render(<Held />)
  const search = page.getByPlaceholder('Search…')
  // Polled below, because a MutationObserver sets the reference only after the rows have changed.
  const told = () => search.element().ariaActiveDescendantElement?.textContent
  await search.click()
  await expect.poll(told).toBe('A')
  // Looks after each key, since a reference that lags one row behind would still say A after the
  // first.
  for (const next of ['B', 'C']) {
    await userEvent.keyboard('{ArrowDown}')
    await expect.poll(told).toBe(next)
  }
})
