/*
 * Lays out a list row as a grid of media, title with subtitle, meta, actions and footer. The parts
 * have explicit places, so the same markup serves both window widths: from 768 on the meta stands
 * between title and actions, below that it gets a line of its own. Other div props go to the outer
 * element, and the caller's `style` is applied last, so it wins over the row's own.
 */
import type { ComponentPropsWithRef, ReactNode } from 'react'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '~/ui/scales.ts'
import { truncateStyles } from '~/ui/text/truncate.ts'
import { colors, motion, radii, shadows, spacing, windowWidths } from '~/ui/tokens.stylex'

/**
 * The div's own `title` is left out because the name stands for the row's visible text here, not
 * for a browser tooltip. `children` is left out because the content comes in through the named
 * parts.
 */
export type EntityRowLayoutProps = Omit<Styled<ComponentPropsWithRef<'div'>>, 'title' | 'children'> & {
  media: ReactNode
  title: string
  /** Takes the place of the title's own element, such as a link, and gets its look and text. */
  titleRender?: useRender.RenderProp
  subtitle?: ReactNode
  meta?: ReactNode
  actions?: ReactNode
  footer?: ReactNode
  compact?: boolean
}

/** A row of contacts or companies. In narrow windows the meta line moves below. */
export function EntityRowLayout(props: EntityRowLayoutProps) {
  const { media, title, titleRender, subtitle, meta, actions, footer, compact, style, ...others } = props
  // This is a hook, so it must run at every render and stay above any early return.
  const titleElement = useRender({
    defaultTagName: 'span',
    render: titleRender,
    props: { children: title, ...stylex.props(typographyStyles.label2, truncateStyles.line, styles.title) },
  })
  return (
    <div {...others} {...stylex.props(styles.row, compact && styles.compact, style)}>
      <div {...stylex.props(styles.media)}>{media}</div>
      <div {...stylex.props(styles.main)}>
        {titleElement}
        {subtitle}
      </div>
      {meta && <div {...stylex.props(styles.meta)}>{meta}</div>}
      {actions && <div {...stylex.props(styles.actions)}>{actions}</div>}
      {footer && <div {...stylex.props(styles.footer)}>{footer}</div>}
    </div>
  )
}

/**
 * Matches a row that is itself the trigger of an open popup, or that contains one, so the row
 * stays highlighted while the pointer is in the popup. A trigger inside the row must also have
 * `aria-expanded="true"`; `data-popup-open` alone doesn't count there.
 */
const popupOpen = ':is([data-popup-open], :has([data-popup-open][aria-expanded="true"]))'

/**
 * From 768 on there are four columns: meta is in column 3 and actions in column 4 of row 1, and
 * the footer takes row 2. Below that there are three: actions move to column 3, meta spans row 2
 * and the footer goes to row 3. Whoever changes `gridTemplateColumns` must change these numbers
 * with it.
 */
const styles = stylex.create({
  row: {
    display: 'grid',
    gridTemplateColumns: {
      default: 'auto minmax(0, 1fr) auto',
      // The title matters more than what stands behind it.
      [windowWidths.from768]: 'auto minmax(0, 1fr) fit-content(40%) auto',
    },
    alignItems: 'center',
    columnGap: spacing.md,
    rowGap: spacing.xs,
    minHeight: 36,
    paddingBlock: spacing.xs,
    paddingInline: spacing.md,
    borderRadius: radii.md,
    backgroundColor: {
      default: 'transparent',
      ':hover': colors.bgSurfaceHover,
      [popupOpen]: colors.bgSurfaceHover,
    },
    transitionProperty: 'background-color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  compact: { minHeight: 32 },
  media: { display: 'flex', gridColumn: 1, gridRow: 1 },
  main: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.md,
    gridColumn: 2,
    gridRow: 1,
    minWidth: 0,
  },
  title: {
    // What follows gives way first.
    flexShrink: 0,
    maxWidth: '100%',
    color: colors.textPrimary,
    textDecorationLine: { default: 'none', ':is(a):hover': 'underline' },
    borderRadius: radii.xs,
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
  meta: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.md,
    gridColumn: { default: '1 / -1', [windowWidths.from768]: '3' },
    gridRow: { default: 2, [windowWidths.from768]: 1 },
    justifySelf: { default: 'start', [windowWidths.from768]: 'end' },
    minWidth: 0,
    maxWidth: '100%',
  },
  actions: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.xs,
    gridColumn: { default: 3, [windowWidths.from768]: 4 },
    gridRow: 1,
  },
  footer: { gridColumn: '1 / -1', gridRow: { default: 3, [windowWidths.from768]: 2 }, minWidth: 0 },
})
