import { useEffect } from 'react'
import { useLingui } from '@lingui/react/macro'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useDesktopApp } from './contexts.ts'

/** Files are downloaded by the host, whose failures are told here. */
export function FailedDownloads() {
  const { t } = useLingui()
  const toasts = useToastManager()
  const app = useDesktopApp()
  useEffect(
    () =>
      app.onDownloadFailed((url) => {
        const toast = toasts.add({
          title: t`Couldn't download file`,
          type: 'danger',
          // It may come long after the link was followed.
          timeout: 0,
          // The host takes the address and downloads it, as it did for the link.
          actionProps: {
            children: t`Try again`,
            onClick: () => {
              toasts.close(toast)
              window.location.assign(url)
            },
          },
        })
      }),
    [app, toasts, t],
  )
  return null
}
