/*
 * Shows the menu parts as stories, in three ways of building a menu: composed by hand as a
 * dropdown, described once as data and offered by button and by secondary press, and composed by
 * hand as a context menu. The dropdowns that have something to remember keep it in state of their
 * own and hand it to the menu as controlled values, so a choice comes back through a setter and
 * shows at the next render. One list of folder names feeds the submenus and the search alike.
 */
import { useState } from 'react'
import { ArrowSquareOutIcon } from '@phosphor-icons/react/ArrowSquareOut'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { DotsThreeIcon } from '@phosphor-icons/react/DotsThree'
import { FolderIcon } from '@phosphor-icons/react/Folder'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { Item } from '../item/Item.tsx'
import { ItemActions } from '../item/ItemActions.tsx'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { Text } from '../text/Text.tsx'
import { ActionContextMenu, ActionMenu, type RenderActions } from './ActionMenu.tsx'
import {
  ContextMenu,
  ContextMenuContent,
  ContextMenuItem,
  ContextMenuSeparator,
  ContextMenuSub,
  ContextMenuSubContent,
  ContextMenuSubTrigger,
  ContextMenuTrigger,
} from './ContextMenu.tsx'
import {
  DropdownMenu,
  DropdownMenuCheckboxItem,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSearch,
  DropdownMenuSeparator,
  DropdownMenuSub,
  DropdownMenuSubContent,
  DropdownMenuSubTrigger,
  DropdownMenuTrigger,
} from './DropdownMenu.tsx'

/**
 * Each name doubles as the React key of its entry, and in the search as the chosen value too, so
 * the names have to stay unique.
 */
const FOLDERS = ['Product', 'Design', 'Sales', 'Khách hàng', 'Weekly meetings', 'Archive']

/**
 * Holds no state: whether the menu is open is left to DropdownMenu. The entries differ in what
 * they carry: a trailing text, a description, a submenu, a disabled state, the danger look. The ⌘C
 * is mere text in the trailing slot, and no key is bound to it here.
 */
function Actions() {
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        render={<Button variant="ghost" size="sm" Icon={DotsThreeIcon} aria-label="Task actions" />}
      />
      <DropdownMenuContent>
        <DropdownMenuItem Icon={PencilSimpleIcon}>Rename</DropdownMenuItem>
        <DropdownMenuItem Icon={CopyIcon} trailing={<Text color="textTertiary">⌘C</Text>}>
          Copy link
        </DropdownMenuItem>
        <DropdownMenuItem
          Icon={ArrowSquareOutIcon}
          description="Everyone with access to the workspace can follow what you are doing there."
        >
          Open in a new window
        </DropdownMenuItem>
        <DropdownMenuSub>
          <DropdownMenuSubTrigger Icon={FolderIcon}>Move to</DropdownMenuSubTrigger>
          <DropdownMenuSubContent>
            {FOLDERS.map((name) => (
              <DropdownMenuItem key={name}>{name}</DropdownMenuItem>
            ))}
          </DropdownMenuSubContent>
        </DropdownMenuSub>
        <DropdownMenuItem disabled>Share</DropdownMenuItem>
        <DropdownMenuSeparator />
        <DropdownMenuItem variant="danger" Icon={TrashIcon}>
          Delete
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * Puts a checkbox entry and a radio group side by side, both controlled. The checkbox passes
 * closeOnClick as false, which overrides the default that MenuCheckboxItem sets, so the menu stays
 * open while it is switched. The radio entries keep their default and close the menu.
 */
function Options() {
  const [web, setWeb] = useState(true)
  // Has to equal the value of one of the radio items, or no check mark shows. Here the names serve
  // as values.
  const [sort, setSort] = useState('Newest')
  return (
    <DropdownMenu>
      <DropdownMenuTrigger render={<Button variant="outline">Options</Button>} />
      <DropdownMenuContent>
        <DropdownMenuCheckboxItem checked={web} onCheckedChange={setWeb} closeOnClick={false}>
          Web search
        </DropdownMenuCheckboxItem>
        <DropdownMenuSeparator />
        <DropdownMenuRadioGroup value={sort} onValueChange={setSort}>
          {['Newest', 'Oldest', 'Name'].map((name) => (
            <DropdownMenuRadioItem key={name} value={name}>
              {name}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * Filters its own entries, since the menu is given no filter. DropdownMenuSearch reports the text
 * through setSearch, the new render narrows the list, and a press on an entry puts its name on the
 * trigger.
 */
function Searched() {
  // Lives outside the popup, so it would outlast a closed menu. Searchable, inside DropdownMenu,
  // calls setSearch when the popup closes, which is why the full list is back at the next opening.
  const [search, setSearch] = useState('')
  const [folder, setFolder] = useState('Product')
  // Both sides are lower-cased, so "DE" finds Design. Accents count: "khach" doesn't find "Khách
  // hàng". An empty text is part of every name and leaves all six.
  const found = FOLDERS.filter((name) => name.toLowerCase().includes(search.toLowerCase()))
  return (
    <DropdownMenu>
      <DropdownMenuTrigger render={<Button variant="outline">{folder}</Button>} />
      <DropdownMenuContent>
        <DropdownMenuSearch value={search} onValueChange={setSearch} placeholder="Search folders" />
        {found.map((name) => (
          <DropdownMenuItem key={name} Icon={FolderIcon} onClick={() => setFolder(name)}>
            {name}
          </DropdownMenuItem>
        ))}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * Gets the function that turns a list of actions into entries from whoever renders it, so the same
 * list fits a dropdown and a context menu. The keys have to be unique within their level.
 * MenuActions draws the line of a separated entry only where another stands before it: Delete is
 * the fourth, so it gets one.
 */
const rowActions: RenderActions = (menu) =>
  menu([
    { key: 'rename', label: 'Rename', Icon: PencilSimpleIcon },
    {
      key: 'move',
      label: 'Move to',
      Icon: FolderIcon,
      items: FOLDERS.map((name) => ({ key: name, label: name })),
    },
    { key: 'share', label: 'Share', disabled: true },
    { key: 'delete', label: 'Delete', Icon: TrashIcon, variant: 'danger', separated: true },
  ])

/**
 * Each story is a function, so it can read the styles declared below it: they exist by the time it
 * is called. In the second story the button stands inside the area of the context menu, and both
 * are given the same actions.
 */
export const stories: Stories = {
  'Actions, options, search': () => (
    <Row gap="md">
      <Actions />
      <Options />
      <Searched />
    </Row>
  ),
  'The same actions by button and by secondary press': () => (
    <ActionContextMenu actions={rowActions}>
      <Item variant="card" hoverable style={styles.row}>
        Weekly meeting
        <ItemActions>
          <ActionMenu label="Recording actions" actions={rowActions} />
        </ItemActions>
      </Item>
    </ActionContextMenu>
  ),
  'Context menu of a card': () => (
    <ContextMenu>
      <ContextMenuTrigger render={<Item variant="card" hoverable style={styles.card} />}>
        Press the secondary button here
      </ContextMenuTrigger>
      <ContextMenuContent>
        <ContextMenuItem Icon={PencilSimpleIcon}>Rename</ContextMenuItem>
        <ContextMenuSub>
          <ContextMenuSubTrigger Icon={FolderIcon}>Move to</ContextMenuSubTrigger>
          <ContextMenuSubContent>
            {FOLDERS.map((name) => (
              <ContextMenuItem key={name}>{name}</ContextMenuItem>
            ))}
          </ContextMenuSubContent>
        </ContextMenuSub>
        <ContextMenuSeparator />
        <ContextMenuItem variant="danger" Icon={TrashIcon}>
          Delete
        </ContextMenuItem>
      </ContextMenuContent>
    </ContextMenu>
  ),
}

/**
 * Plain numbers are pixels in StyleX. The padding makes the card taller, which leaves more room to
 * press on.
 */
const styles = stylex.create({ card: { width: 320, paddingBlock: 24 }, row: { width: 320 } })
