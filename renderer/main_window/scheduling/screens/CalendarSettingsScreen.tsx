/*
 * Loads the calendar accounts and settings and decides which of four views to show: nothing
 * connected, the form, loading or a load error. The order of the checks matters, as each relies on
 * the earlier ones having failed. The form gets a snapshot of the settings taken once per visit,
 * while the accounts stay live and can be fetched again from within the form.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import type { CalendarSettings } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { SettingsPage } from '../../core/page/SettingsPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { IntegrationCategoryConnectButton } from '../../integrations/IntegrationCategoryConnectButton.tsx'
import { useCalendarAccounts, useCalendarSettings } from '../calendarHooks.ts'
import { CalendarSettingsForm } from './CalendarSettingsForm.tsx'

function CalendarSettingsContent() {
  const { t } = useLingui()
  const { id } = useWorkspace()
  const accounts = useCalendarAccounts(id)
  // A change saves all of them: those of an earlier visit would undo what was chosen elsewhere since.
  const settings = useCalendarSettings(id, { refetchOnMount: 'always' })
  // Once set, it is never replaced, so a later refetch can't change the form's starting point.
  const [initial, setInitial] = useState<CalendarSettings>()
  // Data cached from an earlier visit may be there at once. This holds it back until the fetch
  // started by this mount has ended.
  const isSettled = settings.isFetchedAfterMount && !settings.isFetching
  const hasAccounts = Boolean(accounts.data?.accounts.length)
  // Setting state during render makes React render again straight away, without an effect. The
  // `!initial` check is what keeps this from looping.
  if (!initial && hasAccounts && settings.data && isSettled) setInitial(settings.data)

  // Comes first because it doesn't depend on the settings: with no account connected, a slow or
  // failed settings request doesn't matter.
  if (accounts.data && !hasAccounts) {
    return (
      <EmptyState
        media={{ Icon: CalendarBlankIcon }}
        title={t`No calendars connected`}
        description={t`Connect Google Calendar or Outlook to check your availability and add bookings.`}
        action={<IntegrationCategoryConnectButton category="calendar" variant="secondary" size="md" />}
      />
    )
  }
  if (accounts.data && initial) {
    return (
      <CalendarSettingsForm
        workspaceId={id}
        accounts={accounts.data.accounts}
        settings={initial}
        onRetryAccounts={() => void accounts.refetch()}
      />
    )
  }
  const missing = [accounts, settings].filter(({ data }) => !data)
  // With nothing missing, both have data but the settings are still being refreshed, so the form
  // has to wait. The second test also covers a retry, which shows loading instead of the old
  // error.
  if (missing.length === 0 || missing.some(({ isFetching }) => isFetching)) {
    return <PageLoadingState label={t`Loading calendars`} />
  }
  // Reached only when something has no data and none of the missing queries is running. Retry
  // fetches just those, so accounts that did load aren't requested again. If both failed, the
  // accounts' error is the one shown.
  return (
    <LoadErrorState
      Icon={WarningCircleIcon}
      title={t`Couldn't load calendars`}
      error={accounts.error ?? settings.error}
      action={
        <Button variant="outline" onClick={() => missing.forEach(({ refetch }) => void refetch())}>
          {t`Retry`}
        </Button>
      }
      fill
    />
  )
}

export function CalendarSettingsScreen() {
  const { t } = useLingui()
  return (
    <SettingsPage title={t`Calendars`}>
      <CalendarSettingsContent />
    </SettingsPage>
  )
}

export { CalendarSettingsScreen as component }
