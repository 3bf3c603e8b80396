/*
 * Opens one card in a real browser by hovering and then by focus, and checks that it closes again
 * after each.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { PreviewCard, PreviewCardPopup, PreviewCardTrigger } from './PreviewCard.tsx'

test('a card shows for the pointer and for the keyboard, and leaves the focus on its link', async () => {
  await render(
    <PreviewCard>
      <PreviewCardTrigger href="#recording">Weekly sync</PreviewCardTrigger>
      <PreviewCardPopup>About the release</PreviewCardPopup>
    </PreviewCard>,
  )
  const link = page.getByRole('link', { name: 'Weekly sync' })
  const card = page.getByText('About the release')
  await link.hover()
  await expect.element(card).toBeVisible()
  await userEvent.unhover(link)
  // Without this wait the check after the Tab could pass on the card that the pointer had opened.
  await expect.element(card).not.toBeInTheDocument()

  await userEvent.tab()
  await expect.element(card).toBeVisible()
  await expect.element(link).toHaveFocus()
  // Escape closes the card though the focus stays on the link.
  await userEvent.keyboard('{Escape}')
  await expect.element(card).not.toBeInTheDocument()
})
