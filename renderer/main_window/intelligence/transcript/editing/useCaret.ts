import { useEffect, useEffectEvent, useLayoutEffect } from 'react'
import type { FocusRequest } from './lineEdits.ts'
import { findLineElement, keyOfLine, lineAround, reveal, selectInLine } from '../lineElements.ts'
import { offerNativeHistory } from './nativeHistory.ts'
import type { HeldLine } from '../transcriptLines.ts'

interface CaretOptions {
  list: HTMLElement | null
  viewport: HTMLElement | null
  focus: FocusRequest | null
  held: HeldLine | null
  /** The caret has left the held line. */
  onLeave: () => void
}

/** Puts the caret where an edit wants it, and tells when the user has taken it elsewhere. */
export function useCaret({ list, viewport, focus, held, onLeave }: CaretOptions): void {
  useLayoutEffect(() => {
    const line = focus && list && findLineElement(list, focus.key)
    if (!line) return
    const caret = { start: focus.offset, end: focus.offset }
    selectInLine(line, caret)
    offerNativeHistory(line, caret)
    if (viewport) reveal(line, viewport)
  }, [list, viewport, focus])

  const check = useEffectEvent(() => {
    const active = document.activeElement
    if (!list || !held || !active || !document.hasFocus()) return
    const line = lineAround(active)
    // The button above a paragraph would be gone before it is pressed.
    if (line ? keyOfLine(line) !== held.key : !list.contains(active)) onLeave()
  })

  const isHeld = held !== null
  useEffect(() => {
    if (!isHeld) return
    const events = new AbortController()
    const { signal } = events
    let isPressed = false
    const press = ({ type }: Event) => {
      isPressed = type === 'pointerdown'
      // What is pressed must stay where it is until it has been clicked.
      if (!isPressed) setTimeout(check)
    }
    for (const type of ['pointerdown', 'pointerup', 'pointercancel'] as const) {
      document.addEventListener(type, press, { signal, capture: true })
    }
    document.addEventListener('focusin', () => isPressed || check(), { signal })
    document.addEventListener('focusout', () => isPressed || setTimeout(check), { signal })
    return () => events.abort()
  }, [isHeld])
}
