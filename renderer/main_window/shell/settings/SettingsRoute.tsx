/*
 * Keeps the settings navigation mounted around an outlet where the router draws the matching child
 * route, so moving between settings screens replaces only the content of the inset.
 */
import { Outlet } from '@tanstack/react-router'
import { AppLayoutInset, AppLayoutMain } from '~/ui/app-layout/AppLayout.tsx'
import { DesktopAppLayout } from '../../core/window/DesktopAppLayout.tsx'
import { SettingsNavigation } from './SettingsNavigation.tsx'

/** Everything around the settings screens of a workspace. */
function SettingsRoute() {
  return (
    <DesktopAppLayout>
      <SettingsNavigation />
      <AppLayoutMain>
        <AppLayoutInset>
          <Outlet />
        </AppLayoutInset>
      </AppLayoutMain>
    </DesktopAppLayout>
  )
}

export { SettingsRoute as component }
