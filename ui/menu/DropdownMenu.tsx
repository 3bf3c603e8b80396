/*
 * Wraps the Base UI menu into the dropdown of this kit and gives the shared entries their dropdown
 * names. The root and the submenu root look through their children for the content, and through
 * that for a search; when there is one, Searchable surrounds the menu so that the field and the
 * entries work together. The content then finds the same search again and sets it above the list.
 * Both lookups go by the elements handed in as children, so a search hidden inside another
 * component is not seen.
 */
import { Children, type ReactNode } from 'react'
import { Menu } from '@base-ui/react/menu'
import * as stylex from '@stylexjs/stylex'
import { useReadOnly } from '../field/sending.ts'
import { findPart, isPart } from '../popover/findPart.ts'
import { ignoreWhileClosing } from '../popover/ignoreWhileClosing.ts'
import { popupMenuStyles } from '../popover/popupMenuStyles.ts'
import type { Styled } from '../scales.ts'
import { sizes } from '../tokens.stylex'
import { DropdownMenuSearch, Searchable } from './MenuSearch.tsx'

export { DropdownMenuSearch } from './MenuSearch.tsx'
export {
  MenuCheckboxItem as DropdownMenuCheckboxItem,
  MenuItem as DropdownMenuItem,
  MenuLoadingItem as DropdownMenuLoadingItem,
  MenuRadioItem as DropdownMenuRadioItem,
  MenuSeparator as DropdownMenuSeparator,
  MenuSubTrigger as DropdownMenuSubTrigger,
} from './MenuItems.tsx'

/**
 * Takes plain nodes as children in place of the type Base UI allows, because findPart has to look
 * through them.
 */
export type DropdownMenuProps = Omit<Menu.Root.Props, 'children'> & { children?: ReactNode }

/** A `DropdownMenuSearch` has to stand directly in the menu's `DropdownMenuContent`, where this looks for it. */
export function DropdownMenu(props: DropdownMenuProps) {
  // The result of useReadOnly comes after the spread props and so replaces the caller's own
  // disabled. Without a search, Searchable returns the menu as it is.
  return (
    <Searchable content={findPart(props.children, DropdownMenuContent)?.props.children}>
      <Menu.Root {...props} disabled={useReadOnly(props.disabled)} />
    </Searchable>
  )
}

export const DropdownMenuTrigger = Menu.Trigger
export const DropdownMenuGroup = Menu.Group
export const DropdownMenuRadioGroup = Menu.RadioGroup

/**
 * One flat set of props for three nested parts: the popup gets what is left after the positioner
 * and the portal have taken theirs.
 */
export type DropdownMenuContentProps = Styled<Menu.Popup.Props> &
  Pick<Menu.Positioner.Props, 'side' | 'align' | 'sideOffset' | 'anchor'> &
  Pick<Menu.Portal.Props, 'container'> & {
    /** For a menu without a trigger that was opened by a key: the first entry gets the focus. */
    byKeyboard?: boolean
  }

/**
 * Builds portal, positioner and popup in one. The caller's remaining props are spread after the
 * focus handler and ignoreWhileClosing, so one of the same name replaces the built-in one; the
 * caller's style is merged last and wins over the others.
 */
export function DropdownMenuContent({
  side = 'bottom',
  align = 'start',
  sideOffset = 6,
  anchor,
  container,
  byKeyboard = false,
  style,
  children,
  ...others
}: DropdownMenuContentProps) {
  // With a search, the field is taken out of the children and put first, and the rest goes into a
  // list of its own. Without one the children stay untouched.
  const search = findPart(children, DropdownMenuSearch)
  return (
    <Menu.Portal container={container}>
      <Menu.Positioner {...{ side, align, sideOffset, anchor }} {...stylex.props(popupMenuStyles.positioner)}>
        <Menu.Popup
          onFocus={({ target, currentTarget, relatedTarget }) => {
            // relatedTarget is where the focus was before. It is null when it came from nowhere on
            // the page, and contains(null) is false, so that counts as outside too.
            const comesFromOutside = !currentTarget.contains(relatedTarget)
            // Acts just when the popup itself receives the focus from outside. Focus that moves
            // from an entry back to the popup is left there.
            if (byKeyboard && target === currentTarget && comesFromOutside) {
              // Matches the exact role, so checkbox and radio entries are passed over.
              currentTarget.querySelector<HTMLElement>('[role=menuitem]')?.focus()
            }
          }}
          {...ignoreWhileClosing}
          {...others}
          {...stylex.props(popupMenuStyles.popup, styles.popup, style)}
        >
          {search}
          {search ? (
            <Menu.List {...stylex.props(styles.list)}>
              {Children.toArray(children).filter((child) => !isPart(child, DropdownMenuSearch))}
            </Menu.List>
          ) : (
            children
          )}
        </Menu.Popup>
      </Menu.Positioner>
    </Menu.Portal>
  )
}

export type DropdownMenuSubProps = Omit<Menu.SubmenuRoot.Props, 'children'> & { children?: ReactNode }

/**
 * Does for a submenu what DropdownMenu does for the root, so a submenu can have a search of its
 * own.
 */
export function DropdownMenuSub(props: DropdownMenuSubProps) {
  return (
    <Searchable content={findPart(props.children, DropdownMenuSubContent)?.props.children}>
      <Menu.SubmenuRoot {...props} />
    </Searchable>
  )
}

export function DropdownMenuSubContent(props: DropdownMenuContentProps) {
  // The order matters: side and offset stand before the props and can be overridden, align stands
  // after them and is fixed.
  return <DropdownMenuContent side="right" sideOffset={4} {...props} align="start" />
}

/**
 * Base UI's positioner sets the two available sizes to the room around the anchor. The smaller of
 * that room and the token limits the width, and what exceeds the height scrolls.
 */
const styles = stylex.create({
  popup: {
    maxWidth: `min(var(--available-width), ${sizes.popoverMaxWidth})`,
    maxHeight: 'var(--available-height)',
    overflowY: 'auto',
  },
  list: { outline: 'none' },
})
