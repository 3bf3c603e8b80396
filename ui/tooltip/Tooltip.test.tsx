/*
 * Checks the tooltip components in a browser, because focus order, accessible descriptions and
 * measured distances need real layout and input. Assertions on elements retry, which covers the
 * delays and transitions between an action and its result.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button } from '../button/Button.tsx'
import { Dialog, DialogPopup } from '../dialog/Dialog.tsx'
import { InfoTooltip } from './InfoTooltip.tsx'
import { Switch } from '../switch/Switch.tsx'
import { OptionalTooltip } from './OptionalTooltip.tsx'
import { TooltipProvider, TooltipRoot, TooltipTrigger } from './Tooltip.tsx'
import { TooltipPopup } from './TooltipPopup.tsx'
import { WindowTooltip } from './WindowTooltip.tsx'

test('a tooltip opens for the pointer and for the keyboard, and Escape closes it', async () => {
  // No delay, so the pointer opens the tooltip at once.
  await render(
    <TooltipProvider delay={0}>
      <InfoTooltip content="Only members see this" />
    </TooltipProvider>,
  )
  const trigger = page.getByRole('button', { name: 'More information' })
  const text = page.getByText('Only members see this')
  await userEvent.tab()
  await expect.element(trigger).toHaveFocus()
  await expect.element(text).toBeVisible()
  await expect.element(trigger).toHaveAccessibleDescription('Only members see this')
  await userEvent.keyboard('{Escape}')
  await expect.element(text).not.toBeInTheDocument()
  // The mouse may rest on it since an earlier test.
  await trigger.unhover()
  // A click hovers and presses in one, so the text staying visible also covers
  // closeOnClick={false}.
  await trigger.click()
  await expect.element(text).toBeVisible()
  await trigger.unhover()
  await expect.element(text).not.toBeInTheDocument()
})

test('one Escape closes a dialog although its focused button shows a hint, but not with an info text', async () => {
  await render(
    <Dialog defaultOpen>
      <DialogPopup>
        <TooltipRoot>
          <TooltipTrigger render={<Button>Due</Button>} />
          <TooltipPopup>Set due date</TooltipPopup>
        </TooltipRoot>
        <InfoTooltip content="Only members see this" />
      </DialogPopup>
    </Dialog>,
  )
  // The dialog puts the focus on its first control when it opens, so the hint is there before any
  // key is pressed.
  await expect.element(page.getByText('Set due date')).toBeVisible()
  await userEvent.tab()
  await expect.element(page.getByText('Only members see this')).toBeVisible()
  // The info tooltip uses up this Escape. Were the dialog to close as well, the way back to the
  // first button below would fail.
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByText('Only members see this')).not.toBeInTheDocument()
  await userEvent.tab({ shift: true })
  await expect.element(page.getByText('Set due date')).toBeVisible()
  // TooltipRoot lets this Escape travel on, so a single press closes both the hint and the dialog.
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})

test.each([
  { role: 'button', control: <Button disabled>Delete</Button> },
  { role: 'switch', control: <Switch disabled aria-label="Auto-apply" /> },
])('the keyboard leads to a disabled $role that says why it is', async ({ role, control }) => {
  // The same disabled control stands here twice, first with a reason and then without. Tab has to
  // stop at the first, skip the second and reach the input.
  await render(
    <form>
      <OptionalTooltip content="Only admins may">{control}</OptionalTooltip>
      {control}
      <input aria-label="Next" />
    </form>,
  )
  await userEvent.tab()
  const explained = page.getByRole(role).first()
  await expect.element(explained).toHaveFocus()
  // Set because the reason is a string; for any other node the attribute is left undefined.
  await expect.element(explained).toHaveAttribute('aria-description', 'Only admins may')
  await expect.element(page.getByText('Only admins may')).toBeVisible()
  await userEvent.tab()
  await expect.element(page.getByRole('textbox')).toHaveFocus()
})

test('what has nothing to say gets no wrapper', async () => {
  // An empty string is falsy, so the children come back without the span that Tooltip puts around
  // them.
  const { container, rerender } = await render(<OptionalTooltip content="">Label</OptionalTooltip>)
  expect(container.innerHTML).toBe('Label')
  // Tooltip is mounted for the first time by this rerender, which is why defaultOpen takes effect.
  await rerender(
    <OptionalTooltip content="Its whole text" tooltipProps={{ defaultOpen: true }}>
      Label
    </OptionalTooltip>,
  )
  await expect.element(page.getByText('Its whole text')).toBeVisible()
})

// The default offset is 6, and an arrow adds its height of 5, which makes 11.
test.each([
  { arrow: false, distance: 6 },
  { arrow: true, distance: 11 },
])('a popup stands $distance px from its anchor (arrow: $arrow) and wraps long texts', async ({ arrow, distance }) => {
  // The padding leaves room above the anchor, so the popup needn't flip to the other side.
  await render(
    <div style={{ paddingTop: 200, textAlign: 'center' }}>
      <TooltipRoot open>
        <TooltipTrigger render={<Button>Anchor</Button>} />
        <TooltipPopup arrow={arrow}>{'Long text '.repeat(30)}</TooltipPopup>
      </TooltipRoot>
    </div>,
  )
  const anchor = page.getByRole('button').element().getBoundingClientRect()
  const popup = page.getByText('Long text').element() as HTMLElement
  // Polled since the position settles after the render, and rounded because it may fall between
  // pixels.
  await expect.poll(() => Math.round(anchor.top - popup.getBoundingClientRect().bottom)).toBe(distance)
  // Unlike the bounding rectangle, offsetWidth ignores the scale of the opening transition.
  expect(popup.offsetWidth).toBeLessThanOrEqual(280)
})

test('the hint of a control in a long list names the letter that presses it', async () => {
  // WindowTooltip listens on the document element, so it can stand beside the button instead of
  // around it.
  await render(
    <>
      <WindowTooltip />
      <span data-key="S">
        <button aria-label="Status" data-hint="Set status">
          ●
        </button>
      </span>
    </>,
  )
  await page.getByRole('button', { name: 'Status' }).hover()
  // The letter follows the hint without a space, as the gap between them is a margin.
  await expect.element(page.getByText('Set status')).toHaveTextContent('Set statusS')
})
