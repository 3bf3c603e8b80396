import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import type { ButtonSize } from '~/ui/button/Button.tsx'
import { IntegrationCategoryConnectButton } from '../integrations/IntegrationCategoryConnectButton.tsx'
import { useCalendarAccounts } from './calendarHooks.ts'
import { readyCalendars } from './calendars.ts'

interface NoCalendarMessageProps {
  workspaceId: Id
  /** Shown when a calendar is connected and simply holds no meeting. */
  children: ReactNode
  render: (text: ReactNode, action?: ReactNode) => ReactNode
  buttonSize?: ButtonSize
}

/** In place of a list without meetings: says whether there is a calendar at all. */
export function NoCalendarMessage({ workspaceId, children, render, buttonSize = 'sm' }: NoCalendarMessageProps) {
  const { t } = useLingui()
  const { data } = useCalendarAccounts(workspaceId)
  if (!data || readyCalendars(data.accounts).length > 0) return render(children)
  const isBroken = data.accounts.some(({ state }) => state === 'unavailable')
  return render(
    isBroken ? t`Calendar connection needs attention` : t`No calendar connected`,
    <IntegrationCategoryConnectButton category="calendar" variant="outline" size={buttonSize} />,
  )
}
