/*
 * Lays out the bar above a page: the sidebar's button, then `leading`, then the actions. The row
 * around `leading` is there even when nothing is passed, and is set to fill the width; the wrapper
 * of the actions is left out when there are none.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { AppLayoutHeader, AppLayoutHeaderActions } from '~/ui/app-layout/AppLayoutHeader.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { SidebarTrigger } from '~/ui/sidebar/SidebarTrigger.tsx'

export interface AppHeaderProps {
  leading?: ReactNode
  actions?: ReactNode
}

/** The top of every page in a frame. */
export function AppHeader({ leading, actions }: AppHeaderProps) {
  const { t } = useLingui()
  return (
    <AppLayoutHeader>
      <SidebarTrigger collapseLabel={t`Collapse sidebar`} expandLabel={t`Expand sidebar`} />
      <Row align="center" gap="xs" fill="horizontal">
        {leading}
      </Row>
      {actions && <AppLayoutHeaderActions>{actions}</AppLayoutHeaderActions>}
    </AppLayoutHeader>
  )
}
