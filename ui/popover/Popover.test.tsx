/*
 * Checks the popover in a real browser, mostly for where the focus goes: into a panel and back to
 * its trigger, or nowhere at all for suggestions under a text field. Two further tests follow
 * single keys, one through nested layers, where Escape may close just the innermost, and one out
 * of a search field to the list around it.
 */
import { useRef, useState, type KeyboardEvent } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button } from '../button/Button.tsx'
import { SearchAdder } from '../combobox/SearchAdder.tsx'
import { Dialog, DialogPopup } from '../dialog/Dialog.tsx'
import { TextInput } from '../field/TextInput.tsx'
import { Popover, PopoverClose, PopoverContent, PopoverTrigger } from './Popover.tsx'
import { PopupSearch } from './PopupSearch.tsx'

test('a popover takes the focus and gives it back', async () => {
  await render(
    <Popover>
      <PopoverTrigger render={<Button>Filter</Button>} />
      <PopoverContent aria-label="Filters">
        <PopoverClose render={<Button>Done</Button>} />
      </PopoverContent>
    </Popover>,
  )
  const trigger = page.getByRole('button', { name: 'Filter' })
  await trigger.click()
  await expect.element(page.getByRole('dialog', { name: 'Filters' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Done' })).toHaveFocus()
  // Presses "Done", which has the focus, so the popover is closed from inside by keyboard.
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(trigger).toHaveFocus()
})

// The second press of a double click lands on the trigger of a popover that is already open, and
// must not close it again.
test('a popover that a double click has opened stays open', async () => {
  await render(
    <Popover>
      <PopoverTrigger render={<Button>Filter</Button>} />
      <PopoverContent aria-label="Filters">Text</PopoverContent>
    </Popover>,
  )
  const trigger = page.getByRole('button', { name: 'Filter' })
  await trigger.dblClick()
  await expect.element(trigger).toHaveAttribute('aria-expanded', 'true')
})

// Three layers could react to Escape: the field, the popover and the dialog. The key has to stop
// at the popover.
test('Escape in a search field closes the popover around it, and the dialog around both stays', async () => {
  await render(
    <Dialog defaultOpen>
      <DialogPopup aria-label="Upload">
        <Popover>
          <PopoverTrigger render={<Button>People</Button>} />
          <PopoverContent aria-label="People">
            <SearchAdder
              options={['An']}
              keyOf={String}
              labelOf={String}
              renderOption={String}
              search={{ text: '', onTextChange: () => {}, placeholder: 'Add somebody' }}
              onSelect={() => {}}
            />
          </PopoverContent>
        </Popover>
      </DialogPopup>
    </Dialog>,
  )
  await page.getByRole('button', { name: 'People' }).click()
  // The focus has to be in the field first, since that is where the key is sent.
  await expect.element(page.getByRole('combobox')).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('combobox')).not.toBeInTheDocument()
  // Checked after the popover has gone, so the dialog has had its chance to react to the same key.
  await expect.element(page.getByRole('dialog', { name: 'Upload' })).toBeVisible()
})

/**
 * Opens while the text begins with an @. It takes no onOpenChange, so nothing but the text can
 * open or close it.
 */
function Suggestions() {
  const [text, setText] = useState('')
  const field = useRef<HTMLInputElement>(null)
  return (
    <Popover open={text.startsWith('@')}>
      <TextInput ref={field} aria-label="Message" value={text} onValueChange={setText} />
      <PopoverContent anchor={field} matchAnchorWidth initialFocus={false} finalFocus={false} role="presentation">
        People
      </PopoverContent>
    </Popover>
  )
}

test('suggestions leave the focus in the text, and are as wide as it', async () => {
  await render(<Suggestions />)
  const field = page.getByRole('textbox', { name: 'Message' })
  await field.click()
  // Typed in one go: the popover opens after the @, and if it took the focus, "da" would not reach
  // the field.
  await userEvent.keyboard('@da')
  await expect.element(page.getByText('People')).toBeVisible()
  await expect.element(field).toHaveValue('@da')
  const popup = page.getByText('People').element() as HTMLElement
  // offsetWidth ignores transforms, so an opening animation that scales the popup doesn't disturb
  // the comparison.
  expect(popup.offsetWidth).toBe((field.element() as HTMLElement).offsetWidth)
})

test('a popup search passes on the keys of the list around it and keeps the rest', async () => {
  // Returns the key, so the calls can later be read as a plain list of results.
  const inList = vi.fn((event: KeyboardEvent) => event.key)
  // Stands for a caller that has handled a key itself, here q.
  const preventQ = (event: KeyboardEvent) => event.key === 'q' && event.preventDefault()
  await render(
    <div role="listbox" tabIndex={-1} onKeyDown={inList}>
      <PopupSearch aria-label="Search" onKeyDown={preventQ} />
    </div>,
  )
  // The search takes the focus by itself when it appears; nothing in the test moves it there.
  await expect.element(page.getByRole('textbox', { name: 'Search' })).toHaveFocus()
  await userEvent.keyboard('a q{ArrowDown}{ArrowUp}{ArrowLeft}{Home}{Enter}{Escape}{Tab}')
  // The letter a, the blank, ArrowLeft and Home are needed for editing the text and stay in the
  // field. The q arrives because its default was prevented, and the other keys because a list uses
  // them.
  expect(inList.mock.results.map(({ value }) => value)).toEqual(['q', 'ArrowDown', 'ArrowUp', 'Enter', 'Escape', 'Tab'])
})
