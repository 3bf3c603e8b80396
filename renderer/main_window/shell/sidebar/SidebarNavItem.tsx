/*
 * Draws one sidebar entry as a link or a plain button. The rule that decides whether it is active
 * is split from the other props, which go to the button untouched; without an href no link is
 * rendered, and the entry relies on its onClick.
 */
import type { MouseEventHandler, ReactNode } from 'react'
import type { IconGlyph } from '~/ui/icon.ts'
import { SidebarMenuItem } from '~/ui/sidebar/SidebarMenu.tsx'
import { SidebarMenuButton } from '~/ui/sidebar/SidebarMenuButton.tsx'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useIsActive, type ActiveRule } from '../../core/navigation/useIsActive.ts'

export interface SidebarNavItemProps extends ActiveRule {
  Icon?: IconGlyph
  leading?: ReactNode
  badge?: ReactNode
  onClick?: MouseEventHandler<HTMLButtonElement>
  children: ReactNode
}

/** An entry that marks itself while its part of the app is in view. */
export function SidebarNavItem({ href, matchHrefs, excludeHrefs, exact, ...button }: SidebarNavItemProps) {
  // Passed on after the spread of the other props, so this result is the one that counts.
  const active = useIsActive({ href, matchHrefs, excludeHrefs, exact })
  return (
    <SidebarMenuItem>
      <SidebarMenuButton {...button} active={active} render={href ? <AppLink href={href} /> : undefined} />
    </SidebarMenuItem>
  )
}
