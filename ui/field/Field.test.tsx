/*
 * Runs the form controls in a real browser, as focus, caret, scrolling and height are what most of
 * these tests depend on. They cover clearing and controlled values, a whole form from a failed
 * submit to an error of the service, when a chip shows its placeholder, and how text areas and
 * labels place the caret. The two locators find elements by role at the time of use, so they hold
 * across rerenders but need a single text box on the page.
 */
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Select } from '../select/Select.tsx'
import { SelectContent } from '../select/SelectContent.tsx'
import { SelectItem } from '../select/SelectRows.tsx'
import { SelectTrigger } from '../select/SelectTrigger.tsx'
import { Chip } from './Chip.tsx'
import { ChipField } from './ChipField.tsx'
import { Field, FieldError, FieldLabel } from './Field.tsx'
import { Form } from './Form.tsx'
import { Textarea } from './Textarea.tsx'
import { TextInput, type TextInputProps } from './TextInput.tsx'

const field = page.getByRole('textbox')
const clear = page.getByRole('button', { name: 'Clear' })

// Clearing isn't typing: `onValueChange` gets '' and `onClear` is called, while `onChange` stays
// silent until a key is pressed.
test('the clear button empties the field, reports the text alone, and gives the focus back', async () => {
  const calls = { onChange: vi.fn(), onValueChange: vi.fn(), onClear: vi.fn() }
  const screen = await render(<TextInput clearable defaultValue="Weekly" {...calls} />)
  await clear.click()
  await expect.element(field).toHaveValue('')
  await expect.element(field).toHaveFocus()
  await expect.element(clear).not.toBeInTheDocument()
  expect(calls.onChange).not.toHaveBeenCalled()
  expect(calls.onValueChange).toHaveBeenCalledExactlyOnceWith('')
  expect(calls.onClear).toHaveBeenCalledOnce()

  // No click comes before this key, so it reaches the field only because clearing gave the focus
  // back.
  await userEvent.keyboard('a')
  expect(calls.onChange).toHaveBeenCalledOnce()
  expect(calls.onValueChange).toHaveBeenLastCalledWith('a')
  // The field still holds 'a', so it is `loading` that takes the button away.
  await screen.rerender(<TextInput clearable loading />)
  await expect.element(clear).not.toBeInTheDocument()
  await expect.element(page.getByRole('status', { name: 'Loading' })).toBeVisible()
  // The new parent mounts a fresh input with 'Weekly' in it, so the button is missing because the
  // field is disabled and not because it is empty.
  await screen.rerender(
    <Field disabled>
      <TextInput clearable defaultValue="Weekly" />
    </Field>,
  )
  await expect.element(field).toBeDisabled()
  await expect.element(clear).not.toBeInTheDocument()
})

// A `value` key that is there but undefined still makes the field controlled; taking it for an
// absent one would let 'typed' stay.
test('a field with a `value` shows what the caller gives it, and nothing for undefined', async () => {
  const onClear = vi.fn()
  const input = (props: TextInputProps) => <TextInput clearable onClear={onClear} {...props} />
  const screen = await render(input({ value: undefined }))
  await userEvent.fill(field, 'typed')
  await expect.element(field).toHaveValue('')
  await screen.rerender(input({ value: 'kept' }))
  // The caller is told of the press but keeps passing 'kept', so the text stays.
  await clear.click()
  expect(onClear).toHaveBeenCalledOnce()
  await expect.element(field).toHaveValue('kept')
  // Going from a text to undefined has to empty the field and not leave the last text standing.
  await screen.rerender(input({ value: undefined }))
  await expect.element(field).toHaveValue('')
})

/**
 * The service's refusal is played by `taken`, which is set after the first valid submit and stays.
 * `errors` is a new object on each render with the same messages, so typing a name also checks
 * that an equal object doesn't bring a dismissed message back.
 */
function Company({ onFormSubmit }: { onFormSubmit: (values: Record<string, unknown>) => void }) {
  const [name, setName] = useState('')
  const [taken, setTaken] = useState(false)
  return (
    <Form
      onFormSubmit={(values) => {
        onFormSubmit(values)
        setTaken(true)
      }}
      errors={taken ? { name: 'This name is taken.', status: 'Choose a status.' } : undefined}
    >
      <Field name="name">
        <FieldLabel required>Name</FieldLabel>
        <TextInput required value={name} onValueChange={setName} />
        <FieldError />
      </Field>
      <Field name="size">
        <FieldLabel>Size</FieldLabel>
        <Select items={[{ value: 'small', label: 'Small' }]} defaultValue="small">
          <SelectTrigger />
          <SelectContent>
            <SelectItem value="small">Small</SelectItem>
          </SelectContent>
        </Select>
      </Field>
      <ChipField name="status">
        <Chip placeholder="Status" />
      </ChipField>
      <button type="submit">Save</button>
    </Form>
  )
}

// The required name is empty at the first submit, so the form focuses it and `onFormSubmit` isn't
// called.
test('a form stops at its first invalid field, and shows an error of the service until its field changes', async () => {
  const onFormSubmit = vi.fn()
  await render(<Company onFormSubmit={onFormSubmit} />)
  const name = page.getByRole('textbox', { name: 'Name' })
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(name).toHaveFocus()
  await expect.element(name).toBeInvalid()
  expect(onFormSubmit).not.toHaveBeenCalled()

  // The focus is still in the name from the failed submit, and Enter submits the form from there.
  await userEvent.keyboard('Acme{Enter}')
  // The chip is a mere button without a form value, so `status` is missing from the values
  // although its field has a name.
  expect(onFormSubmit.mock.calls).toEqual([[{ name: 'Acme', size: 'small' }]])
  // Read as the input's description, which proves that the message is tied to the control and not
  // just drawn near it.
  await expect.element(name).toHaveAccessibleDescription('This name is taken.')
  // Changing one field drops its own message alone; that of `status` has to stay.
  await userEvent.fill(name, 'Acme 2')
  await expect.element(page.getByText('This name is taken.')).not.toBeInTheDocument()
  await expect.element(page.getByText('Choose a status.')).toBeVisible()
  await expect.element(page.getByRole('combobox', { name: 'Size' })).toHaveTextContent('Small')
})

// 0 and false are real values and must not be taken for empty ones. The last row forces the
// placeholder over a value of 1.
test.each([
  [{ value: 0 }, 'Value'],
  [{ value: false }, 'Value'],
  [{ value: null }, 'Placeholder'],
  [{ value: '' }, 'Placeholder'],
  [{ value: [] }, 'Placeholder'],
  [{ value: 1, 'data-placeholder': '' }, 'Placeholder'],
])('a chip with %o shows its %s', async (props, text) => {
  await render(
    <Chip placeholder="Placeholder" {...props}>
      Value
    </Chip>,
  )
  await expect.element(page.getByRole('button')).toHaveTextContent(text)
  // The attribute must agree with the text, as the chip's colour hangs on it.
  expect(page.getByRole('button').element().hasAttribute('data-placeholder')).toBe(text === 'Placeholder')
})

// The field starts with as many lines as rows, so `three` is both its first and its least height.
test('a text area has its rows, and grows with its text when told to', async () => {
  await render(<Textarea autoResize rows={3} defaultValue={'1\n2\n3'} />)
  const height = () => field.element().clientHeight
  const three = height()
  await userEvent.fill(field, '1\n2\n3\n4\n5')
  // Five lines are two more than three, at 21 px each; the precision of 0 allows for less than
  // half a pixel.
  expect(height()).toBeCloseTo(three + 2 * 21, 0)
  await userEvent.fill(field, '')
  expect(height()).toBe(three)
})

// Five lines in two rows make the text scroll, so the end is out of sight until the caret gets
// there.
test('the Tab key leads to the end of a text, and later to where one has left it', async () => {
  function Bio() {
    const [bio, setBio] = useState('Clinics\n\n\n\nand calendars')
    return (
      <>
        <Textarea rows={2} value={bio} onValueChange={setBio} />
        <button type="button">Save</button>
      </>
    )
  }
  await render(<Bio />)
  await userEvent.keyboard('{Tab}!')
  await expect.element(field).toHaveValue('Clinics\n\n\n\nand calendars!')
  // The caret goes one step left, before the '!', then out to the button and back. The '?' lands
  // before the '!', so the second visit kept the place and didn't jump to the end again.
  await userEvent.keyboard('{ArrowLeft}{Tab}{Shift>}{Tab}{/Shift}?')
  await expect.element(field).toHaveValue('Clinics\n\n\n\nand calendars?!')
  expect(field.element().scrollTop).toBeGreaterThan(0)
})

test('a press on the label of a formatted text goes on writing at its end', async () => {
  await render(
    <Field>
      <FieldLabel>Description</FieldLabel>
      <div role="textbox" aria-label="Text" contentEditable suppressContentEditableWarning>
        Call
      </div>
    </Field>,
  )
  // The double click selects the word 'Call', so typing would replace it if the label only gave
  // the focus back.
  await field.dblClick()
  await page.getByText('Description').click()
  await userEvent.keyboard(' Linh')
  await expect.element(field).toHaveTextContent('Call Linh')
})
