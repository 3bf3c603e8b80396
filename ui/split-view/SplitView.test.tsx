/*
 * Renders a two-pane split view in a region of a set width and moves that width across the 900px
 * boundary. The chosen pane lives in the example's state and the draft in an uncontrolled input,
 * so both last through a rerender only while their components stay mounted.
 */
import * as stylex from '@stylexjs/stylex'
import { useState } from 'react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Tab } from '../tabs/Tabs.tsx'
import { SplitView, SplitViewPane, SplitViewToggle } from './SplitView.tsx'

function Example({ width }: { width: number }) {
  const [pane, setPane] = useState('notes')
  return (
    <div {...stylex.props(styles.region(width))}>
      <SplitView>
        <SplitViewPane active={pane === 'notes'}>
          <input aria-label="Note" />
        </SplitViewPane>
        <SplitViewPane active={pane === 'preview'}>Preview text</SplitViewPane>
        <SplitViewToggle value={pane} onValueChange={setPane}>
          <Tab value="notes">Notes</Tab>
          <Tab value="preview">Preview</Tab>
        </SplitViewToggle>
      </SplitView>
    </div>
  )
}

/**
 * Stands in for the app's content region: a size container named `content`, whose inline size the
 * container queries of the view can measure.
 */
const styles = stylex.create({
  region: (width: number) => ({
    containerType: 'inline-size',
    containerName: 'content',
    display: 'flex',
    width,
    height: 300,
  }),
})

test('a narrow region shows one pane at a time and keeps what the other holds', async () => {
  // The window stays wider than 900px throughout, so the layout can change only by the region's
  // own width.
  await page.viewport(1200, 600)
  const screen = await render(<Example width={899} />)
  const note = page.getByLabelText('Note')
  const preview = page.getByText('Preview text')
  await note.fill('draft')
  await expect.element(preview).not.toBeVisible()

  await page.getByRole('tab', { name: 'Preview' }).click()
  await expect.element(preview).toBeVisible()
  await expect.element(note).not.toBeVisible()
  // The pane has to end above the toggle, not run on beneath it.
  const { bottom } = preview.element().getBoundingClientRect()
  expect(bottom).toBeLessThan(page.getByRole('tablist').element().getBoundingClientRect().top)

  await screen.rerender(<Example width={900} />)
  await expect.element(note).toBeVisible()
  await expect.element(note).toHaveValue('draft')
  await expect.element(preview).toBeVisible()
  // At 900px the toggle has `display: none`, which takes its tabs out of role queries too.
  expect(page.getByRole('tab').elements()).toEqual([])

  // The click on Preview still counts after the wide layout, as the rerender kept the example's
  // state.
  await screen.rerender(<Example width={899} />)
  await expect.element(preview).toBeVisible()
  await expect.element(note).not.toBeVisible()
})
