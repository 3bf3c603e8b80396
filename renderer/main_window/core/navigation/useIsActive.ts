import { useLocation } from '@tanstack/react-router'
import { isPathWithin } from './appPaths.ts'

export interface ActiveRule {
  href?: string
  /** Other paths that belong to the entry. */
  matchHrefs?: string[]
  /** Paths below it that belong to another entry. */
  excludeHrefs?: string[]
  /** Only the paths themselves count, not what is below them. */
  exact?: boolean
}

export function isActive(pathname: string, { href, matchHrefs = [], excludeHrefs = [], exact }: ActiveRule): boolean {
  const path = pathname.replace(/\/$/, '')
  if (!href || excludeHrefs.some((excluded) => isPathWithin(path, excluded))) return false
  return [href, ...matchHrefs].some((target) => (exact ? path === target : isPathWithin(path, target)))
}

/** Whether an entry's part of the app is in view. Draws again only when that changes, not with every navigation. */
export const useIsActive = (rule: ActiveRule): boolean =>
  useLocation({ select: ({ pathname }) => isActive(pathname, rule) })
