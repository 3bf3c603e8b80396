import type { ReactNode } from 'react'
import { Menu } from '@base-ui/react/menu'
import { findPart } from '../popover/findPart.ts'
import { liveComposition } from '../popover/liveComposition.ts'
import { PopupSearch, type PopupSearchProps } from '../popover/PopupSearch.tsx'

export type DropdownMenuSearchProps = PopupSearchProps & { value: string }

/** A search at the top of a menu. The caller keeps its text, which is emptied when the menu closes, and filters by it. */
export function DropdownMenuSearch({ value: _text, ...others }: DropdownMenuSearchProps) {
  return (
    <Menu.Input
      {...liveComposition}
      render={<PopupSearch aria-label={others.placeholder} {...others} autoFocus={false} />}
    />
  )
}

/** Lets the keyboard stay in the search while it moves through the items, when `content` holds a search. */
export function Searchable({ content, children }: { content: ReactNode; children: ReactNode }) {
  const search = findPart(content, DropdownMenuSearch)
  if (!search) return children
  return (
    <Menu.FilterProvider
      filter={null}
      autoHighlight
      value={search.props.value}
      onValueChange={(text, { reason }) => reason === 'popup-close' && search.props.onValueChange?.(text)}
    >
      {children}
    </Menu.FilterProvider>
  )
}
