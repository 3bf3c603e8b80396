import { Fragment } from 'react'
import {
  Breadcrumb,
  BreadcrumbItem,
  BreadcrumbLink,
  BreadcrumbList,
  BreadcrumbPage,
  BreadcrumbSeparator,
} from '~/ui/breadcrumb/Breadcrumb.tsx'
import { AppLink } from '../navigation/AppLink.tsx'

export interface PageParent {
  label: string
  href: string
}

export interface PageBreadcrumbProps {
  /** The pages above this one, from the outermost inwards. */
  parents: PageParent[]
  /** Nothing while what the page shows is still loading. */
  title?: string
  /** The page has a heading of its own. */
  hasHeading?: boolean
}

/** For the title in a page's header. */
export const PAGE_HEADING = { role: 'heading', 'aria-level': 1 } as const

/** Where a page stands, for its `AppHeader`. */
export const PageBreadcrumb = ({ parents, title, hasHeading = false }: PageBreadcrumbProps) => (
  <Breadcrumb>
    <BreadcrumbList>
      {parents.map(({ label, href }, index) => (
        <Fragment key={href}>
          {index > 0 && <BreadcrumbSeparator />}
          <BreadcrumbItem>
            <BreadcrumbLink render={<AppLink href={href} />}>{label}</BreadcrumbLink>
          </BreadcrumbItem>
        </Fragment>
      ))}
      {title !== undefined && (
        <>
          {parents.length > 0 && <BreadcrumbSeparator />}
          <BreadcrumbItem shrink>
            <BreadcrumbPage {...(!hasHeading && PAGE_HEADING)}>{title}</BreadcrumbPage>
          </BreadcrumbItem>
        </>
      )}
    </BreadcrumbList>
  </Breadcrumb>
)
