/*
 * Drives the time field in a real browser and checks the text in its boxes, the box with the focus
 * and the value reported last. Most tests render a wrapper that feeds each reported text back as
 * `value`, so they cover the controlled field; the one about emptying gives only a default and
 * lets the field keep its own state.
 */
import { useState } from 'react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { TimeInput, type TimeInputProps } from './TimeInput.tsx'

const part = (name: string) => page.getByRole('spinbutton', { name })
/**
 * Joined with colons even when empty, so two empty boxes read ':' and a lone 1 in the hours reads
 * '1:'.
 */
const shown = () =>
  page
    .getByRole('spinbutton')
    .elements()
    .map((box) => (box as HTMLInputElement).value)
    .join(':')

/** Gives back every text as it was reported, as pages do. */
function Echo({ onValueChange, ...props }: TimeInputProps) {
  const [value, setValue] = useState(props.value)
  const change = (text: string) => {
    setValue(text)
    onValueChange?.(text)
  }
  return <TimeInput {...props} value={value} onValueChange={change} />
}

// In 9999 the first 9 completes the hours, as 90 is over 23, and is padded to 09; the next two
// make 99, which is capped at 59. Down from nothing starts at 23 and gives 22.
test.each([
  ['7 after which no digit can follow', '7', '07:', 'Minutes'],
  ['1 that waits for its second digit', '1', '1:', 'Hours'],
  ['all digits in a row', '1230', '12:30', 'Minutes'],
  ['more than there is', '9999', '09:59', 'Minutes'],
  ['a colon, letters and blanks', '1a :5', '01:5', 'Minutes'],
  ['a digit too many, corrected', '12{Backspace}{Backspace}4', '04:', 'Minutes'],
  ['up from nothing', '{ArrowUp}', '01:', 'Hours'],
  ['down from nothing', '{ArrowDown}', '22:', 'Hours'],
  ['up from the last', '23:59{ArrowUp}', '23:00', 'Minutes'],
])('typing %s', async (_, keys, text, focused) => {
  const onValueChange = vi.fn()
  await render(<Echo value="" onValueChange={onValueChange} />)
  await userEvent.tab()
  await userEvent.keyboard(keys)
  await expect.poll(shown).toBe(text)
  await expect.element(part(focused)).toHaveFocus()
  expect(onValueChange).toHaveBeenLastCalledWith(text)
})

test('a part that is left with one digit is filled up', async () => {
  const onBlur = vi.fn()
  await render(<Echo value="10:30" onBlur={onBlur} />)
  await part('Hours').click()
  await userEvent.keyboard('1')
  await expect.poll(shown).toBe('1:30')
  await userEvent.tab()
  await expect.poll(shown).toBe('01:30')
  expect(onBlur).toHaveBeenCalledOnce()
})

test('goes on with the second digit after a while in another window', async () => {
  // The blur handler pads a lone digit only while the document has the focus, so this makes the
  // blur below look like a change of window.
  const hasFocus = vi.spyOn(document, 'hasFocus').mockReturnValue(false)
  onTestFinished(() => hasFocus.mockRestore())
  await render(<Echo value="10:30" />)
  await part('Hours').click()
  await userEvent.keyboard('1')
  for (const type of ['focusout', 'focusin']) {
    document.activeElement!.dispatchEvent(new FocusEvent(type, { bubbles: true }))
  }
  await userEvent.keyboard('4')
  await expect.poll(shown).toBe('14:30')
})

test('can be emptied, and has no time then', async () => {
  const onValueChange = vi.fn()
  await render(<TimeInput defaultValue="10:30" clearable onValueChange={onValueChange} />)
  await page.getByRole('button', { name: 'Clear' }).click()
  expect(onValueChange).toHaveBeenLastCalledWith('')
  await expect.element(part('Hours')).toHaveFocus()
  // The button goes once every part is empty.
  expect(page.getByRole('button').elements()).toEqual([])

  await userEvent.keyboard('8')
  // The first Backspace only leads from the empty minutes back to the hours.
  await userEvent.keyboard('{Backspace}{Backspace}{Backspace}')
  expect(onValueChange).toHaveBeenLastCalledWith('')
})
