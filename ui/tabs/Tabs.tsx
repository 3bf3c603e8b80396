/*
 * Dresses the Base UI tabs in two appearances. `TabsList` hands its appearance to the tabs through
 * context, so it is set in one place, and draws one indicator that moves to the active tab. Base
 * UI keeps the selection and the keyboard handling, and reports both state and position to the
 * styles by data attributes and CSS variables.
 */
import { createContext, use } from 'react'
import { Tabs as BaseTabs } from '@base-ui/react/tabs'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { colors, motion, radii, shadows, spacing } from '../tokens.stylex'
import { useDisabledReason } from '../tooltip/disabledReason.ts'

export type TabsAppearance = 'underline' | 'pill'
/**
 * A `Tab` with no `TabsList` around it falls back to the underline look.
 */
const AppearanceContext = createContext<TabsAppearance>('underline')

export type TabsProps = Styled<BaseTabs.Root.Props>

export function Tabs({ style, ...others }: TabsProps) {
  return <BaseTabs.Root {...others} {...stylex.props(styles.root, style)} />
}

export type TabsListProps = Styled<BaseTabs.List.Props> & { appearance?: TabsAppearance }

/** Arrow keys choose a tab at once; `activateOnFocus={false}` makes them wait for Enter, where a change costs much. */
export function TabsList({ appearance = 'underline', style, children, ...others }: TabsListProps) {
  // `activateOnFocus` stands before `others`, so a caller can turn it off, while `data-appearance`
  // stands after and can't be overridden. The indicator comes last among the children, which the
  // stacking in `tabStyles.pill` and the test both count on.
  return (
    <AppearanceContext value={appearance}>
      <BaseTabs.List
        activateOnFocus
        {...others}
        data-appearance={appearance}
        {...stylex.props(styles.list, listStyles[appearance], style)}
      >
        {children}
        <BaseTabs.Indicator {...stylex.props(styles.indicator, indicatorStyles[appearance])} />
      </BaseTabs.List>
    </AppearanceContext>
  )
}

export type TabProps = Styled<BaseTabs.Tab.Props>

export function Tab({ style, ...others }: TabProps) {
  const appearance = use(AppearanceContext)
  // Spread before `others`, so props given to the tab win over those from the hook.
  const reason = useDisabledReason(others.disabled)
  return (
    <BaseTabs.Tab
      {...reason}
      {...others}
      {...stylex.props(typographyStyles.label2, styles.tab, tabStyles[appearance], style)}
    />
  )
}

export type TabsPanelProps = Styled<BaseTabs.Panel.Props>

export function TabsPanel({ style, ...others }: TabsPanelProps) {
  // Tab goes on to what is in it.
  return <BaseTabs.Panel tabIndex={undefined} {...others} {...stylex.props(styles.panel, style)} />
}

const active = ':is([data-active])'
const disabled = ':is([data-disabled])'
/**
 * Base UI sets these variables on the indicator, measured from the active tab within the list.
 * They make sense only in the styles of the indicator.
 */
const activeTab = {
  left: 'var(--active-tab-left)',
  top: 'var(--active-tab-top)',
  width: 'var(--active-tab-width)',
  height: 'var(--active-tab-height)',
}

/**
 * With no `to`, the animation ends at the panel's own styles: fully opaque and in place.
 */
const enter = stylex.keyframes({ from: { opacity: 0, transform: 'translateY(4px)' } })

/**
 * `position: relative` on the list is what the absolute indicator is placed against. Without it
 * the mark would be laid out from some element further up.
 */
const styles = stylex.create({
  root: { display: 'flex', flexDirection: 'column', gap: spacing.lg },
  list: { position: 'relative', display: 'flex', gap: spacing.xs },
  tab: {
    flexShrink: 0,
    borderWidth: 0,
    backgroundColor: 'transparent',
    whiteSpace: 'nowrap',
    userSelect: 'none',
    cursor: { default: 'pointer', [disabled]: 'not-allowed' },
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: -1,
    transitionProperty: 'color, background-color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  indicator: {
    position: 'absolute',
    pointerEvents: 'none',
    transitionProperty: 'left, top, width, height',
    // There is nowhere to come from when the list is first shown.
    transitionDuration: { default: motion.durationNormal, ':is([data-activation-direction="none"])': '0s' },
    transitionTimingFunction: motion.easingOut,
  },
  panel: {
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    animationName: enter,
    animationDuration: motion.durationNormal,
    animationTimingFunction: motion.easingOut,
  },
})

const listStyles = stylex.create({
  underline: { borderBottomWidth: 1, borderBottomStyle: 'solid', borderBottomColor: colors.border },
  pill: {
    flexWrap: 'wrap',
    alignSelf: 'flex-start',
    padding: 3,
    borderRadius: radii.lg,
    backgroundColor: colors.bgMuted,
  },
})

/**
 * The underline takes only `left` and `width` from the active tab. At `bottom: -1` and 2 px high,
 * it covers the list's 1 px border and one pixel above it. The pill takes top and height as well,
 * since its list may wrap and the active tab can be on a second line.
 */
const indicatorStyles = stylex.create({
  underline: {
    bottom: -1,
    left: activeTab.left,
    width: activeTab.width,
    height: 2,
    borderRadius: radii.xs,
    backgroundColor: colors.brand,
  },
  pill: { ...activeTab, borderRadius: radii.md, backgroundColor: colors.bgBase, boxShadow: shadows.shadowXs },
})

/**
 * The nested `disabled` case under `:hover` repeats the resting colour, so a disabled tab does not
 * light up under the pointer.
 */
const tabStyles = stylex.create({
  underline: {
    padding: spacing.md,
    color: {
      default: colors.textTertiary,
      ':hover': { default: colors.textPrimary, [disabled]: colors.textTertiary },
      [active]: colors.textPrimary,
    },
    opacity: { default: 1, [disabled]: 0.5 },
  },
  pill: {
    // Above the indicator, which the list draws last.
    position: 'relative',
    zIndex: 1,
    paddingBlock: spacing.xs,
    paddingInline: spacing.lg,
    borderRadius: radii.md,
    color: {
      default: colors.textSecondary,
      ':hover': { default: colors.textPrimary, [disabled]: colors.textSecondary },
      [active]: colors.textPrimary,
    },
  },
})
