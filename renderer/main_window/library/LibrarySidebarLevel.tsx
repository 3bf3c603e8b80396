/*
 * Shows one level of the library's tree in the sidebar and, by recursion, the levels below it. A
 * level loads its items and draws a row for each; an unfolded row renders another level with its
 * own id as the parent. Since that happens only on unfolding, deeper levels aren't asked for
 * before. Whether a row is unfolded is its own state, shared by its button and the arrow keys.
 */
import { useId, useState, type KeyboardEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import type { LibraryItem } from '~/api/index.ts'
import {
  SidebarMenuAction,
  SidebarMenuItem,
  SidebarMenuSub,
  SidebarMenuSubEmpty,
  SidebarMenuSubItem,
} from '~/ui/sidebar/SidebarMenu.tsx'
import { SidebarMenuButton, SidebarMenuSubButton } from '~/ui/sidebar/SidebarMenuButton.tsx'
import { treeItemPath } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { useIsActive } from '../core/navigation/useIsActive.ts'
import { useWorkspace } from '../core/session/session.ts'
import { fileTitleOrUntitled } from '../core/vocabulary/labels.ts'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { useEntityTreeChildren, type EntityTreeLevel } from '../entities/entityTree.ts'

/** How many items of a level the sidebar shows; the rest is a page away. */
const LIBRARY_SIDEBAR_LIMIT = 10

export interface LibrarySidebarLevelProps {
  level: EntityTreeLevel
  /** Where all items of the level are. */
  allHref: string
  nested?: boolean
}

/** One level of the tree, as entries of the list around it. */
export function LibrarySidebarLevel({ level, allHref, nested = false }: LibrarySidebarLevelProps) {
  const { t } = useLingui()
  const { data, isPending, refetch } = useEntityTreeChildren(useWorkspace().id, level)
  // Only the first page is read; further ones are left to the page behind allHref.
  const page = data?.pages[0]
  const Item = nested ? SidebarMenuSubItem : SidebarMenuItem
  const Entry = nested ? SidebarMenuSubButton : SidebarMenuButton

  // Asked before isPending, so that items already at hand stay visible. Without them and with
  // nothing pending, a retry is offered.
  if (!page) {
    if (isPending) return <SidebarMenuSubEmpty>{t`Loading items`}</SidebarMenuSubEmpty>
    return (
      <Item>
        <Entry Icon={ArrowClockwiseIcon} onClick={() => void refetch()}>
          {t`Retry loading items`}
        </Entry>
      </Item>
    )
  }
  if (page.items.length === 0) {
    return <SidebarMenuSubEmpty>{nested ? t`No nested items` : t`No items`}</SidebarMenuSubEmpty>
  }
  // With a total of 10 all rows fit and there is no further entry; with 11 the first ten are
  // followed by the link to all.
  return (
    <>
      {page.items.slice(0, LIBRARY_SIDEBAR_LIMIT).map((item) => (
        <LibrarySidebarRow key={item.id} item={item} nested={nested} />
      ))}
      {page.total > LIBRARY_SIDEBAR_LIMIT && (
        <Item>
          <Entry render={<AppLink href={allHref} />}>{t`View all`}</Entry>
        </Item>
      )}
    </>
  )
}

/** A doc or recording, and below it what it holds once it is unfolded. */
function LibrarySidebarRow({ item, nested }: { item: LibraryItem; nested: boolean }) {
  const { t } = useLingui()
  // Folding unmounts the level below, so rows unfolded deeper down start folded the next time.
  const [expanded, setExpanded] = useState(false)
  const childrenId = useId()
  // Also passed on as allHref of the level below: the rest of an item's children is found on its
  // own page.
  const href = treeItemPath(item)!
  const active = useIsActive({ href })
  const name = fileTitleOrUntitled(item, t)
  const foldable = item.has_children

  const fold = (event: KeyboardEvent) => {
    const opens = event.key === 'ArrowRight'
    // Right acts only on a folded row and Left only on an unfolded one. On a folded row Left gives
    // opens = false, which equals expanded, and returns here; on an unfolded one Enter gives false
    // too, and is stopped by the last check.
    if (!foldable || opens === expanded || (!opens && event.key !== 'ArrowLeft')) return
    setExpanded(opens)
    // A key that folded or unfolded must not reach the key handler of the menu around the rows as
    // well. Those that did nothing here bubble on to it.
    event.stopPropagation()
  }

  const Item = nested ? SidebarMenuSubItem : SidebarMenuItem
  const Entry = nested ? SidebarMenuSubButton : SidebarMenuButton
  return (
    <Item>
      <Entry
        active={active}
        leading={<AccessoryGlyph accessory={item.accessory} variant={item.kind} size={nested ? 'sm' : 'md'} />}
        hideIconOnHover={foldable}
        placeholder={item.title === ''}
        onKeyDown={fold}
        render={<AppLink href={href} />}
      >
        {name}
      </Entry>
      {foldable && (
        <SidebarMenuAction
          side="start"
          sub={nested}
          Icon={expanded ? CaretDownIcon : CaretRightIcon}
          aria-label={expanded ? t`Collapse ${name}` : t`Expand ${name}`}
          aria-expanded={expanded}
          aria-controls={expanded ? childrenId : undefined}
          onClick={() => setExpanded(!expanded)}
        />
      )}
      {foldable && expanded && (
        <SidebarMenuSub id={childrenId}>
          <LibrarySidebarLevel nested level={{ parent_id: item.id }} allHref={href} />
        </SidebarMenuSub>
      )}
    </Item>
  )
}
