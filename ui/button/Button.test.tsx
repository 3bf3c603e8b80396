/*
 * Checks the button in a browser: its measured size, and how focus, keyboard, pointer and form
 * submission behave while it is busy, disabled or rendered as a link. Much of this rests on real
 * focus and computed styles.
 */
import { useState, type FormEvent } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { Button } from './Button.tsx'

const styleOf = (name: string) => getComputedStyle(page.getByRole('button', { name }).element())

test.each([
  ['xs', 24],
  ['sm', 28],
  ['md', 32],
  ['lg', 36],
] as const)('an icon alone makes a square button of size %s', async (size, side) => {
  await render(<Button size={size} Icon={PlusIcon} aria-label="Add" />)
  const box = page.getByRole('button', { name: 'Add' }).element().getBoundingClientRect()
  expect([box.width, box.height]).toEqual([side, side])
})

test('a busy button keeps its focus and its label but takes no press', async () => {
  const onClick = vi.fn<() => void>()
  // Preventing the default keeps the submission from navigating away from the test page.
  const onSubmit = vi.fn<(event: FormEvent) => void>((event) => event.preventDefault())
  const view = (loading: boolean) => (
    <form onSubmit={onSubmit}>
      <input aria-label="Name" />
      <Button type="submit" loading={loading} onClick={onClick}>
        Save
      </Button>
    </form>
  )
  const screen = await render(view(false))
  const button = page.getByRole('button', { name: 'Save' })
  // This press also puts the focus on the button, which the check after the rerender relies on.
  await button.click()
  expect(onSubmit).toHaveBeenCalledTimes(1)

  await screen.rerender(view(true))
  await expect.element(button).toHaveFocus()
  await expect.element(button).toHaveAttribute('aria-disabled', 'true')
  // The spinner is hidden from assistive technology, so it must not turn up as a status.
  expect(page.getByRole('status').elements()).toEqual([])
  // Enter and then a space, the two keys that press a button.
  await userEvent.keyboard('{Enter} ')
  await button.click({ force: true })
  await page.getByRole('textbox').click()
  // Enter in a text field submits the form by way of its submit button, so a busy button has to
  // stop this too.
  await userEvent.keyboard('{Enter}')
  // Still the one call from before loading.
  expect(onClick).toHaveBeenCalledTimes(1)
  expect(onSubmit).toHaveBeenCalledTimes(1)
})

test('a button that its own press disables keeps the focus, and then is passed by', async () => {
  function Save() {
    const [saved, setSaved] = useState(false)
    return (
      <Button disabled={saved} onClick={() => setSaved(true)}>
        Save
      </Button>
    )
  }
  await render(
    <>
      <Save />
      <Button>Next</Button>
    </>,
  )
  const save = page.getByRole('button', { name: 'Save' })
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  await expect.element(save).toBeDisabled()
  // Button remembers that it had the focus when it became disabled, and stays focusable until it
  // loses it.
  await expect.element(save).toHaveFocus()
  await userEvent.tab()
  await expect.element(page.getByRole('button', { name: 'Next' })).toHaveFocus()
  // Leaving the button clears that memory, so the native attribute is back and Tab skips the
  // button.
  await expect.element(save).toHaveAttribute('disabled')
})

test('hover changes an enabled button alone', async () => {
  await render(
    <>
      <Button variant="secondary">On</Button>
      <Button variant="secondary" disabled>
        Off
      </Button>
    </>,
  )
  const [on, off] = [styleOf('On').backgroundColor, styleOf('Off').backgroundColor]
  // Both rest on the same fill; a disabled button is dimmed by opacity instead.
  expect(on).toBe(off)
  await page.getByRole('button', { name: 'On' }).hover()
  await expect.poll(() => styleOf('On').backgroundColor).not.toBe(on)
  await page.getByRole('button', { name: 'Off' }).hover({ force: true })
  // Nothing happens that could be polled for, so a fixed wait gives an unwanted change time to
  // show.
  await new Promise((done) => setTimeout(done, 200))
  expect(styleOf('Off').backgroundColor).toBe(off)
})

test('a link can look like a button and is still followed by keyboard', async () => {
  await render(
    <Button variant="outline" nativeButton={false} render={<a href="#next" />}>
      Next
    </Button>,
  )
  await userEvent.tab()
  await expect.element(page.getByRole('link', { name: 'Next' })).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => location.hash).toBe('#next')
})
