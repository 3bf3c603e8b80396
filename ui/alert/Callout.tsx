/*
 * Draws a hint with an icon, text and something at its end, as a flat banner or a raised card.
 * `Callout` builds the content and the styles separately, then lets `useRender` put both on a
 * `div` or on the element given as `render`. Whether `render` is given also decides if the hover
 * and focus styles apply.
 */
import type { ReactNode } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph, IconWeight } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { colors, motion, radii, shadows, spacing } from '../tokens.stylex'

/**
 * The HTML `title` attribute is taken out so that `title` can be any node and is shown as text
 * instead of a tooltip.
 */
export type CalloutProps = Omit<Styled<useRender.ComponentProps<'div'>>, 'title'> & {
  variant?: 'banner' | 'card'
  Icon?: IconGlyph
  iconTone?: keyof typeof toneStyles
  iconWeight?: IconWeight
  title?: ReactNode
  description?: ReactNode
  /** What stands at the end: a glyph, or a button of its own. */
  action?: ReactNode
}

/** Points the user to something. Give `render` a link or a button to make all of it pressable. */
export function Callout({
  variant = 'banner',
  Icon,
  iconTone = 'neutral',
  iconWeight,
  title,
  description,
  action,
  children,
  render,
  style,
  ref,
  ...others
}: CalloutProps) {
  // The description depends on the title. With one, it is smaller and secondary; alone, it takes
  // the larger primary style, as it is then the main text. `children` follow in the same column.
  const content = (
    <>
      {Icon && <Icon aria-hidden weight={iconWeight} {...stylex.props(iconSizeStyles.md, toneStyles[iconTone])} />}
      <div {...stylex.props(styles.text)}>
        {title && <div {...stylex.props(typographyStyles.label2, styles.primary)}>{title}</div>}
        {description && (
          <div
            {...stylex.props(
              title ? [typographyStyles.body3, styles.secondary] : [typographyStyles.body2, styles.primary],
            )}
          >
            {description}
          </div>
        )}
        {children}
      </div>
      {action && <div {...stylex.props(styles.action)}>{action}</div>}
    </>
  )
  // Later styles win. `interactive` comes after the variant, so a pressable card has `bgSubtle`
  // and its hover colour instead of `bgElevated`, but keeps the card's padding, radius and shadow.
  // The caller's `style` comes after them all.
  const look = stylex.props(
    typographyStyles.body2,
    styles.callout,
    styles[variant],
    Boolean(render) && styles.interactive,
    style,
  )
  // `mergeProps` joins class names and chains event handlers, where a plain spread would drop the
  // first set. `children` was taken out of `others` above, so the built content is not replaced.
  return useRender({
    defaultTagName: 'div',
    render,
    ref,
    props: mergeProps<'div'>({ ...look, children: content }, others),
  })
}

/**
 * `interactive` also undoes what a browser gives a button or a link: its native look, centred text
 * and underline. The text column may shrink below its content, while `action` keeps its width.
 */
const styles = stylex.create({
  callout: {
    display: 'flex',
    boxSizing: 'border-box',
    width: '100%',
    gap: spacing.md,
    color: colors.textPrimary,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
  },
  banner: {
    alignItems: 'center',
    paddingBlock: spacing.md,
    paddingInline: spacing.lg,
    borderRadius: radii.lg,
    backgroundColor: colors.bgSubtle,
  },
  card: {
    flexDirection: 'column',
    padding: spacing.lg,
    borderRadius: radii.xl,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowSm,
  },
  interactive: {
    appearance: 'none',
    cursor: 'pointer',
    textAlign: 'start',
    textDecorationLine: 'none',
    backgroundColor: { default: colors.bgSubtle, ':hover': colors.bgHover },
    borderColor: { default: colors.border, ':hover': colors.borderStrong },
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: 1,
    transitionProperty: 'background-color, border-color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  text: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    flexShrink: 1,
    gap: spacing.xs,
    minWidth: 0,
    overflowWrap: 'anywhere',
  },
  primary: { color: colors.textPrimary },
  secondary: { color: colors.textSecondary },
  action: { display: 'flex', alignItems: 'center', flexShrink: 0 },
})

/**
 * The keys are the allowed values of `iconTone`, so a tone added here is accepted by the props at
 * once.
 */
const toneStyles = stylex.create({
  neutral: { color: colors.textTertiary },
  ai: { color: colors.ai },
})
