import { useEffect } from 'react'
import { Outlet, useNavigate } from '@tanstack/react-router'
import { KeptChatProvider } from '../chat/KeptChat.tsx'
import { useDesktopApp } from '../core/desktop/contexts.ts'
import { useRouteParam } from '../core/navigation/routeParams.ts'
import { SessionProvider } from '../core/session/SessionProvider.tsx'
import { UploadDialogProvider } from '../live/UploadDialogProvider.tsx'
import { UploadsTray } from '../live/UploadsTray.tsx'
import { DesktopPushNotificationProvider } from './notifications/DesktopPushNotificationProvider.tsx'
import { NotificationProvider } from './notifications/NotificationProvider.tsx'

/** What every screen of a workspace has around it. */
function WorkspaceRouteComponent() {
  const workspace = useRouteParam('workspace')
  useSettingsCommand(workspace)

  return (
    <SessionProvider workspaceKey={workspace}>
      <NotificationProvider>
        <DesktopPushNotificationProvider>
          <UploadDialogProvider>
            {/* Another workspace starts with nothing of the last one's. */}
            <KeptChatProvider key={workspace}>
              <Outlet />
            </KeptChatProvider>
            <UploadsTray />
          </UploadDialogProvider>
        </DesktopPushNotificationProvider>
      </NotificationProvider>
    </SessionProvider>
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
