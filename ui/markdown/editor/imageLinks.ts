import { imageSchema } from '@milkdown/preset-commonmark'
import { $view } from '@milkdown/utils'

/** Each image as a link with its name. */
export const imageLinks = $view(imageSchema.node, () => ({ attrs: { src, alt } }) => {
  const dom = document.createElement('a')
  if (/^https?:/i.test(src)) dom.href = src
  dom.textContent = alt || src
  return { dom }
})
