/*
 * Puts the same picture file beside different HTML: words or a table, even one with empty cells,
 * make it unwanted, while HTML with nothing but a linked image keeps it. Alternative text doesn't
 * count as words.
 */
import { expect, test } from 'vitest'
import { filesOf } from './filesOf.ts'

test.each([
  ['cells of a spreadsheet', '<table><tr><td></td></tr></table>', 0],
  ['words of a presentation', '<meta charset="utf-8"><p>Plan</p>', 0],
  ['a picture of a page', '<a href="https://a.test"><img src="https://a.test/1.png" alt="Plan"></a>', 1],
])('of %s the pictures that are meant', (_, html, count) => {
  const data = new DataTransfer()
  data.setData('text/html', html)
  data.items.add(new File(['1'], 'image.png', { type: 'image/png' }))
  expect(filesOf(data)).toHaveLength(count)
})
