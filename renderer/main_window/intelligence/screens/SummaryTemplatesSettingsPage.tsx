/*
 * Shows the summary templates manager as a page of the settings, with a link back to the settings
 * of the current workspace, whose address begins with its `url_key`.
 */
import { useLingui } from '@lingui/react/macro'
import { AppPage } from '../../core/page/AppPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { SummaryTemplatesManager } from '../templates/SummaryTemplatesManager.tsx'

function SummaryTemplatesSettingsPage() {
  const { t } = useLingui()
  const { url_key } = useWorkspace()
  return (
    <AppPage fill title={t`Summary templates`} parents={[{ label: t`Settings`, href: `/${url_key}/settings` }]}>
      <SummaryTemplatesManager />
    </AppPage>
  )
}

export { SummaryTemplatesSettingsPage as component }
