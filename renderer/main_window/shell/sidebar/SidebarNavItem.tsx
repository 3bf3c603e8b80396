import type { MouseEventHandler, ReactNode } from 'react'
import { useLocation } from '@tanstack/react-router'
import type { IconGlyph } from '~/ui/icon.ts'
import { SidebarMenuItem } from '~/ui/sidebar/SidebarMenu.tsx'
import { SidebarMenuButton } from '~/ui/sidebar/SidebarMenuButton.tsx'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { isPathWithin } from '../../core/navigation/appPaths.ts'

interface ActiveRule {
  href?: string
  /** Other paths that belong to the entry. */
  matchHrefs?: string[]
  /** Paths below it that belong to another entry. */
  excludeHrefs?: string[]
  /** Only the paths themselves count, not what is below them. */
  exact?: boolean
}

export interface SidebarNavItemProps extends ActiveRule {
  Icon?: IconGlyph
  leading?: ReactNode
  badge?: ReactNode
  onClick?: MouseEventHandler<HTMLButtonElement>
  children: ReactNode
}

function isActive(path: string, { href, matchHrefs = [], excludeHrefs = [], exact }: ActiveRule): boolean {
  if (!href || excludeHrefs.some((excluded) => isPathWithin(path, excluded))) return false
  return [href, ...matchHrefs].some((target) => (exact ? path === target : isPathWithin(path, target)))
}

/** Draws again only when the answer changes, not with every navigation. */
export const useIsActive = (rule: ActiveRule): boolean =>
  useLocation({ select: ({ pathname }) => isActive(pathname, rule) })

/** An entry that marks itself while its part of the app is in view. */
export function SidebarNavItem({ href, matchHrefs, excludeHrefs, exact, ...button }: SidebarNavItemProps) {
  const active = useIsActive({ href, matchHrefs, excludeHrefs, exact })
  return (
    <SidebarMenuItem>
      <SidebarMenuButton {...button} active={active} render={href ? <AppLink href={href} /> : undefined} />
    </SidebarMenuItem>
  )
}
