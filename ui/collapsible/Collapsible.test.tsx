/*
 * Checks in a browser that a closed panel is really hidden and yet keeps its content mounted, so
 * that an uncontrolled input doesn't lose its text.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import * as stylex from '@stylexjs/stylex'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from './Collapsible.tsx'

/**
 * A class that sets `display` beats the browser's own rule for `hidden`, which could leave a
 * closed panel visible.
 */
const styles = stylex.create({ row: { display: 'flex' } })

test('opens by keyboard, and keeps what was typed while it is closed', async () => {
  await render(
    <Collapsible defaultOpen>
      <CollapsibleTrigger>Details</CollapsibleTrigger>
      <CollapsiblePanel style={styles.row}>
        <input aria-label="Note" />
      </CollapsiblePanel>
    </Collapsible>,
  )
  const trigger = page.getByRole('button', { name: 'Details' })
  const note = page.getByRole('textbox', { name: 'Note' })
  await note.fill('Ask Minh')
  await trigger.click()
  await expect.element(trigger).toHaveAttribute('aria-expanded', 'false')
  // Hidden for good, although the panel has a display of its own.
  await expect.poll(() => note.elements()).toEqual([])
  // The key goes to whatever has the focus, here the trigger that was just clicked.
  await userEvent.keyboard('{Enter}')
  await expect.element(note).toHaveValue('Ask Minh')
  await expect.element(note).toBeVisible()
})
