import { Fragment, type ReactNode } from 'react'
import type { IconGlyph } from '../icon.ts'
import { DropdownMenuSub, DropdownMenuSubContent } from './DropdownMenu.tsx'
import { MenuItem, MenuSeparator, MenuSubTrigger } from './MenuItems.tsx'

/** One entry of a list of actions that is offered both as a dropdown and as a context menu. */
export interface MenuAction {
  key: string
  label: ReactNode
  Icon?: IconGlyph
  description?: ReactNode
  variant?: 'default' | 'danger'
  disabled?: boolean
  onClick?: () => void
  /** A whole address, which opens outside the app. */
  href?: string
  /** Makes it a submenu. */
  items?: MenuAction[]
  /** A line stands above it. */
  separated?: boolean
}

/** The entries, inside any menu of the kit. */
export function MenuActions({ actions }: { actions: MenuAction[] }) {
  return actions.map(({ key, label, items, separated, description, variant, onClick, href, ...entry }, index) => (
    <Fragment key={key}>
      {separated && index > 0 && <MenuSeparator />}
      {items ? (
        <DropdownMenuSub>
          <MenuSubTrigger {...entry}>{label}</MenuSubTrigger>
          <DropdownMenuSubContent>
            <MenuActions actions={items} />
          </DropdownMenuSubContent>
        </DropdownMenuSub>
      ) : (
        <MenuItem
          {...{ description, variant, onClick }}
          {...entry}
          render={href === undefined ? undefined : <a href={href} target="_blank" rel="noopener noreferrer" />}
        >
          {label}
        </MenuItem>
      )}
    </Fragment>
  ))
}
