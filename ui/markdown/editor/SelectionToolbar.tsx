import { useEffect, useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import { createPortal } from 'react-dom'
import { colors, layers, radii, shadows, spacing } from '../../tokens.stylex'
import { FormattingToolbar } from './FormattingToolbar.tsx'
import { toolsMark } from './toolKeys.ts'

type Place = { top: number; left: number }

type SelectionToolbarProps = { root: HTMLElement | null; highlight?: boolean }

/** Floats above a selection inside the editor. */
export function SelectionToolbar({ root, highlight }: SelectionToolbarProps) {
  const [place, setPlace] = useState<Place | null>(null)
  useEffect(() => {
    let frame = 0
    const check = () => {
      cancelAnimationFrame(frame)
      frame = requestAnimationFrame(() => setPlace(root && placeOfSelection(root)))
    }
    document.addEventListener('selectionchange', check)
    window.addEventListener('scroll', check, { capture: true, passive: true })
    window.addEventListener('resize', check)
    return () => {
      cancelAnimationFrame(frame)
      document.removeEventListener('selectionchange', check)
      window.removeEventListener('scroll', check, { capture: true })
      window.removeEventListener('resize', check)
    }
  }, [root])
  if (!place) return null
  return createPortal(
    <div
      role="presentation"
      {...toolsMark}
      onMouseDown={(event) => event.preventDefault()}
      {...stylex.props(styles.toolbar, styles.at(place.top, place.left))}
    >
      <FormattingToolbar variant="inline" highlight={highlight} />
    </div>,
    document.body,
  )
}

function placeOfSelection(root: HTMLElement): Place | null {
  const selection = document.getSelection()
  const surface = root.querySelector('.ProseMirror')
  if (!selection || selection.isCollapsed || selection.rangeCount === 0 || !surface?.contains(selection.anchorNode)) {
    return null
  }
  // A whole block is selected, such as one that has just been moved: there is no text to format.
  if (surface.classList.contains('ProseMirror-hideselection')) return null
  const { top, left, width, height } = selection.getRangeAt(0).getBoundingClientRect()
  return width === 0 && height === 0 ? null : { top, left: left + width / 2 }
}

const styles = stylex.create({
  toolbar: {
    position: 'fixed',
    zIndex: layers.zIndexPopover,
    width: 'max-content',
    padding: spacing.xs,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.lg,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowPopover,
  },
  // In the middle of the selection, as far as the window lets it.
  at: (top: number, left: number) => ({
    top,
    left,
    transform: `translate(clamp(${8 - left}px, -50%, calc(100vw - 100% - ${left + 8}px)), calc(-100% - 8px))`,
  }),
})
