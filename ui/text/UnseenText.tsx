/*
 * Renders a span of one pixel, clipped to nothing, so screen readers still read its text, as they
 * would not under `display: none`.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'

/** For screen readers alone. */
export const UnseenText = (props: Omit<ComponentPropsWithRef<'span'>, 'className' | 'style'>) => (
  <span data-unseen="" {...props} {...stylex.props(styles.unseen)} />
)

const styles = stylex.create({
  unseen: {
    position: 'fixed',
    top: 0,
    left: 0,
    width: 1,
    height: 1,
    overflow: 'hidden',
    clipPath: 'inset(50%)',
    whiteSpace: 'nowrap',
  },
})
