/*
 * Draws the entries that menus are made of, each a Base UI part with the kit's look on it. Every
 * kind of entry gets its styles from one helper and its icon, text and description from one inner
 * component, so they line up with each other in a mixed menu. What differs is the end of the row:
 * free content, a check mark or a caret. Behaviour such as focus, keys and roles stays with Base
 * UI, and the remaining props are passed on to it.
 */
import type { ReactNode } from 'react'
import { Menu } from '@base-ui/react/menu'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import { CheckIcon } from '@phosphor-icons/react/Check'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { popupMenuStyles } from '../popover/popupMenuStyles.ts'
import { iconSizeStyles, typographyStyles, type Style, type Styled } from '../scales.ts'
import { Spinner } from '../spinner/Spinner.tsx'
import { colors, sizes } from '../tokens.stylex'

/**
 * Shared by the plain, checkbox and radio entries. A submenu trigger takes no description.
 */
type LabelProps = {
  Icon?: IconGlyph
  /** Smaller text under the label. */
  description?: ReactNode
}

/**
 * Extends the props of the Base UI item, so onClick, disabled, closeOnClick and render can be
 * given directly.
 */
export type MenuItemProps = Styled<Menu.Item.Props> &
  LabelProps & {
    variant?: 'default' | 'danger'
    /** Any element in the icon's place. */
    leading?: ReactNode
    /**
     * Stands at the far end of the row, pushed there by an automatic margin.
     */
    trailing?: ReactNode
  }

/** One action. */
export function MenuItem({
  variant = 'default',
  Icon,
  leading,
  trailing,
  description,
  style,
  children,
  ...others
}: MenuItemProps) {
  // The look is spread after the other props, so a className among them would be replaced; own
  // styles come in through style.
  return (
    <Menu.Item {...others} {...look(variant === 'danger' && popupMenuStyles.itemDanger, style)}>
      <Label {...{ Icon, leading, description }}>{children}</Label>
      {trailing && <span {...stylex.props(styles.trailing)}>{trailing}</span>}
    </Menu.Item>
  )
}

/** Stands for items that are on their way: like them it can have the focus, which the first of them takes over. */
export function MenuLoadingItem({ children }: { children: ReactNode }) {
  // A press on it must not close the menu, or the user would lose the items that are still
  // loading.
  return (
    <MenuItem closeOnClick={false} style={styles.loading} trailing={<Spinner aria-hidden width={14} height={14} />}>
      {children}
    </MenuItem>
  )
}

export type MenuCheckboxItemProps = Styled<Menu.CheckboxItem.Props> & LabelProps

/**
 * Closes the menu after a choice by default. The default stands before the other props, so a
 * caller can pass closeOnClick as false to let several boxes be switched in a row.
 */
export function MenuCheckboxItem({ Icon, description, style, children, ...others }: MenuCheckboxItemProps) {
  // The indicator's span is there even when the entry is unchecked, while Base UI renders the
  // check mark inside it just for a checked one.
  return (
    <Menu.CheckboxItem closeOnClick {...others} {...look(style)}>
      <Label {...{ Icon, description }}>{children}</Label>
      <span {...stylex.props(popupMenuStyles.indicator)}>
        <Menu.CheckboxItemIndicator render={<CheckIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />} />
      </span>
    </Menu.CheckboxItem>
  )
}

export type MenuRadioItemProps = Styled<Menu.RadioItem.Props> & LabelProps

/**
 * Works as the checkbox entry does, closing by default included. Which one is checked is decided
 * by the radio group around it, which compares its value with that of each entry.
 */
export function MenuRadioItem({ Icon, description, style, children, ...others }: MenuRadioItemProps) {
  return (
    <Menu.RadioItem closeOnClick {...others} {...look(style)}>
      <Label {...{ Icon, description }}>{children}</Label>
      <span {...stylex.props(popupMenuStyles.indicator)}>
        <Menu.RadioItemIndicator render={<CheckIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />} />
      </span>
    </Menu.RadioItem>
  )
}

export type MenuSubTriggerProps = Styled<Menu.SubmenuTrigger.Props> & { Icon?: IconGlyph; leading?: ReactNode }

/** Opens the submenu it stands in. */
export function MenuSubTrigger({ Icon, leading, style, children, ...others }: MenuSubTriggerProps) {
  // The caret is hidden from screen readers, since the trigger already announces that it opens a
  // menu.
  return (
    <Menu.SubmenuTrigger {...others} {...look(styles.subTrigger, style)}>
      <Label {...{ Icon, leading }}>{children}</Label>
      <CaretRightIcon aria-hidden {...stylex.props(iconSizeStyles.md, styles.trailing)} />
    </Menu.SubmenuTrigger>
  )
}

export type MenuSeparatorProps = Styled<Menu.Separator.Props>

export function MenuSeparator({ style, ...others }: MenuSeparatorProps) {
  // Takes its own style and not that of an entry, as it can't be highlighted or chosen.
  return <Menu.Separator {...others} {...stylex.props(popupMenuStyles.separator, style)} />
}

/**
 * Returns a fragment, so the icon and the text become direct children of the entry and take part
 * in its layout. An Icon wins over leading when both are given. The text gets a column around it
 * just when there is a description to put below it.
 */
function Label({ Icon, leading, description, children }: LabelProps & { leading?: ReactNode; children?: ReactNode }) {
  return (
    <>
      {Icon ? (
        <span {...stylex.props(styles.leading)}>
          <Icon aria-hidden {...stylex.props(iconSizeStyles.md)} />
        </span>
      ) : (
        leading && <span {...stylex.props(styles.leading)}>{leading}</span>
      )}
      {description ? (
        <span {...stylex.props(styles.described)}>
          <span>{children}</span>
          <span {...stylex.props(typographyStyles.body3, styles.description)}>{description}</span>
        </span>
      ) : (
        children
      )}
    </>
  )
}

/**
 * Merges the shared look with the styles of the caller. In StyleX the later style wins, so what is
 * passed in can override the base, and false or undefined is skipped, which allows conditions such
 * as the danger look.
 */
const look = (...own: (Style | false | undefined)[]) =>
  stylex.props(typographyStyles.body2, popupMenuStyles.item, ...own)

/**
 * The icon's slot is as wide as --icon-slot where a surrounding element sets it, and otherwise as
 * its content. The submenu trigger keeps its highlight while its submenu is open, though the focus
 * has moved on into it.
 */
const styles = stylex.create({
  leading: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    minWidth: 'var(--icon-slot, auto)',
  },
  trailing: { display: 'inline-flex', alignItems: 'center', flexShrink: 0, marginInlineStart: 'auto' },
  described: { display: 'flex', flexDirection: 'column', gap: 1, maxWidth: sizes.helperTextMaxWidth },
  loading: { color: colors.textTertiary },
  description: { color: colors.textTertiary },
  subTrigger: {
    backgroundColor: { default: 'transparent', ':is([data-highlighted], [data-popup-open])': colors.bgHover },
  },
})
