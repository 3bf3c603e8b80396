/*
 * Draws a placeholder for a screen in one of two surroundings. Where `FrameContext` has a value,
 * it becomes a page with a title and perhaps a link to its parent; elsewhere it brings its own
 * window and document title. The empty state in the middle is the same for both.
 */
import { useContext, type ReactNode } from 'react'
import type { MessageDescriptor } from '@lingui/core'
import { useLingui } from '@lingui/react/macro'
import { HammerIcon } from '@phosphor-icons/react/Hammer'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { useRouteParam } from '../core/navigation/routeParams.ts'
import { AppPage } from '../core/page/AppPage.tsx'
import { DocumentTitle } from '../core/window/DocumentTitle.tsx'
import { FrameContext, InWindow } from '../core/window/WindowShell.tsx'

/** The page above, by its name and its place below the workspace. */
export interface UnbuiltParent {
  title: MessageDescriptor
  /**
   * Without a leading slash, since the workspace is put before it: `projects` becomes
   * `/senna/projects`.
   */
  path: string
}

export interface UnbuiltScreenProps {
  title: MessageDescriptor
  parent?: UnbuiltParent
  action?: ReactNode
}

/** Stands where a screen is still to come. */
export function UnbuiltScreen({ title, parent, action }: UnbuiltScreenProps) {
  const { t } = useLingui()
  const area = t(title)
  const view = (
    <EmptyState media={{ Icon: HammerIcon }} title={area} description={t`This part isn't built yet.`} action={action} />
  )
  if (useContext(FrameContext)) {
    return (
      <UnbuiltPage title={area} parent={parent}>
        {view}
      </UnbuiltPage>
    )
  }
  return (
    <InWindow>
      <DocumentTitle title={area} />
      {view}
    </InWindow>
  )
}

/**
 * A component of its own, so that the `workspace` parameter is read only inside the frame.
 */
function UnbuiltPage({ title, parent, children }: { title: string; parent?: UnbuiltParent; children: ReactNode }) {
  const { t } = useLingui()
  const workspace = useRouteParam('workspace')
  return (
    <AppPage title={title} parents={parent && [{ label: t(parent.title), href: `/${workspace}/${parent.path}` }]}>
      {children}
    </AppPage>
  )
}
