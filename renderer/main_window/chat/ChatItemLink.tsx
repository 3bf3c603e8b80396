import { useMatches } from '@tanstack/react-router'
import { AppLink, type AppLinkProps } from '../core/navigation/AppLink.tsx'

/**
 * A link from a chat to a page of the workspace. In a window that shows no such pages, as a meeting's, it opens in another
 * one; the host sees to that.
 */
export function ChatItemLink(props: AppLinkProps) {
  const showsPages = useMatches({ select: (matches) => matches.some(({ routeId }) => `${routeId}`.endsWith('_app')) })
  return <AppLink {...props} {...(!showsPages && { target: '_blank' })} />
}

export const renderItemLink = (path: string) => <ChatItemLink href={path} />
