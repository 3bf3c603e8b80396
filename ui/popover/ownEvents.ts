import type { KeyboardEvent, SyntheticEvent } from 'react'

const keep = (event: SyntheticEvent) => event.stopPropagation()

/** Keeps an element's events from what stands around it. `OwnEvents` does so for a whole popup. */
export const ownEvents = {
  onClick: keep,
  onDoubleClick: keep,
  onContextMenu: keep,
  onPointerDown: keep,
  onMouseDown: keep,
  onKeyDown(event: KeyboardEvent) {
    // Escape has to reach the document, where popups listen for it.
    if (event.key !== 'Escape') keep(event)
  },
}
