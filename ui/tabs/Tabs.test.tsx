/*
 * Runs the tabs in a real browser, once for each appearance, and checks that the arrow keys change
 * the selection, the panel and the place of the mark.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Tab, Tabs, TabsList, TabsPanel } from './Tabs.tsx'

const tab = (name: string) => page.getByRole('tab', { name })
/**
 * Left edge and width in whole pixels, so that fractions in the layout don't fail the comparison.
 */
const span = (element: Element) => {
  const { left, width } = element.getBoundingClientRect()
  return [Math.round(left), Math.round(width)]
}
/**
 * Relies on `TabsList` drawing the indicator after its tabs.
 */
const indicator = () => page.getByRole('tablist').element().lastElementChild!

test.each(['underline', 'pill'] as const)('arrow keys choose a tab, and the %s mark follows it', async (appearance) => {
  await render(
    <Tabs defaultValue="notes">
      <TabsList appearance={appearance}>
        <Tab value="notes">Notes</Tab>
        <Tab value="video" disabled>
          Video
        </Tab>
        <Tab value="transcript">Whole transcript</Tab>
      </TabsList>
      <TabsPanel value="notes">In short</TabsPanel>
      <TabsPanel value="transcript">Every word</TabsPanel>
    </Tabs>,
  )
  await expect.element(page.getByRole('tabpanel', { name: 'Notes' })).toHaveTextContent('In short')
  // Shown in its place at once, without sliding there.
  await expect.poll(() => span(indicator())).toEqual(span(tab('Notes').element()))
  expect(indicator().getAnimations()).toEqual([])

  await tab('Notes').click()
  await userEvent.keyboard('{ArrowRight}')
  // The disabled tab takes a key press without being chosen, so a second one is needed to reach
  // the transcript.
  await expect.element(tab('Video')).toHaveAttribute('aria-selected', 'false')
  await userEvent.keyboard('{ArrowRight}')
  await expect.element(tab('Whole transcript')).toHaveAttribute('aria-selected', 'true')
  await expect.element(page.getByRole('tabpanel')).toHaveTextContent('Every word')
  // Polled, because the mark takes time to slide there.
  await expect.poll(() => span(indicator())).toEqual(span(tab('Whole transcript').element()))
})
