/*
 * Drives `SearchPicker` by keyboard and mouse in a real browser, mostly to pin down what Enter
 * chooses. `Assignee` plays the service: it filters the members by the typed text, or by a fixed
 * `answered` text, which leaves the picker unsettled until a rerender lets the answer catch up.
 * `onChange` only records, and the value stays "Linh" throughout, so each test reads the choices
 * from the calls of the mock.
 */
import { useState } from 'react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { SearchPicker, type PickerOption } from './SearchPicker.tsx'

/**
 * The names overlap on purpose for the searches: "m" finds Marcus, Mai and Minh, "ma" the first
 * two, "mi" only Minh and "mar" only Marcus. Linh has no "m".
 */
const MEMBERS = ['Linh', 'Marcus', 'Mai', 'Minh'].map((label) => ({ value: label, label }))
const NOBODY: PickerOption<string | null> = { value: null, label: 'No assignee', fixed: true }
const trigger = page.getByRole('combobox', { name: 'Assignee' })
/**
 * Reads the marked row from the document itself, and is undefined while no row is marked, so it
 * has to be polled.
 */
const highlighted = () => document.querySelector('[role=option][data-highlighted]')?.textContent

interface AssigneeProps {
  answered?: string
  members?: typeof MEMBERS
  onChange: (value: string | null) => void
}

/** Answers for `answered`, whatever has been typed since. */
function Assignee({ answered, members = MEMBERS, onChange }: AssigneeProps) {
  const [text, setText] = useState('')
  // An empty `answered` counts as an answer too: it gives all members, and stays unsettled as soon
  // as something is typed.
  const query = answered ?? text
  const found = members.filter(({ label }) => label.toLowerCase().includes(query.trim()))
  return (
    <>
      <SearchPicker<string | null>
        value="Linh"
        onValueChange={onChange}
        options={[NOBODY, ...found]}
        search={{ text, onTextChange: setText, placeholder: 'Search members', settled: query === text }}
        trigger={{ 'aria-label': 'Assignee' }}
      />
      <input aria-label="Note" />
    </>
  )
}

// The fixed "No assignee" stands first in the list, yet the mark goes to the first row after it,
// and returns there whenever the text changes.
test('a search highlights its first match, and Enter chooses that instead of nobody', async () => {
  const onChange = vi.fn<(value: string | null) => void>()
  await render(<Assignee onChange={onChange} />)
  await trigger.click()
  await userEvent.keyboard('m')
  await expect.poll(highlighted).toBe('Marcus')
  await userEvent.keyboard('i')
  await expect.poll(highlighted).toBe('Minh')
  await userEvent.keyboard('{Backspace}')
  await expect.poll(highlighted).toBe('Marcus')
  await userEvent.keyboard('{ArrowDown}')
  await expect.poll(highlighted).toBe('Mai')
  await userEvent.keyboard('{Enter}')
  expect(onChange.mock.calls).toEqual([['Mai']])
})

test('Enter waits for the first match of its text unless another key follows, and chooses nothing without one', async () => {
  const onChange = vi.fn<(value: string | null) => void>()
  const screen = await render(<Assignee answered="" onChange={onChange} />)
  await trigger.click()
  // The "r" after Enter calls the waiting choice off. When the answer for "mar" comes, Marcus is
  // only highlighted.
  await userEvent.keyboard('ma{Enter}r')
  await screen.rerender(<Assignee onChange={onChange} />)
  await expect.poll(highlighted).toBe('Marcus')
  expect(onChange).not.toHaveBeenCalled()

  await screen.rerender(<Assignee answered="mar" onChange={onChange} />)
  // Two steps back and an "i" turn "mar" into "mi", which has no answer yet. The arrow comes
  // before Enter and so doesn't call it off: Minh is chosen once the answer is there.
  await userEvent.keyboard('{Backspace}{Backspace}i{ArrowDown}{Enter}')
  expect(onChange).not.toHaveBeenCalled()
  await screen.rerender(<Assignee onChange={onChange} />)
  await expect.poll(() => onChange.mock.calls).toEqual([['Minh']])

  await trigger.click()
  // Only the fixed option is left for "x". Enter closes the list without choosing it, but an arrow
  // key can still reach it, as the last step shows.
  await userEvent.keyboard('x{Enter}')
  await expect.element(trigger).toHaveFocus()
  expect(onChange).toHaveBeenCalledOnce()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('option')).toHaveTextContent('No assignee')
  await userEvent.keyboard('{ArrowDown}{Enter}')
  expect(onChange.mock.lastCall).toEqual([null])
})

test('the highlight stays with its option when somebody else changes the list', async () => {
  const onChange = vi.fn<(value: string | null) => void>()
  const { rerender } = await render(<Assignee onChange={onChange} />)
  const without = (name: string) => MEMBERS.filter(({ label }) => label !== name)
  await trigger.click()
  // Until then the arrow key would open the list, which is open.
  await expect.element(page.getByRole('combobox', { name: 'Search members' })).toHaveFocus()
  await expect.poll(highlighted).toBe('Linh')
  await userEvent.keyboard('{ArrowDown}')
  await expect.poll(highlighted).toBe('Marcus')
  await userEvent.keyboard('{ArrowDown}')
  await expect.poll(highlighted).toBe('Mai')
  // Mai moves from the fourth row to the third and back again. A highlight kept by its index would
  // end up on another row.
  await rerender(<Assignee members={without('Marcus')} onChange={onChange} />)
  await expect.poll(highlighted).toBe('Mai')
  await rerender(<Assignee onChange={onChange} />)
  await expect.poll(highlighted).toBe('Mai')
  await userEvent.keyboard('{Enter}')
  expect(onChange.mock.calls).toEqual([['Mai']])
})

test('letters typed on the closed button search, and choose nothing by themselves', async () => {
  const onChange = vi.fn<(value: string | null) => void>()
  await render(<Assignee onChange={onChange} />)
  await userEvent.tab()
  // The button has the focus and the list is closed: both letters must arrive in the search field,
  // including the one that opens it.
  await userEvent.keyboard('mi')
  await expect.element(page.getByRole('combobox', { name: 'Search members' })).toHaveValue('mi')
  expect(onChange).not.toHaveBeenCalled()
  await expect.poll(highlighted).toBe('Minh')
  await userEvent.keyboard('{Enter}')
  expect(onChange.mock.calls).toEqual([['Minh']])
})

test('opened again it takes the next text in place of the last, and stays on its last match', async () => {
  const onChange = vi.fn<(value: string | null) => void>()
  await render(<Assignee onChange={onChange} />)
  await trigger.click()
  await userEvent.keyboard('marc')
  await expect.poll(highlighted).toBe('Marcus')
  await userEvent.keyboard('{Escape}{Enter}')
  await expect.element(page.getByRole('combobox', { name: 'Search members' })).toHaveFocus()
  await expect.poll(highlighted).toBe('Marcus')
  // On a busy machine the match is marked long after the last letter.
  const frames = vi.spyOn(window, 'requestAnimationFrame').mockImplementation((draw) => setTimeout(draw, 50))
  onTestFinished(() => frames.mockRestore())
  // Added to the old text this would be "marcmarc", which finds nobody. Marcus is the last row, so
  // the arrow has nowhere further to go, and Enter must choose him even though frames come 50ms
  // late.
  await userEvent.keyboard('marc{ArrowDown}{Enter}')
  await expect.poll(() => onChange.mock.calls).toEqual([['Marcus']])
})

test('Enter takes what the mouse has marked since the last letter, and not what it merely rests on', async () => {
  const onChange = vi.fn<(value: string | null) => void>()
  await render(<Assignee onChange={onChange} />)
  await trigger.click()
  await userEvent.keyboard('m')
  await page.getByRole('option', { name: 'Minh' }).hover()
  await expect.poll(highlighted).toBe('Minh')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => onChange.mock.calls).toEqual([['Minh']])

  // Now the list comes to stand under it.
  await userEvent.keyboard('{Enter}m')
  // The mouse hasn't moved since the first choice, so Minh is under it only because the list
  // opened there. The first match, Marcus, keeps its claim to Enter.
  await expect.poll(() => document.querySelector('[role=option]:hover')?.textContent).toBe('Minh')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => onChange.mock.lastCall).toEqual(['Marcus'])
})

test('a match that is still to come is chosen for who goes on to the next field by Tab', async () => {
  const onChange = vi.fn<(value: string | null) => void>()
  const screen = await render(<Assignee answered="" onChange={onChange} />)
  await trigger.click()
  // Enter comes before the answer and Tab leaves the field. The choice must still arrive
  // afterwards, without pulling the focus back from the note.
  await userEvent.keyboard('ma{Enter}{Tab}')
  const note = page.getByRole('textbox', { name: 'Note' })
  await expect.element(note).toHaveFocus()
  await screen.rerender(<Assignee onChange={onChange} />)
  await expect.poll(() => onChange.mock.calls).toEqual([['Marcus']])
  await expect.element(note).toHaveFocus()
})
