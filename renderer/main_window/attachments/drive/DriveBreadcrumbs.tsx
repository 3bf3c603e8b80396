/*
 * Shows the way from the list of locations down to the open folder and lets the user jump back to
 * any step of it. Each crumb carries its index in the full path, because that is what navigateTo
 * expects, with -1 for the list of locations. The path is cut into three parts that are drawn in
 * order: a menu of the first containers, links, and the current folder as plain text.
 */
import { Fragment } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import {
  Breadcrumb,
  BreadcrumbItem,
  BreadcrumbLink,
  BreadcrumbList,
  BreadcrumbMore,
  BreadcrumbPage,
  BreadcrumbSeparator,
} from '~/ui/breadcrumb/Breadcrumb.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '~/ui/menu/DropdownMenu.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { driveItemName } from './driveItems.ts'
import type { DriveNavigation } from './useDriveNavigation.ts'

/** Longer paths begin with a menu of the containers that have no room. */
const MAX_CRUMBS = 3
/**
 * Counts the current folder too, so a collapsed path shows one link and the current name after the
 * menu.
 */
const CRUMBS_AFTER_MENU = 2

export function DriveBreadcrumbs({ path, navigateTo }: Pick<DriveNavigation, 'path' | 'navigateTo'>) {
  const { t } = useLingui()
  // The index is noted before anything is cut off; positions in the shortened array would lead to
  // the wrong folder.
  const crumbs = path.map((item, index) => ({ id: item.id, index, label: driveItemName(item, t) }))
  // splice returns what it removes and leaves the rest in crumbs. For a path A to E, 5 - 2 = 3
  // crumbs go into the menu and D and E stay. A path of three is left whole, so a menu has at
  // least two entries.
  const collapsed = crumbs.length > MAX_CRUMBS ? crumbs.splice(0, crumbs.length - CRUMBS_AFTER_MENU) : []
  // Has to follow the splice: from D and E it takes E and leaves D as a link. An empty path gives
  // undefined, and then Locations itself is the current page.
  const current = crumbs.pop()
  return (
    <Breadcrumb aria-label={t`Folder path`} style={styles.trail}>
      <BreadcrumbList>
        <BreadcrumbItem>
          {current ? (
            <BreadcrumbLink render={<button type="button" />} onClick={() => navigateTo(-1)}>
              {t`Locations`}
            </BreadcrumbLink>
          ) : (
            <BreadcrumbPage>
              <Trans>Locations</Trans>
            </BreadcrumbPage>
          )}
        </BreadcrumbItem>
        {collapsed.length > 0 && (
          <>
            <BreadcrumbSeparator />
            <BreadcrumbItem>
              <DropdownMenu>
                <DropdownMenuTrigger render={<BreadcrumbMore aria-label={t`Parent folders`} />} />
                <DropdownMenuContent>
                  {collapsed.map(({ id, index, label }) => (
                    <DropdownMenuItem key={id} onClick={() => navigateTo(index)}>
                      {label}
                    </DropdownMenuItem>
                  ))}
                </DropdownMenuContent>
              </DropdownMenu>
            </BreadcrumbItem>
          </>
        )}
        {crumbs.map(({ id, index, label }) => (
          <Fragment key={id}>
            <BreadcrumbSeparator />
            <BreadcrumbItem shrink>
              <BreadcrumbLink render={<button type="button" />} title={label} onClick={() => navigateTo(index)}>
                {label}
              </BreadcrumbLink>
            </BreadcrumbItem>
          </Fragment>
        ))}
        {current && (
          <>
            <BreadcrumbSeparator />
            <BreadcrumbItem shrink>
              <BreadcrumbPage title={current.label}>{current.label}</BreadcrumbPage>
            </BreadcrumbItem>
          </>
        )}
      </BreadcrumbList>
    </Breadcrumb>
  )
}

// The first crumb's text lines up with what stands below it.
const styles = stylex.create({ trail: { marginInlineStart: `calc(-1 * ${spacing.xs})` } })
