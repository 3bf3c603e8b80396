/*
 * Shows the inline formatting buttons above the text that is selected in the editor. Changes of
 * the selection, scrolling and resizing all lead to one check, which measures the selection and
 * stores its place, or null to hide the toolbar.
 */
import { useEffect, useState } from 'react'
import { FloatingTools, type Place } from './FloatingTools.tsx'
import { FormattingToolbar } from './FormattingToolbar.tsx'

type SelectionToolbarProps = { root: HTMLElement | null; highlight?: boolean }

/** Floats above a selection inside the editor. */
export function SelectionToolbar({ root, highlight }: SelectionToolbarProps) {
  const [place, setPlace] = useState<Place | null>(null)
  useEffect(() => {
    let frame = 0
    const check = () => {
      // Many events may come within one frame. Each cancels the check before it, so the selection
      // is measured at most once per frame.
      cancelAnimationFrame(frame)
      frame = requestAnimationFrame(() => setPlace(root && placeOfSelection(root)))
    }
    document.addEventListener('selectionchange', check)
    // Scroll events of inner elements do not bubble, so only capturing lets the window hear them.
    window.addEventListener('scroll', check, { capture: true, passive: true })
    window.addEventListener('resize', check)
    return () => {
      // A check that is still waiting would otherwise set the place for an old root.
      cancelAnimationFrame(frame)
      document.removeEventListener('selectionchange', check)
      window.removeEventListener('scroll', check, { capture: true })
      window.removeEventListener('resize', check)
    }
  }, [root])
  if (!place) return null
  return (
    <FloatingTools place={place}>
      <FormattingToolbar variant="inline" highlight={highlight} />
    </FloatingTools>
  )
}

function placeOfSelection(root: HTMLElement): Place | null {
  const selection = document.getSelection()
  const surface = root.querySelector('.ProseMirror')
  // Only the start of the selection has to lie in the text; its end may be outside.
  if (!selection || selection.isCollapsed || selection.rangeCount === 0 || !surface?.contains(selection.anchorNode)) {
    return null
  }
  // A whole block is selected, such as one that has just been moved: there is no text to format.
  if (surface.classList.contains('ProseMirror-hideselection')) return null
  const { top, left, width, height } = selection.getRangeAt(0).getBoundingClientRect()
  // The place is the middle of the upper edge: a left of 100 and a width of 60 give 130. A
  // rectangle without any size offers nothing to stand above.
  return width === 0 && height === 0 ? null : { top, left: left + width / 2 }
}
