import { Fragment, type ReactElement } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { LibraryItem } from '~/api/index.ts'
import {
  Breadcrumb,
  BreadcrumbItem,
  BreadcrumbLink,
  BreadcrumbList,
  BreadcrumbPage,
  BreadcrumbSeparator,
} from '~/ui/breadcrumb/Breadcrumb.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { treeItemPath } from '../core/links.ts'
import { PAGE_HEADING } from '../core/page/PageBreadcrumb.tsx'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { EntityTitle } from '../entities/EntityTitle.tsx'

export interface LibraryBreadcrumbsProps {
  /** The open item's title. */
  title: string
  /** From the outermost inwards. */
  ancestors: LibraryItem[]
  /** The page has a heading of its own. */
  hasHeading?: boolean
  /** Stands before them. */
  root?: { href: string; label: string }
  renderLink: (href: string) => ReactElement
}

/** Where in the library an item lies. */
export function LibraryBreadcrumbs({
  title,
  ancestors,
  hasHeading = false,
  root,
  renderLink,
}: LibraryBreadcrumbsProps) {
  return (
    <Breadcrumb>
      <BreadcrumbList style={styles.list}>
        {root && (
          <>
            <BreadcrumbItem>
              <BreadcrumbLink render={renderLink(root.href)}>{root.label}</BreadcrumbLink>
            </BreadcrumbItem>
            <BreadcrumbSeparator />
          </>
        )}
        {ancestors.map((ancestor) => (
          <Fragment key={ancestor.id}>
            <BreadcrumbItem shrink>
              <BreadcrumbLink render={renderLink(treeItemPath(ancestor) ?? '/')}>
                <Row align="center" gap="sm" fill="horizontal">
                  <AccessoryGlyph accessory={ancestor.accessory} variant={ancestor.kind} size="sm" fallback={null} />
                  <Text truncate>
                    <EntityTitle entity={ancestor} />
                  </Text>
                </Row>
              </BreadcrumbLink>
            </BreadcrumbItem>
            <BreadcrumbSeparator />
          </Fragment>
        ))}
        <BreadcrumbItem shrink>
          <BreadcrumbPage {...(!hasHeading && PAGE_HEADING)}>
            <EntityTitle entity={{ title }} />
          </BreadcrumbPage>
        </BreadcrumbItem>
      </BreadcrumbList>
    </Breadcrumb>
  )
}

const styles = stylex.create({
  // Long titles are cut first, however many there are: all columns grow alike until they are as wide as their text.
  list: { display: 'grid', gridAutoFlow: 'column', gridAutoColumns: 'minmax(0, max-content)' },
})
