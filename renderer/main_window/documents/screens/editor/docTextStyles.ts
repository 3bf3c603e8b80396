import * as stylex from '@stylexjs/stylex'

/** Roomier than the text inside other surfaces, since it has a page of its own. */
export const docTextStyles = stylex.create({
  text: { '--md-gap': '0.7em', '--md-heading-gap': '1.4em', lineHeight: 1.6 },
})
