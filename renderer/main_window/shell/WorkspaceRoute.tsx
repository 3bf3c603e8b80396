import { useEffect } from 'react'
import { Outlet, useLocation, useNavigate } from '@tanstack/react-router'
import { useDesktopApp } from '../core/desktop/contexts.ts'
import { useRouteParam } from '../core/navigation/routeParams.ts'
import { SessionProvider } from '../core/session/SessionProvider.tsx'
import { smallWindowOf } from '../core/window/smallWindow.ts'
import { BareWindowContext } from '../core/window/WindowShell.tsx'
import { MeetingPromptsRegion } from '../live/overlay/MeetingPromptsRegion.tsx'
import { UploadDialogProvider } from '../uploads/UploadDialogProvider.tsx'
import { UploadsTray } from '../uploads/UploadsTray.tsx'
import { DesktopPushNotificationProvider } from './notifications/DesktopPushNotificationProvider.tsx'
import { NotificationProvider } from './notifications/NotificationProvider.tsx'

/** What every screen of a workspace has around it. */
function WorkspaceRouteComponent() {
  const workspace = useRouteParam('workspace')
  const smallWindow = useLocation({ select: ({ pathname }) => smallWindowOf(pathname) })
  const isBar = smallWindow === 'recording-bar'
  useSettingsCommand(workspace, smallWindow !== undefined)

  // Another workspace starts with nothing of the last one's.
  const screen = <Outlet key={workspace} />
  return (
    <BareWindowContext value={isBar}>
      <SessionProvider workspaceKey={workspace} remembered={!smallWindow}>
        {/* The bar shows nothing but the recording: what a notification leads to would take its place. */}
        {isBar ? (
          screen
        ) : (
          <NotificationProvider>
            <DesktopPushNotificationProvider>
              <UploadDialogProvider>
                {screen}
                {/* The live view has no room for it. */}
                {!smallWindow && <UploadsTray />}
                <MeetingPromptsRegion />
              </UploadDialogProvider>
            </DesktopPushNotificationProvider>
          </NotificationProvider>
        )}
      </SessionProvider>
    </BareWindowContext>
  )
}

/** The settings command of the menu opens those of the workspace in view, in this window or in one that has room. */
function useSettingsCommand(workspace: string, elsewhere: boolean): void {
  const app = useDesktopApp()
  const navigate = useNavigate()
  useEffect(() => {
    const href = `/${workspace}/settings/preferences`
    return app.onOpenSettings(() => void (elsewhere ? app.reveal(href) : navigate({ href })))
  }, [app, navigate, workspace, elsewhere])
}

export { WorkspaceRouteComponent as component }
