import type { ComponentPropsWithRef } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { truncateStyles } from '../text/truncate.ts'
import { colors, spacing } from '../tokens.stylex'
import { sidebarLook } from './look.ts'
import { useSidebar } from './sidebarContext.ts'
import { sidebarSizes } from './sidebar.stylex'

export function SidebarMenu({ style, ...others }: Styled<ComponentPropsWithRef<'ul'>>) {
  return <ul {...others} {...stylex.props(sidebarLook.list, style)} />
}

/** Holds one entry, its actions after it, and what is nested below it. */
export function SidebarMenuItem({ style, ...others }: Styled<ComponentPropsWithRef<'li'>>) {
  return <li {...mergeProps<'li'>(stylex.props(styles.item, styles.row, style), others)} />
}

/** A list below an entry. */
export function SidebarMenuSub({ style, ...others }: Styled<ComponentPropsWithRef<'ul'>>) {
  const { isIconRail } = useSidebar()
  return isIconRail ? null : <ul {...others} {...stylex.props(sidebarLook.list, styles.nestedList, style)} />
}

export function SidebarMenuSubItem({ style, ...others }: Styled<ComponentPropsWithRef<'li'>>) {
  return <li {...mergeProps<'li'>(stylex.props(styles.item, styles.nestedRow, style), others)} />
}

/** Says that a list has nothing in it, or not yet. */
export function SidebarMenuSubEmpty({ style, ...others }: Styled<ComponentPropsWithRef<'li'>>) {
  const { isIconRail } = useSidebar()
  return isIconRail ? null : (
    <li {...others} {...stylex.props(typographyStyles.body3, truncateStyles.line, styles.empty, style)} />
  )
}

export type SidebarMenuActionProps = Styled<ComponentPropsWithRef<'button'>> & {
  Icon: IconGlyph
  /** Else it shows while the entry is pointed at, has the keyboard focus or has a popup open. */
  alwaysVisible?: boolean
  /** At the start it takes the place of the entry's icon: see `hideIconOnHover`. */
  side?: 'start' | 'end'
  /** For entries of a nested list. */
  sub?: boolean
}

export function SidebarMenuAction({
  Icon,
  alwaysVisible = false,
  side = 'end',
  sub = false,
  style,
  ...others
}: SidebarMenuActionProps) {
  const { isIconRail } = useSidebar()
  if (isIconRail) return null
  return (
    <button
      type="button"
      data-side={side}
      data-always-visible={alwaysVisible || undefined}
      {...others}
      {...stylex.props(
        sidebarLook.action,
        sidebarLook.focusable,
        styles.action,
        styles[side],
        side === 'start' && sub && styles.nestedStart,
        !alwaysVisible && styles.revealed,
        style,
      )}
    >
      <Icon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
    </button>
  )
}

const popupOpen = '[data-popup-open][aria-expanded="true"]'
/** The entry itself, and none of those nested below it, is in use. */
const inUse = `:is(${[':hover', ':focus-visible', popupOpen].map((use) => `:has(${use}):not(:has(ul ${use}))`).join()})`

const deep = ':is(ul ul ul ul ul ul ul ul)'

const styles = stylex.create({
  // Each entry sets what its own parts read, since the entries below it inherit from it.
  item: {
    position: 'relative',
    '--sidebar-actions': { default: 0, [inUse]: 1 },
    '--sidebar-end-actions': { default: 1, ':has(> [data-side="end"] ~ [data-side="end"])': 2 },
    '--sidebar-actions-room': {
      default: '0px',
      ':has(> [data-side="end"])': `calc(${sidebarSizes.action} * var(--sidebar-end-actions) * var(--sidebar-actions))`,
      ':has(> [data-side="end"][data-always-visible])': sidebarSizes.action,
    },
  },
  row: { '--sidebar-row': sidebarSizes.rowHeight },
  nestedRow: { '--sidebar-row': sidebarSizes.nestedRowHeight },
  action: { position: 'absolute', top: `calc((var(--sidebar-row) - ${sidebarSizes.action}) / 2)` },
  end: {
    insetInlineEnd: {
      default: spacing.xs,
      ':has(~ [data-side="end"])': `calc(${spacing.xs} + ${sidebarSizes.action})`,
    },
  },
  start: { insetInlineStart: spacing.sm },
  nestedStart: { insetInlineStart: spacing.xs },
  revealed: { opacity: 'var(--sidebar-actions)' },
  // However deep the entries lie, they keep room for their names.
  nestedList: {
    marginInlineStart: { default: spacing.xl, [deep]: 0 },
    paddingInlineStart: { default: spacing.xs, [deep]: 0 },
    borderInlineStartWidth: { default: 1, [deep]: 0 },
    borderInlineStartStyle: 'solid',
    borderInlineStartColor: colors.border,
  },
  empty: {
    paddingInline: spacing.md,
    lineHeight: sidebarSizes.nestedRowHeight,
    color: colors.textTertiary,
    userSelect: 'none',
  },
})
