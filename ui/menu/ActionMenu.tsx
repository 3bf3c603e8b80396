import { useLayoutEffect, useRef, useState, type MouseEvent, type ReactElement, type ReactNode } from 'react'
import { Menu } from '@base-ui/react/menu'
import { useRender } from '@base-ui/react/use-render'
import { PageMenuButton, type PageMenuLabel } from '../page-menu/PageMenuButton.tsx'
import { OwnEvents } from '../popover/OwnEvents.tsx'
import { DropdownMenuContent, type DropdownMenuContentProps } from './DropdownMenu.tsx'
import { MenuActions, type MenuAction } from './MenuActions.tsx'

export type RenderMenu = (actions: MenuAction[]) => ReactNode

/**
 * Gives the actions of one record to the menu that shows them, and keeps their dialogs. It is a component of the
 * record's area, `(props) => <>{menu(actions)}<DeleteDialog … /></>`, so that its hooks run only in rows whose menu has
 * been opened.
 */
export type RenderActions = (menu: RenderMenu) => ReactNode

type OpenedMenuProps = Pick<DropdownMenuContentProps, 'align' | 'sideOffset' | 'anchor' | 'byKeyboard'> & {
  open: boolean
  onOpenChange: (open: boolean) => void
  actions: MenuAction[]
}

function OpenedMenu({ open, onOpenChange, actions, ...place }: OpenedMenuProps) {
  const opener = useRef<Element>(null)
  useLayoutEffect(() => {
    if (open) opener.current = document.activeElement
  }, [open])
  return (
    <Menu.Root open={open} onOpenChange={onOpenChange}>
      <DropdownMenuContent
        {...place}
        onKeyDown={({ key }) => {
          if (key !== 'Tab') return
          // Without a trigger nothing else leads out of the menu. The browser goes on from there.
          if (opener.current instanceof HTMLElement) opener.current.focus()
          onOpenChange(false)
        }}
      >
        <MenuActions actions={actions} />
      </DropdownMenuContent>
    </Menu.Root>
  )
}

export interface ActionContextMenuProps {
  /** The row or card. It has to pass its event handlers on to its element. */
  children: ReactElement
  actions: RenderActions
}

/** Opens a row's actions at the pointer. A closed one costs a row nothing, so lists of thousands may use it. */
export function ActionContextMenu({ children, actions }: ActionContextMenuProps) {
  const [place, setPlace] = useState<{ x: number; y: number; byKeyboard: boolean }>()
  const [open, setOpen] = useState(false)
  const row = useRender({
    render: children,
    props: {
      onContextMenu(event: MouseEvent<Element, PointerEvent>) {
        // React's events rise through portals too: a press in the list of one of the row's selects isn't for the row.
        if (!event.currentTarget.contains(event.target as Node)) return
        event.preventDefault()
        event.stopPropagation()
        // On a touch screen the press that has picked the row up goes on, and comes as a secondary one as well.
        if (event.currentTarget.hasAttribute('data-dragging')) return
        setPlace({ x: event.clientX, y: event.clientY, byKeyboard: event.button < 0 })
        setOpen(true)
      },
      ...(open && { 'data-popup-open': '', 'data-menu-open': '' }),
    },
  })
  return (
    <>
      {row}
      {place && (
        <OwnEvents>
          {actions((items) => (
            <OpenedMenu
              open={open}
              onOpenChange={setOpen}
              actions={items}
              byKeyboard={place.byKeyboard}
              anchor={{ getBoundingClientRect: () => new DOMRect(place.x, place.y) }}
              sideOffset={0}
            />
          ))}
        </OwnEvents>
      )}
    </>
  )
}

export type ActionMenuProps = PageMenuLabel & { actions: RenderActions }

/** The same actions behind a button, in a row or beside the name of a page. */
export function ActionMenu({ actions, ...label }: ActionMenuProps) {
  const button = useRef<HTMLButtonElement>(null)
  const [open, setOpen] = useState(false)
  /** Nothing until it first opens. */
  const [byKeyboard, setByKeyboard] = useState<boolean>()
  const show = (isKey: boolean) => {
    setByKeyboard(isKey)
    setOpen(true)
  }
  return (
    <>
      <PageMenuButton
        {...label}
        ref={button}
        aria-haspopup="menu"
        aria-expanded={open}
        onClick={(event) => {
          // In a row that is a link or opens something itself.
          event.preventDefault()
          event.stopPropagation()
          show(event.detail === 0)
        }}
        onKeyDown={(event) => {
          if (event.key !== 'ArrowDown') return
          event.preventDefault()
          show(true)
        }}
      />
      {byKeyboard !== undefined && (
        <OwnEvents>
          {actions((items) => (
            <OpenedMenu
              open={open}
              onOpenChange={setOpen}
              byKeyboard={byKeyboard}
              actions={items}
              anchor={button}
              align={label.name === undefined ? 'end' : 'start'}
            />
          ))}
        </OwnEvents>
      )}
    </>
  )
}
