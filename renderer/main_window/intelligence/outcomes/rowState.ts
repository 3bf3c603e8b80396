/*
 * Styles a suggestion's row by its state: a dismissed one is faded.
 */
import * as stylex from '@stylexjs/stylex'

export const rowStateStyles = stylex.create({
  open: {},
  accepted: {},
  dismissed: { opacity: 0.55 },
})
