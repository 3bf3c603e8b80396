/** `prose` is the roomy look for reading, `transparent` the tight one for text inside other surfaces. */
export type MarkdownVariant = 'prose' | 'transparent'

export type MarkdownSize = 'sm' | 'md' | 'lg' | 'xl'

/** The attributes under which the markdown stylesheet applies. */
export const markdownRootAttributes = (variant: MarkdownVariant, size: MarkdownSize) => ({
  'data-md-root': '',
  'data-md-variant': variant,
  'data-md-size': size,
})
