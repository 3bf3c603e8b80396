/*
 * Checks both directions of the image address conversion: splitting an address into source and
 * width, and writing a width back into it.
 */
import { expect, test } from 'vitest'
import { imageUrlWithWidth, parseImageUrl } from './imageUrl.ts'

// Widths outside 1 to 100, or not made of digits alone, give null, yet the query is still cut off.
// Addresses of another scheme, or of none, keep theirs.
test.each([
  { url: 'attachment:abc?width=50', src: 'attachment:abc', width: 50 },
  { url: 'attachment:abc?width=007', src: 'attachment:abc', width: 7 },
  { url: 'attachment:abc#top', src: 'attachment:abc', width: null },
  ...['0', '101', '-5', '5.5', 'abc'].map((width) => ({
    url: `attachment:abc?width=${width}`,
    src: 'attachment:abc',
    width: null,
  })),
  { url: 'https://a.example/b.png?width=50', src: 'https://a.example/b.png?width=50', width: null },
  { url: 'b.png', src: 'b.png', width: null },
])('$url is $src at $width %', ({ url, src, width }) => {
  expect(parseImageUrl(url)).toEqual({ src, width })
})

test('only a width that was set is written', () => {
  expect(imageUrlWithWidth({ attrs: { src: 'attachment:abc', width: null } })).toBe('attachment:abc')
  expect(imageUrlWithWidth({ attrs: { src: 'attachment:abc', width: 100 } })).toBe('attachment:abc?width=100')
})
