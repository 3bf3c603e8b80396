import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { AppLayoutContent } from '~/ui/app-layout/AppLayout.tsx'
import { DocumentTitle } from '../window/DocumentTitle.tsx'
import { AppHeader } from './AppHeader.tsx'
import { PageBreadcrumb, type PageParent } from './PageBreadcrumb.tsx'

export interface AppPageProps {
  title: string
  /** Names the window where that isn't the title; an empty one leaves the window's name as it is. */
  documentTitle?: string | null
  /** The pages above this one, from the outermost inwards. */
  parents?: PageParent[]
  actions?: ReactNode
  /** An `AppLayoutToolbar`. */
  toolbar?: ReactNode
  /** The page scrolls parts of its own, instead of all of it. */
  fill?: boolean
  children?: ReactNode
}

export function AppPage({ title, documentTitle, parents = [], actions, toolbar, fill, children }: AppPageProps) {
  return (
    <>
      <DocumentTitle title={documentTitle ?? title} />
      <AppHeader leading={<PageBreadcrumb parents={parents} title={title} />} actions={actions} />
      {toolbar && <div {...stylex.props(styles.toolbar)}>{toolbar}</div>}
      <AppLayoutContent fill={fill}>{children}</AppLayoutContent>
    </>
  )
}

const styles = stylex.create({ toolbar: { display: 'flex', flexDirection: 'column', flexShrink: 0 } })
