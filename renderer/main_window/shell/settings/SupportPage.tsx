/*
 * Lets the user export the logs of the app from the settings. A press goes to the desktop host
 * through saveLogs, the busy flag on the button spans that call, and only a failure is reported,
 * as a toast.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { Button } from '~/ui/button/Button.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useDesktopApp } from '../../core/desktop/contexts.ts'
import { SettingsCard, SettingsPage, SettingsRow, SettingsSection } from '../../core/page/SettingsPage.tsx'

function SupportPage() {
  const { t } = useLingui()
  return (
    <SettingsPage title={t`Support`}>
      <DiagnosticsSection />
    </SettingsPage>
  )
}

function DiagnosticsSection() {
  const { t } = useLingui()
  const app = useDesktopApp()
  const toasts = useToastManager()
  const [exporting, setExporting] = useState(false)

  // A rejection of saveLogs ends here in a toast, so the click handler can drop the promise with
  // void.
  async function exportLogs(): Promise<void> {
    setExporting(true)
    try {
      await app.saveLogs()
    } catch {
      const description = t`Couldn't read logs from this device.`
      toasts.add({ title: t`Couldn't export logs`, description, type: 'danger' })
    } finally {
      // Runs after success and failure alike, so the button leaves its loading state and the user
      // can try again.
      setExporting(false)
    }
  }
  return (
    <SettingsSection title={t`Diagnostics`}>
      <SettingsCard>
        <SettingsRow title={t`Diagnostic logs`} description={t`Export logs to attach to a support request.`}>
          <Button variant="outline" loading={exporting} onClick={() => void exportLogs()}>
            {t`Export logs`}
          </Button>
        </SettingsRow>
      </SettingsCard>
    </SettingsSection>
  )
}

export { SupportPage as component }
