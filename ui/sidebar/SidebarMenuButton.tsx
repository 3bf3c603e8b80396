/*
 * Renders the entries of the sidebar's lists, both top-level and nested, through one shared hook
 * that builds the element with its icon, label and end content. The top-level form reads the
 * sidebar's context: in the icon rail it drops label and badge and offers the label as a tooltip.
 * The hook also keeps the active entry in view within the nearest `[data-scroller]`. Its styles
 * read custom properties that the list item around the entry sets, so that label and icon make way
 * for the item's actions.
 */
import { useEffect, useRef, type ReactNode } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { truncateStyles } from '../text/truncate.ts'
import { colors, radii, spacing } from '../tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '../tooltip/Tooltip.tsx'
import { TooltipPopup } from '../tooltip/TooltipPopup.tsx'
import { sidebarLook } from './look.ts'
import { useSidebar } from './sidebarContext.ts'
import { sidebarSizes } from './sidebar.stylex'

export type SidebarMenuSubButtonProps = Styled<useRender.ComponentProps<'button'>> & {
  /**
   * Sets `data-active` and `aria-current`. Tabbing into the entries from outside goes to the last
   * visible one with `data-active`.
   */
  active?: boolean
  /**
   * Wins over `leading` when both are given.
   */
  Icon?: IconGlyph
  /** Any element in the icon's place. */
  leading?: ReactNode
  /** The label stands for one that is missing. */
  placeholder?: boolean
  /** The icon gives its place to an action at the start while the actions show. */
  hideIconOnHover?: boolean
}

export type SidebarMenuButtonProps = SidebarMenuSubButtonProps & { badge?: ReactNode }

/** An entry. In the rail only its icon is left. */
export function SidebarMenuButton({ badge, style, ...others }: SidebarMenuButtonProps) {
  const { isIconRail } = useSidebar()
  const { Icon, leading, children } = others
  // Runs before the early returns below, because a hook has to be called on every render. In the
  // rail the icon must not fade, as no action is rendered there to take its place, and a text
  // label becomes the `aria-label`, since the label itself is gone. The badge is compared with
  // each empty value instead of tested for truth, so a count of 0 still shows.
  const entry = useEntry({
    ...others,
    ...(isIconRail && { hideIconOnHover: false, 'aria-label': typeof children === 'string' ? children : undefined }),
    iconOnly: isIconRail,
    iconSize: 'md',
    style: [styles.row, isIconRail && styles.railRow, style],
    end: !isIconRail && badge !== undefined && badge !== null && badge !== '' && (
      <span {...stylex.props(typographyStyles.label3, styles.badge)}>{badge}</span>
    ),
  })
  if (!isIconRail) return entry
  // With neither icon nor leading element, the rail would show an empty square.
  if (!Icon && !leading) return null
  // Without children there is nothing for a tooltip to say.
  if (!children) return entry
  return (
    <TooltipRoot>
      <TooltipTrigger render={entry} />
      <TooltipPopup side="right">{children}</TooltipPopup>
    </TooltipRoot>
  )
}

/** An entry of a nested list. */
export function SidebarMenuSubButton({ style, ...others }: SidebarMenuSubButtonProps) {
  // Needs no form for the rail, where `SidebarMenuSub` renders nothing.
  return useEntry({ ...others, iconSize: 'sm', style: [styles.nestedRow, style] })
}

type EntryProps = SidebarMenuSubButtonProps & { iconSize: 'sm' | 'md'; iconOnly?: boolean; end?: ReactNode }

function useEntry({
  active = false,
  Icon,
  leading,
  placeholder = false,
  hideIconOnHover = false,
  iconSize,
  iconOnly = false,
  end,
  render,
  style,
  ref,
  children,
  ...others
}: EntryProps) {
  const icon = Icon ? <Icon aria-hidden {...stylex.props(iconSizeStyles[iconSize])} /> : leading
  const entry = useRef<HTMLButtonElement>(null)
  // Does nothing unless the entry is active and lies in a scroller. A `ResizeObserver` reports
  // once as soon as it observes a box, and that report makes the first scroll. `nearest` moves
  // nothing when the entry is already in full view.
  useEffect(() => {
    const list = active && entry.current?.closest('[data-scroller]')
    if (!list) return undefined
    // Also when what is still loading pushes it out of view or takes the list's room, but not once the list is used.
    const sizes = new ResizeObserver(() => entry.current?.scrollIntoView({ block: 'nearest', inline: 'nearest' }))
    // The scroller's own box changes when its room does, its children when their content grows.
    // The children are those present when the effect runs.
    for (const box of [list, ...list.children]) sizes.observe(box)
    const stop = () => sizes.disconnect()
    // Listening on the parent also counts use of what lies beside the scroller in it, so the
    // scroller must have a parent element. Disconnecting more than once does no harm.
    for (const use of ['pointerdown', 'wheel', 'keydown'])
      list.parentElement!.addEventListener(use, stop, { once: true })
    return stop
  }, [active])
  // Both refs get the element: the caller's, and the one the effect scrolls to. The marks of an
  // active entry are spread after the caller's props, which therefore can't unset them.
  return useRender({
    defaultTagName: 'button',
    render,
    ref: [ref ?? null, entry],
    props: mergeProps<'button'>(
      {
        ...(!render && { type: 'button' }),
        ...stylex.props(
          active ? typographyStyles.label2 : typographyStyles.body2,
          sidebarLook.focusable,
          styles.entry,
          active && styles.active,
          style,
        ),
        children: (
          <>
            {icon && <span {...stylex.props(styles.icon, hideIconOnHover && styles.hiddenIcon)}>{icon}</span>}
            {!iconOnly && (
              <span {...stylex.props(truncateStyles.line, styles.label, placeholder && styles.placeholder)}>
                {children}
              </span>
            )}
            {end}
          </>
        ),
      },
      { ...others, ...(active && { 'data-active': '', 'aria-current': true }) },
    ),
  })
}

/** The pointer is still on the entry while it is on one of its actions, which lie over it. */
const actionHovered = ':has(~ button:hover)'

/**
 * With two actions at the end and the entry in use, `--sidebar-actions-room` is 20px * 2 * 1 =
 * 40px of extra padding; with none always visible it is 0 when idle. `hiddenIcon` goes to 1 - 1 =
 * 0 at the same moment. The fallbacks of 0 keep an entry outside such an item at its plain padding
 * with its icon shown. `active` replaces the whole background and colour of `entry`, so hovering
 * doesn't change an active entry.
 */
const styles = stylex.create({
  entry: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.md,
    width: '100%',
    paddingInlineStart: spacing.md,
    // The label ends where the entry's actions begin.
    paddingInlineEnd: `calc(${spacing.md} + var(--sidebar-actions-room, 0px))`,
    borderRadius: radii.md,
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover, [actionHovered]: colors.bgHover },
    color: { default: colors.textSecondary, ':hover': colors.textPrimary, [actionHovered]: colors.textPrimary },
    textAlign: 'start',
    textDecorationLine: 'none',
    userSelect: 'none',
    cursor: 'pointer',
  },
  active: {
    backgroundColor: { default: colors.bgActive, ':hover': colors.bgActive },
    color: { default: colors.textPrimary, ':hover': colors.textPrimary },
  },
  row: { height: sidebarSizes.rowHeight },
  railRow: { width: sidebarSizes.rowHeight },
  nestedRow: { height: sidebarSizes.nestedRowHeight },
  icon: { display: 'flex', flexShrink: 0 },
  hiddenIcon: { opacity: 'calc(1 - var(--sidebar-actions, 0))' },
  label: { flexGrow: 1 },
  placeholder: { color: colors.textPlaceholder },
  badge: { flexShrink: 0, color: colors.textTertiary },
})
