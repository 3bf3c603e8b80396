import { useRouter, type AnyRouter } from '@tanstack/react-router'

/** Pages of the web app alone; their paths look like those of a workspace. */
const WEB_ONLY = /^\/share(\/|$)/

/** Whether this app has a screen at a path, rather than the web app. */
export function isRouterPath(router: AnyRouter, href: string): boolean {
  if (!/^\/(?!\/)/.test(href) || WEB_ONLY.test(href)) return false
  const [, params, route] = router.getMatchedRoutes(href.replace(/[?#].*/, ''))
  // A path that goes on below its nearest route has the rest in `**`, and in `*` where that route shows "Page not found".
  return route !== undefined && !('**' in params || '*' in params)
}

/** Where a path leads that this app has no screen for: to the web app. Whole addresses stay as they are. */
export const externalHref = (href: string): string => new URL(href, import.meta.env.WORKSPACE_APP_URL).href

/**
 * Goes to an app path inside the window, and for one that only the web app has, to the nearest above it that this app
 * has too.
 */
export function useNavigateToAppPath(): (path: string) => Promise<void> {
  const router = useRouter()
  return (path) => {
    let href = path
    while (href !== '/' && !isRouterPath(router, href)) href = href.slice(0, href.lastIndexOf('/')) || '/'
    return router.navigate({ href })
  }
}

/** Whether a path is another or stands below it. */
export const isPathWithin = (path: string, parent: string): boolean => path === parent || path.startsWith(`${parent}/`)
