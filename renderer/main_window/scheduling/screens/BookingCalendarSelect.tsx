/*
 * Offers the calendars that can take bookings, grouped by account, and hands the chosen one to its
 * parent, which owns the value. While the parent has none, the first usable calendar is chosen for
 * it. Unavailable accounts are listed below with a retry, and a hint to connect or retry shows
 * when nothing is usable and no account asks to be reconnected.
 */
import { useEffect, useEffectEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { CalendarRef, ProviderCalendar } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectGroup, SelectGroupLabel, SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger } from '~/ui/select/SelectTrigger.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { errorMessage } from '../../core/errors/errorMessage.ts'
import { integrationErrorAction } from '../../core/errors/integrationErrorAction.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { IntegrationCategoryConnectButton } from '../../integrations/IntegrationCategoryConnectButton.tsx'
import { UnavailableAccountItem } from '../../integrations/UnavailableAccountItem.tsx'
import { useCalendarAccounts } from '../calendarHooks.ts'
import { calendarKey } from '../calendars.ts'
import { useAccountLabel } from '../useAccountLabel.ts'

export interface BookingCalendarSelectProps {
  value: CalendarRef | null
  /**
   * Gets null when the chosen key matches no usable calendar.
   */
  onValueChange: (calendar: ProviderCalendar | null) => void
}

/** Chooses where booked meetings go, and helps to connect a calendar that can take them. */
export function BookingCalendarSelect({ value, onValueChange }: BookingCalendarSelectProps) {
  const { t } = useLingui()
  const { data, error, isPending, refetch } = useCalendarAccounts(useWorkspace().id)
  const labelOf = useAccountLabel()
  // Empty while loading and after a first read that failed, which is why the checks for "no
  // calendar" below also look at `isPending`.
  const accounts = data?.accounts ?? []
  // An account drops out when it isn't ready or when none of its calendars lets events be managed,
  // so no group has a label without rows.
  const groups = accounts
    .map((account) => ({
      key: account.integration_id,
      label: labelOf(account),
      calendars: account.state === 'ready' ? account.calendars.filter((calendar) => calendar.can_manage_events) : [],
    }))
    .filter(({ calendars }) => calendars.length > 0)
  const usable = groups.flatMap(({ calendars }) => calendars)
  // Accounts in a state other than ready or unavailable appear neither here nor in the groups.
  const broken = accounts.filter(({ state }) => state === 'unavailable')
  // One such account is enough to keep the general hint away, even with no usable calendar.
  const needsReconnecting = broken.some((account) => integrationErrorAction(account.error) === 'reconnect')

  const [first] = usable
  // A text instead of the calendar itself: a new read may bring new objects, and the effect below
  // should run again only when the first calendar is really another.
  const firstKey = first && calendarKey(first)
  // Sees the latest `first` and `onValueChange` without being a dependency. The parent passes a
  // new callback on each render, which would otherwise run the effect each time.
  const chooseFirst = useEffectEvent(() => onValueChange(first ?? null))
  const isMissing = value === null
  // Runs when the value is or becomes null, and when a first calendar turns up while it still is,
  // such as after an account is connected. A value already set is left alone, even if its calendar
  // is no longer offered.
  useEffect(() => {
    if (isMissing && firstKey !== undefined) chooseFirst()
  }, [isMissing, firstKey])

  return (
    <div {...stylex.props(styles.field)}>
      <Select<string | null>
        items={usable.map((calendar) => ({ value: calendarKey(calendar), label: calendar.name }))}
        value={value && calendarKey(value)}
        onValueChange={(key) => onValueChange(usable.find((calendar) => calendarKey(calendar) === key) ?? null)}
        disabled={!isPending && usable.length === 0}
      >
        <SelectTrigger placeholder={t`Select a calendar`} loading={isPending} />
        <SelectContent loading={isPending}>
          {groups.map(({ key, label, calendars }) => (
            <SelectGroup key={key}>
              <SelectGroupLabel>{label}</SelectGroupLabel>
              {calendars.map((calendar) => (
                <SelectItem key={calendarKey(calendar)} value={calendarKey(calendar)}>
                  {calendar.name}
                </SelectItem>
              ))}
            </SelectGroup>
          ))}
        </SelectContent>
      </Select>
      {broken.length > 0 && (
        <Column role="list" gap="sm">
          {broken.map((account) => (
            <UnavailableAccountItem
              key={account.integration_id}
              account={account}
              label={labelOf(account)}
              onRetry={() => void refetch()}
            />
          ))}
        </Column>
      )}
      {!isPending && usable.length === 0 && !needsReconnecting && (
        <BookingCalendarHint error={data ? null : error} onRetry={() => void refetch()} />
      )}
    </div>
  )
}

/**
 * Has three forms: without an error it invites to connect, with an error that has an action it
 * offers that action, and with any other error it offers to read again.
 */
function BookingCalendarHint({ error, onRetry }: { error: Error | null; onRetry: () => void }) {
  const { t } = useLingui()
  const action = integrationErrorAction(error)
  return (
    <div {...stylex.props(styles.hint)}>
      <Text variant="body3" color="textSecondary">
        {error ? errorMessage(t, error) : t`Link a calendar so invitees only see times when you're free.`}
      </Text>
      {error && !action ? (
        <Button variant="outline" size="sm" onClick={onRetry}>
          {t`Retry`}
        </Button>
      ) : (
        <IntegrationCategoryConnectButton category="calendar" action={action ?? 'connect'} />
      )}
    </div>
  )
}

const styles = stylex.create({
  field: { display: 'flex', flexDirection: 'column', gap: spacing.sm, minWidth: 0 },
  hint: { display: 'flex', alignItems: 'center', justifyContent: 'space-between', gap: spacing.md },
})
