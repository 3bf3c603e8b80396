/*
 * Checks that the live region announces by adding nodes, since a repeated text would otherwise
 * change nothing in the DOM.
 */
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { announce } from './announce.ts'
import { Announcer } from './Announcer.tsx'

test('each announcement changes an element that was there before, also the same text once more', async () => {
  const { container } = await render(<Announcer />)
  const region = container.querySelector('[aria-live=polite]')!
  const heard: (string | null)[] = []
  // Watching starts after the first render, so the empty starting element is not counted.
  new MutationObserver((changes) =>
    heard.push(...changes.flatMap(({ addedNodes }) => [...addedNodes].map((node) => node.textContent))),
  ).observe(region, { childList: true, subtree: true })
  // Each text waits for its node before the next is sent; otherwise React could join several
  // updates into one render, and only the last would appear.
  for (const text of ['Saved', 'Saved', 'Gone']) {
    const before = heard.length
    announce(text)
    await expect.poll(() => heard.length).toBeGreaterThan(before)
  }
  expect(heard).toEqual(['Saved', 'Saved', 'Gone'])
})
