/*
 * Runs the date fields in a real browser and works them by role and accessible name, as a user
 * would. The tests follow a choice from the button through the popup to the reported value and
 * back to the button's text. They also cover focus, limits, clearing, and the time text while it
 * is being typed.
 */
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Field, FieldLabel } from '../field/Field.tsx'
import type { DateRange } from './Calendar.tsx'
import { DatePicker } from './DatePicker.tsx'
import { DateRangeInput } from './DateRangeInput.tsx'
import { DateTimeInput, type DateTimeInputProps } from './DateTimeInput.tsx'

/**
 * The name is matched as a part of the full one. The comma ends the number, so `January 3,` can't
 * match January 30 or 31.
 */
const day = (name: string) => page.getByRole('dialog').getByRole('button', { name })

test('a date is picked by keyboard, from the chosen day on', async () => {
  const onValueChange = vi.fn()
  await render(
    <Field>
      <FieldLabel>Due</FieldLabel>
      <DatePicker defaultValue={new Date(2025, 0, 30)} dayBoundary="end" onValueChange={onValueChange} />
    </Field>,
  )
  const trigger = page.getByRole('button', { name: 'Due Jan 30, 2025' })
  await userEvent.tab()
  await expect.element(trigger).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('dialog', { name: 'Pick a date' })).toBeVisible()
  // The focus goes to the chosen day, so arrow keys count from there.
  await expect.element(day('January 30,')).toHaveFocus()
  // Two days on from January 30 is February 1, so the focus has to cross into a month that wasn't
  // in view at first.
  await userEvent.keyboard('{ArrowRight}{ArrowRight}')
  await expect.element(day('February 1,')).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  // With `dayBoundary="end"` the day stands for its last millisecond.
  expect(onValueChange).toHaveBeenCalledExactlyOnceWith(new Date(2025, 1, 1, 23, 59, 59, 999))
  // Polled, because the popup may stay in the document for a moment after the choice.
  await expect.poll(() => page.getByRole('dialog').elements()).toEqual([])
  await expect.element(page.getByRole('button', { name: 'Due Feb 1, 2025' })).toHaveFocus()
})

test('only a date that may be missing can be emptied', async () => {
  const onValueChange = vi.fn()
  const onClear = vi.fn()
  const picker = (clearable: boolean) => (
    <DatePicker
      value={new Date(2025, 0, 5)}
      minDate={new Date(2025, 0, 4, 18)}
      maxDate={new Date(2025, 0, 8)}
      {...{ clearable, onValueChange, onClear }}
    />
  )
  const screen = await render(picker(false))
  const trigger = page.getByRole('button', { name: 'Jan 5, 2025' })
  await trigger.click()
  // `minDate` is January 4 at 18:00, yet all of January 4 can be chosen: the limits compare days,
  // not times.
  await expect.element(day('January 3,')).toBeDisabled()
  await expect.element(day('January 4,')).toBeEnabled()
  await expect.element(day('January 8,')).toBeEnabled()
  await day('January 5,').click()
  // Without `clearable`, a press on the chosen day reports that day again instead of `undefined`.
  expect(onValueChange).toHaveBeenLastCalledWith(new Date(2025, 0, 5))
  await expect.poll(() => page.getByRole('dialog').elements()).toEqual([])

  await screen.rerender(picker(true))
  await trigger.click()
  await page.getByRole('button', { name: 'Clear' }).click()
  expect(onValueChange).toHaveBeenLastCalledWith(undefined)
  expect(onClear).toHaveBeenCalledOnce()
  // Its owner didn't take the change.
  await expect.element(trigger).toBeVisible()
})

test('a range has no end until its second day is picked', async () => {
  const onValueChange = vi.fn<(range: DateRange | undefined) => void>()
  await render(
    <DateRangeInput
      aria-label="Period"
      defaultValue={{ from: new Date(2025, 0, 2), to: new Date(2025, 0, 4) }}
      onValueChange={onValueChange}
    />,
  )
  await page.getByRole('button', { name: 'Period Jan 2, 2025 – Jan 4, 2025' }).click()
  await day('January 20,').click()
  // The old range was complete, so this press starts a new one and doesn't stretch the old one to
  // January 20.
  expect(onValueChange).toHaveBeenLastCalledWith({ from: new Date(2025, 0, 20), to: undefined })
  // The exact match proves that the button shows the start alone, with no dash after it.
  await expect.element(page.getByText('Jan 20, 2025', { exact: true })).toBeVisible()
  await day('February 3,').click()
  expect(onValueChange).toHaveBeenLastCalledWith({ from: new Date(2025, 0, 20), to: new Date(2025, 1, 3) })
  await expect.element(page.getByRole('dialog')).toBeVisible()
})

test('the calendar stays under the mouse when a day is picked, and the chip shows its time of day', async () => {
  // A fixed window and the padding below put the button at a known place, with room for the popup.
  await page.viewport(800, 600)
  await render(
    <div style={{ padding: '500px 0 0 300px' }}>
      <DateTimeInput appearance="chip" clearable defaultValue={undefined} placeholder="Due date" />
    </div>,
  )
  await page.getByRole('button', { name: 'Due date' }).click()
  const time = page.getByRole('group', { name: 'Time' })
  await expect.element(time).toBeVisible()
  // An opening animation can still move the popup, so its place is measured after the last one has
  // ended.
  await expect.poll(() => document.getAnimations()).toEqual([])
  const { left, top } = time.element().getBoundingClientRect()
  await page.getByRole('gridcell', { name: '22' }).click()
  // No time was typed, so the day is taken at 00:00, which is written with AM.
  const chip = page.getByText(/22, .* AM$/)
  await expect.element(chip).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Clear' })).toBeVisible()
  expect(time.element().getBoundingClientRect()).toMatchObject({ left, top })
  // Equal widths mean that the chip's text isn't cut off.
  expect(chip.element().scrollWidth).toBe(chip.element().clientWidth)
})

test('a time stays as it is typed, before and after a day is picked', async () => {
  const onValueChange = vi.fn()
  // An owner that takes each change and hands it back as `value`. The typed text has to survive
  // this round trip.
  function Echo(props: DateTimeInputProps) {
    const [value, setValue] = useState(props.value)
    const change = (date: Date | undefined) => {
      setValue(date)
      onValueChange(date)
    }
    return (
      <DateTimeInput
        {...props}
        value={value}
        onValueChange={change}
        minDate={new Date(2025, 0, 10, 15)}
        maxDate={new Date(2025, 0, 20)}
      />
    )
  }
  await render(<Echo value={undefined} />)
  const time = (name: string) => page.getByRole('spinbutton', { name })
  await page.getByRole('button', { name: 'Pick date & time' }).click()
  await time('Hours').click()
  // The three digits fill two boxes: 9 hours and 30 minutes.
  await userEvent.keyboard('930')
  // There is no day yet, so a time alone gives no date, but its text is kept for the day picked
  // next.
  expect(onValueChange).toHaveBeenLastCalledWith(undefined)
  await day('January 10,').click()
  // 9:30 is before the 15:00 of `minDate` and is still accepted, since the limit holds for days.
  expect(onValueChange).toHaveBeenLastCalledWith(new Date(2025, 0, 10, 9, 30))

  await time('Hours').click()
  await userEvent.keyboard('1')
  expect(onValueChange).toHaveBeenLastCalledWith(new Date(2025, 0, 10, 1, 30))
  // The value now says 01:30, but the box must keep the bare `1`, or the next digit couldn't make
  // it 12.
  await expect.element(time('Hours')).toHaveValue('1')
  await userEvent.keyboard('2{Enter}')
  expect(onValueChange).toHaveBeenLastCalledWith(new Date(2025, 0, 10, 12, 30))
  await expect.element(page.getByRole('button', { name: 'Jan 10, 2025 12:30 PM' })).toHaveFocus()
})
