import type { ReactNode } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '~/ui/scales.ts'
import { colors, radii, shadows, spacing, windowWidths } from '~/ui/tokens.stylex'
import { taskRowWidths } from './taskRow.stylex'

export type TaskRowLayoutProps = Omit<Styled<useRender.ComponentProps<'div'>>, 'title' | 'children'> & {
  lead?: ReactNode
  title?: ReactNode
  /** Below the title in a narrow window or row. */
  meta?: ReactNode
  actions?: ReactNode
  footer?: ReactNode
  /** Lower, for lists inside other content. */
  compact?: boolean
  /** Rounded, for lists without a frame around them. */
  flush?: boolean
  /** The copy that follows the pointer while the row is dragged. */
  overlay?: boolean
  /** `none` lines the row up with the text around it. */
  inset?: 'default' | 'none'
}

/** The frame of every row that stands for a task, or for one that is suggested. */
export function TaskRowLayout({
  lead,
  title,
  meta,
  actions,
  footer,
  compact = false,
  flush = false,
  overlay = false,
  inset = 'default',
  render,
  ref,
  style,
  ...others
}: TaskRowLayoutProps) {
  return useRender({
    defaultTagName: 'div',
    render,
    ref,
    props: mergeProps<'div'>(
      {
        ...stylex.props(
          styles.row,
          compact && styles.compact,
          (compact || flush) && styles.rounded,
          inset === 'none' && styles.noInset,
          overlay && styles.overlay,
          style,
        ),
        children: (
          <>
            <div {...stylex.props(styles.group)}>{lead}</div>
            <div {...stylex.props(styles.group, styles.title)}>{title}</div>
            {meta && <div {...stylex.props(styles.meta)}>{meta}</div>}
            {actions && <div {...stylex.props(styles.group, styles.actions)}>{actions}</div>}
            {footer && <div {...stylex.props(styles.footer)}>{footer}</div>}
          </>
        ),
      },
      others,
    ),
  })
}

const styles = stylex.create({
  row: {
    // The less room a row has, the less what stands behind its title takes.
    containerType: 'inline-size',
    containerName: 'task-row full-task-row',
    display: 'grid',
    gridTemplateColumns: {
      default: 'auto minmax(0, 1fr) auto',
      [windowWidths.from768]: 'auto minmax(0, 1fr) auto auto',
    },
    alignItems: 'center',
    columnGap: spacing.sm,
    boxSizing: 'border-box',
    minHeight: 36,
    // The heading of a list stays above its rows.
    scrollMarginTop: 32,
    paddingBlock: { default: spacing.xs, [windowWidths.from768]: spacing.half },
    paddingInline: spacing.xl,
    backgroundColor: { default: 'transparent', ':is([data-popup-open])': colors.bgHover, ':hover': colors.bgHover },
    opacity: { default: 1, ':is([data-dragging])': 0.4 },
  },
  compact: { minHeight: 32, containerName: 'task-row' },
  rounded: { paddingInline: spacing.md, borderRadius: radii.md },
  noInset: { paddingInline: 0, borderRadius: radii.md },
  overlay: {
    // As wide as its content, wherever nothing else says how wide.
    containerType: 'normal',
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.md,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowLg,
    cursor: 'grabbing',
  },
  group: { display: 'flex', alignItems: 'center', gap: spacing.xs, gridRow: 1, minWidth: 0 },
  title: { gap: spacing.md },
  meta: {
    display: 'flex',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.xs,
    gridRow: { default: 2, [windowWidths.from768]: { default: 1, [taskRowWidths.below640]: 2 } },
    gridColumn: { default: '1 / -1', [windowWidths.from768]: { default: 3, [taskRowWidths.below640]: '1 / -1' } },
    justifyContent: {
      default: 'flex-start',
      [windowWidths.from768]: { default: 'flex-end', [taskRowWidths.below640]: 'flex-start' },
    },
  },
  actions: { gridColumn: { default: 3, [windowWidths.from768]: 4 } },
  footer: { gridColumn: '1 / -1' },
})
