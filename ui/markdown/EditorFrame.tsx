/*
 * Draws the box around an editor: an optional toolbar above an area that holds the children. The
 * variant decides whether there is a border, and `readOnly` which colours it has. `grow` and
 * `maxHeight` decide whether the area scrolls or becomes as high as its text. The toolbar stands
 * outside the scrolling area, so it stays in place.
 */
import type { ComponentPropsWithRef, ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Style } from '../scales.ts'
import { colors, motion, radii, shadows, spacing } from '../tokens.stylex'
import type { MarkdownEditorProps } from './editorProps.ts'
import { markdownRootAttributes, type MarkdownSize, type MarkdownVariant } from './markdownRoot.ts'

/**
 * The div's own `style` and `className` are left out, as StyleX sets both; a caller passes a
 * StyleX `style` instead.
 */
type EditorFrameProps = Omit<ComponentPropsWithRef<'div'>, 'style' | 'className'> &
  Pick<MarkdownEditorProps, 'readOnly' | 'minHeight' | 'maxHeight' | 'grow'> & {
    variant: MarkdownVariant
    size: MarkdownSize
    /** Stands above the text. */
    toolbar?: ReactNode
    style?: Style
  }

/** The editor without its text, which is also there while the editor is loading. */
export function EditorFrame({
  variant,
  size,
  readOnly = false,
  minHeight = 120,
  maxHeight,
  grow = false,
  toolbar,
  style,
  children,
  ...others
}: EditorFrameProps) {
  // Other variants get no border, background or focus ring, and `readOnly` changes nothing in
  // their look.
  const isFramed = variant === 'prose'
  // A growing editor scrolls within the height its parent leaves and ignores `maxHeight`. Without
  // either, the area gets higher with its text.
  const scrolls = grow || maxHeight !== undefined
  return (
    <div
      {...markdownRootAttributes(variant, size)}
      {...others}
      {...stylex.props(
        styles.root,
        isFramed && styles.framed,
        isFramed && (readOnly ? styles.framedReadOnly : styles.framedEditable),
        grow && styles.grow,
        style,
      )}
    >
      {toolbar && <div {...stylex.props(styles.toolbar, isFramed && styles.toolbarFramed)}>{toolbar}</div>}
      <div
        {...stylex.props(
          styles.area,
          styles.height(minHeight ?? 0, grow ? null : (maxHeight ?? null)),
          scrolls && styles.scrolling,
          grow && styles.growingArea,
        )}
      >
        {children}
      </div>
    </div>
  )
}

/**
 * The zero `minHeight` of `grow` lets the frame shrink below its text, so that the area inside
 * scrolls and not the page around it.
 */
const styles = stylex.create({
  root: { display: 'flex', flexDirection: 'column', minWidth: 0 },
  framed: {
    borderWidth: 1,
    borderStyle: 'solid',
    borderRadius: radii.lg,
    transitionProperty: 'border-color, box-shadow',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  framedEditable: {
    backgroundColor: colors.bgBase,
    borderColor: { default: colors.border, ':focus-within': colors.brand },
    boxShadow: { default: 'none', ':focus-within': shadows.shadowFocus },
  },
  framedReadOnly: { backgroundColor: colors.bgSubtle, borderColor: colors.borderSubtle },
  grow: { flexGrow: 1, flexShrink: 1, flexBasis: 'auto', minHeight: 0 },
  toolbar: { flexShrink: 0, paddingBlockEnd: spacing.xs },
  toolbarFramed: {
    padding: spacing.xs,
    borderBottomWidth: 1,
    borderBottomStyle: 'solid',
    borderBottomColor: colors.borderSubtle,
  },
  area: { display: 'flex', flexDirection: 'column', flexGrow: 1, minWidth: 0 },
  // Set at run time, in pixels. A `null` leaves the maximum unset: the defaults give at least
  // 120px and no upper limit.
  height: (minHeight: number, maxHeight: number | null) => ({ minHeight, maxHeight }),
  scrolling: { overflowY: 'auto' },
  growingArea: { flexShrink: 1, flexBasis: 0 },
})
