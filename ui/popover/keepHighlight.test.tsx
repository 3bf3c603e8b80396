/*
 * Runs `keepHighlight` on a plain list, whose `mousemove` listener plays the part of the headless
 * list, and checks which option ends up highlighted after a change.
 */
import { expect, onTestFinished, test } from 'vitest'
import { keepHighlight } from './keepHighlight.ts'

test.each([
  [
    'goes back to its option when one before that leaves',
    'Mai',
    (list: HTMLElement) => list.firstElementChild!.remove(),
  ],
  ['stays where a key has put it while the list grows', 'Minh', (list: HTMLElement) => list.append('more')],
])('the highlight %s', async (_, expected, change) => {
  const list = document.createElement('div')
  list.innerHTML = ['Linh', 'Mai', 'Minh', 'Nam'].map((name) => `<p role="option">${name}</p>`).join('')
  document.body.append(list)
  const options = [...list.children]
  const highlight = (next: Element) => {
    for (const option of options) option.toggleAttribute('data-highlighted', option === next)
  }
  list.addEventListener('mousemove', ({ target }) => highlight(target as Element))
  highlight(options[1]!)
  const stop = keepHighlight(list)
  onTestFinished(() => {
    stop?.()
    list.remove()
  })
  change(list)
  // Falls into the same batch of records as the change. With Linh gone, Minh stands at place 1,
  // where Mai was, so Mai gets the highlight back; after the append Minh is at place 2, which
  // counts as moved.
  highlight(options[2]!)
  await new Promise((resolve) => setTimeout(resolve))
  expect(list.querySelector('[data-highlighted]')).toHaveTextContent(expected)
})
