/*
 * Gives Base UI's collapsible the app's look: a root that holds the state, a trigger with an
 * optional chevron, and a panel that slides open. Open and closed are never passed around here;
 * Base UI marks the elements with data attributes, and the styles turn the chevron and move the
 * panel by them. Trigger and panel must stand inside the root, from which they get their state. A
 * caller's `style` is merged last in all three and so wins.
 */
import { Collapsible as BaseCollapsible } from '@base-ui/react/collapsible'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import * as stylex from '@stylexjs/stylex'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { colors, motion, radii, spacing } from '../tokens.stylex'

export type CollapsibleProps = Styled<BaseCollapsible.Root.Props>

export function Collapsible({ style, ...others }: CollapsibleProps) {
  return <BaseCollapsible.Root {...others} {...stylex.props(style)} />
}

export type CollapsibleTriggerProps = Styled<BaseCollapsible.Trigger.Props> & {
  /** `inline` is as wide as its text, with the chevron before it. */
  variant?: 'default' | 'inline'
  /**
   * Leaves the chevron out in both variants.
   */
  hideChevron?: boolean
}

export function CollapsibleTrigger({
  variant = 'default',
  hideChevron = false,
  style,
  children,
  ...others
}: CollapsibleTriggerProps) {
  // One element for both variants, placed before the label or after it. In the default variant the
  // label grows and so pushes it to the far edge.
  const chevron = !hideChevron && (
    <CaretDownIcon aria-hidden {...stylex.props(iconSizeStyles.md, styles.chevron, chevronStyles[variant])} />
  )
  return (
    <BaseCollapsible.Trigger
      {...others}
      {...stylex.props(typographyStyles.label2, styles.trigger, variant === 'inline' && styles.inline, style)}
    >
      {variant === 'inline' && chevron}
      <span {...stylex.props(styles.label)}>{children}</span>
      {variant === 'default' && chevron}
    </BaseCollapsible.Trigger>
  )
}

export type CollapsiblePanelProps = Styled<BaseCollapsible.Panel.Props> & {
  /** Without inner spacing and text colour of its own. */
  flush?: boolean
}

/**
 * `keepMounted` comes before the caller's properties, so it is a default that can be switched off.
 * While it is on, a closed panel stays in the document and inputs in it keep what was typed.
 */
export function CollapsiblePanel({ flush = false, style, children, ...others }: CollapsiblePanelProps) {
  return (
    <BaseCollapsible.Panel keepMounted {...others} {...stylex.props(typographyStyles.body2, styles.panel, style)}>
      {/* The spacing stands inside, or a closing panel couldn't shrink below it. */}
      {flush ? children : <div {...stylex.props(styles.content)}>{children}</div>}
    </BaseCollapsible.Panel>
  )
}

/**
 * Base UI sets the first attribute as the panel begins to open and the second while it closes.
 * Both stand for height 0, which gives the transition its other end.
 */
const moving = ':is([data-starting-style], [data-ending-style])'
/** The trigger carries its state, and the chevron stands in it. */
const open = ':is([data-panel-open] > *)'

/**
 * The panel moves between 0 and `--collapsible-panel-height`, which Base UI measures, since a
 * transition to `auto` wouldn't run by default. The label's `minWidth` of 0 lets a long text wrap
 * or shrink instead of pushing the chevron out.
 */
const styles = stylex.create({
  trigger: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.sm,
    width: '100%',
    paddingBlock: spacing.sm,
    paddingInline: spacing.md,
    borderWidth: 0,
    borderRadius: radii.md,
    backgroundColor: { default: 'transparent', ':hover': { default: colors.bgHover, ':disabled': 'transparent' } },
    color: colors.textPrimary,
    textAlign: 'start',
    cursor: { default: 'pointer', ':disabled': 'not-allowed' },
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    transitionProperty: 'background-color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  inline: { width: 'fit-content', paddingInline: 0 },
  label: { flexGrow: 1, minWidth: 0 },
  chevron: {
    color: colors.textTertiary,
    transitionProperty: 'transform',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
  panel: {
    height: { default: 'var(--collapsible-panel-height)', [moving]: 0 },
    opacity: { default: 1, [moving]: 0 },
    // Unlike hidden overflow, it leaves room for the focus rings at the panel's edges.
    overflow: 'clip',
    overflowClipMargin: 3,
    transitionProperty: 'height, opacity',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
  content: { paddingBlock: spacing.sm, paddingInline: spacing.md, color: colors.textSecondary },
})

/**
 * The icon points down by itself. By default it points down while closed and up while open;
 * inline, it points right while closed and down while open.
 */
const chevronStyles = stylex.create({
  default: { transform: { default: 'none', [open]: 'rotate(180deg)' } },
  inline: { transform: { default: 'rotate(-90deg)', [open]: 'none' } },
})
