import type { SyntheticEvent } from 'react'

const keep = (event: SyntheticEvent) => event.stopPropagation()

/**
 * For the popup of a menu or dialog that belongs to a row. React's events rise through portals: a press in the popup
 * would open the row, and a secondary press its context menu.
 */
export const ownEvents = {
  onClick: keep,
  onDoubleClick: keep,
  onContextMenu: keep,
  onPointerDown: keep,
  onMouseDown: keep,
  onKeyDown: keep,
}
