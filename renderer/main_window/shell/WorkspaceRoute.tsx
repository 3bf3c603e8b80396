import { useEffect } from 'react'
import { Outlet, useLocation, useNavigate } from '@tanstack/react-router'
import { KeptChatProvider } from '../chat/KeptChat.tsx'
import { useDesktopApp } from '../core/desktop/contexts.ts'
import { useRouteParam } from '../core/navigation/routeParams.ts'
import { SessionProvider } from '../core/session/SessionProvider.tsx'
import { BareWindowContext } from '../core/window/WindowShell.tsx'
import { UploadDialogProvider } from '../live/UploadDialogProvider.tsx'
import { UploadsTray } from '../live/UploadsTray.tsx'
import { DesktopPushNotificationProvider } from './notifications/DesktopPushNotificationProvider.tsx'
import { NotificationProvider } from './notifications/NotificationProvider.tsx'

/** What every screen of a workspace has around it. */
function WorkspaceRouteComponent() {
  const workspace = useRouteParam('workspace')
  useSettingsCommand(workspace)
  const place = useLocation({ select: ({ pathname }) => pathname.split('/')[2] })
  const isBar = place === 'recording-bar'

  return (
    <BareWindowContext value={isBar}>
      <SessionProvider workspaceKey={workspace}>
        <NotificationProvider>
          <DesktopPushNotificationProvider>
            <UploadDialogProvider>
              {/* Another workspace starts with nothing of the last one's. */}
              <KeptChatProvider key={workspace}>
                <Outlet />
              </KeptChatProvider>
              {/* The small windows around a recording have no room for it. */}
              {!isBar && place !== 'live' && <UploadsTray />}
            </UploadDialogProvider>
          </DesktopPushNotificationProvider>
        </NotificationProvider>
      </SessionProvider>
    </BareWindowContext>
  )
}

/** The settings command of the menu opens those of the workspace in view. */
function useSettingsCommand(workspace: string): void {
  const app = useDesktopApp()
  const navigate = useNavigate()
  useEffect(
    () => app.onOpenSettings(() => void navigate({ to: '/$workspace/settings/preferences', params: { workspace } })),
    [app, navigate, workspace],
  )
}

export { WorkspaceRouteComponent as component }
