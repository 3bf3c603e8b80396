import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { createPortal } from 'react-dom'
import { colors, layers, radii, shadows, spacing } from '../../tokens.stylex'
import { toolsMark } from './toolKeys.ts'

export type Place = { top: number; left: number }

/** Stands above a place in the text, which keeps its focus and its selection when the mouse is pressed here. */
export const FloatingTools = ({ place, children }: { place: Place; children: ReactNode }) =>
  createPortal(
    <div
      role="presentation"
      {...toolsMark}
      onMouseDown={(event) => event.preventDefault()}
      {...stylex.props(styles.tools, styles.at(place.top, place.left))}
    >
      {children}
    </div>,
    document.body,
  )

const styles = stylex.create({
  tools: {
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
  // Centred, as far as the window lets it.
  at: (top: number, left: number) => ({
    top,
    left,
    transform: `translate(clamp(${8 - left}px, -50%, calc(100vw - 100% - ${left + 8}px)), calc(-100% - 8px))`,
  }),
})
