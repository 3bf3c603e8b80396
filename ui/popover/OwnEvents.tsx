import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { ownEvents } from './ownEvents.ts'

/**
 * Stands around the popup of a menu or dialog that belongs to a row. React's events rise through portals: a press in the
 * popup, or beside it to close it, would open the row, and a secondary press the row's own menu.
 */
export function OwnEvents({ children }: { children: ReactNode }) {
  return (
    <span role="presentation" {...ownEvents} {...stylex.props(styles.boundary)}>
      {children}
    </span>
  )
}

const styles = stylex.create({ boundary: { display: 'contents' } })
