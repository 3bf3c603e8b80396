/*
 * Fits the push functions of the desktop host to the general PushNotificationProvider, by handing
 * it storage, permission, registration, analytics and error handling as props. It keeps no state
 * of its own: whether push is available is read from the host's object on each render.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { Logger } from '~/bridge/logger.ts'
import { useAnalytics } from '../../core/analytics/useAnalytics.ts'
import { useDesktopPush } from '../../core/desktop/contexts.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { PushNotificationProvider, type PushOperation, type PushPermission } from './PushNotificationProvider.tsx'

const logger = new Logger('notifications')

/**
 * Wrapped in functions, since the methods of localStorage fail when they are called apart from it.
 */
const storage = {
  get: (key: string) => localStorage.getItem(key),
  set: (key: string, value: string) => localStorage.setItem(key, value),
}

/** Push notifications as the host has them. */
export function DesktopPushNotificationProvider({ children }: { children: ReactNode }) {
  const { t } = useLingui()
  const push = useDesktopPush()
  const analytics = useAnalytics()
  const showFailure = useFailureToast()

  // The system asks the user by itself when the device is registered.
  const getPermission = async (): Promise<PushPermission> => (push.available ? 'granted' : 'unsupported')
  // Each error handed in is logged, but only enabling and disabling show a toast. Any other
  // operation fails without the user being told.
  const reportError = (operation: PushOperation, error: unknown) => {
    logger.error(error, 'Push notification operation failed', { operation })
    if (operation === 'enable') showFailure(t`Couldn't enable notifications`, error)
    if (operation === 'disable') showFailure(t`Couldn't turn off notifications`, error)
  }

  // Looking up the permission and requesting it are the same function, as neither asks the user
  // here. Registering gives true once the host is done, and a rejection passes through.
  return (
    <PushNotificationProvider
      storage={storage}
      available={push.available}
      getPermission={getPermission}
      requestPermission={getPermission}
      register={() => push.register().then(() => true)}
      unregister={() => push.unregister()}
      onChange={(enabled) => analytics.capture('notification:push_update', { platform: 'macos', is_enabled: enabled })}
      onError={reportError}
    >
      {children}
    </PushNotificationProvider>
  )
}
