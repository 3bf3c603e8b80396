import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'

/**
 * For what stands right below something that loads, and would move down under the pointer as that comes: it isn't there
 * yet, for a second at most.
 */
export const BelowLoading = ({ children }: { children: ReactNode }) => (
  <div {...stylex.props(styles.below)}>{children}</div>
)

const LOADS = ':is([role="status"] ~ *)'

const show = stylex.keyframes({ to: { visibility: 'visible' } })

const styles = stylex.create({
  below: {
    display: 'contents',
    visibility: { default: null, [LOADS]: 'hidden' },
    animationName: { default: null, [LOADS]: show },
    animationDelay: '1s',
    animationFillMode: 'forwards',
  },
})
