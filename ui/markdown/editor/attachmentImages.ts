/*
 * Extends the image node of the commonmark preset with a width and shows it through `ImageView`.
 * The width is an attribute only inside the editor: on the way to HTML or Markdown it goes into
 * the address, and on the way back it is parsed out of it.
 */
import type { MilkdownPlugin } from '@milkdown/ctx'
import { imageAttr, imageSchema } from '@milkdown/preset-commonmark'
import { $view } from '@milkdown/utils'
import type { ResolveUrl } from '../editorProps.ts'
import { ImageView } from './ImageView.ts'
import { imageUrlWithWidth, parseImageUrl } from './imageUrl.ts'

const image = imageSchema.extendSchema((previous) => (ctx) => {
  const schema = previous(ctx)
  return {
    ...schema,
    attrs: { ...schema.attrs, width: { default: null, validate: 'number|null' } },
    parseDOM: [
      {
        tag: 'img[src]',
        // Missing attributes become empty strings, which `ImageView` relies on when it compares
        // the title with one.
        getAttrs: (element) => ({
          ...parseImageUrl(element.getAttribute('src') ?? ''),
          alt: element.getAttribute('alt') ?? '',
          title: element.getAttribute('title') ?? '',
        }),
      },
    ],
    toDOM: (node) => {
      const { alt, title } = node.attrs
      // `src` comes after the spread, so the address with the width wins over one from the shared
      // attributes.
      return ['img', { ...ctx.get(imageAttr.key)(node), src: imageUrlWithWidth(node), alt, title }]
    },
    parseMarkdown: {
      ...schema.parseMarkdown,
      runner: (state, node, type) => {
        const { alt, title, url } = node as { alt?: string | null; title?: string | null; url?: string }
        // The Markdown tree may hold null for a text, so it is turned into an empty string here
        // too.
        state.addNode(type, { ...parseImageUrl(url ?? ''), alt: alt ?? '', title: title ?? '' })
      },
    },
    toMarkdown: {
      ...schema.toMarkdown,
      runner: (state, node) => {
        const { alt, title } = node.attrs
        // An empty caption goes back to null, so that no empty title is written behind the
        // address.
        state.addNode('image', undefined, undefined, { title: title || null, url: imageUrlWithWidth(node), alt })
      },
    },
  }
})

/** Images whose address only the caller can resolve, with a width and a caption. */
export const attachmentImagePlugins = (resolveUrl: ResolveUrl, getCaptionLabel: () => string): MilkdownPlugin[] =>
  [
    image,
    $view(
      image.node,
      () => (node, view, getPosition) => new ImageView(node, view, getPosition, resolveUrl, getCaptionLabel()),
    ),
  ].flat()
