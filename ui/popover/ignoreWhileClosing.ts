import type { MouseEvent } from 'react'

/** For a popup: while it fades away it would still take the second click of a double click. */
export const ignoreWhileClosing = {
  onClickCapture(event: MouseEvent) {
    if (!event.currentTarget.hasAttribute('data-closed')) return
    event.preventDefault()
    event.stopPropagation()
  },
}
