import type { ComponentPropsWithRef, ComponentType } from 'react'
import { Link, useRouter } from '@tanstack/react-router'
import { externalHref, isRouterPath } from './appPaths.ts'

export type AppLinkProps = ComponentPropsWithRef<'a'> & { href: string }

/** The router takes a whole address as well as a route and its parameters, though its types don't say so. */
const RouterLink = Link as ComponentType<AppLinkProps & { activeProps: object; activeOptions: { exact: boolean } }>

/** Every link inside the app. What the app has no screen for opens outside. */
export function AppLink(props: AppLinkProps) {
  const router = useRouter()
  if (isRouterPath(router, props.href))
    return <RouterLink {...props} activeProps={{}} activeOptions={{ exact: true }} />
  const { href, children, ...others } = props
  return (
    <a {...others} href={externalHref(href)}>
      {children}
    </a>
  )
}
